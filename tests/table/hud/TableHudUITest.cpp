/*
 * Runs the controls that lie over a table, with a real table model but no table view. The fixture
 * connects to a listening server, logs in at level 3 and opens the controls. A test then joins
 * tables, seats the player and taps parts by their paths. Results are read from the parts
 * themselves, from what a finger would touch and from the requests the server received.
 */
#include "table/hud/TableHudUI.h"

#include "base/scene/ApplicationManager.h"
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/texts/LanguageManager.h"
#include "engine/time/WallClock.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "protocol/LoginMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/TableMessages.h"
#include "standin/game/StandIn.h"
#include "table/hud/BlinkEffect.h"
#include "table/model/HoldemGameManager.h"
#include "table/space/GameSpaceManager.h"
#include "tests/client/Settings.h"
#include "tests/ui/PopupTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
constexpr uint64_t kMe = 1001;

// Has nothing to show or hide; it only carries a layer for the controls to react to.
class Space : public IGameSpaceItem {
public:
    void OnShow() override { }
    void OnHide() override { }
};

// Over a joined table that has no view, and a server that hears what is sent.
class TableHudUITest : public PopupTest {
protected:
    TableHudUITest()
    {
        for (const char* const size : { "CLIENT_SEND_BUF_SIZE", "CLIENT_RECV_BUF_SIZE" })
            settings.Set(size, "65536");
        settings.Set("CLIENT_MAX_COMMAND_QUEUE_COUNT", "64");
        // Equal to the level of the login below, so the mail button is there from the start and a
        // test can take it away by raising the limit by one.
        settings.Set("OPEN_LEVEL_HUD_MAIL", "3");
        app.ComponentTypes.Add<Space>();
        GameClient::Instance()->Init();
        GameClient::Instance()->gameNetworkManager()->Connect("127.0.0.1", servers.GamePort());
        MyUserData::Instance()->UpdateLoginData({ .PlayerUid = kMe, .Level = 3 });
        tables->Init();
        TableHudUI::Create();
        hud = ui->tableHudUI.Get();
        hud->Open();
        Step(0.1f);
    }
    // Adds a table and brings it into view. Earlier tables stay joined, and the number always
    // belongs to the last one, which is also where SitDown seats the player.
    void Join(GameRule rule)
    {
        tables->Object().SetActive(false); // nobody builds a view
        tables->CreateTable(
            { ++number, std::make_shared<TableCondition>(Poker::Holdem, rule, GameSpeed::Fast, GamePlayers::Five, 1) },
            true);
        tables->Object().SetActive(true);
        tables->currentTableNumber = number;
    }
    void SitDown(PlayerState state)
    {
        Notify::GameJoinPlayer join;
        join.JoinPlayer.PlayerUid = kMe;
        join.JoinPlayer.PlayerState = uint16_t(state);
        tables->GetTableCtrler(number)->JoinPlayer(join);
    }
    void Tap(const std::string& path)
    {
        finger.Tap(*hud->Object().FindPart(path));
        Step(0.5f);
    }
    // A part counts as touchable only if a finger at its place would hit that very part. One that
    // is hidden or covered by another fails, even if it exists. The path must lead to an existing
    // part, as it is dereferenced unchecked.
    bool CanTouch(const std::string& path) const
    {
        const SceneObject* const part = hud->Object().Find(path);
        return ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(*part)) == part;
    }

    static inline uint32_t number = 60; // each test has tables of its own
    Settings settings { setup.Folders.Data };
    StandIn servers;
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    TableHudUI* hud;
};
} // namespace

TEST_F(TableHudUITest, TheMenuOffersWhatTheTableAllows)
{
    const struct {
        GameRule rule;
        std::optional<PlayerState> seated;
        // One digit for each button in this order, 1 if it is enabled. A player on standby, for
        // instance, can leave and stand up but not exchange his stack, which gives "110".
        const char* offered; // lobby, stand up, exchange
    } kCases[] = {
        { GameRule::RingGame, PlayerState::Play, "111" },
        { GameRule::RingGame, PlayerState::Standby, "110" },
        { GameRule::RingGame, std::nullopt, "100" },
        { GameRule::Tournament, PlayerState::Play, "100" },
    };
    for (const auto& [rule, seated, offered] : kCases) {
        // Each case has a fresh table, so nobody is still seated from the case before.
        Join(rule);
        if (seated)
            SitDown(*seated);
        Tap("upper_left/menu/button");
        std::string found;
        for (const char* const name : { "lobby", "standup", "exchange" })
            found += hud->Object().FindPart<Button>(std::string("upper_left/menu/detail/menu/") + name)->IsEnabled()
                ? '1'
                : '0';
        EXPECT_EQ(found, offered);
        // Closes the menu again, so that the next case's tap on the button opens it.
        Tap("upper_left/menu/detail/menu/resume");
        EXPECT_FALSE(hud->Object().FindPart("upper_left/menu/detail")->IsActive());
    }
}

TEST_F(TableHudUITest, StandsUpAndLeavesAtTheTableInView)
{
    // With a second table joined, a request that named the wrong one would show up in the
    // comparison below.
    Join(GameRule::RingGame); // another one
    Join(GameRule::RingGame);
    SitDown(PlayerState::Play);
    const std::string table = "{TableNumber: " + std::to_string(number) + "}";
    servers.TakeReceived();
    Tap("upper_left/menu/button");
    Tap("upper_left/menu/detail/menu/standup");
    EXPECT_THAT(servers.TakeReceived(), ElementsAre("Request::StandUpGame " + table));
    Tap("upper_left/menu/button");
    Tap("upper_left/menu/detail/menu/lobby");
    EXPECT_THAT(servers.TakeReceived(), ElementsAre("Request::LeaveGame " + table));
}

TEST_F(TableHudUITest, OverTheSlotMachineOnlyTheWayBackRemains)
{
    // Announces a new item in view by calling the space manager's callback directly, without
    // moving a camera, and then gives the controls a second to change over.
    const auto show = [this](HoldemGameSpaceLayer layer) {
        Space& space = SceneObject::Create().AddComponent<Space>();
        space.SetSpaceLayer(layer);
        GameSpaceManager::Instance()->onChangeCurrentGameSpaceItem(&space);
        Step(1);
    };
    // The second round shows that coming back from the slot machine restores the table's controls,
    // and that they can be hidden once more.
    for (int i = 0; i < 2; ++i) {
        show(HoldemGameSpaceLayer::HoldemTable);
        EXPECT_TRUE(CanTouch("upper_left/menu/button"));
        EXPECT_TRUE(CanTouch("lower_left/bottom/cashshop"));
        EXPECT_FALSE(CanTouch("upper_left/back/button"));
        show(HoldemGameSpaceLayer::IngameSlotMachine);
        EXPECT_FALSE(CanTouch("upper_left/menu/button"));
        EXPECT_FALSE(CanTouch("lower_left/bottom/cashshop"));
        EXPECT_TRUE(CanTouch("upper_left/back/button"));
    }
}

TEST_F(TableHudUITest, MailComesWithALevel)
{
    EXPECT_TRUE(CanTouch("lower_left/bottom/mail"));
    settings.Set("OPEN_LEVEL_HUD_MAIL", "4");
    // The limit is applied when the controls open, so they are opened again after the setting has
    // changed.
    hud->Open();
    Step(0.1f);
    EXPECT_FALSE(CanTouch("lower_left/bottom/mail"));
}

TEST_F(TableHudUITest, TheSignOfTheNetworkBlinksWithoutOne)
{
    LanguageManager::Instance()->Init("ko");
    // The clock is set for the whole program, so the test has to give it back at its end. 15:07 is
    // shown on a twelve-hour clock, with the Korean word for the afternoon in front.
    WallClock::Set(UtcDateTime(2026, 5, 4, 15, 7));
    const Sprite& sign = *hud->Object().FindPart<Sprite>("upper_right/time_bar/signal");
    const auto change = [this](ConnectionType type) {
        ApplicationManager::Instance()->onChangeConnectionType(type);
        Step(0.1f);
    };
    change(ConnectionType::Wifi);
    // Long enough for a blinking sign to have gone out; with a connection it must stay on.
    Step(0.7f);
    EXPECT_EQ(hud->Object().FindPart<Label>("upper_right/time_bar/time")->Text(), "오후 3:07");
    EXPECT_EQ(sign.SpriteName(), "img_wifi");
    EXPECT_TRUE(sign.Object().IsActive());

    change(ConnectionType::NotConnect);
    EXPECT_EQ(sign.SpriteName(), "img_none");
    // The phase of the blinking isn't assumed, only that half a second later it is the opposite
    // one.
    const bool wasShown = sign.Object().IsActive();
    Step(0.5f);
    EXPECT_NE(sign.Object().IsActive(), wasShown);
    change(ConnectionType::Mobile);
    EXPECT_EQ(sign.SpriteName(), "img_mobile");
    // The sign may have been dark at the moment the connection came back, so it has to be switched
    // on again and not just left as it was.
    EXPECT_TRUE(sign.Object().IsActive());
    WallClock::Reset();
}

TEST_F(TableHudUITest, SettingTheSameTargetAgainKeepsItsInterval)
{
    SceneObject& object = SceneObject::Create();
    BlinkEffect& blink = SceneObject::Create().AddComponent<BlinkEffect>();
    blink.SetTarget(&object);
    Step(0.4f);
    blink.SetTarget(&object);
    // 0.6 seconds have passed since the first call, enough to switch the object off. Had the
    // second call started the interval anew, only 0.2 would count and the object would still be
    // on.
    Step(0.2f);
    EXPECT_FALSE(object.IsActive());
}
