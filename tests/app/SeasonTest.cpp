#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

#include "client/player/MyUserData.h"
#include "engine/files/Files.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Sprite.h"
#include "events/DoOverAgainEventUI.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "events/EventValentinesDayUI.h"
#include "protocol/ServiceMessages.h"
#include "standin/game/Features.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/player/Client.h"
#include "table/hud/TableHudUI.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupType.h"

namespace {
// In the main menu, while events begin and end.
class SeasonTest : public testing::Test {
protected:
    SeasonTest()
    {
        Files::CreatePrivateFolder(folder);
        client.emplace(folder, 1280, 720, true);
    }
    // A fatal assertion can't stand in a constructor, and a failure here keeps the test body from
    // running.
    void SetUp() override { ASSERT_TRUE(client->WaitForMenu()); }
    ~SeasonTest() override
    {
        client.reset();
        Files::DeleteTree(folder);
    }
    bool WaitForPopup(PopupType type)
    {
        const bool hasCome = client->WaitFor([&] { return client->IsOpen(type); });
        client->Step(1);
        return hasCome;
    }
    // Looks the part up by its path on every call, so it also finds the new object after a menu
    // has been rebuilt. The part has to exist, or there is nothing to ask.
    static bool IsShown(const char* part) { return App::Get().FindObject(part)->IsActive(); }

    const std::string folder = std::filesystem::temp_directory_path() / ("poker-season-" + std::to_string(getpid()));
    std::optional<Client> client;
};
} // namespace

TEST_F(SeasonTest, WhoStaysAwayAnHourIsRewarded)
{
    const SceneObject& plate = UIManager::Instance()->doOverAgainEventUI->Object();
    client->Servers.StartEvent(EventCode::DoOverAgain);
    ASSERT_TRUE(WaitForPopup(PopupType::EventDoOverAgain));
    client->Servers.EndEvent(EventCode::DoOverAgain);
    client->Step(1);
    EXPECT_FALSE(client->IsOpen(PopupType::EventDoOverAgain)) << "the choice goes with the event";
    client->Servers.StartEvent(EventCode::DoOverAgain);
    ASSERT_TRUE(WaitForPopup(PopupType::EventDoOverAgain));
    client->TapIn(PopupType::EventDoOverAgain, "A");
    EXPECT_FALSE(client->IsOpen(PopupType::EventDoOverAgain));
    EXPECT_TRUE(client->IsOpen(PopupType::Toast));
    EXPECT_TRUE(plate.IsActive());
    EXPECT_FALSE(plate.FindPart("plate/dooveragain_reward")->IsActive());

    // Read after the choice and before the hour, so the difference at the end is the reward alone.
    const Money chips = MyUserData::Instance()->bankroll();
    // One frame of 3600 in place of many steps; the reward may still take a moment to appear,
    // hence the wait.
    App::Get().StepFrame(3600);
    EXPECT_TRUE(client->WaitFor([&] { return plate.FindPart("plate/dooveragain_reward")->IsActive(); }));
    client->Step(1);
    ScriptedFinger().Tap(*plate.FindPart("plate/dooveragain_reward/claim"));
    client->Step(1);
    EXPECT_FALSE(plate.IsActive());
    EXPECT_EQ(MyUserData::Instance()->bankroll(), chips + 10'000);
}

TEST_F(SeasonTest, TheBonusForPlayingCanBeClaimedAsSoonAsItsTimeIsUp)
{
    const SceneObject& button =
        *UIManager::Instance()->eventTimeWinLoseBonusUI->FindPart("timewinlosebonus/reward_button");
    // Changes the account on the server without telling the client, which has to find out for
    // itself.
    client->Servers.ForEachPlayer([](Player& player) { player.Account.Events.PlayBonus = 120; });
    EXPECT_FALSE(button.IsActive());
    App::Get().StepFrame(181);
    EXPECT_TRUE(client->WaitFor([&] { return button.IsActive(); }));
}

TEST_F(SeasonTest, ChocolatesOpenTheBoxWhileTheEventRuns)
{
    const SceneObject& plate = UIManager::Instance()->eventValentinesDayUI->Object();
    EXPECT_FALSE(plate.IsActive());
    client->Servers.StartEvent(EventCode::ValentinesDay);
    client->Step(1);
    EXPECT_TRUE(plate.IsActive());
    EXPECT_TRUE(IsShown("/mainmenu/UI Root/eventCharacter"));
    ScreenInfo::SetSize(1024, 768);
    client->Step(1);
    EXPECT_TRUE(IsShown("/mainmenu/UI Root/eventCharacter")) << "in the new menu, too";
    // The argument is how often GiveChocolates is called for the player. After 3 calls the box
    // still has its off button, which leads to a question; after 5 more, 8 together, the on button
    // can be tapped.
    const auto play = [&](int hands) {
        client->Servers.ForEachPlayer([&](Player& player) {
            for (int i = 0; i < hands; ++i)
                GiveChocolates(client->Servers, player, true);
        });
        client->Step(3);
    };
    play(3);
    ScriptedFinger().Tap(*plate.FindPart("valentines_info"));
    ASSERT_TRUE(WaitForPopup(PopupType::ValentinesDay));
    client->TapIn(PopupType::ValentinesDay, "giftbox/open_button_off");
    EXPECT_TRUE(client->IsOpen(PopupType::MsgYesNo));
    client->PressBack();
    play(5);
    // Holds the first answer back for 6, while the second tap follows after 3, so both boxes are
    // asked for before that answer has come.
    client->Servers.Game().Delay(6);
    for (int box = 0; box < 2; ++box) {
        client->TapIn(PopupType::ValentinesDay, "giftbox/open_button_on");
        client->Step(3);
    }
    ASSERT_TRUE(WaitForPopup(PopupType::ValentinesResult));
    client->TapIn(PopupType::ValentinesResult, "ok");
    client->TapIn(PopupType::ValentinesResult, "ok");
    EXPECT_FALSE(client->IsOpen(PopupType::ValentinesResult));

    client->Servers.EndEvent(EventCode::ValentinesDay);
    client->Servers.ForEachPlayer([](Player& player) { // a late answer
        player.Send(Response::EventValentinesDayInfo { int16_t(ResultCode::Success), 5 });
    });
    client->Step(1);
    EXPECT_FALSE(client->IsOpen(PopupType::ValentinesDay));
    EXPECT_FALSE(plate.IsActive());
    EXPECT_TRUE(IsShown("/mainmenu/UI Root/character"));
}

TEST_F(SeasonTest, AtATableChocolatesCountAlsoAfterANewLogin)
{
    const SceneObject& plate = UIManager::Instance()->eventValentinesDayUI->Object();
    // Gives 0 when nobody is connected, and the test uses that below to see when the player is
    // back.
    const auto kept = [&] {
        int chocolates = 0;
        client->Servers.ForEachPlayer([&](const Player& player) { chocolates = player.Account.Events.Chocolates; });
        return chocolates;
    };
    const auto isShown = [&](int chocolates) {
        // Looks at a single digit, so this works for counts from 0 to 9.
        const auto* const digit = plate.FindPart<Sprite>("valentines_info/chocolate/count/count1");
        return plate.IsActive() && digit->SpriteName() == "game_t" + std::to_string(chocolates);
    };
    client->Servers.StartEvent(EventCode::ValentinesDay);
    client->Tap("bottom/play");
    ASSERT_TRUE(client->WaitFor([] { return UIManager::Instance()->tableHudUI->Object().IsActive(); }));
    client->Servers.ForEachPlayer([&](Player& player) { GiveChocolates(client->Servers, player, true); });
    client->Step(3);
    EXPECT_TRUE(isShown(kept()));

    client->SetNetwork("none");
    client->Step(2);
    client->SetNetwork("wifi");
    ASSERT_TRUE(client->WaitFor([&] { return kept() > 0; })); // he is back
    client->Step(3);
    EXPECT_TRUE(isShown(kept()));
    client->Servers.EndEvent(EventCode::ValentinesDay);
    client->Step(1);
    EXPECT_FALSE(plate.IsActive());
}

TEST_F(SeasonTest, ANoticeTellsWhoHasWon)
{
    const auto tell = [&](const char* text) {
        client->Servers.ForEachPlayer(
            [&](Player& player) { player.Send(Notify::Notification { .Type = 2, .Param = text }); });
        client->Step(1);
    };
    // A proper text has five fields, as the one further down. Among these, one has four, one has
    // six because of the bar in the name, and one has a word where a number belongs.
    for (const char* const text : { "", "0|0|Amara|1", "0|0|A|mara|1|2000", "0|0|Amara|one|2000" }) {
        tell(text);
        EXPECT_FALSE(client->IsOpen(PopupType::ValentinesNoti)) << text;
    }
    client->Tap("top/setting");
    // The line break in the name becomes a blank, and 2000 is written as $2,000. The settings were
    // opened before, so that the depths can be compared: the notice must have the smaller one.
    tell("0|0|Amara\nAtwood|1|2000");
    EXPECT_TRUE(client->FindText("Amara Atwood has won $2,000!"));
    EXPECT_LT(Client::Opened(PopupType::ValentinesNoti).popupDepth(), Client::Opened(PopupType::Setting).popupDepth());
    client->Step(5);
    EXPECT_FALSE(client->IsOpen(PopupType::ValentinesNoti));
}

TEST_F(SeasonTest, AtATableChatAndMenuOpenAboveThePlates)
{
    client->Servers.StartEvent(EventCode::ValentinesDay);
    client->Tap("bottom/play");
    ASSERT_TRUE(client->WaitFor([] { return UIManager::Instance()->tableHudUI->Object().IsActive(); }));
    client->Step(3);
    const auto tapPlate = [&] {
        // Taps a place on the 1280 by 720 screen and not the plate itself, so whatever lies on top
        // gets the tap.
        client->TapScreen({ 54, 374 });
        client->Step(1);
        return client->IsOpen(PopupType::ValentinesDay);
    };
    const auto tap = [&](const char* button) {
        ScriptedFinger().Tap(*UIManager::Instance()->tableHudUI->FindPart(button));
        client->Step(1);
    };
    tap("lower_left/bottom/chat");
    EXPECT_FALSE(tapPlate());
    tap("upper_left/menu/button"); // closes the chat
    EXPECT_FALSE(tapPlate()) << "it was the menu's last entry, which closes it";
    EXPECT_TRUE(tapPlate());
}
