/*
 * Measures how text is set: breaking, shrinking, markup, carets, the fonts that supply missing
 * letters, and the order of scripts that run from right to left. The label tests change a text or
 * a width and read PrintedSize(), Height() or Wrap() straight afterwards, so a measure has to
 * follow the change at once. The font tests shape a text and look at its glyphs; an Id of 0 means
 * that no font had the letter, and what is found depends on the fonts in app.Assets and on the
 * machine.
 */
#include "engine/basics/Text.h"

#include "DrawTest.h"
#include "engine/view/GlyphTexture.h"

using TextTest = DrawTest;

TEST_F(TextTest, MeasuresFollowTheTextAtOnce)
{
    Label& label = MakeLabel(R"(width="200" size="24" overflow="Grow")", "One");
    EXPECT_EQ(label.Height(), int(std::ceil(label.LineHeight())));
    // Hidden, so no drawing can bring the measures up to date; asking for them has to.
    label.Object().SetActive(false);
    label.SetText("One line is not enough for this text");
    EXPECT_EQ(label.Height(), int(std::ceil(3 * label.LineHeight())));
    EXPECT_LE(label.PrintedSize().X, 200);
    label.SetText("");
    EXPECT_EQ(label.PrintedSize(), Vector2());
}

TEST_F(TextTest, ALabelAsWideAsItsTextDoesNotBreakIt)
{
    Label& label = MakeLabel(R"(width="600" size="21.3" overflow="Grow")", "");
    for (const char* text : { "Nice hand!", "I", "WAVE Tomorrow, 1,234,567", "All-in. Really?", "fi ffi" }) {
        label.SetWidth(600);
        label.SetText(text);
        const Vector2 printed = label.PrintedSize();
        // The printed width has to be a whole number, because SetWidth() is given an int, and
        // cutting a fraction off would make the label narrower than its text.
        EXPECT_EQ(printed.X, std::floor(printed.X));
        label.SetWidth(int(printed.X));
        EXPECT_EQ(label.PrintedSize().Y, printed.Y) << text;
    }
}

TEST_F(TextTest, WrapBreaksAtBlanksAndWithinLongWords)
{
    Label& label = MakeLabel(R"(width="100" size="20")", "unchanged");
    // A blank at which a line breaks is replaced by the line's end. Eight W have no blank, so that
    // word is cut where the width of 100 is used up.
    struct {
        const char *Text, *Wrapped;
    } const cases[] = {
        { "short", "short" },
        { "two words here", "two words\nhere" },
        { "a\n\nb", "a\n\nb" },
        { "WWWWWWWW", "WWWW\nWWWW" },
    };
    for (const auto& [text, wrapped] : cases)
        EXPECT_EQ(label.Wrap(text), wrapped);
    EXPECT_EQ(label.Text(), "unchanged");
}

TEST_F(TextTest, WrapGoesByTheWidthThatMarginsLeave)
{
    // The label has no width of its own: 420 less 10 at either side leaves it 400.
    SceneObject& row = Load(R"(<object><Widget width="420" height="30"/>
        <object name="text"><Label margins="10 10" size="20"/></object></object>)");
    Label& label = *row.FindPart("text")->GetComponent<Label>();
    label.SetFont(LoadFont());
    EXPECT_EQ(label.Wrap("wide enough for four words"), "wide enough for four words");
}

TEST_F(TextTest, NoBrokenLineIsWiderThanItsLabel)
{
    Label& label = MakeLabel(R"(width="100" size="20" overflow="Grow")", "");
    // Pairs such as AV and To may be set closer together, blanks may hang at an end, and Japanese
    // gives no blanks to break at.
    for (const char* text : { "i WWWWWWWWWWWWWWWW", "AVAVAVAVAVAVAVAVAV AVAVA",
             "To. Ya. We, \"LT\" V. A. W. f) T. P. r,", "blanks at the end          ", "i 日本語日本語日本語日本語" }) {
        label.SetText(text);
        for (int width = 30; width < 160; ++width) {
            label.SetWidth(width);
            EXPECT_LE(label.PrintedSize().X, width) << text;
            // Each of the lines stays one when it stands alone.
            const std::string wrapped = label.Wrap(text);
            EXPECT_EQ(label.Wrap(wrapped), wrapped);
        }
    }
}

TEST_F(TextTest, ANoticeLeavesNoWordAlone)
{
    for (const std::string align : { "left", "center" }) {
        Label& label = MakeLabel(R"(width="400" height="80" size="20" wraps="true" align=")" + align + "\"",
            "Something went wrong. Please try again later.");
        const Vector2 balanced = label.PrintedSize();
        EXPECT_EQ(balanced.Y, std::ceil(2 * label.LineHeight()));
        // 260 is far below the 400 there is room for, so a first line filled up with a single word
        // left beneath it would be too wide.
        EXPECT_LT(balanced.X, 260) << "both lines are about half of the text";
    }
}

TEST_F(TextTest, ANoticeRatherBreaksAfterASentence)
{
    Label& label =
        MakeLabel(R"(width="300" height="80" size="20" wraps="true")", "We couldn't sign you in. Tap OK to try again.");
    const float broken = label.PrintedSize().X;
    // The sentence alone is as wide as the broken text was, which shows that the break came after
    // its full stop.
    label.SetText("We couldn't sign you in.");
    EXPECT_EQ(label.PrintedSize().X, broken);
    // Not where the lines would be of very different lengths.
    label.SetText("Stop. We couldn't sign you in, tap OK once more.");
    EXPECT_LT(label.PrintedSize().X, 260);
}

TEST_F(TextTest, ALongTextShrinksAndThenEndsInDotsButReadsBackWhole)
{
    Label& label = MakeLabel(R"(width="100" height="30" size="30")", "Join now!");
    EXPECT_LE(label.PrintedSize().X, 100);
    EXPECT_GT(label.PrintedSize().X, 90);
    const std::string longName = "Maximiliana of the Seven Hills";
    label.SetText(longName);
    EXPECT_LE(label.PrintedSize().X, 100);
    EXPECT_EQ(label.Text(), longName);
    // Letters don't shrink without end: the height stays at 17 or more, and what is still too long
    // is cut.
    EXPECT_GE(label.PrintedSize().Y, 17);
}

// A button's text: smaller letters first, then a second line, and no word is cut that could be smaller.
TEST_F(TextTest, AWrappingTextShrinksUntilItsWordsFit)
{
    // With a lineHeight of 1 the printed height is the letter size times the lines: 25 for one
    // line. More than 34 then means two lines of letters above 17.
    Label& label = MakeLabel(R"(width="100" height="50" size="25" wraps="true" lineHeight="1")", "Shorter");
    EXPECT_EQ(label.PrintedSize().Y, 25);
    label.SetText("Take another seat");
    EXPECT_GT(label.PrintedSize().Y, 2 * 17);
    label.SetText("Foundation");
    EXPECT_LT(label.PrintedSize().Y, 25);
}

TEST_F(TextTest, MarkupIsReadOnlyWhereItIsSwitchedOn)
{
    Label& literal = MakeLabel(R"(width="900")", "[FF0000]Ann[-] [s]100[/s]");
    Label& marked = MakeLabel(R"(width="900" markup="true")", "[FF0000]Ann[-] [s]100[/s]");
    Label& plain = MakeLabel(R"(width="900")", "Ann 100");
    EXPECT_EQ(marked.PrintedSize(), plain.PrintedSize());
    EXPECT_GT(literal.PrintedSize().X, plain.PrintedSize().X);
    // Brackets that are no markup stay, and control characters aren't drawn.
    marked.SetText("[Ann] hi\a");
    plain.SetText("[Ann] hi");
    EXPECT_EQ(marked.PrintedSize(), plain.PrintedSize());
}

TEST_F(TextTest, FontsKnowWhichCharactersTheyDraw)
{
    const Asset<Font> latin = LoadFont(), cjk = LoadFont("/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc");
    // No letter is missing from an empty text. Otherwise a single one that the font lacks makes
    // the answer false.
    EXPECT_TRUE(latin->HasGlyphs(""));
    EXPECT_TRUE(latin->HasGlyphs("Café 1,234"));
    EXPECT_FALSE(latin->HasGlyphs("Café 안녕"));
    EXPECT_TRUE(cjk->HasGlyphs("안녕 日本語 你好"));
    EXPECT_EQ(Font::Read("no font"), nullptr);
}

TEST_F(TextTest, CaretsStandBetweenLetters)
{
    Label& label = MakeLabel(R"(width="300" size="24" align="Left")", "Ann é Bo");
    float last = -1000;
    // Places count bytes: é takes 4 and 5, so 5 is inside a letter and is left out, and 9 is the
    // end of the text.
    for (const size_t letter : { 0, 1, 2, 3, 4, 6, 7, 8, 9 }) {
        const Vector2 place = label.PlaceOf(letter);
        EXPECT_GT(place.X, last);
        last = place.X;
        EXPECT_EQ(label.LetterAt({ place.X + 1, 0 }), letter);
    }
}

static std::shared_ptr<const Bundle> ForeignFont(const std::string& folder, const std::string& name)
{
    std::ifstream file("/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", std::ios::binary);
    return Bundle::FromBytes(Bundle::Write(folder, { { name, "ttc", { std::istreambuf_iterator<char>(file), {} } } }));
}

TEST_F(TextTest, TheSystemsFontDrawsWhatContentBringsNoneFor)
{
    // Holds the same font throughout, so the second answer shows that a font already loaded finds
    // the new letters.
    const auto hasLetters = [latin = LoadFont()] {
        std::vector<Glyph> glyphs;
        latin->Shape("한국", glyphs);
        return std::all_of(glyphs.begin(), glyphs.end(), [](const Glyph& glyph) { return glyph.Id != 0; });
    };
    EXPECT_FALSE(hasLetters());
    app.Assets.AddBuiltIn(ForeignFont("", "Font/ArialMT"));
    EXPECT_TRUE(hasLetters());
}

TEST_F(TextTest, TheMachinesFontsFillIn)
{
    const Asset<Font> latin = LoadFont();
    const auto hasLetters = [&] {
        std::vector<Glyph> glyphs;
        latin->Shape("漢字 한국", glyphs);
        return std::ranges::all_of(glyphs, [](const Glyph& glyph) { return glyph.Id != 0; });
    };
    Label& label = MakeLabel(R"(width="900" size="20")", "漢字 한국");
    const float boxes = label.PrintedSize().X;
    EXPECT_FALSE(hasLetters());
    // A little time is enough for the fonts to come in, and the label measures anew though its
    // text stays the same.
    app.Step(0.2);
    EXPECT_TRUE(hasLetters());
    EXPECT_NE(label.PrintedSize().X, boxes);
}

// As the letters stand on the screen, from the left.
TEST_F(TextTest, EachScriptRunsItsOwnWay)
{
    const Asset<Font> font = LoadFont();
    // Seen is read from the left of the screen, with | between lines. Numbers keep their own
    // direction within text that runs to the left: 1 2 behind a Hebrew word appears as 2 1 before
    // it, while 10:30 stays together. A Width of 0 breaks none of these lines.
    const struct {
        const char *Text, *Seen;
        float Width = 0;
    } cases[] = {
        { "Ann 5 abc", "Ann 5 abc" }, { "שלום", "םולש" }, { "Ann: שלום, 25 hi", "Ann: 25 ,םולש hi" },
        { "שלום Ann 7!", "!Ann 7 םולש" }, { "שלום 1 2", "2 1 םולש" }, { "10:30 שלום", "םולש 10:30" },
        { "סהכ $1,500, 50%", "50% ,$1,500 כהס" }, { "a שלום b 3 4 שלום 5 6 c", "a םולש b 3 4 6 5 םולש c" },
        { "مرحبا 12/24 all-in, שלום.", ".םולש ,all-in 12/24 ابحرم" },
        { "אבג דהו זחט", "והד גבא |טחז", 4.5f }, // the blank hangs over the edge
    };
    for (const auto& [text, seen, width] : cases) {
        TextLayout layout;
        layout.Make(*font, text, width);
        layout.PutInOrder();
        std::string letters;
        for (const TextLayout::Line& line : layout.Lines) {
            const auto end = layout.Glyphs.begin() + ptrdiff_t(line.EndGlyph);
            std::vector<Glyph> glyphs(layout.Glyphs.begin() + ptrdiff_t(line.FirstGlyph), end);
            // Sorted by where they stand, so the order in the array doesn't matter; Letter then
            // leads back to the byte of the text at which the character begins.
            std::ranges::sort(glyphs, {}, &Glyph::X);
            letters += letters.empty() ? "" : "|";
            for (const Glyph& glyph : glyphs) {
                std::string_view rest = std::string_view(text).substr(glyph.Letter);
                AppendUtf8(letters, TakeLetter(rest));
            }
        }
        EXPECT_EQ(letters, seen);
    }
}

TEST_F(TextTest, LettersOfAFontThatCameMuchLaterAreItsOwn)
{
    const auto letterOf = [](const Asset<Font>& font) {
        std::vector<Glyph> glyphs;
        font->Shape("W", glyphs);
        return glyphs.at(0);
    };
    const auto widthOf = [](const Glyph& letter) {
        return GlyphTexture::Get().Find(*letter.From, letter.Id, 40, 0).Width;
    };
    const Asset<Font> bold = LoadFont();
    const Glyph first = letterOf(bold);
    const float width = widthOf(first);
    // Each round lets go of its thin font at the end, so a new font may come to stand where an
    // earlier one stood in memory. Both fonts give W the same Id, so only the font tells their
    // letters apart.
    for (int i = 0; i < 300; ++i) {
        const Asset<Font> thin = LoadFont("/usr/share/fonts/truetype/lato/Lato-Thin.ttf");
        const Glyph letter = letterOf(thin);
        ASSERT_EQ(letter.Id, first.Id);
        ASSERT_NE(widthOf(letter), width) << i;
    }
}

TEST_F(TextTest, LinesKeepTheFontOfTheirForeignLetters)
{
    app.Assets.OpenBundle(ForeignFont("base/font", "NotoSansCJK-Bold"));
    Label& label = MakeLabel(R"(width="200" size="20")", "한국어");
    const Vector2 size = label.PrintedSize();
    // The label's lines still use the foreign font, so it has to survive the unloading.
    app.Assets.UnloadUnused();
    app.StepFrame();
    EXPECT_EQ(app.Assets.Loaded(AssetKind::Font).size(), 1u);
    label.SetText("한국인");
    EXPECT_EQ(label.PrintedSize(), size);
}
