#include "base/scene/SceneManager.h"
#include "client/player/MyUserData.h"
#include "data/UserData.h"
#include "data/user/LastLoginData.h"
#include "data/user/TutorialData.h"
#include "engine/view/ScreenInfo.h"
#include "protocol/ProfileMessages.h"
#include "standin/game/account/PlayerAccount.h"
#include "tests/app/PlayTest.h"
#include "ui/popup/PopupType.h"

using testing::Contains;
using testing::HasSubstr;

namespace {
// A test knows which page is up by looking for these words, so they must match what the game
// shows. The first three belong to the introduction recorded as "welcome", the last to the one
// recorded as "tables".
constexpr const char *kHello = "Hello, I'm your dealer! Two tips, and then we play.",
                     *kHands = "Not sure which hand wins? At the table, tap the cards at the top left.",
                     *kPlay = "\"Play now\" finds you a seat at once. Under \"Tables\" you choose one yourself.",
                     *kTables = "You know the game now. Here you pick your table, your stakes and your seat.";

class TutorialPlayTest : public PlayTest {
protected:
    // A failed ASSERT here keeps the test body from running against a client that has no menu.
    void SetUp() override { ASSERT_TRUE(client.WaitForMenu(Client::Tutorial::Stays)); }

    // Asks for whoever is logged in at the time of the call, so after a change of player it
    // answers for the new one.
    static bool IsDone(const char* id)
    {
        return UserData::tutorial->IsCompleted(MyUserData::Instance()->playerUid(), id);
    }
    // The point lies at half the width of the 1280 by 720 window. The test that changes to 1024 by
    // 768 uses a point of its own, with x = 512.
    void TapAnywhere() { client.TapScreen({ 640, 600 }); }

    Client client { folder, 1280, 720, true };
};
} // namespace

TEST_F(TutorialPlayTest, ANewGuestIsLedToHisFirstTable)
{
    EXPECT_TRUE(client.FindText(kHello));
    EXPECT_FALSE(client.CanTouch("top/setting"));
    TapAnywhere();
    TapAnywhere();
    // Two taps have led from the greeting to this page. A tap on the text itself turns the page as
    // well, and the fourth tap then finds kPlay and must leave it there.
    client.TapText(kHands);
    TapAnywhere();
    EXPECT_TRUE(client.FindText(kPlay)) << "only the button ends it";
    for (const char* const covered : { "top/setting", "tiles/tables", "bottom/loginWithFacebookButton" })
        EXPECT_FALSE(client.CanTouch(covered)) << covered;

    // The opening stays on the button, and the cover on all else, when the window gets wider.
    ScreenInfo::SetSize(1700, 720);
    // Gives the layout time to follow the new size before the touch checks.
    client.Step(0.5);
    EXPECT_TRUE(client.CanTouch("bottom/play"));
    EXPECT_TRUE(ScriptedFinger::WouldTouch({ 5, 300 })) << "the screen's edge is covered";
    // Empties the record of requests, so the JoinGame found below must come from the tap on the
    // button.
    client.Servers.TakeReceived();
    client.Tap("bottom/play");
    EXPECT_THAT(client.Servers.TakeReceived(), Contains(HasSubstr("Request::JoinGame {")));
    EXPECT_FALSE(client.FindText(kPlay));
    EXPECT_TRUE(IsDone("welcome"));
    // The two introductions are recorded separately: ending the first leaves the second still to
    // come.
    EXPECT_FALSE(IsDone("tables"));
}

TEST_F(TutorialPlayTest, PagesTurnAsFastAsThePlayerTaps)
{
    for (int i = 0; i < 2; ++i) {
        // Taps with the bare finger and 0.15 seconds between, so both taps fall within 0.3
        // seconds. Neither may be swallowed by a page that is still appearing.
        client.Finger().Tap({ 640, 600 });
        client.Step(0.15);
    }
    EXPECT_TRUE(client.FindText(kHands));
}

TEST_F(TutorialPlayTest, BeginsAnewWhenTheWindowTakesATabletsShape)
{
    TapAnywhere();
    // The shape goes from 16:9 to 4:3. Unlike the mere widening to 1700 by 720, which keeps the
    // current page, this returns to the greeting, and the tap made before counts for nothing.
    ScreenInfo::SetSize(1024, 768);
    client.Step(3);
    EXPECT_TRUE(client.FindText(kHello));
    EXPECT_FALSE(IsDone("welcome"));
    // Three taps lead from the greeting to the page with the button, as in the wide window.
    for (int i = 0; i < 3; ++i)
        client.TapScreen({ 512, 640 });
    EXPECT_TRUE(client.FindText(kPlay));
    EXPECT_TRUE(client.CanTouch("bottom/play"));
    EXPECT_FALSE(client.CanTouch("top/setting"));
    client.Tap("bottom/play");
    EXPECT_TRUE(IsDone("welcome"));
}

TEST_F(TutorialPlayTest, AtLevelFiveTheListOfTablesIsShown)
{
    // Skipping counts as completing, so the player is not led through it again.
    client.TapText("Skip");
    EXPECT_TRUE(IsDone("welcome"));
    client.Step(1);
    client.CloseNotes();
    EXPECT_TRUE(client.CanTouch("top/setting"));

    client.Servers.ForEachPlayer([](Player& player) {
        player.Account.Profile.Level = 5;
        player.Send(Notify::UserChangeLevelExp { .BeforeExp = 0, .AfterExp = 0, .BeforeLevel = 4, .AfterLevel = 5 });
    });
    client.Step(2);
    EXPECT_TRUE(client.FindText(kTables));
    // One tap does two things: it opens the list of tables and completes this introduction.
    client.Tap("tiles/tables");
    EXPECT_TRUE(client.IsOpen(PopupType::HoldemTable));
    EXPECT_FALSE(client.FindText(kTables));
    EXPECT_TRUE(IsDone("tables"));
}

TEST_F(TutorialPlayTest, TheNextPlayerSeesItFromItsBeginning)
{
    // Leaves the greeting, so that finding it again later proves a new beginning.
    TapAnywhere();
    EXPECT_FALSE(client.FindText(kHello));
    const uint64_t first = MyUserData::Instance()->playerUid();
    // Forgets the remembered guest. The login after the servers return then brings a different
    // player, whose uid has no completed introduction.
    UserData::lastLogin->DeleteData("Guest");
    client.Servers.GoAway();
    client.Step(1);
    client.Servers.ComeBack();
    client.Step(20);
    EXPECT_NE(MyUserData::Instance()->playerUid(), first);
    EXPECT_TRUE(client.FindText(kHello));
    EXPECT_FALSE(client.CanTouch("top/setting"));
}

// Whatever comes between, no dark screen stays.
TEST_F(TutorialPlayTest, GivesWayToPopupsAndBeginsAnewWithTheMenu)
{
    // The back key opens a yes/no question. The greeting is hidden while that is open and returns
    // when it is answered with "no".
    client.PressBack();
    EXPECT_FALSE(client.FindText(kHello));
    client.TapIn(PopupType::TopMsgYesNo, "no");
    EXPECT_TRUE(client.FindText(kHello));
    TapAnywhere();

    // Another language, or a new login.
    SceneManager::Instance()->ChangeScene(SceneType::Reload);
    ASSERT_TRUE(client.WaitForMenu(Client::Tutorial::Stays));
    client.Step(1);
    EXPECT_TRUE(client.FindText(kHello));
    EXPECT_FALSE(IsDone("welcome"));

    // Here the remembered login is kept, so the same player returns, and he too starts from the
    // greeting because he had not finished.
    client.Servers.GoAway();
    client.Step(1);
    client.Servers.ComeBack();
    client.Step(20);
    EXPECT_TRUE(client.FindText(kHello));
    client.TapText("Skip");
    client.Step(3);
    client.CloseNotes();
    // Opening the settings at the end shows that nothing still covers the menu after the skip.
    client.Tap("top/setting");
    EXPECT_TRUE(client.IsOpen(PopupType::Setting));
}
