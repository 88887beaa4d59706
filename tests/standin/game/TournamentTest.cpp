#include <numeric>
#include <set>

#include "engine/basics/Random.h"
#include "protocol/Command.h"
#include "protocol/TableMessages.h"
#include "protocol/TableNotifications.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/CardRoom.h"
#include "tests/standin/game/StandInTest.h"

namespace {
constexpr uint64_t kStack = 2000, kFee = 1000, kTaxRate = 10;
constexpr int kFirstLevel = 4;
constexpr uint64_t kLevelReward = 500; // chips, times the level

// Several players at one table, each with a link of his own. What the servers send to any of them is heard here.
class TournamentTest : public StandInTest, public testing::WithParamInterface<int> {
protected:
    struct Guest {
        NetworkManager& Link = SceneObject::Create().AddComponent<NetworkManager>();
        std::string Key;
        uint64_t Chips = 0; // before
    };

    TournamentTest()
    {
        Keep(game, joined);
        Keep(game, turn);
        game.packetHandler->RegisterDispatcher(
            uint32_t(Command::GAME_TOURNAMENT_PRIZE), [this](const Kuv::Net::NetCommand& command) {
                const auto prize = HoldemRecvPacket<Notify::RewardTournamentPrize>::Parse(command);
                EXPECT_TRUE(prizes.emplace(prize.PlayerUid, prize).second) << "a second prize";
            });
        servers.Play().StopThinking();
        servers.Play().RaiseBlindsEvery(60);
        for (int i = 0; i < GetParam(); ++i) {
            Guest guest;
            guest.Link.Init({ "Test", 65536, 65536, 10, 0 });
            LogIn(guest);
            guest.Key = *loggedIn->AccessKey;
            guest.Chips = profile->Bankroll;
            guests.emplace(profile->PlayerUid, guest);
        }
    }

    void LogIn(Guest& guest)
    {
        Connect(login, servers.LoginPort());
        Send(login, Request::ServerInfo { .Version = "1.0", .AccessKey = guest.Key });
        Connect(guest.Link, serverInfo->ServerPort);
        if (guest.Key.empty())
            Send(guest.Link, Request::CreateAccount { .AccessKey = serverInfo->AccessKey });
        else
            Send(guest.Link, Request::LoginAccount { .AccessKey = serverInfo->AccessKey });
    }
    void WithTable(const std::function<void(PlayTable& table)>& work)
    {
        servers.ForEachPlayer([&, isFirst = true](Player&) mutable {
            const auto table = servers.Tables().Find(joined->TableNumber);
            if (std::exchange(isFirst, false) && table)
                work(*table);
        });
    }
    void SitDown()
    {
        for (auto& [uid, guest] : guests) {
            Send(guest.Link,
                Request::JoinGame {
                    .Rule = 1, .Players = int16_t(GetParam()), .Speed = 20, .BuyinIdx = 0, .SeatNumber = -1 });
            ASSERT_EQ(joined->Result, Code(ResultCode::Success));
        }
    }
    // All stacks, by user id; none during a hand.
    std::map<uint64_t, uint64_t> StacksBetweenHands()
    {
        std::map<uint64_t, uint64_t> stacks;
        WithTable([&](PlayTable& table) {
            for (const Struct::PlayerData& sitter : table.Sitters()) {
                if (table.IsBetweenHands())
                    stacks[sitter.PlayerUid] = sitter.StackMoney;
            }
        });
        return stacks;
    }
    // Whoever's turn it is bets, calls, folds, or checks when he can't do that.
    void Move()
    {
        const int32_t seat = std::exchange(turn, std::nullopt)->CurrentBettingSeatNumber;
        uint64_t uid = 0;
        WithTable([&](PlayTable& table) {
            for (const Struct::PlayerData& sitter : table.Sitters())
                uid = sitter.SeatNumber == seat ? sitter.PlayerUid : uid;
        });
        static constexpr GameAction actions[] = { GameAction::Allin, GameAction::Call, GameAction::Fold };
        NetworkManager& link = guests.at(uid).Link;
        for (const GameAction action : { actions[random.Range(0, 3)], GameAction::Check }) {
            if (link.IsConnected() && !turn)
                Send(link,
                    Request::CommandBetting { .TableNumber = joined->TableNumber, .BetAction = uint16_t(action) });
        }
    }
    // Until everybody has his place, or for so long.
    void PlayOn(double seconds = 20000)
    {
        const double end = servers.Now() + seconds;
        while (servers.Now() < end && prizes.size() < guests.size()) {
            if (turn)
                Move();
            app.Step(0.2);
            const auto stacks = StacksBetweenHands();
            const uint64_t chips = std::accumulate(stacks.begin(), stacks.end(), uint64_t(0),
                [](uint64_t sum, auto& stack) { return sum + stack.second; });
            ASSERT_TRUE(stacks.empty() || chips == kStack * guests.size()) << chips;
        }
    }

    StandIn servers { { .Content = "content" } };
    std::map<uint64_t, Guest> guests;
    std::optional<Response::JoinGame> joined;
    std::optional<Notify::GameStartBettingPlayer> turn;
    std::map<uint64_t, Notify::RewardTournamentPrize> prizes;
    Random random { 5 };
};
} // namespace

TEST_P(TournamentTest, EverybodyGetsOnePlaceAndNoChipIsLost)
{
    SitDown();
    PlayOn(20);
    // The richest loses his connection for a while, and then nobody says anything.
    std::map<uint64_t, uint64_t> stacks;
    ASSERT_TRUE(app.StepUntil([&] { return !(stacks = StacksBetweenHands()).empty(); }, 300));
    const auto richest =
        std::max_element(stacks.begin(), stacks.end(), [](auto& a, auto& b) { return a.second < b.second; });
    Guest& away = guests.at(richest->first);
    away.Link.Disconnect(HoldemDisconnectReason::Reconnect);
    PlayOn(20);
    LogIn(away);
    app.Step(60);
    PlayOn();

    std::set<int> places;
    uint64_t sum = 0;
    for (const auto& [uid, prize] : prizes) {
        places.insert(prize.Ranking);
        sum += prize.Prize;
        uint64_t expected = guests.at(uid).Chips - kFee + prize.Prize;
        const auto account = servers.FindAccount(uid);
        for (int level = kFirstLevel + 1; level <= account->Profile.Level; ++level)
            expected += kLevelReward * uint64_t(level);
        EXPECT_EQ(account->Profile.Bankroll, expected) << "place " << prize.Ranking;
        EXPECT_EQ(account->AtTables.size(), 0u);
    }
    EXPECT_EQ(int(places.size()), GetParam());
    EXPECT_EQ(sum, kFee * guests.size() * (100 - kTaxRate) / 100);
}

TEST_P(TournamentTest, WhoeverIsAwayLearnsHisPlaceWhenHeIsBack)
{
    SitDown();
    auto& [uid, away] = *guests.begin();
    away.Link.Disconnect(HoldemDisconnectReason::Reconnect);
    const auto isOut = [&, uid = uid] {
        if (turn)
            Move();
        return servers.FindAccount(uid)->AtTables.size() == 0;
    };
    ASSERT_TRUE(app.StepUntil(isOut, 20000));
    EXPECT_FALSE(prizes.contains(uid));
    LogIn(away);
    EXPECT_TRUE(prizes.contains(uid));
    app.Step(1);
    away.Link.Disconnect(HoldemDisconnectReason::Reconnect);
    LogIn(away); // says it only once
}

INSTANTIATE_TEST_SUITE_P(Seats, TournamentTest, testing::Values(5, 9));
