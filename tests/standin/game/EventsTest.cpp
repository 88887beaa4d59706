#include <filesystem>

#include "engine/files/Files.h"
#include "protocol/EventMessages.h"
#include "standin/game/Features.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/event/EventFile.h"
#include "tests/standin/game/StandInTest.h"

namespace {
using Type = Request::DoOverAgainSetType::Types;
using State = Response::DoOverAgainGetState::States;

class EventsTest : public StandInTest {
protected:
    EventsTest()
    {
        Keep(game, state);
        Keep(game, chosen);
        Keep(game, rewarded);
        Keep(game, timesUp);
        Keep(game, chocolates);
        Keep(game, box);
        Keep(game, bonus);
        Keep(game, paid);
        Keep(game, started);
        Keep(game, ended);
    }
    State Ask()
    {
        Send(game, Request::DoOverAgainGetState {});
        return state->State;
    }

    std::optional<Response::DoOverAgainGetState> state;
    std::optional<Response::DoOverAgainSetType> chosen;
    std::optional<Response::DoOverAgainGetReward> rewarded;
    std::optional<Notify::DoOverAgainTimesUp> timesUp;
    std::optional<Notify::EventValentinesDayAdd> chocolates;
    std::optional<Response::EventValentinesDayUse> box;
    std::optional<Response::EventTimeWinLoseBonusInfo> bonus;
    std::optional<Response::EventTimeWinLoseBonusGetReward> paid;
    std::optional<Notify::StartEvent> started;
    std::optional<Notify::EndEvent> ended;
};

TEST_F(EventsTest, WhoComesBackInTimeHasHisRewardOnceADay)
{
    StandIn servers;
    LogIn(servers);
    EXPECT_EQ(Ask(), State::None);
    servers.StartEvent(EventCode::DoOverAgain);
    EXPECT_EQ(Ask(), State::Idle);
    // No time has been chosen yet, so there is nothing to claim.
    Send(game, Request::DoOverAgainGetReward {});
    EXPECT_EQ(rewarded->Result, Code(ResultCode::InvalidState));
    Send(game, Request::DoOverAgainSetType { Type::TwoHour });
    EXPECT_EQ(chosen->Result, Code(ResultCode::Success));
    // The first choice holds and can't be shortened afterwards.
    Send(game, Request::DoOverAgainSetType { Type::OneHour });
    EXPECT_EQ(chosen->Result, Code(ResultCode::InvalidState));
    const auto wait = [this] {
        app.StepFrame(3600);
        app.Step(1);
    };
    wait();
    EXPECT_EQ(Ask(), State::Process);
    // Two hours are 7200 seconds and 3601 have passed, so about 3599 are left.
    EXPECT_NEAR(state->LeftSec, 3600, 2);
    EXPECT_FALSE(timesUp);
    wait();
    EXPECT_TRUE(timesUp);
    EXPECT_EQ(Ask(), State::Claim);
    // The second claim is refused, and the chips are compared in both rounds: 20'000 more than at
    // login, not 40'000.
    for (const ResultCode result : { ResultCode::Success, ResultCode::InvalidState }) {
        Send(game, Request::DoOverAgainGetReward {});
        EXPECT_EQ(rewarded->Result, Code(result));
        EXPECT_EQ(bankroll->Bankroll, profile->Bankroll + 20'000);
    }
    // The event still runs, but after the reward it isn't offered again on the same day.
    EXPECT_EQ(Ask(), State::None);
}

TEST_F(EventsTest, WhoPlayedNoHandIsPaidForHisTime)
{
    StandIn servers;
    LogIn(servers);
    Send(game, Request::EventTimeWinLoseBonusInfo {});
    EXPECT_FALSE(bonus->IsValidGetRewardChip);
    EXPECT_EQ(bonus->TotalRewardChip, 0u);
    // The server itself says how long the wait is, so the test holds for any interval.
    app.StepFrame(float(bonus->IntervalSecond));
    Send(game, Request::EventTimeWinLoseBonusInfo {});
    EXPECT_TRUE(bonus->IsValidGetRewardChip);
    Send(game, Request::EventTimeWinLoseBonusGetReward {});
    EXPECT_GT(paid->RewardChip, 0u);
    EXPECT_EQ(bankroll->Bankroll, profile->Bankroll + paid->RewardChip);
}

TEST_F(EventsTest, TenChocolatesOpenABox)
{
    StandIn servers({ .Content = "content" });
    LogIn(servers);
    // Chocolates won while the event is off must not be counted, nor told to the client.
    servers.ForEachPlayer([&](Player& player) { GiveChocolates(servers, player, true); });
    app.Step(0.1);
    EXPECT_FALSE(chocolates) << "the event is off";
    servers.StartEvent(EventCode::ValentinesDay);
    servers.ForEachPlayer([&](Player& player) {
        // Three wins give 9 chocolates, three for each, and that is one too few for a box.
        for (int i = 0; i < 3; ++i)
            GiveChocolates(servers, player, true);
    });
    Send(game, Request::EventValentinesDayUse {});
    EXPECT_EQ(chocolates->CurRemainCount, 9u);
    EXPECT_EQ(box->Result, Code(ResultCode::InvalidState));
    // Enough for 200 boxes at 10 each even if not one chocolate is won back.
    servers.ForEachPlayer([](Player& player) { player.Account.Events.Chocolates = 2000; });
    std::map<uint32_t, int> prizes;
    uint64_t left = 2000;
    for (int i = 0; i < 200; ++i) {
        Send(game, Request::EventValentinesDayUse {});
        // Prizes from 165 on are chocolates in different amounts, so they are counted together
        // under 165.
        const bool isChocolate = box->ItemIndex >= 165;
        ++prizes[isChocolate ? 165 : box->ItemIndex];
        // A box costs 10 and may give some back: from 2000 it goes to 1990, or to 1990 and the
        // chocolates in it.
        EXPECT_EQ(box->CurRemainCount, left = left - 10 + (isChocolate ? box->ItemCount : 0));
    }
    // The prizes are drawn by chance. Of 200 boxes about 120 hold chips and 78 chocolates, and 40
    // either way leaves room for luck.
    EXPECT_NEAR(prizes[1], 120, 40);
    EXPECT_NEAR(prizes[165], 78, 40);
    EXPECT_EQ(bankroll->Bankroll, profile->Bankroll + uint64_t(prizes[1]) * 2000);
}

TEST_F(EventsTest, TheFileSaysWhichRun)
{
    const std::string path = testing::TempDir() + "standin-events.txt";
    // Without a file EventFile writes one itself, naming the events that run from the start. One
    // left by an earlier run would hide that.
    std::filesystem::remove(path);
    StandIn servers;
    LogIn(servers);
    EventFile file(servers, path);
    EXPECT_EQ(AsText(Files::ReadAll(path)), "DailyLogin\nTimeWinLoseBonus\nFirstPurchaseBonus\n");
    // The file says what is running already, so nothing starts or ends.
    file.Follow();
    app.Step(0.1);
    EXPECT_FALSE(started || ended);
    // Windows line ends, a blank in front and a missing last line break must not spoil a name.
    // ValentinesDay is new here and TimeWinLoseBonus is gone, so one starts and the other ends.
    Files::WriteAll(path, AsBytes("DailyLogin\r\n ValentinesDay\nFirstPurchaseBonus"));
    file.Follow();
    app.Step(0.1);
    EXPECT_EQ(started->EventCode, int(EventCode::ValentinesDay));
    EXPECT_EQ(ended->EventCode, int(EventCode::TimeWinLoseBonus));
}
} // namespace
