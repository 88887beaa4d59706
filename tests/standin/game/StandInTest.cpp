#include "tests/standin/game/StandInTest.h"

#include <filesystem>

#include "engine/web/WebRequest.h"
#include "protocol/Command.h"
#include "protocol/MailMessages.h"
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableMessages.h"
#include "standin/game/account/PlayerAccount.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
TEST_F(StandInTest, TheGuestOfTheFirstRunIsThereAtTheSecond)
{
    const std::string file = testing::TempDir() + "standin-players.db";
    std::filesystem::remove(file);
    uint16_t port = 0;
    {
        StandIn servers({ .File = file });
        port = servers.LoginPort();
        LogIn(servers);
        EXPECT_THAT(order,
            ElementsAre(
                "SERVER_INFO", "CREATE_ACCOUNT", "LOGIN_ACCOUNT", "LOGIN_HOLDEM_GAME", "HOLDEM_PLAY_TABLE_LIST"));
        ASSERT_TRUE(loggedIn && profile);
        EXPECT_EQ(loggedIn->UserType, int(LoginUserType::Guest));
        Send(game, Request::ChangeName { .Name = " Ada " });
    }
    const std::string uid = *loggedIn->UniqueID, key = *loggedIn->AccessKey;
    StandIn servers({ .File = file });
    EXPECT_EQ(servers.LoginPort(), port);
    for (int i = 0; i < 2; ++i) {
        LogIn(servers, key);
        EXPECT_THAT(order, ElementsAre("SERVER_INFO", "LOGIN_ACCOUNT", "LOGIN_HOLDEM_GAME", "HOLDEM_PLAY_TABLE_LIST"));
        EXPECT_EQ(std::to_string(profile->PlayerUid), uid);
        EXPECT_EQ(profile->AccountName, "Ada");
        EXPECT_EQ(loggedIn->AccessKey, key);
    }
}

TEST_F(StandInTest, AnswersFollowTheScript)
{
    StandIn servers;
    servers.Login().Refuse(ResultCode::InvalidVersion);
    LogIn(servers);
    EXPECT_EQ(serverInfo->ResultCode, Code(ResultCode::InvalidVersion));

    servers.LoginHandshake().Cut();
    LogIn(servers);
    EXPECT_TRUE(login.IsIdle());
    servers.LoginHandshake().Delay(1);
    LogIn(servers);
    EXPECT_TRUE(login.IsConnected());
    EXPECT_FALSE(serverInfo); // the question was not sent, for the link was not approved
    app.Step(1);
    Send(login, Request::ServerInfo {});
    EXPECT_TRUE(serverInfo);

    servers.Game().Pass();
    servers.Game().Refuse(ResultCode::ExpiredTime);
    LogIn(servers);
    const std::string key = *loggedIn->AccessKey;
    LogIn(servers, key);
    EXPECT_THAT(order, ElementsAre("SERVER_INFO", "LOGIN_ACCOUNT"));
    EXPECT_EQ(loggedIn->ResultCode, Code(ResultCode::ExpiredTime));
    EXPECT_EQ(loggedIn->UserType, int(LoginUserType::Guest));

    servers.Game().Delay(3);
    LogIn(servers, key);
    app.Step(2.5);
    EXPECT_FALSE(loggedIn);
    app.Step(0.6);
    EXPECT_TRUE(loggedIn);

    servers.Game().Silence();
    LogIn(servers, key);
    app.Step(60);
    EXPECT_FALSE(loggedIn);
    EXPECT_TRUE(game.IsConnected());

    servers.Game().Cut();
    LogIn(servers, key);
    EXPECT_FALSE(loggedIn);
    EXPECT_TRUE(game.IsIdle());

    LogIn(servers, "nobody's");
    EXPECT_EQ(serverInfo->ResultCode, Code(ResultCode::InvalidAccessKey));
}

TEST_F(StandInTest, GoesAwayAndComesBackOnItsPorts)
{
    StandIn servers;
    LogIn(servers);
    ASSERT_TRUE(loggedIn);
    servers.GoAway();
    app.Step(0.1);
    EXPECT_TRUE(game.IsIdle());
    LogIn(servers);
    EXPECT_TRUE(login.IsIdle());
    servers.ComeBack();
    LogIn(servers);
    EXPECT_TRUE(loggedIn);
}

TEST_F(StandInTest, EchoesEveryFiveSecondsOfTheTestsClock)
{
    StandIn servers;
    int echoes = 0;
    game.packetHandler->RegisterDispatcher(uint32_t(Command::ECHO), [&](const Kuv::Net::NetCommand&) { ++echoes; });
    LogIn(servers);
    app.Step(4.8);
    EXPECT_EQ(echoes, 0);
    app.Step(60);
    EXPECT_EQ(echoes, 12);
}

TEST_F(StandInTest, HandlersMayBeReplacedAndPlayersSpokenTo)
{
    StandIn servers;
    LogIn(servers);
    servers.TakeReceived();
    std::optional<Response::JoinGame> joined;
    Keep(game, joined);
    Send(game, Request::JoinGame {});
    EXPECT_EQ(joined->Result, Code(ResultCode::NotExistEmptyTable));
    servers.On<Request::JoinGame>([](Player& player, const Request::JoinGame&) {
        player.Send(Response::JoinGame { .Result = int16_t(ResultCode::Success), .TableNumber = 7 });
    });
    Send(game, Request::JoinGame {});
    EXPECT_EQ(joined->TableNumber, 7u);
    EXPECT_EQ(servers.TakeReceived().size(), 2u);

    servers.ForEachPlayer([](Player& player) { player.ChangeBankroll(-100); });
    app.Step(0.1);
    EXPECT_EQ(bankroll->Bankroll, profile->Bankroll - 100);
    EXPECT_FALSE(bankroll->IsIncrease);
}

TEST_F(StandInTest, PagesFollowTheSameClockAndScript)
{
    StandIn servers;
    servers.Page("/status").Delay(8);
    servers.Page("/status").Silence();
    servers.Page("/status").Cut();
    servers.Page("/status").Refuse(ResultCode::Fail);
    const std::string address = servers.Web().Address("/status");
    auto request = std::make_unique<WebRequest>(address);
    app.Step(7.9);
    EXPECT_FALSE(request->IsDone());
    app.Step(0.2);
    EXPECT_EQ(request->Text(), "ok");

    request = std::make_unique<WebRequest>(address);
    app.Step(60);
    EXPECT_FALSE(request->IsDone());
    request = std::make_unique<WebRequest>(address);
    EXPECT_TRUE(app.StepUntil([&] { return request->IsDone(); }));
    EXPECT_FALSE(request->Error().empty());
    request = std::make_unique<WebRequest>(address);
    app.Step(0.1);
    EXPECT_EQ(request->Error(), "HTTP 503");
    request = std::make_unique<WebRequest>(address);
    app.Step(0.1);
    EXPECT_EQ(request->Text(), "ok");
}

TEST_F(StandInTest, WhatBotsAndPlayersOwnLasts)
{
    const std::string file = testing::TempDir() + "standin-items.db";
    std::filesystem::remove(file);
    const uint64_t bot = Bot::UidOf(3);
    std::optional<Notify::InventoryItemInfo> changed;
    Keep(game, changed);
    const auto slots = [](StandIn& servers, uint64_t uid) {
        std::vector<std::pair<int, uint32_t>> slots;
        const PlayerAccount account = servers.FindAccount(uid).value();
        for (const auto& [slot, item] : account.Property.Items)
            slots.emplace_back(slot, item);
        return slots;
    };
    {
        StandIn servers({ .File = file, .Content = "content" });
        LogIn(servers);
        servers.ForEachPlayer([&](Player& player) {
            for (const uint32_t item : { 101u, 102u, 103u })
                EXPECT_TRUE(servers.GiveItem(player.Account.Uid(), item));
            EXPECT_FALSE(servers.TakeItem(player.Account.Uid(), 2, 101));
            EXPECT_TRUE(servers.TakeItem(player.Account.Uid(), 2, 102));
            EXPECT_TRUE(servers.GiveItem(player.Account.Uid(), 104));
            while (servers.GiveItem(bot, 101)) { } // until there is no room
            EXPECT_EQ(slots(servers, bot).size(), 50u);
            servers.ChangeBankroll(bot, -1000);
        });
        app.Step(0.1);
        EXPECT_EQ(changed->SlotItemInfo->SlotNo, 2);
        EXPECT_EQ(changed->SlotItemInfo->ItemIndex, 104u);
    }
    StandIn servers({ .File = file });
    EXPECT_THAT(
        slots(servers, profile->PlayerUid), ElementsAre(std::pair(1, 101), std::pair(2, 104), std::pair(3, 103)));
    EXPECT_EQ(slots(servers, bot).size(), 50u);
    EXPECT_EQ(servers.FindAccount(bot)->Profile.Bankroll, Bot::FirstAccount(3).Profile.Bankroll - 1000);
    LogIn(servers);
    EXPECT_EQ(profile->PlayerUid, 1002u); // not behind the bots
}

TEST_F(StandInTest, FreeChipsComeOnceADay)
{
    StandIn servers;
    std::optional<Response::TakeDailyFreeChip> taken;
    Keep(game, taken);
    LogIn(servers);
    Send(game, Request::TakeDailyFreeChip {});
    EXPECT_EQ(taken->Result, Code(ResultCode::Success));
    EXPECT_GT(bankroll->Bankroll, profile->Bankroll);
    Send(game, Request::TakeDailyFreeChip {});
    EXPECT_EQ(taken->Result, Code(ResultCode::NotYet));
}

TEST_F(StandInTest, LinksAGuestToFacebookOrShowsWhoseItIs)
{
    StandIn servers;
    LogIn(servers);
    Send(game, Request::LinkFacebook { .FBUserID = "f1", .FBAccessToken = "t" });
    EXPECT_FALSE(linked->ReconnectFlag);
    const std::string first = *loggedIn->UniqueID;
    EXPECT_EQ(linked->UniqueID, first);

    LogIn(servers);
    EXPECT_NE(loggedIn->UniqueID, first);
    Send(game, Request::LinkFacebook { .FBUserID = "f1", .FBAccessToken = "t" });
    EXPECT_TRUE(linked->ReconnectFlag);
    EXPECT_EQ(linked->UniqueID, first);
    LogIn(servers, *linked->AccessKey);
    EXPECT_EQ(loggedIn->UserType, int(LoginUserType::Facebook));
}
} // namespace
