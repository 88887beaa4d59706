/*
 * Checks that enum values and names convert both ways, reading names in any case and printing a
 * value without a name as its number.
 */
#include "engine/basics/EnumNames.h"

#include <gtest/gtest.h>

namespace {
enum class Suit { None = -1, Spade, Heart, Club = 7 };
enum class Far : uint16_t { Here = 1000, There = 1003 };
} // namespace
// Far begins at 1000, so its span is stated here, ahead of the first use, as a specialization must
// be.
template <> inline constexpr EnumSpan kEnumSpan<Far> { 1000, 1003 };

TEST(EnumNamesTest, ThereAndBack)
{
    EXPECT_EQ(EnumName(Suit::None), "None");
    EXPECT_EQ(EnumName(Suit::Club), "Club");
    EXPECT_EQ(EnumName(Suit(5)), "5");
    EXPECT_EQ(EnumName(Suit(500)), "500");
    EXPECT_EQ(ParseEnum<Suit>("hEART"), Suit::Heart);
    EXPECT_EQ(ParseEnum<Suit>("Joker"), std::nullopt);
    EXPECT_EQ(ParseEnum<Suit>(""), std::nullopt);
    EXPECT_EQ(EnumName(Far::There), "There");
    EXPECT_EQ(EnumName(Far(7)), "7");
}
