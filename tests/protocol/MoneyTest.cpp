/*
 * Checks that arithmetic on money stops at 0 and at the largest value instead of wrapping around,
 * with one log line for each stop, and that amounts are turned into labels correctly. The first
 * test listens to the shared log while it calculates, and the second runs a table of cases through
 * ToString.
 */
#include "protocol/Money.h"

#include <gtest/gtest.h>

#include "base/log/L.h"

using Unit = Money::Unit;

TEST(Money, StopsAtItsLimitsAndLogsIt)
{
    std::vector<std::string> lines;
    auto& log = Kuv::Common::L::O().OnLog;
    // The listener refers to the local vector above, so it has to be removed before the test
    // returns.
    const int listener = log.Add([&](Kuv::Common::LogLevel level, const std::string& line) {
        EXPECT_EQ(level, Kuv::Common::LogLevel::ERROR);
        lines.push_back(line);
    });

    EXPECT_EQ(Money(Money::MaxValue) + 1, Money::MaxValue);
    EXPECT_EQ(Money(5) - 7, 0u);
    // 2^63 * 2 is 2^64, one more than the type can hold, so the result stays at the limit.
    EXPECT_EQ(Money(1ull << 63) * 2, Money::MaxValue);
    log.Remove(listener);

    EXPECT_EQ(lines,
        (std::vector<std::string> {
            "Out of range given operation. Op:+ RetValue:18446744073709551615 Max:18446744073709551615 "
            "lhs:18446744073709551615 rhs:1",
            "Out of range given operation. Op:- RetValue:0 Max:18446744073709551615 lhs:5 rhs:7",
            "Out of range given operation. Op:* RetValue:18446744073709551615 Max:18446744073709551615 "
            "lhs:9223372036854775808 rhs:2",
        }));
    // A factor of zero on either side gives zero.
    EXPECT_EQ(Money::Zero * 9, 0u);
    EXPECT_EQ(Money(9) * 0, 0u);
    EXPECT_EQ(Money(7) - 5, 2u);
}

TEST(Money, Labels)
{
    struct Case {
        uint64_t Amount;
        const char* Separator;
        // Maximum takes the largest unit that the amount reaches, a named unit is used even for
        // smaller amounts, and None keeps all digits.
        Unit Drop;
        // Smaller amounts stay plain, without unit or separator: with 1001, an amount of 1000
        // gives "1000" and 1001 gives "1K".
        uint64_t DropFrom;
        // The most decimals to show. Further digits are cut, not rounded, so 1999999 with one
        // decimal is 1.9M. Decimals that are all zero vanish with the point: 1050000 gives 1M with
        // one decimal but 1.05M with two.
        int Point;
        const char* Text;
    };
    const Case cases[] {
        { 1234567, "", Unit::None, 0, 0, "1234567" },
        { 1234567, ",", Unit::None, 0, 0, "1,234,567" },
        { 0, ",", Unit::None, 0, 0, "0" },
        { 999, ",", Unit::None, 0, 0, "999" },
        { 1000, ",", Unit::None, 0, 0, "1,000" },
        // as most screens show chips
        { 999, ",", Unit::Maximum, 1001, 1, "999" },
        { 1000, ",", Unit::Maximum, 1001, 1, "1000" },
        { 1001, ",", Unit::Maximum, 1001, 1, "1K" },
        { 12345, ",", Unit::Maximum, 1001, 1, "12.3K" },
        { 1234567, ",", Unit::Maximum, 1001, 1, "1.2M" },
        { 1999999, ",", Unit::Maximum, 1001, 1, "1.9M" },
        { 1234567891, ",", Unit::Maximum, 1001, 1, "1.2B" },
        { 1000000000000000000, ",", Unit::Maximum, 1001, 1, "1,000Q" },
        { Money::MaxValue, ",", Unit::Maximum, 1001, 1, "18,446.7Q" },
        { 1200000, ",", Unit::Maximum, 0, 2, "1.20M" },
        { 1050000, ",", Unit::Maximum, 0, 2, "1.05M" },
        { 1050000, ",", Unit::Maximum, 0, 1, "1M" },
        { 1234567, ",", Unit::Thousand, 0, 1, "1,234.5K" },
        { 1234567, "", Unit::Million, 0, 1, "1.2M" },
        // a unit above the amount
        { 5, ",", Unit::Thousand, 0, 3, "0.005K" },
        { 5, ",", Unit::Thousand, 0, 2, "0K" },
        { 500, ",", Unit::Thousand, 0, 9, "0.500K" },
        // separators
        { 1234567, "x", Unit::None, 0, 0, "1x234x567" },
        { 1234567, ", ", Unit::None, 0, 0, "1,234,567" },
        { 1234567, "ab", Unit::None, 0, 0, "1234567" },
    };
    for (const Case& it : cases)
        EXPECT_EQ(Money(it.Amount).ToString(it.Separator, it.Drop, it.DropFrom, it.Point), it.Text) << it.Amount;
}
