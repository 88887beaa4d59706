/*
 * Drives the row of slots with which a player moves between open tables, using scripted taps and
 * checking the slots, the camera and the log. The fixture logs a player in, initialises the
 * HoldemGameManager instance and opens tables by number. Each table has a switcher of its own,
 * with a slot for itself too, so the lookups name first the table looked at and then the table
 * shown. Time is stepped after most changes, and tests that read the log empty it just before the
 * tap they judge.
 */
#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "client/player/MyUserData.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Sprite.h"
#include "protocol/ProfileMessages.h"
#include "protocol/TableMessages.h"
#include "table/controls/TableMultiSwitchUI.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableActionControl.h"
#include "table/model/TableNotices.h"
#include "table/space/GameSpaceCamera.h"
#include "table/space/GameSpaceManager.h"
#include "tests/ui/PopupTest.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {
constexpr uint64_t kMe = 1001;

// Adds nothing to IScene; it is registered for both scene types so that changing scene creates an
// empty one.
struct StillScene : IScene { };

struct SwitcherTest : PopupTest {
    SwitcherTest()
    {
        LogWriter::CanLogDebug(true);
        SceneFactory::Register<StillScene>(SceneType::HoldemGame);
        SceneFactory::Register<StillScene>(SceneType::MainMenu);
        Response::LoginHoldemGame login;
        login.PlayerUid = kMe;
        login.Level = 10;
        MyUserData::Instance()->UpdateLoginData(login);
        tables->Init();
    }
    // The debug switch is static and would outlast the fixture, so it is turned off again here.
    ~SwitcherTest() override { LogWriter::CanLogDebug(false); }

    // Opens a table and steps on until its arrival is over, so that tests read positions at rest.
    void Join(uint32_t number)
    {
        const auto condition =
            std::make_shared<TableCondition>(Poker::Holdem, GameRule::RingGame, GameSpeed::Fast, GamePlayers::Five, 1);
        tables->CreateTable({ number, condition }, false);
        Step(2);
    }
    // Searches afresh on each call, because slots come and go with the tables. The table must be
    // open, as its controller is dereferenced directly.
    std::vector<TableMultiSwitchSlotUI*> Slots(uint32_t table) const
    {
        return tables->GetTableCtrler(table)->tableUI()->Object().GetComponentsBelow<TableMultiSwitchSlotUI>();
    }
    // Sorted, so it tells which tables have a slot but not where they stand. The blank slot counts
    // as 0 and comes first.
    std::vector<uint32_t> Row(uint32_t table) const
    {
        std::vector<uint32_t> row;
        for (const TableMultiSwitchSlotUI* const slot : Slots(table))
            row.push_back(slot->tableNumber());
        std::sort(row.begin(), row.end());
        return row;
    }
    // Passing 0 finds the blank slot. A missing slot throws with its number, so the test fails
    // there instead of following a null pointer.
    TableMultiSwitchSlotUI& Slot(uint32_t table, uint32_t shown) const
    {
        for (TableMultiSwitchSlotUI* const slot : Slots(table)) {
            if (slot->tableNumber() == shown)
                return *slot;
        }
        throw std::logic_error("there is no slot for " + std::to_string(shown));
    }

    // His turn, with "Call" and "Raise" to choose from.
    SceneObject& Controls(uint32_t table) const
    {
        ITableActionControl& controls =
            *tables->GetTableCtrler(table)->tableUI()->Object().GetComponentBelow<ITableActionControl>();
        controls.UpdateControlData(0, 5000, 100, 5000);
        controls.Show(true, true);
        return controls.Object();
    }

    // Initialised before the constructor's body runs, which is why the body can already call Init
    // through it.
    HoldemGameManager* const tables = HoldemGameManager::Instance();
};
} // namespace

TEST_F(SwitcherTest, HasASlotForEachTableAndABlankOneWhileThereIsRoom)
{
    Join(5);
    EXPECT_THAT(Row(5), ElementsAre(0, 5));
    // A reserved slot keeps number 0 but is no longer blank, so the same lookup still finds it.
    // The arrival of table 6 ends the reservation.
    Slot(5, 0).ReserveCreation();
    EXPECT_FALSE(Slot(5, 0).IsBlank());
    Join(6);
    EXPECT_TRUE(Slot(5, 0).IsBlank());
    Join(7);
    EXPECT_THAT(Row(5), ElementsAre(0, 5, 6, 7));
    Join(8);
    EXPECT_THAT(Row(5), ElementsAre(5, 6, 7, 8));
    // A column that stands on the last.
    EXPECT_EQ(Slot(5, 8).Object().LocalPosition().Y, 0);
    // With 8 at height 0 and even spacing d, 7 stands at d, 6 at 2d and 5 at 3d.
    EXPECT_EQ(Slot(5, 5).Object().LocalPosition().Y, 3 * Slot(5, 7).Object().LocalPosition().Y);

    tables->DestroyTable(6);
    tables->DestroyTable(7);
    Step(2);
    // Two tables gone make room again, so the blank slot returns, and 5 still stands above 8.
    EXPECT_THAT(Row(5), ElementsAre(0, 5, 8));
    EXPECT_LT(Slot(5, 8).Object().LocalPosition().Y, Slot(5, 5).Object().LocalPosition().Y);
}

// When a table goes, the row closes up and a blank slot returns. A tap aimed at table 8 must not
// land on that slot and ask for a new table.
TEST_F(SwitcherTest, WhoTapsATableAsAnotherGoesJoinsNone)
{
    for (const auto& [width, height] : { std::pair(1280, 720), { 1024, 768 } }) {
        ScreenInfo::SetSize(width, height);
        for (const uint32_t number : { 5, 6, 7, 8 })
            Join(number);
        // Brings table 7 to the front, the third of the four joined, because its switcher is the
        // one tapped below.
        GameSpaceManager::Instance()->Move(2, false);
        Step(1);
        const Vector2 last = finger.PlaceOf(*Slot(7, 8).Object().FindPart("other"));
        tables->DestroyTable(5);
        // A short step catches the row just after the change; a long one would let it settle and
        // miss the case.
        Step(0.1f);
        log.Take();
        finger.Tap(last);
        EXPECT_THAT(log.Take(), Not(Contains(HasSubstr("[Game] OnAddTable"))));
        for (const uint32_t number : { 6, 7, 8 })
            tables->DestroyTable(number);
        Step(2);
    }
}

TEST_F(SwitcherTest, LeadsToAnotherTable)
{
    Join(5);
    Join(6);
    ASSERT_EQ(tables->currentTableNumber, 6u);
    // Table 6 is already the current one, so this move must leave the number as it was.
    tables->MoveLastTableSpace(); // as from the slot machine
    Step(2);
    EXPECT_EQ(tables->currentTableNumber, 6u);
    finger.Tap(*Slot(6, 5).Object().FindPart("other"));
    Step(2);
    EXPECT_EQ(tables->currentTableNumber, 5u);

    log.Take();
    finger.Tap(*Slot(5, 0).Object().FindPart("add"));
    EXPECT_THAT(log.Take(), Contains(HasSubstr("[Game] OnAddTable")));
}

TEST_F(SwitcherTest, LightsAnotherTableWhileItIsThePlayersTurnThere)
{
    Join(5);
    Join(6);
    // Always looks at the slot for table 5; the argument picks the table whose switcher is read.
    // So isLit(5) asks about a table's slot for itself, which stays dark.
    const auto isLit = [&](uint32_t table) {
        return Slot(table, 5).Object().FindPart("other/calling")->IsActiveInScene();
    };
    EXPECT_FALSE(isLit(6));
    tables->UpdateMultiTableBetting(5, true, 1, 10);
    EXPECT_TRUE(isLit(6));
    EXPECT_FALSE(isLit(5)) << "his seat calls him there";
    tables->UpdateMultiTableBetting(5, false, 0, 0);
    EXPECT_FALSE(isLit(6));

    tables->UpdateMultiTableBetting(5, true, 1, 10);
    Step(0.1f);
    // The clock lies deep inside the lit part, and a tap on it must still reach the slot and
    // switch.
    finger.Tap(*Slot(6, 5).Object().FindPart("other/calling/plate/clock"));
    Step(2);
    EXPECT_EQ(tables->currentTableNumber, 5u);

    Notify::GameJoinPlayer me;
    // The id equals the one logged in with, which makes this the player's own seat.
    me.JoinPlayer = { .PlayerUid = kMe, .PlayerState = uint16_t(PlayerState::Standby) };
    tables->GetTableCtrler(6)->JoinPlayer(me);
    tables->UpdateMultiTableBetting(6, false, 0, 0);
    EXPECT_TRUE(Slot(5, 6).Object().FindPart("other/calling")->IsActiveInScene()) << "he needs chips";
    // No time is stepped afterwards: the light must go out with the notice itself.
    GamePacketDispatcher_Notify::GameStandUpPlayer({ .TableNumber = 6, .PlayerUid = kMe });
    EXPECT_FALSE(Slot(5, 6).Object().FindPart("other/calling")->IsActiveInScene());
}

TEST_F(SwitcherTest, ShowsThePlayersCardsAtTheOtherTable)
{
    Join(5);
    Join(6);
    const auto card = [&](int number) {
        return Slot(6, 5).Object().FindPart<Sprite>("card/p" + std::to_string(number))->SpriteName();
    };
    EXPECT_EQ(card(1), "back");
    tables->UpdateMultiTablePocketCards(5, { "Ah", "Kd" }, true);
    tables->UpdateMultiTableBetting(5, true, 1, 10);
    Step(1);
    EXPECT_EQ(card(1), "Ah");
    EXPECT_EQ(card(2), "Kd");
    const SceneObject& gauge = *Slot(6, 5).Object().FindPart("gauge");
    EXPECT_TRUE(gauge.IsActive());
    app.StepFrame(3); // the turn goes on, however slow a frame is
    app.StepFrame();
    EXPECT_GT(gauge.GetComponent<Sprite>()->GetColour().R, 0.9f) << "yellow at half time";
    // The cards are covered again by the end of the round, whereas the gauge belongs to the turn,
    // which the next call ends.
    Slot(6, 5).Object().GetComponentAbove<TableMultiSwitchUI>()->OnEndRoundState();
    tables->UpdateMultiTableBetting(5, false, 0, 0);
    Step(1);
    EXPECT_EQ(card(1), "back");
    EXPECT_FALSE(gauge.IsActive());
}

TEST_F(SwitcherTest, ATapClosesTheRaiseCircleAndSwitches)
{
    for (const auto& [width, height] : { std::pair(1280, 720), { 1024, 768 } }) {
        ScreenInfo::SetSize(width, height);
        Join(5);
        Join(6);
        // Belongs to table 6 and stays valid after the switch to 5, until table 6 is destroyed at
        // the end of the pass.
        const SceneObject& controls = Controls(6);
        Step(1);
        finger.Tap(*controls.FindPart("active/bet"));
        Step(1);
        const SceneObject& circle = *controls.FindPart("active/raiseCircle");
        ASSERT_TRUE(circle.IsActive());
        finger.Tap(*Slot(6, 5).Object().FindPart("other"));
        Step(1);
        EXPECT_EQ(tables->currentTableNumber, 5u) << width;
        EXPECT_FALSE(circle.IsActive()) << width;
        // A flick to the left leads to the next table, which shows that the closed circle no
        // longer holds back swipes.
        finger.Flick({ 500, 400 }, { 200, 400 }); // the way back is free
        Step(1);
        EXPECT_EQ(tables->currentTableNumber, 6u) << width;
        tables->DestroyTable(5);
        tables->DestroyTable(6);
        Step(2);
    }
}

TEST_F(SwitcherTest, ATableThatIsDraggedComesToRestWhateverTheOtherThumbTaps)
{
    Join(5);
    Join(6);
    const SceneObject& controls = Controls(6);
    Step(1);
    const SceneObject& camera = GameSpaceManager::Instance()->spaceCamera()->Object();
    const float rest = camera.LocalPosition().X;
    // A second pointer with its own id, so that it can tap while the first finger is still down.
    ScriptedFinger thumb(2);
    finger.Press({ 400, 400 });
    Step(0.1f);
    finger.MoveTo({ 460, 400 });
    Step(0.1f);
    // Shows that the drag has really begun; otherwise the comparison with the resting place would
    // prove nothing.
    EXPECT_NE(camera.LocalPosition().X, rest);
    thumb.Tap(*controls.FindPart("active/bet"));
    finger.MoveTo({ 520, 400 });
    Step(1);
    finger.Release();
    Step(1);
    EXPECT_EQ(camera.LocalPosition().X, rest);

    // Who moves the table a little doesn't mean the button under the finger.
    finger.Tap({ 100, 400 }); // beside the circle
    Step(1);
    log.Take();
    const Vector2 fold = finger.PlaceOf(*controls.FindPart("active/fold"));
    // Far enough to count as moving the table, so the release must not fold, yet too short to
    // leave it: the camera returns to exactly where it was.
    finger.Drag(fold, fold + Vector2 { 35, 0 });
    Step(1);
    EXPECT_THAT(log.Take(), Not(Contains(HasSubstr("Fold Amount"))));
    EXPECT_EQ(camera.LocalPosition().X, rest);
}
