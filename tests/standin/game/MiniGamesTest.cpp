/*
 * Tests the slot machine and the video poker, first the reels alone and then both games through a
 * logged-in client and its servers. The reels are checked by trying each combination of stops. The
 * other tests script the next reels or cards, send a request and compare the account on the
 * servers with a running count of chips. What matters is when money moves: a bet is taken at once,
 * a win later and just once, even if the client or the servers go away in between.
 */
#include <filesystem>

#include "protocol/MiniGameMessages.h"
#include "standin/game/NumberTable.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/minigame/SlotReels.h"
#include "tests/standin/game/StandInTest.h"

using testing::ElementsAre;

namespace {
constexpr uint64_t kBet = 500;

TEST(SlotReelsTest, PaysWhatItsTableSays)
{
    std::vector<uint64_t> strip;
    for (const auto& row : ReadNumbers("content/tables/slot_machine_reel_info.csv", { "symbol" }))
        strip.push_back(row[0]);
    const SlotReels reels(strip);
    std::map<uint32_t, int> wins;
    uint64_t paid = 0;
    int halfway = 0; // reels that rest between two symbols
    // The expected counts add up to 4096, which is 16 x 16 x 16, so each combination of 16 stops
    // is met once. With one bet on each of them 3916 bets come back, about 95.6 %.
    for (int a = 0; a < reels.Stops(); ++a) {
        for (int b = 0; b < reels.Stops(); ++b) {
            for (int c = 0; c < reels.Stops(); ++c) {
                const SlotReels::Result result = reels.Stop({ a, b, c });
                ++wins[result.PayRow];
                paid += result.Factor;
                // An odd row lies between two symbols. Stops 5, 1, 1 rest at 12, 3, 3, for
                // example, which adds two.
                for (const uint32_t row : result.Rows)
                    halfway += row % 2;
            }
        }
    }
    const std::map<uint32_t, int> expected { { 0, 3291 }, { 1, 624 }, { 2, 117 }, { 3, 27 }, { 4, 24 }, { 5, 8 },
        { 6, 2 }, { 7, 1 }, { 8, 1 }, { 9, 1 } };
    EXPECT_EQ(wins, expected);
    EXPECT_EQ(paid, 3916u);
    EXPECT_EQ(halfway, 2 * 624 + 117);
}

class MiniGamesTest : public StandInTest {
protected:
    MiniGamesTest()
    {
        Keep(game, info);
        Keep(game, spun);
        Keep(game, ended);
        Keep(game, dealt);
    }
    // Returns the win that is announced, which is not yet in the bankroll. The answer has to be
    // there when Send returns, or this would read an earlier spin.
    uint64_t Spin(uint64_t bet = kBet)
    {
        Send(game, Request::PlaySlotMachine { .SlotMachineType = 0, .BetMoney = uint32_t(bet) });
        return spun->WinMoney;
    }
    // Asks the servers' account, as the profile still shows the bankroll of the login.
    uint64_t Bankroll(StandIn& servers) { return servers.FindAccount(profile->PlayerUid)->Profile.Bankroll; }

    std::optional<Notify::SlotMachineInfo> info;
    std::optional<Response::PlaySlotMachine> spun;
    std::optional<Response::EndSlotMachine> ended;
    std::optional<Response::DealJacksOrBetter> dealt;
};

TEST_F(MiniGamesTest, ASpinIsPaidOnceWhenItsReelsStand)
{
    StandIn servers({ .Content = "content" });
    LogIn(servers);
    EXPECT_EQ(info->TodayWinMoney, 0u);
    uint64_t chips = profile->Bankroll;

    servers.Play().StopReels({ 0, 0, 0 }); // clubs
    EXPECT_EQ(Spin(), 12 * kBet);
    EXPECT_THAT(*spun->RealReelNums, ElementsAre(2, 2, 2));
    EXPECT_EQ(spun->PayTableIndex, 3u);
    // The count is changed within the comparison, so each check builds on the one before; the
    // macro evaluates its arguments once.
    EXPECT_EQ(Bankroll(servers), chips -= kBet);
    Send(game, Request::EndSlotMachine {});
    EXPECT_EQ(ended->TodayWinMoney, 12 * kBet);
    EXPECT_EQ(Bankroll(servers), chips += 12 * kBet);
    // A second end finds nothing left to pay, and neither do the 20 seconds after it.
    Send(game, Request::EndSlotMachine {});
    app.Step(20);
    EXPECT_EQ(Bankroll(servers), chips);

    // Its end is lost: the next spin pays it, or some time.
    servers.Play().StopReels({ 5, 1, 1 });
    servers.Play().StopReels({ 5, 5, 1 });
    EXPECT_EQ(Spin(), kBet);
    EXPECT_THAT(*spun->RealReelNums, ElementsAre(12, 3, 3));
    EXPECT_EQ(Spin(), 4 * kBet);
    // The first of these spins costs 500 and wins 500, which the second one pays before its own
    // bet is taken. That leaves one bet less than before.
    EXPECT_EQ(Bankroll(servers), chips -= kBet);
    game.Disconnect(HoldemDisconnectReason::Reconnect);
    // The win is still open after 14 seconds and paid after 16, though the client is gone.
    app.Step(14);
    EXPECT_EQ(Bankroll(servers), chips);
    app.Step(2);
    EXPECT_EQ(Bankroll(servers), chips += 4 * kBet);
    const std::string key = *loggedIn->AccessKey;
    LogIn(servers, key);
    // The wins of the day outlast the new login: 12 + 1 + 4 bets.
    EXPECT_EQ(info->TodayWinMoney, 17 * kBet);
}

TEST_F(MiniGamesTest, ARestartLosesNoWin)
{
    const std::string file = testing::TempDir() + "standin-wins.db";
    // An account left by an earlier run would change the sums.
    std::filesystem::remove(file);
    {
        StandIn servers({ .File = file, .Content = "content" });
        LogIn(servers);
        servers.Play().StopReels({ 14, 14, 14 }); // crowns
        EXPECT_EQ(Spin(), 600 * kBet);
    }
    StandIn servers({ .File = file, .Content = "content" });
    // The win was still open when the first servers ended. The profile is from before the spin, so
    // the difference is 600 bets won less the one paid.
    EXPECT_EQ(Bankroll(servers), profile->Bankroll + 599 * kBet);
}

TEST_F(MiniGamesTest, BetsThatAreNoneCostNothing)
{
    StandIn servers({ .Content = "content" });
    LogIn(servers);
    Spin(501);
    EXPECT_EQ(spun->Result, Code(ResultCode::InvalidParam));
    Send(game, Request::DealJacksOrBetter { 501 });
    EXPECT_EQ(dealt->Result, Code(ResultCode::InvalidParam));
    // The change is a difference and negative here. It leaves 499 chips, one too few for the bet
    // of 500.
    servers.ChangeBankroll(profile->PlayerUid, 499 - int64_t(profile->Bankroll));
    Spin();
    EXPECT_EQ(spun->Result, Code(ResultCode::ShortMoney));
    Send(game, Request::DealJacksOrBetter { 500 });
    EXPECT_EQ(dealt->Result, Code(ResultCode::ShortMoney));
    EXPECT_EQ(Bankroll(servers), 499u);
}

TEST_F(MiniGamesTest, AHandOfVideoPokerIsPaidAsItIsDealt)
{
    StandIn servers({ .Content = "content" });
    LogIn(servers);
    uint64_t chips = profile->Bankroll;
    // The map sorts the hands by their text, which does no harm, as the count of chips runs on
    // from hand to hand. Tens win nothing and jacks three bets, so 100 chips on jacks end 200 up.
    for (const auto& [cards, rate] : std::map<std::string, uint64_t> { { "Th Td 2c 5s 9h", 0 }, { "Jh Jd 2c 5s 9h", 3 },
             { "3h 3d 2c 2s 9h", 5 }, { "Ah 2d 3c 4s 5h", 14 }, { "2h 2d 2c 2s 9h", 150 }, { "9h Th Jh Qh Kh", 500 },
             { "Ah Th Jh Qh Kh", 2500 } }) {
        servers.Play().Deal(cards);
        Send(game, Request::DealJacksOrBetter { 100 });
        EXPECT_EQ(dealt->Cards, cards);
        EXPECT_EQ(Bankroll(servers), chips -= 100);
        app.Step(2);
        EXPECT_EQ(Bankroll(servers), chips += rate * 100) << cards;
    }
}
} // namespace
