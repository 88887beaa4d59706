/*
 * Shapes a text with a font, cuts it into lines that fit a width, and can then even out, shorten
 * or reorder them. Make starts from nothing: it shapes each paragraph whole, and BreakLine cuts
 * the glyphs into lines through Add. Balance runs Make many times with other widths and leaves the
 * result of the last run. Lines refer to glyphs by index, so Shorten may append glyphs without
 * upsetting the other lines. ReadMarkup works apart from them; its marks count letters in the
 * plain text it returns.
 */
#include "engine/view/TextLayout.h"

#include <algorithm>
#include <span>

#include "engine/basics/Text.h"
#include "engine/view/FontFace.h"

float TextLayout::Width() const
{
    float width = 0;
    for (const Line& line : Lines)
        width = std::max(width, line.Width);
    return width;
}

void TextLayout::Make(const Font& font, std::string_view text, float width)
{
    Glyphs.clear();
    Lines.clear();
    CutsWords = false;
    // At the text's size there is one more round, so an empty text has one empty line and "a\n"
    // has two.
    for (size_t first = 0; first <= text.size();) {
        const size_t end = std::min(text.find('\n', first), text.size());
        const size_t firstGlyph = Glyphs.size();
        font.Shape(text.substr(first, end - first), Glyphs);
        for (size_t i = firstGlyph; i < Glyphs.size(); ++i)
            Glyphs[i].Letter += uint32_t(first);
        BreakLine(firstGlyph, first, end, text, width);
        first = end + 1;
    }
}

// Needs the lines that Make has just cut from the same text at the same width, as their number is
// the one to keep.
void TextLayout::Balance(const Font& font, std::string_view text, float width)
{
    const size_t lines = Lines.size();
    if (lines < 2 || CutsWords)
        return;
    // Halves the span between a width that works and one taken as too narrow until it is at most
    // 0.5. From 20 with two lines it starts at 10 and tries 15; if that gives a third line, 17.5
    // is next.
    const auto narrowest = [&](std::string_view one, float enough) {
        float tooNarrow = enough / float(lines);
        while (enough - tooNarrow > 0.5f) {
            const float tried = (tooNarrow + enough) / 2;
            Make(font, one, tried);
            (Lines.size() == lines && !CutsWords ? enough : tooNarrow) = tried;
        }
        return enough;
    };
    const float enough = narrowest(text, width);
    // Of two breaks that are about equally good, the one after a sentence.
    static constexpr float kAboutEqual = 1.35f;
    const float most = std::min(enough * kAboutEqual, width);
    std::string broken(text), best;
    float least = most;
    for (size_t blank = text.find(' '); blank != text.npos; blank = text.find(' ', blank + 1)) {
        if (blank == 0 || std::string_view(".!?").find(text[blank - 1]) == std::string_view::npos)
            continue;
        // A line feed takes the same one byte as the blank, so the places of all letters hold for
        // the original text, too.
        broken[blank] = '\n';
        Make(font, broken, most);
        if (Lines.size() == lines && !CutsWords && Width() <= least) {
            least = Width();
            best = broken;
        }
        broken[blank] = ' ';
    }
    // The tries have overwritten the glyphs and lines, so the chosen text is laid out once more.
    Make(font, best.empty() ? text : best, best.empty() ? enough : narrowest(best, most));
}

// Chinese and Japanese have no blanks: a line may end after any of their characters.
static bool StartsWithIdeograph(std::string_view text)
{
    const char32_t letter = TakeLetter(text);
    // Not before closing marks.
    return letter >= 0x3040 && letter < 0xA000 && letter != 0x30FC;
}

// Of a letter at the end of a line: it no longer leans toward the next.
static float EndOf(const Glyph& glyph) { return glyph.X + (glyph.Advance > 0 ? glyph.From->AdvanceOf(glyph.Id) : 0); }

// A paragraph was shaped once; lines are cut between its letters.
void TextLayout::BreakLine(size_t firstGlyph, size_t firstLetter, size_t endLetter, std::string_view text, float width)
{
    // The paragraph's glyphs run to the end of the list, so this has to follow right after it was
    // shaped.
    const size_t endGlyph = Glyphs.size();
    size_t start = firstGlyph, startLetter = firstLetter;
    if (width > 0) {
        size_t lastBreak = start; // the glyph that a next line could begin with
        for (size_t i = start; i < endGlyph; ++i) {
            const size_t letter = Glyphs[i].Letter;
            const bool isBlank = text[letter] == ' ';
            if (i > start && !isBlank
                && (text[Glyphs[i - 1].Letter] == ' ' || StartsWithIdeograph(text.substr(letter))))
                lastBreak = i;
            // Blanks may hang over the edge.
            if (isBlank || i == start || EndOf(Glyphs[i]) - Glyphs[start].X <= width + 1e-4f)
                continue;
            // In "aaa bbb", with each glyph 1 wide and a width of 5, the second b ends at 6. The
            // last break is the first b, so "aaa " becomes a line and the second b is measured
            // again, now ending at 2. Without a break the cut comes before the glyph that is too
            // long, which is never the line's first.
            const size_t cut = lastBreak > start ? lastBreak : i;
            CutsWords |= lastBreak == start;
            Add(start, cut, startLetter, Glyphs[cut].Letter);
            start = lastBreak = cut;
            startLetter = Glyphs[cut].Letter;
            --i; // with what came along from the last line it may be too long for this one, too
        }
    }
    Add(start, endGlyph, startLetter, endLetter);

    // Blanks at the ends of broken lines take no room, nor do those that hang over the edge.
    for (Line& line : Lines) {
        const bool hangsOver = width > 0 && line.Width > width;
        // Lines of earlier paragraphs are done. This paragraph's last line counts the blanks at
        // its end as long as they fit.
        if (line.FirstGlyph < firstGlyph || (line.EndLetter == endLetter && !hangsOver))
            continue;
        size_t end = line.EndGlyph;
        while (end > line.FirstGlyph && text[Glyphs[end - 1].Letter] == ' ')
            --end;
        line.Width = end > line.FirstGlyph ? EndOf(Glyphs[end - 1]) : 0;
    }
}

void TextLayout::Add(size_t firstGlyph, size_t endGlyph, size_t firstLetter, size_t endLetter)
{
    float width = 0;
    if (firstGlyph < endGlyph) {
        const float start = Glyphs[firstGlyph].X;
        for (size_t i = firstGlyph; i < endGlyph; ++i)
            Glyphs[i].X -= start;
        width = Glyphs[endGlyph - 1].X + Glyphs[endGlyph - 1].Advance;
    }
    Lines.push_back({ firstGlyph, endGlyph, firstLetter, endLetter, width });
}

void TextLayout::Shorten(const Font& font, Line& line, float width)
{
    std::vector<Glyph> dots;
    const float room = width - font.Shape("…", dots);
    size_t end = line.EndGlyph;
    while (end > line.FirstGlyph && EndOf(Glyphs[end - 1]) > room)
        --end;
    const float x = end > line.FirstGlyph ? EndOf(Glyphs[end - 1]) : 0;
    const size_t letter = end < line.EndGlyph ? Glyphs[end].Letter : line.EndLetter;
    // The line moves to the end of the list, where there is room for the dots.
    const size_t first = Glyphs.size();
    Glyphs.reserve(first + end - line.FirstGlyph + dots.size());
    for (size_t i = line.FirstGlyph; i < end; ++i)
        Glyphs.push_back(Glyphs[i]);
    for (Glyph dot : dots) {
        dot.X += x;
        dot.Letter = uint32_t(letter);
        // After a level 2 run the dots get level 1, so that PutInOrder moves them with the text
        // around that run and not within it.
        dot.Level = end > line.FirstGlyph ? std::min<uint8_t>(Glyphs[end - 1].Level, 1) : 0;
        Glyphs.push_back(dot);
    }
    line.FirstGlyph = first;
    line.EndGlyph = Glyphs.size();
    line.Width = Glyphs.back().X + Glyphs.back().Advance;
}

// Only X changes, by the distance between a cluster's old and new place, while the list keeps the
// order of the text. A second call would move the glyphs again.
void TextLayout::PutInOrder()
{
    // The glyphs of one letter stay as they are.
    struct Cluster {
        size_t First, End;
        float X, Width;
        uint8_t Level;
    };
    std::vector<Cluster> clusters;
    for (const Line& line : Lines) {
        const auto glyphs = std::span(Glyphs).subspan(line.FirstGlyph, line.EndGlyph - line.FirstGlyph);
        if (std::ranges::all_of(glyphs, [](const Glyph& glyph) { return glyph.Level == 0; }))
            continue;
        clusters.clear();
        float x = 0;
        for (size_t i = 0; i < glyphs.size(); ++i) {
            if (i == 0 || glyphs[i].Letter != glyphs[i - 1].Letter) {
                if (x >= line.Width - 1e-4f)
                    break; // blanks that hang over the edge stay there
                clusters.push_back({ i, i, x, 0, glyphs[i].Level });
            }
            clusters.back().End = i + 1;
            clusters.back().Width += glyphs[i].Advance;
            x += glyphs[i].Advance;
        }
        // Higher levels are turned first and then once more with the run around them. A B 1 2 C
        // with levels 1 1 2 2 1 becomes A B 2 1 C and then C 1 2 B A, so the number reads forward
        // again.
        for (int level = 2; level > 0; --level) {
            const auto isWithin = [&](const Cluster& cluster) { return cluster.Level >= level; };
            for (auto first = clusters.begin(); first != clusters.end();) {
                first = std::find_if(first, clusters.end(), isWithin);
                const auto end = std::find_if_not(first, clusters.end(), isWithin);
                std::reverse(first, end);
                first = end;
            }
        }
        x = 0;
        for (const Cluster& cluster : clusters) {
            for (Glyph& glyph : glyphs.subspan(cluster.First, cluster.End - cluster.First))
                glyph.X += x - cluster.X;
            x += cluster.Width;
        }
    }
}

std::string TextLayout::ReadMarkup(std::string_view text)
{
    std::string plain;
    Marks.clear();
    Mark mark {};
    for (size_t at = 0; at < text.size(); ++at) {
        const size_t end = text[at] == '[' ? text.find(']', at) : std::string_view::npos;
        const std::string_view inside =
            end == std::string_view::npos ? std::string_view() : text.substr(at + 1, end - at - 1);
        const bool isColour = inside.size() == 6
            && std::all_of(inside.begin(), inside.end(), [](unsigned char c) { return std::isxdigit(c); });
        if (inside == "s" || inside == "/s") {
            mark.IsStruck = inside == "s";
        } else if (inside == "-") {
            mark.HasColour = false;
        } else if (isColour) {
            mark.HasColour = true;
            mark.Tint = Colour::Hex(uint32_t(std::stoul(std::string(inside), nullptr, 16)));
        } else {
            // A bracket that opens no markup is text, and the search goes on right behind it:
            // "[[s]" leaves "[" and a mark.
            plain.push_back(text[at]);
            continue;
        }
        // Places count without markup: "ab[s]cd[/s]" gives "abcd" with marks at 2 and 4. Each mark
        // repeats the whole state, so a colour set before "[s]" goes on in the struck letters.
        mark.FromLetter = plain.size();
        Marks.push_back(mark);
        at = end;
    }
    return plain;
}
