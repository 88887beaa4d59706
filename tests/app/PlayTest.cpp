#include "tests/app/PlayTest.h"

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/photo/UserPhotoLoader.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/Option.h"
#include "data/tables/GamePocketRankTableScript.h"
#include "engine/sound/Mixer.h"
#include "engine/view/TextField.h"
#include "protocol/MailMessages.h"
#include "protocol/ServiceMessages.h"
#include "standin/game/Features.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/Bot.h"
#include "standin/game/table/CardRoom.h"
#include "table/guide/RangeGuide.h"
#include "table/hud/TableHudUI.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableActionControl.h"
#include "table/view/PlayerFrameUI.h"
#include "table/view/TableUI.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/ProfilePopupData.h"
#include "ui/popup/data/ShopPopupData.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

TEST_F(PlayTest, ANewGuestIsKnownAtTheNextStart)
{
    uint64_t player = 0;
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu());
        player = MyUserData::Instance()->playerUid();
        EXPECT_NE(player, 0u);
        EXPECT_EQ(client.Text("top/profile/name"), MyUserData::Instance()->accountName());

        // The back key asks before it ends the game.
        client.PressBack();
        EXPECT_TRUE(client.IsOpen(PopupType::TopMsgYesNo));
        client.TapIn(PopupType::TopMsgYesNo, "yes");
        EXPECT_TRUE(App::Get().HasQuit());
    }
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(MyUserData::Instance()->playerUid(), player);
}

TEST_F(PlayTest, WhoHasTurnedTheMusicOffHearsNoneAtTheStart)
{
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu());
        Option::SetValue("music", "0");
        Option::SetValue("sound", "0");
    }
    Client client(folder);
    Mixer mixer;
    float loudest = 0;
    const auto isPlaying = [&] {
        std::array<float, 2 * Mixer::kRate / 60> heard {};
        mixer.Mix(heard.data(), int(heard.size() / 2));
        loudest = std::max(loudest, *std::max_element(heard.begin(), heard.end()));
        return mixer.CountVoices() > 0;
    };
    ASSERT_TRUE(client.WaitFor(isPlaying));
    EXPECT_EQ(loudest, 0);
}

TEST_F(PlayTest, TheNextDaysLoginBringsFreeChips)
{
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(client.Text("top/chip/bankroll"), "$30,000");
    client.Servers.ForEachPlayer([](Player& player) {
        player.Account.Shop.FreeChipsDate = "";
        player.Account.Stats.HandCnt = 7;
    });
    SceneManager::Instance()->ChangeScene(SceneType::Reload);
    client.Step(1);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(client.Text("top/chip/bankroll"), "$36,000"); // 5,000, and 1,000 for coming back
    EXPECT_EQ(MyUserData::Instance()->playStat().handCnt, 7u);
}

TEST_F(PlayTest, EveryButtonLeadsBackToTheMenu)
{
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    for (const char* const button :
        { "top/profile", "top/chip", "top/leaderboard", "top/friend", "top/setting", "tiles/tables", "tiles/sitngo",
            "tiles/free", "tiles/mini", "bottom/play", "bottom/loginWithFacebookButton" }) {
        client.Tap(button);
        if (client.IsOpen(PopupType::None))
            client.PressBack();
        EXPECT_FALSE(client.IsOpen(PopupType::None)) << button;
        EXPECT_TRUE(client.CanTouch("top/setting")) << button;
    }
    EXPECT_TRUE(client.CanTouch("bottom/invitedFacebookButton")) << "the last button has signed the player in";
}

TEST_F(PlayTest, TheMenuAsksTheServer)
{
    Client client(folder);
    client.Advertise("labor");
    ASSERT_TRUE(client.WaitForMenu());
    const auto received = [&client] {
        client.Step(1);
        return client.Servers.TakeReceived();
    };
    received();
    client.Tap("bottom/play");
    EXPECT_THAT(received(), Contains("Request::JoinGame {Players: 9, Speed: 20, BuyinIdx: -1, SeatNumber: -1}"));
    client.PressBack();

    // Who has almost nothing left is helped.
    const auto setBankroll = [&client](int64_t money) {
        client.Servers.ForEachPlayer(
            [money](Player& player) { player.ChangeBankroll(money - int64_t(player.Account.Profile.Bankroll)); });
    };
    setBankroll(400);
    EXPECT_THAT(received(), Not(Contains("Request::TakeAlmostLostFreeChip {}")));
    setBankroll(399);
    EXPECT_THAT(received(), Contains("Request::TakeAlmostLostFreeChip {}"));
    EXPECT_EQ(client.Text("top/chip/bankroll"), "$2,399");
    client.TapIn(PopupType::FreeChipsConfirm, "ok");

    client.Servers.ForEachPlayer(
        [](Player& player) { player.Send(Notify::MailBoxInfo { .NewInviteFriendMailCount = 1 }); });
    received();
    client.Tap("top/friend");
    EXPECT_THAT(received(), Contains("Request::LoadInviteFriendMail {}"));
    EXPECT_TRUE(client.IsOpen(PopupType::Friend)) << "the invitation is gone";
    client.PressBack();
    client.TapBanner();
    EXPECT_THAT(received(), Contains(HasSubstr("Request::CouponReward {CouponCode: ")));
}

TEST_F(PlayTest, WithoutATableTheMenuComesBack)
{
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    client.Tap("bottom/play");
    EXPECT_TRUE(client.IsOpen(PopupType::MsgOk));
    client.TapIn(PopupType::MsgOk, "ok");
    client.Tap("top/setting");
    EXPECT_TRUE(client.IsOpen(PopupType::Setting)) << "nothing covers the menu";
    client.PressBack();
    EXPECT_FALSE(client.IsOpen(PopupType::Setting));

    // The answer is lost with the connection, and the game logs in again.
    client.Servers.Game().Silence();
    client.Tap("bottom/play");
    client.Servers.GoAway();
    client.Step(1);
    client.Servers.ComeBack();
    client.Step(20);
    client.TapIn(PopupType::MsgOk, "ok"); // no seat came of it
    client.Step(1);
    client.TapIn(PopupType::NonSocialPlayerBonus, "close");
    client.Step(1);
    client.TapIn(PopupType::DailyBonus, "ok"); // for coming back
    client.Tap("top/setting");
    EXPECT_TRUE(client.IsOpen(PopupType::Setting));
}

TEST_F(PlayTest, AskingForASeatAlwaysLeadsOn)
{
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    const auto waitFor = [&client](PopupType popup) {
        return client.WaitFor([popup] { return Client::IsOpen(popup); }) && (client.Step(1), true);
    };
    // No answer.
    client.Servers.Game().Silence();
    client.Tap("bottom/play");
    ASSERT_TRUE(waitFor(PopupType::MsgOk));
    client.TapIn(PopupType::MsgOk, "ok");
    EXPECT_TRUE(client.CanTouch("bottom/play"));

    // No server any more: the question about the login lies above everything.
    client.Servers.Game().Silence();
    client.Tap("bottom/play");
    client.Servers.GoAway();
    ASSERT_TRUE(waitFor(PopupType::MsgOk));
    client.Servers.ComeBack();
    // No login for this version: whoever asks for a seat, or for tables, is told so each time.
    for (int i = 0; i < 4; ++i)
        client.Servers.Login().Refuse(ResultCode::InvalidVersion);
    client.TapIn(PopupType::MsgOk, "ok");
    ASSERT_TRUE(waitFor(PopupType::AppUpdate));
    for (const char* const button : { "bottom/play", "tiles/tables", "bottom/play" }) {
        client.PressBack();
        EXPECT_FALSE(client.IsOpen(PopupType::None));
        client.Tap(button);
        EXPECT_TRUE(waitFor(PopupType::AppUpdate)) << button;
    }
    client.PressBack();
    client.Tap("bottom/play");
    client.Step(5);
    client.TapIn(PopupType::MsgOk, "ok"); // no seat came of it
    client.Step(1);
    client.TapIn(PopupType::NonSocialPlayerBonus, "close");
    client.Step(1);
    client.TapIn(PopupType::DailyBonus, "ok");
    EXPECT_TRUE(client.CanTouch("bottom/play")) << "logged in again";
}

// The answer comes while the app is in the background, and no new login is needed.
TEST_F(PlayTest, AShortAbsenceIsNoSilence)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    const auto open = [](ShopGroup group) {
        return [group] { UIManager::Instance()->OpenPopupCommon(ShopPopupData { group }); };
    };
    const std::pair<const char*, std::function<void()>> tasks[] = {
        { "groups", open(ShopGroup::Property) },
        { "chip packs", open(ShopGroup::Cash) },
        { "login", [] { GameClient::Instance()->Login(); } },
        { "seat", [&] { client.Tap("bottom/play"); } },
    };
    for (const auto& [name, begin] : tasks) {
        client.Servers.Game().Delay(5);
        begin();
        client.Step(1);
        client.Pause(25);
        client.Step(3);
        EXPECT_FALSE(client.IsOpen(PopupType::MsgOk) || client.IsOpen(PopupType::TopMsgYesNo)) << name;
        UIManager::Instance()->CloseAllPopups(true, true);
        client.Step(1);
        client.CloseNotes();
    }
    EXPECT_FALSE(HoldemGameManager::Instance()->GetTableNumberList().empty());
}

TEST_F(PlayTest, AnotherLanguageIsSpokenAtOnceAndLater)
{
    const auto playNow = [](Client& client) { return client.Text("bottom/play/face/title"); };
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu());
        EXPECT_EQ(playNow(client), "Play now");
        client.Tap("top/setting");
        client.TapIn(PopupType::Setting, "contents/settings/foreground/localization/list");
        client.TapText("한국어");
        client.TapIn(PopupType::Setting, "frame/close");
        client.Step(5);
        EXPECT_EQ(playNow(client), "바로 플레이");
    }
    Client client(folder, 1024, 768);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(playNow(client), "바로 플레이");
}

TEST_F(PlayTest, ANewNameAndAReportReachTheServer)
{
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    client.Tap("top/profile");
    client.TapIn(PopupType::Profile, "contents/detail/pages/tp_Profile/view/toggle/name/edit");
    const auto popup = [](PopupType type) { return PopupManager::Instance()->GetOpenedFirstPopup(type); };
    popup(PopupType::ChangeName)->FindPart<TextField>("input/Label")->SetValue("Ada");
    client.TapIn(PopupType::ChangeName, "yes");
    EXPECT_EQ(client.Text("top/profile/name"), "Ada");
    client.PressBack();

    UIManager::Instance()->OpenPopupCommon(ProfilePopupData { ProfilePage::Profile, Bot::UidOf(3) });
    client.Step(1);
    client.TapIn(PopupType::Profile, "contents/menu/report");
    client.TapIn(PopupType::UserReport, "selectItems/item_1");
    client.TapIn(PopupType::UserReport, "selectItems/item_2");
    client.Servers.TakeReceived();
    client.TapIn(PopupType::UserReport, "send");
    EXPECT_THAT(client.Servers.TakeReceived(),
        Contains("Request::Report {ToUniqueID: " + std::to_string(Bot::UidOf(3)) + ", Type: 3}"));
    EXPECT_TRUE(client.IsOpen(PopupType::MsgOk));
}

TEST_F(PlayTest, TheOwnPhotoIsSeenEverywhereAndStays)
{
    const auto photo = [] {
        return App::Get().FindObject("/mainmenu/UI Root/top/profile/pic")->GetComponent<UserPhotoLoader>()->photoTex();
    };
    {
        Client client(folder);
        ASSERT_TRUE(client.WaitForMenu());
        const auto before = photo();
        client.Tap("top/profile");
        client.TapIn(PopupType::Profile, "contents/menu/photo");
        client.Servers.Game().Refuse(ResultCode::Fail);
        client.TapIn(PopupType::EditPhoto, "library");
        EXPECT_TRUE(client.IsOpen(PopupType::MsgOk)) << "the server didn't take it";
        EXPECT_EQ(photo(), before);
        client.TapIn(PopupType::MsgOk, "ok");
        client.TapIn(PopupType::EditPhoto, "library");
        EXPECT_NE(photo(), before);
        EXPECT_EQ(photo()->Width(), 256);
    }
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(photo()->Width(), 256);
}

TEST_F(PlayTest, TheBestOfTheWeekAreKnownEverywhere)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    client.Servers.ForEachPlayer([](Player& player) {
        for (int i = 0; i < 50; ++i)
            CountWin(player.Account, 1000000);
    });
    client.Step(10);
    client.Tap("top/leaderboard");
    client.TapIn(PopupType::LeaderBoard, "tabMenu/mostChips");
    client.TapText("$50,000,000");
    const std::string titles = "contents/detail/pages/tp_Profile/view/toggle/leaderboard/rank/";
    EXPECT_EQ(client.TextIn(PopupType::Profile, titles + "handsWon/text"), "No. 1 in hands won");
    client.PressBack();
    client.PressBack();
    EXPECT_FALSE(client.IsOpen(PopupType::None));
    client.Tap("top/profile");
    client.TapIn(PopupType::Profile, titles + "plate");
    EXPECT_TRUE(client.IsOpen(PopupType::LeaderBoard));
    client.PressBack();
    client.PressBack();

    client.Tap("bottom/play");
    const auto myBadges = [] {
        const TableUI* const table = App::Get().FindComponent<TableUI>();
        const auto* const frame = table ? table->Object().GetComponentBelow<MyPlayerFrameUI>() : nullptr;
        return frame && frame->FindPart("frame/emblem/biggestPot")->IsActiveInScene();
    };
    EXPECT_TRUE(client.WaitFor(myBadges));
}

TEST_F(PlayTest, WhoHasFoldedMayStandUp)
{
    HostSetup setup;
    setup.Folders.Data = folder;
    Stage stage(setup, 1280, 720, "en", "");
    ASSERT_TRUE(stage.Show("table_folded"));
    ASSERT_TRUE(Client::FindText("Juniper"));
    HoldemTableCtrler& table = *HoldemGameManager::Instance()->GetCurrentTableCtrler();
    table.StandUpPlayer({ .PlayerUid = table.GetTableData()->myPlayer()->info().playerUid });
    stage.Running.Step(1);
    EXPECT_FALSE(Client::FindText("Juniper"));
}

TEST_F(PlayTest, ANewNameIsSeenAtTheTable)
{
    HostSetup setup;
    setup.Folders.Data = folder;
    Stage stage(setup, 1280, 720, "en", "");
    ASSERT_TRUE(stage.Show("table_folded"));
    MyUserData::Instance()->UpdataAccountName("Ada");
    stage.Running.Step(0.1);
    EXPECT_TRUE(Client::FindText("Ada"));
}

TEST_F(PlayTest, TheTableSaysWhatDidNotWork)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    client.Servers.Play().StopThinking();
    client.Servers.ForEachPlayer([](Player& player) {
        player.Send(Notify::JoinTable { .TableNumber = 99, .Condition = { .Players = 9 } });
        player.Send(Notify::GameLeavePlayer { .TableNumber = 99, .PlayerUid = player.Account.Profile.PlayerUid });
    });
    client.Step(1);
    client.Tap("bottom/play"); // the seat was taken back before anything was seen of it
    const auto data = [] { return HoldemGameManager::Instance()->GetCurrentTableCtrler()->GetTableData(); };
    const auto me = [&] { return data()->myPlayer(); };
    ASSERT_TRUE(client.WaitFor([&] {
        return HoldemGameManager::Instance()->GetCurrentTableCtrler() && me()
            && data()->TryGetCurrentBettingData().player == me();
    }));
    client.Step(1);
    client.Servers.Game().Refuse(ResultCode::InvalidBetMoney);
    const ITableUI& view = *HoldemGameManager::Instance()->GetCurrentTableCtrler()->tableUI();
    const SceneObject& fold = *view.Object().GetComponentBelow<ITableActionControl>()->Object().FindPart("active/fold");
    client.Tap(fold);
    EXPECT_NE(me()->info().playState, PlayerPlayState::Fold);
    client.Tap(fold); // they have come back
    EXPECT_EQ(me()->info().playState, PlayerPlayState::Fold);
    ScriptedFinger().Tap(*UIManager::Instance()->tableHudUI->FindPart("upper_left/menu/button"));
    client.Step(1);
    client.TapText("Stand up");
    EXPECT_TRUE(client.WaitFor([&] { return !me(); }));

    const uint32_t table = HoldemGameManager::Instance()->currentTableNumber;
    client.Servers.ForEachPlayer([table](Player& player) {
        player.Send(Notify::GameLeavePlayer {
            .TableNumber = table, .PlayerUid = player.Account.Profile.PlayerUid, .Reason = 9 });
    });
    client.Step(5);
    EXPECT_TRUE(App::Get().FindObject("/mainmenu"));
    EXPECT_TRUE(Client::FindText("You were away or offline and lost your seat.")) << "the change of scenes is over";
}

TEST_F(PlayTest, WhoLosesHisSeatWithTheConnectionReadsSoUnlessHeWasLeaving)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    HoldemGameManager& tables = *HoldemGameManager::Instance();
    const auto isSeated = [&] { return tables.GetCurrentTableCtrler() && tables.GetCurrentTableCtrler()->tableUI(); };
    for (const bool isLeaving : { false, true }) {
        client.Tap("bottom/play");
        ASSERT_TRUE(client.WaitFor(isSeated));
        client.Step(3);
        if (isLeaving) {
            client.Servers.Game().Silence();
            tables.GetCurrentTableCtrler()->RequestLeave();
            client.Step(0.2); // the server has heard it
        } else { // he wanted to once, but the line was dead, and he has played on
            client.Servers.ForEachPlayer([](Player& player) { player.Disconnect(); });
            tables.GetCurrentTableCtrler()->RequestLeave();
            client.Step(12); // who is cut off again sooner is asked before the next login
            client.TapIn(PopupType::MsgOk, "ok");
        }
        client.Servers.ForEachPlayer([&](Player& player) {
            player.Disconnect(); // so that he hears nothing of it
            for (const auto& table : client.Servers.Tables().Of(player.Account.Uid()))
                table->Leave(player.Account.Uid());
        });
        client.Step(8);
        EXPECT_TRUE(App::Get().FindObject("/mainmenu"));
        EXPECT_EQ(Client::FindText("You were away or offline and lost your seat.") != nullptr, !isLeaving);
        client.TapIn(PopupType::MsgOk, "ok");
        client.Step(1);
        client.CloseNotes();
    }
}

TEST_F(PlayTest, AHandIsPlayedToItsEnd)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    client.Servers.Play().StopThinking();
    GamePocketRankTableScript& ranking = *GameScript::contents.gamePocketRankTable;
    UIManager::Instance()->rangeGuide->RequestToSave(HandRangeType::Ring, *ranking.TryGetRankTable(1));
    EXPECT_TRUE(client.WaitFor([&] { return client.IsOpen(PopupType::MsgOk); }));
    client.Step(1);
    client.TapIn(PopupType::MsgOk, "ok"); // it was saved
    client.Tap("bottom/play");
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    const auto table = [&] { return tables->GetTableData(tables->currentTableNumber); };
    ASSERT_TRUE(client.WaitFor([&] { return table() && table()->myPlayer(); }));

    // He says Check or Call until somebody has won.
    const auto canSpeak = [] { return Client::FindText("Check") || Client::FindText("Call"); };
    const auto isOver = [&] { return table()->tableRoundState() >= GameRound::Decision; };
    const auto cards = [&] { return table()->myPlayer()->pocketCards(); };
    ASSERT_TRUE(client.WaitFor([&] { return canSpeak() && cards()[1].size() == 2; }));
    const std::string rank = RangeGuide::TopShare(ranking.GetRankRatio(1, RangeGuide::NameOf(cards())));
    EXPECT_TRUE(client.WaitFor([&] { return Client::FindText(rank); })) << "he means to play all hands";
    while (client.WaitFor([&] { return canSpeak() || isOver(); }) && !isOver())
        client.TapText(Client::FindText("Check") ? "Check" : "Call");
    EXPECT_TRUE(client.WaitFor([&] { return table()->potMoney() == 0; })) << "it is paid out";

    while (!client.IsOpen(PopupType::TopMsgYesNo)) // an offer of chips may lie before the question
        client.PressBack();
    client.TapText("No");
    client.Step(3);
    EXPECT_TRUE(tables->GetCurrentTableCtrler());
    client.PressBack();
    client.TapText("Yes");
    EXPECT_TRUE(client.WaitForMenu());
    EXPECT_FALSE(tables->GetCurrentTableCtrler());
}
