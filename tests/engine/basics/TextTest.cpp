/*
 * Checks the text helpers on UTF-8: trimming, splitting, changing case, filling in placeholders
 * and converting to code points and back. Broken bytes run through several cases, as they must
 * neither be lost in silence nor throw.
 */
#include "engine/basics/Text.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(TextTest, Trim)
{
    const std::pair<const char*, const char*> cases[] = {
        { "", "" }, { " \t\r\n", "" }, { "  a b \r\n", "a b" }, { "\u3000\u00A0한 글\u2003\uFEFF", "한 글" },
        { "\x80 a \x80", "\x80 a \x80" }, // broken bytes are no blanks
        { "à", "à" }, // its last byte alone would be a no-break space
    };
    for (const auto& [text, trimmed] : cases)
        EXPECT_EQ(Trim(text), trimmed) << text;
}

TEST(TextTest, Split)
{
    // The four commas make five parts, the empty ones at both ends included.
    EXPECT_THAT(SplitKeepingEmpty(",a,,b,", ","), ElementsAre("", "a", "", "b", ""));
    EXPECT_THAT(SplitKeepingEmpty("", ","), ElementsAre(""));
    // A separator of two letters counts only as a whole, so the single colon stays.
    EXPECT_THAT(SplitKeepingEmpty("a::b:c", "::"), ElementsAre("a", "b:c"));
    EXPECT_THAT(SplitDroppingEmpty(",a,,b,", ","), ElementsAre("a", "b"));
    EXPECT_TRUE(SplitDroppingEmpty("", ",").empty());
}

TEST(TextTest, CaseTouchesAsciiLettersOnly)
{
    // "[" and "{" come directly after "Z" and "z" in ASCII and must be left alone.
    EXPECT_EQ(ToLower("AZ[É1"), "az[É1");
    EXPECT_EQ(ToUpper("az{é1"), "AZ{é1");
    EXPECT_TRUE(EqualIgnoringCase("HoldEm", "hOLDeM"));
    EXPECT_FALSE(EqualIgnoringCase("É", "é"));
    // These two differ by 0x20, just as a capital and its small letter do, yet they are no
    // letters.
    EXPECT_FALSE(EqualIgnoringCase("@", "`"));
    EXPECT_FALSE(EqualIgnoringCase("a", "ab"));
}

TEST(TextTest, FillPlaceholders)
{
    // Only a number that has an argument is replaced. With two arguments {2} stays as it is, and
    // so does a number too long for any integer. In {{0}} just the inner part is filled.
    const std::pair<const char*, const char*> cases[] = {
        { "{0} of {1}, {0}!", "{1} of two, {1}!" }, // what was filled in is not filled again
        { "{2} {x} {} {-1} {0", "{2} {x} {} {-1} {0" },
        { "{{0}} {", "{{1}} {" },
        { "{99999999999999999999999999}", "{99999999999999999999999999}" },
        { "", "" },
    };
    for (const auto& [format, filled] : cases)
        EXPECT_EQ(FillPlaceholders(format, { "{1}", "two" }), filled);
}

TEST(TextTest, CodePointsThereAndBack)
{
    // Letters of one, two, three and four bytes, so that each length of UTF-8 is covered.
    const std::string text = "a\u00E9\uD55C\U0001F0A1";
    const std::u32string letters = ToCodePoints(text);
    EXPECT_EQ(letters, U"a\u00E9\uD55C\U0001F0A1");
    std::string back;
    for (char32_t letter : letters)
        AppendUtf8(back, letter);
    EXPECT_EQ(back, text);
}

TEST(TextTest, BrokenBytesGiveTheReplacementLetter)
{
    // Each byte that can't be used gives one replacement letter: the two bytes of the cut letter
    // give two, the four past the last letter give four. The "z" after a bad byte is kept.
    const std::pair<std::string, std::u32string> cases[] = {
        { "\xFFz", U"\uFFFDz" }, { "\xE2\x82", U"\uFFFD\uFFFD" }, // cut short
        { "\xC0\xAF", U"\uFFFD\uFFFD" }, // longer than needed
        { "\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD" }, // half of a surrogate pair
        { "\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD" }, // past the last letter
    };
    for (const auto& [text, letters] : cases)
        EXPECT_EQ(ToCodePoints(text), letters);
}
