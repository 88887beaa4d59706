/*
 * Checks how a table's condition is matched against a filter, and how a condition is hashed and
 * printed.
 */
#include "protocol/TableCondition.h"

#include <gtest/gtest.h>

TEST(TableCondition, OnlyTheArgumentHasWildcards)
{
    const TableCondition table(Poker::Holdem, GameRule::RingGame, GameSpeed::Normal, GamePlayers::Nine, 3);
    TableCondition filter(Poker::Holdem, GameRule::RingGame, GameSpeed::Max, GamePlayers::Max, 3);
    EXPECT_TRUE(table.Value.Equals(table.Value));
    EXPECT_TRUE(table.Value.Equals(filter.Value));
    // The call isn't symmetric: Max in the object itself matches only Max, so the filter has to be
    // the argument.
    EXPECT_FALSE(filter.Value.Equals(table.Value));

    // Wildcards for speed and players excuse nothing else: a different BuyinIdx, and below a
    // different game or rule, still prevents a match.
    filter.Value.BuyinIdx = 4;
    EXPECT_FALSE(table.Value.Equals(filter.Value));
    filter.Value = { Poker::Omaha, GameRule::RingGame, GameSpeed::Max, GamePlayers::Max, 3 };
    EXPECT_FALSE(table.Value.Equals(filter.Value));
    filter.Value = { Poker::Holdem, GameRule::Tournament, GameSpeed::Max, GamePlayers::Max, 3 };
    EXPECT_FALSE(table.Value.Equals(filter.Value));
}

TEST(TableCondition, HashAndText)
{
    const TableCondition ring(Poker::Holdem, GameRule::RingGame, GameSpeed::Normal, GamePlayers::Nine, 3);
    EXPECT_EQ(ring.GetHashCode(), 41539);
    EXPECT_EQ(ring.ToString(), "Holdem,RingGame,Normal,Nine,3");

    const TableCondition fast(Poker::Holdem, GameRule::Tournament, GameSpeed::Fast, GamePlayers::Five, 260);
    EXPECT_EQ(fast.GetHashCode(), 344388);
    // A speed without a name is printed as its number.
    EXPECT_EQ(TableCondition(Poker::Seven, GameRule::RingGame, GameSpeed(15), GamePlayers::Max, -1).ToString(),
        "Seven,RingGame,15,Max,-1");
}
