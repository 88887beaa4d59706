/*
 * Turns a line of text into glyphs with places in em, each from a face that can draw it. Shape
 * cuts the line into runs of one face and one writing level, lets HarfBuzz shape each run and
 * appends the results in the order of the text. FaceFor picks the face for a letter: the font's
 * own, then the fallbacks, then the system fonts found so far. The language and the stamp are
 * shared by all fonts, and a change of language can make OwnFace choose another face of a
 * collection.
 */
#include "engine/view/Font.h"

#include <stdexcept>

#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/view/FontFace.h"
#include "engine/view/GlyphTexture.h"
#include "engine/view/WritingLevels.h"

static constexpr std::string_view kBuiltIn = "Font/Lato-Bold";
// Content leaves out the first where the second, which is the system's, draws everything.
static constexpr std::string_view kFallbacks[] = { "base/font/NotoSansCJK-Bold", "Font/ArialMT" };

static std::string s_language;
static uint32_t s_stamp = 1;

Asset<Font> Font::Read(FileBytes file)
{
    auto font = MakeAsset<Font>();
    font->_file = std::move(file);
    try {
        // Bytes that are no font count 0 faces. They still get one place, so that OwnFace tries to
        // open it, throws and leads to the empty result below.
        font->_faces.resize(size_t(std::clamp(FontFace::Count(font->_file), 1, 4)));
        font->_isBitmap = font->OwnFace().IsBitmap();
    } catch (const std::runtime_error&) {
        return nullptr;
    }
    return font;
}

Font::~Font() = default;

void Font::AddReaders(AssetLibrary& assets)
{
    for (const char* ending : { "ttf", "otf", "ttc" }) {
        assets.AddReader(ending, Kind, [](FileBytes bytes, const std::string&) -> AssetLibrary::Finish {
            return [bytes]() -> Asset<AssetObject> { return Read(bytes); };
        });
    }
}

Asset<Font> Font::BuiltIn() { return AssetCast<Font>(App::Get().Assets.Load({}, kBuiltIn, AssetKind::Font)); }

void Font::SetLanguage(std::string_view language)
{
    if (s_language == language)
        return;
    s_language = language;
    Renew();
}

void Font::Renew()
{
    ++s_stamp;
    App::Changed();
}

const std::string& Font::Language() { return s_language; }
uint32_t Font::Stamp() { return s_stamp; }

// A collection holds Japanese, Korean, simplified and traditional Chinese, in this order.
const FontFace& Font::OwnFace() const
{
    // The first face serves every language not named here. "zh-Hant" and "zh-TW" take face 3,
    // other Chinese face 2.
    size_t face = 0;
    if (s_language.starts_with("ko"))
        face = 1;
    else if (s_language.starts_with("zh"))
        face = s_language.find("Hant") != std::string::npos || s_language.ends_with("TW") ? 3 : 2;
    // A file with one face gives that one for every language. Read makes at least one place, so
    // the subtraction can't wrap round.
    face = std::min(face, _faces.size() - 1);
    if (!_faces[face])
        _faces[face] = std::make_unique<FontFace>(_file, int(face));
    return *_faces[face];
}

const FontFace* Font::FaceFor(char32_t letter) const
{
    const FontFace& own = OwnFace();
    // ASCII stays with the own face even where it has no glyph, so it starts no search.
    if (own.GlyphOf(letter) != 0 || letter < 0x80)
        return &own;
    for (size_t i = 0; i < std::size(kFallbacks); ++i) {
        // The fallbacks are kept in the glyph texture and go with it. One that isn't there yet is
        // asked for again at the next letter that needs it.
        Asset<Font>& fallback = GlyphTexture::Get().FallbackFonts.at(i);
        if (!fallback)
            fallback = AssetCast<Font>(App::Get().Assets.Find(kFallbacks[i], AssetKind::Font));
        // Only the fallback's own face is asked, not its FaceFor, so fonts can't send each other
        // round in a circle.
        if (fallback && fallback->OwnFace().GlyphOf(letter) != 0)
            return &fallback->OwnFace();
    }
    for (const Asset<Font>& font : GlyphTexture::Get().System.Found) {
        if (font->OwnFace().GlyphOf(letter) != 0)
            return &font->OwnFace();
    }
    // Nothing has the letter so far. The search is told of it, and until a font is found the own
    // face's glyph 0 stands in its place.
    GlyphTexture::Get().System.LookFor(letter);
    return &own;
}

bool Font::HasGlyphs(std::string_view text) const
{
    for (const char32_t letter : ToCodePoints(text)) {
        const uint32_t glyph = OwnFace().GlyphOf(letter);
        // A glyph with no advance counts as lacking, so a mark of zero width makes the answer
        // false even if the font draws it.
        if (glyph == 0 || OwnFace().AdvanceOf(glyph) <= 0)
            return false;
    }
    return true;
}

float Font::CapHeight() const { return OwnFace().CapHeight(); }

static bool IsControl(char32_t letter)
{
    return letter < 0x20 || (letter >= 0x7F && letter < 0xA0) || (letter >= 0x200E && letter <= 0x200F)
        || (letter >= 0x202A && letter <= 0x202E) || (letter >= 0x2066 && letter <= 0x2069) || letter == 0xFEFF;
}

float Font::Shape(std::string_view line, std::vector<Glyph>& out) const
{
    // One buffer serves all calls, so Shape must not run on two threads at once. It has to be
    // empty whenever a run begins.
    static hb_buffer_t* const buffer = hb_buffer_create();
    // Each letter stays a glyph of its own, so that lines can be cut and carets placed anywhere.
    static const hb_feature_t features[] = { { HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1) },
        { HB_TAG('c', 'l', 'i', 'g'), 0, 0, unsigned(-1) } };

    float x = 0;
    const FontFace* face = nullptr;
    uint8_t level = 0;
    const auto flush = [&] {
        if (!face || hb_buffer_get_length(buffer) == 0)
            return;
        const bool isLeftward = level % 2 == 1;
        // Clearing the buffer also drops its content type, script and direction, so each run sets
        // them again. The direction comes after the guess because the writing level decides it,
        // not the script.
        hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
        hb_buffer_guess_segment_properties(buffer);
        hb_buffer_set_direction(buffer, isLeftward ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_shape(face->Shaper(), buffer, features, 2);
        if (isLeftward)
            hb_buffer_reverse_clusters(buffer); // back into the order of the text
        unsigned count = 0;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
        const float em = 1 / face->UnitsPerEm();
        for (unsigned i = 0; i < count; ++i) {
            // HarfBuzz gives font units; at 1000 units per em an advance of 550 becomes 0.55. X
            // grows in the order of the text in leftward runs too.
            const float advance = float(places[i].x_advance) * em;
            out.push_back({ face, glyphs[i].codepoint, x + float(places[i].x_offset) * em,
                float(places[i].y_offset) * em, advance, glyphs[i].cluster, level });
            x += advance;
        }
    };

    const std::vector<uint8_t> levels = WritingLevels(line);
    hb_buffer_clear_contents(buffer);
    size_t place = 0;
    for (std::string_view rest = line; !rest.empty(); ++place) {
        // The letter's place in bytes, not in letters: in "aéb" they are 0, 1 and 3.
        const size_t at = line.size() - rest.size();
        const char32_t letter = TakeLetter(rest);
        if (IsControl(letter))
            continue;
        // Marks stay with the letter that they stand on.
        const bool isMark =
            (letter >= 0x300 && letter < 0x370) || letter == 0x200D || (letter >= 0xFE00 && letter < 0xFE10);
        // A mark at the very beginning has no face to stay with and looks for its own.
        const FontFace* from = isMark && face ? face : FaceFor(letter);
        // Levels are counted by letters. Skipped control characters count as well, as the loop
        // moves the place on for them too.
        const uint8_t itsLevel = levels.empty() ? 0 : levels[place];
        if (from != face || itsLevel != level) {
            flush();
            hb_buffer_clear_contents(buffer);
            face = from;
            level = itsLevel;
        }
        // The byte place travels through HarfBuzz as the cluster and comes out as the glyph's
        // Letter.
        hb_buffer_add(buffer, letter, unsigned(at));
    }
    // The loop shapes a run only when the next one begins, so the last is still waiting.
    flush();
    hb_buffer_clear_contents(buffer);
    return x;
}
