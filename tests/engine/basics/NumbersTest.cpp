/*
 * Checks reading and printing of numbers and booleans: blanks around them are accepted, the whole
 * text has to fit, and the result does not depend on the locale.
 */
#include "engine/basics/Numbers.h"

#include <clocale>
#include <gtest/gtest.h>
#include <locale>

TEST(NumbersTest, ParseWholeNumbers)
{
    // The limits of each type still fit and one step beyond gives no value, as 32768 does for
    // int16_t. A minus sign is refused for unsigned types instead of wrapping around.
    EXPECT_EQ(ParseNumber<int16_t>(" -32768\r\n"), -32768);
    EXPECT_EQ(ParseNumber<uint16_t>("+65535"), 65535);
    EXPECT_EQ(ParseNumber<int64_t>("-9223372036854775808"), INT64_MIN);
    EXPECT_EQ(ParseNumber<uint64_t>("18446744073709551615"), UINT64_MAX);
    EXPECT_EQ(ParseNumber<int16_t>("32768"), std::nullopt);
    EXPECT_EQ(ParseNumber<uint32_t>("-1"), std::nullopt);
    for (const char* text : { "", " ", "+", "-", "+-5", "1 2", "1.0", "0x10", "5a", "1,000" })
        EXPECT_EQ(ParseNumber<int32_t>(text), std::nullopt) << text;
}

TEST(NumbersTest, ParseFloats)
{
    EXPECT_EQ(ParseNumber<float>(" +4.99 "), 4.99f);
    EXPECT_EQ(ParseNumber<float>("-1.5E2"), -150.0f);
    // 1e39 is a well-formed number but lies above the largest float, about 3.4e38.
    for (const char* text : { "", "0,5", "inf", "nan", "1e39", "1.2.3", "1e" })
        EXPECT_EQ(ParseNumber<float>(text), std::nullopt) << text;
}

TEST(NumbersTest, Print)
{
    // Each row holds the value, its full print and its short one. The short one keeps at most one
    // decimal and drops a zero there: 33.33333 becomes 33.3, 50 stays 50, and -0.01 rounds to 0
    // without a minus sign.
    const std::tuple<float, const char*, const char*> cases[] = {
        { 4.99f, "4.99", "5" },
        { 100.0f / 3, "33.33333", "33.3" },
        { 50.0f, "50", "50" },
        { 0.5952f, "0.5952", "0.6" },
        { 12.5f, "12.5", "12.5" },
        { 0.35f, "0.35", "0.4" },
        { -0.01f, "-0.01", "0" },
        { 0.0f, "0", "0" },
    };
    for (const auto& [value, full, brief] : cases) {
        EXPECT_EQ(PrintNumber(value), full);
        EXPECT_EQ(PrintShort(value), brief);
    }
}

TEST(NumbersTest, TheLocaleDoesNotMatter)
{
    struct Comma : std::numpunct<char> {
        char do_decimal_point() const override { return ','; }
    };
    // The locale takes ownership of the facet and deletes it.
    const std::locale old = std::locale::global(std::locale(std::locale::classic(), new Comma));
    // Copied, because the next setlocale may overwrite the text it returned.
    const std::string oldName = setlocale(LC_ALL, nullptr);
    setlocale(LC_ALL, "de_DE.UTF-8"); // where it is installed
    EXPECT_EQ(PrintNumber(0.5f), "0.5");
    EXPECT_EQ(PrintShort(0.5f), "0.5");
    EXPECT_EQ(ParseNumber<float>("0.5"), 0.5f);
    // Both the C and the C++ locale belong to the whole process, so later tests would inherit
    // them.
    setlocale(LC_ALL, oldName.c_str());
    std::locale::global(old);
}

TEST(NumbersTest, Booleans)
{
    EXPECT_EQ(ParseBool(" tRUE"), true);
    EXPECT_EQ(ParseBool(PrintBool(false)), false);
    EXPECT_EQ(ParseBool("1"), std::nullopt);
}
