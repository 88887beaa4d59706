/*
 * Drives the table model by itself, without a view, and reads back what it keeps. The fixture owns
 * one empty table for nine and seats players at it; the tests then feed pots, cards, rounds and
 * turns through the Update methods. Step moves the clock that a turn is measured by.
 */
#include "table/model/HoldemTable.h"

#include "tests/GameTest.h"

namespace {
struct HoldemTableTest : GameTest {
    HoldemTable table { { 7,
        std::make_shared<TableCondition>(Poker::Holdem, GameRule::RingGame, GameSpeed::Fast, GamePlayers::Nine, 0) } };

    // Whoever sits down has 1000 in the stack and 50 already bet; the test of the streets counts
    // on both amounts.
    void Seat(int32_t seat, uint64_t uid, bool isMe = false)
    {
        PlayerInfoData info;
        info.seatNumber = seat;
        info.playerUid = uid;
        table.JoinPlayer(info, { 1000, 50 }, isMe);
    }
};
} // namespace

TEST_F(HoldemTableTest, OnePlayerASeat)
{
    Seat(2, 20, true);
    Seat(2, 21);
    EXPECT_EQ(table.players().size(), 1u);
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("already exist player calling OnJoingPlayer: 21")));
    EXPECT_EQ(table.myPlayer()->info().playerUid, 20u);
    table.LeavePlayer(20);
    EXPECT_FALSE(table.myPlayer());
}

TEST_F(HoldemTableTest, StreetsClearBetsAndTheEndClearsTheHand)
{
    Seat(0, 10);
    table.UpdatePot(300);
    // Two spaces in a row don't make an empty card: 9d still lands at index 4.
    table.UpdateCommunityCard("Ah Kd 7c 2s  9d 3h");
    table.UpdatePlayerPocketCard({ { 10, "As Ad 2c" } });
    const PlayerPtr player = table.GetPlayerData(10);
    EXPECT_EQ(table.commCards()[4], "9d");
    EXPECT_EQ(player->pocketCards(), (PocketCards { "As", "Ad" }));

    table.UpdateTableRoundState(GameRound::Betting, GameBettingRound::Preflop);
    EXPECT_EQ(player->money().betMoney, 50u);
    table.UpdateTableRoundState(GameRound::Betting, GameBettingRound::Flop);
    EXPECT_EQ(player->money().betMoney, 0u);
    table.UpdateTableRoundState(GameRound::EndRound, GameBettingRound::River);
    EXPECT_EQ(table.potMoney(), 0u);
    EXPECT_EQ(table.commCards(), CommunityCards());
    EXPECT_EQ(player->pocketCards(), PocketCards());
    EXPECT_EQ(player->money().stackMoney, 1000u);
    // A single card is no hand, so the pocket stays empty.
    table.UpdatePlayerPocketCard({ { 10, "As" } });
    EXPECT_EQ(player->pocketCards(), PocketCards());
}

TEST_F(HoldemTableTest, CountsATurnHalfASecondShort)
{
    EXPECT_FALSE(table.TryGetCurrentBettingData().isRunning);
    Seat(3, 30);
    table.UpdateBeginBetting(3, 3000, 15000);
    IHoldemTableData::Turn turn = table.TryGetCurrentBettingData();
    EXPECT_TRUE(turn.isRunning);
    // 15 s less the 3 s already gone less the half second leaves 11.5; the limit shrinks to 14.5
    // likewise.
    EXPECT_FLOAT_EQ(turn.remainingSec, 11.5f);
    EXPECT_FLOAT_EQ(turn.limitSec, 14.5f);
    Step(11.6f);
    turn = table.TryGetCurrentBettingData();
    EXPECT_FALSE(turn.isRunning);
    EXPECT_EQ(turn.player->info().seatNumber, 3);
    table.UpdateBeginBetting(4, 0, 15000); // nobody sits there
    EXPECT_FALSE(table.TryGetCurrentBettingData().player);
}

TEST_F(HoldemTableTest, FindsTheClosestPlayerGoingRound)
{
    Seat(2, 20);
    Seat(7, 70);
    // The search goes upward and wraps after seat 8: 3 finds 7 though 2 is nearer, and 8 passes 0
    // and 1 to reach 2. Starts beyond the last seat wrap too, while -1 gives -1.
    const std::pair<int32_t, int32_t> cases[] = { { 8, 2 }, { 3, 7 }, { 0, 2 }, { 11, 2 }, { 9, 2 }, { -1, -1 } };
    for (const auto& [start, closest] : cases)
        EXPECT_EQ(table.GetClosestPlayerSeatNumber(start), closest) << start;
}
