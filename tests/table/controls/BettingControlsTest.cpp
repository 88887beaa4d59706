/*
 * Taps the betting controls of a table as a player would and checks what they offer and which
 * actions they send. Bets sets the amounts, Show changes between his turn and the wait for it, and
 * Tap or the finger touches a button. The actions sent are read from the debug log, which
 * TakeCommands empties each time, so a test sees those since its last call. Much of it is about
 * time: taps that come while buttons change must not cost him chips. RaiseCircleTest adds the
 * circle in which the amount of a bet is chosen.
 */
#include "base/resource/ResourceLoader.h"
#include "data/texts/LanguageManager.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Widget.h"
#include "table/controls/TableActionControlUI.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/HoldemTable.h"
#include "tests/ui/PopupTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// A table's view that has the controls alone.
struct ControlsOnlyUI : ITableUI {
    void Init(TablePtr table, HoldemMultiTableParam) override { _table = table; }
    Routine CreateTableUI() override { co_return; }
    TablePtr GetTableData() const override { return _table; }
    // Keeps the two events about the hint, so tests can read its text and whether it is open.
    void HandleHoldemUIEvent(HoldemUIEvent event, const AnyValue& param) override
    {
        if (event == HoldemUIEvent::INTER_ACTION_HINT)
            Hint = *param.Get<std::string>();
        if (event == HoldemUIEvent::INTER_OPEN_ACTION_HINT)
            IsHintOpen = *param.Get<bool>();
    }
    void OnShow() override { }
    void OnHide() override { }

    std::string Hint;
    bool IsHintOpen = false;

private:
    TablePtr _table;
};

// The controls of the second table on the strip, with the camera in front of it.
struct BettingControlsTest : PopupTest {
    BettingControlsTest()
    {
        // The sent actions stand in the debug log; without this TakeCommands would find none.
        LogWriter::CanLogDebug(true);
        LanguageManager::Instance()->Init("en");
        game = std::make_shared<HoldemTable>(TableInfo { 7,
            std::make_shared<TableCondition>(
                Poker::Holdem, GameRule::RingGame, GameSpeed::Fast, GamePlayers::Five, 1) });
        SceneObject& table = SceneObject::Create("table", App::Get().FindObject("/holdemgame/game/holdemTable"));
        // Cameras are found by layer, so the table has to be on its parent's to be seen and
        // touched.
        table.SetLayer(table.Parent()->Layer());
        table.ResetPlacement();
        // Table and camera move by the same distance, so the table is in the picture but away from
        // the origin. Code that mixes up world and screen places shows here.
        table.SetLocalPosition({ 1236, 0 });
        App::Get().FindObject("/holdemgame/game/gameSpaceCamera")->SetLocalPosition({ 1236, 0 });
        view = &table.AddComponent<ControlsOnlyUI>();
        view->Init(game, {});
        SceneObject& strip = ResourceLoader::Instance()
                                 ->Load<ObjectTemplate>("base/object/game/ui", "table_comp_mob_only")
                                 ->Instantiate(&table);
        controls = strip.Find<TableActionControlUI>("control");
        controls->Init(view);
        Step(0.5f);
    }
    // The switch is shared by the whole process and would stay on for other tests.
    ~BettingControlsTest() override { LogWriter::CanLogDebug(false); }

    // The amounts of one moment: highest bet at the table, his own bet, his stack, and the bounds
    // for a raise. He leaves and joins again so that the table holds the new stack and bet, too.
    void Bets(uint64_t highest, uint64_t mine, uint64_t stack, uint64_t lowest = 0, uint64_t most = 0)
    {
        game->LeavePlayer(1);
        PlayerInfoData me;
        me.playerUid = 1;
        game->JoinPlayer(me, { stack, mine }, true);
        game->UpdateHighestBetMoney(highest);
        controls->UpdateControlData(mine, stack, lowest, most);
        Step(0.5f);
    }
    void Show(bool isMyTurn)
    {
        controls->Show(true, isMyTurn);
        // Long enough for the buttons to finish changing. Tests about the change itself call
        // controls->Show instead.
        Step(1);
    }
    SceneObject& Part(const std::string& path) const { return *controls->Object().FindPart(path); }
    void Tap(const std::string& path)
    {
        // The button must be reachable and not covered. A failure here leaves only this function,
        // and the test goes on.
        ASSERT_EQ(finger.WouldTouch(finger.PlaceOf(Part(path))), &Part(path));
        finger.Tap(Part(path));
        Step(0.5f);
    }
    std::string Shown(const std::string& strip) const
    {
        std::string shown;
        // The names come in this order wherever the buttons stand, and a name that the strip
        // doesn't have is skipped.
        for (const char* const name : { "fold", "check", "call", "bet", "raise", "allin" }) {
            const SceneObject* const control = Part(strip).Find(name);
            if (control && control->IsActiveInScene())
                shown += std::string(shown.empty() ? "" : " ") + name;
        }
        return shown;
    }
    // "Call 100"
    std::vector<std::string> TakeCommands()
    {
        std::vector<std::string> commands;
        for (const std::string& line : log.Take()) {
            const size_t amount = line.find(" Amount=");
            if (amount != line.npos)
                commands.push_back(line.substr(15, amount - 15) + " " + line.substr(amount + 8));
        }
        return commands;
    }

    std::shared_ptr<HoldemTable> game;
    ControlsOnlyUI* view;
    TableActionControlUI* controls;
};
} // namespace

TEST_F(BettingControlsTest, OfferWhatTheBetsAllow)
{
    // With 300 against his 100 he has to pay 200. A stack of 201 leaves something to raise with,
    // one of 200 is just an all-in. Where nothing is to pay he can check, even with an empty
    // stack. The hint cuts 14,250 to $14.2K and doesn't round it up.
    static const struct {
        uint64_t Highest, Mine, Stack;
        const char *Active, *Wait, *Hint;
    } kCases[] = {
        { 0, 0, 500, "fold check bet", "fold check", "Check or Bet" },
        { 200, 200, 0, "fold check bet", "fold check", "Check or Bet" },
        { 300, 100, 201, "fold call raise", "fold call", "Call $200 or Raise" },
        { 300, 100, 200, "fold allin", "fold allin", "All-in $200" },
        { 30'000, 0, 14'250, "fold allin", "fold allin", "All-in $14.2K" },
    };
    for (const auto& [highest, mine, stack, active, wait, hint] : kCases) {
        Bets(highest, mine, stack);
        EXPECT_EQ(Shown("active"), active);
        EXPECT_EQ(Shown("wait"), wait);
        EXPECT_EQ(view->Hint, hint);
    }
}

TEST_F(BettingControlsTest, SendOneActionATurn)
{
    Bets(300, 100, 900);
    Show(true);
    EXPECT_TRUE(view->IsHintOpen);
    // The finger is used directly: Tap would wait half a second after the call and check that
    // "Fold" can still be reached.
    finger.Tap(Part("active/call"));
    finger.Tap(Part("active/fold"));
    Step(0.5f);
    EXPECT_THAT(TakeCommands(), ElementsAre("Call 200"));
    // A sign of waiting stands there from the action until the turn is over.
    EXPECT_TRUE(Part("waitCommand").IsActive());
    Show(false);
    EXPECT_FALSE(Part("waitCommand").IsActive());
    EXPECT_FALSE(view->IsHintOpen);
    Show(true);
    Tap("active/fold");
    EXPECT_THAT(TakeCommands(), ElementsAre("Fold 0"));
}

TEST_F(BettingControlsTest, AnActionChosenAheadHoldsForItsAmountOnly)
{
    Bets(300, 100, 900);
    // In both orders, so that it is the last choice that counts and not a certain button.
    static const struct {
        const char *First, *Last, *Command;
    } kChoices[] = { { "wait/fold", "wait/call", "Call 200" }, { "wait/call", "wait/fold", "Fold 0" } };
    for (const auto& [first, last, command] : kChoices) {
        Show(false);
        Tap(first);
        Tap(last); // he has changed his mind
        Bets(300, 100, 900); // nothing else has changed
        Show(true);
        // Nobody has tapped in this turn: its beginning alone sends the choice.
        EXPECT_THAT(TakeCommands(), ElementsAre(command));
    }

    Show(false);
    Tap("wait/call");
    // Now 300 are to pay instead of the 200 he agreed to, so the choice is void and he has to
    // decide anew.
    Bets(400, 100, 900);
    Show(true);
    EXPECT_THAT(TakeCommands(), IsEmpty());

    Show(false);
    Tap("wait/fold");
    controls->ForgetChoice(); // the street is over, and the next one begins free
    Show(true);
    EXPECT_THAT(TakeCommands(), IsEmpty());

    Show(false);
    Tap("wait/fold");
    controls->Show(false, false); // the hand is over
    Step(1);
    Show(false);
    Show(true);
    EXPECT_THAT(TakeCommands(), IsEmpty());
}

// "Check" for later becomes "Call" where it stood, and "Fold" for later becomes "Call" in his turn.
TEST_F(BettingControlsTest, WhoTapsWhileAButtonChangesDoesNotPay)
{
    Bets(0, 0, 900);
    Show(false);
    // "Check" becomes "Call" under his finger. The tap follows at once, before he can have read
    // the new word, so it must not count as a choice.
    game->UpdateHighestBetMoney(200);
    controls->UpdateControlData(0, 900, 0, 0);
    finger.Tap(Part("wait/call"));
    Show(true);
    EXPECT_THAT(TakeCommands(), IsEmpty());

    Show(false);
    game->UpdateHighestBetMoney(400);
    controls->UpdateControlData(0, 900, 0, 0); // another amount
    finger.Tap(Part("wait/call"));
    Show(true);
    EXPECT_THAT(TakeCommands(), IsEmpty());

    // Remembered while the button stands there, to tap the same spot when it comes back.
    const Vector2 place = finger.PlaceOf(Part("active/call"));
    Show(false);
    controls->Show(true, true);
    // Stops at the first frame in which the button could take the touch. The tap right then is
    // ignored; the one 0.3 seconds later counts.
    app.StepUntil([&] { return finger.WouldTouch(place) == &Part("active/call"); });
    finger.Tap(place);
    EXPECT_THAT(TakeCommands(), IsEmpty());
    Step(0.3f);
    finger.Tap(place); // at once when he could see it
    EXPECT_THAT(TakeCommands(), ElementsAre("Call 400"));
}

// The server answers at once, and what he may choose ahead comes up under the finger.
TEST_F(BettingControlsTest, QuickTapsOnAButtonAreOneAction)
{
    // One case for each button that acts at once; "bet" and "raise" open the circle and have their
    // own tests below.
    static const struct {
        const char *Button, *Command;
        uint64_t Highest, Stack;
    } kCases[] = {
        { "fold", "Fold 0", 200, 900 },
        { "call", "Call 200", 200, 900 },
        { "check", "Check 0", 0, 900 },
        { "allin", "Allin 150", 200, 150 },
    };
    for (const auto& [width, height] : { std::pair(1280, 720), { 1024, 768 } }) {
        ScreenInfo::SetSize(width, height);
        for (const auto& [name, command, highest, stack] : kCases) {
            // Near the left and the right end of the button, as shares of its width from the
            // middle. What comes up there afterwards can differ from what lies below the middle.
            for (const float end : { -0.45f, 0.45f }) {
                for (const float wait : { 0.2f, 0.4f }) {
                    Bets(highest, 0, stack);
                    Show(true);
                    const SceneObject& button = Part(std::string("active/") + name);
                    const Vector3 there { end * float(button.GetComponent<Widget>()->Width()), 0 };
                    const Vector2 place = Camera::ForLayer(button.Layer())->ToScreen(button.ToWorld(there)).XY();
                    finger.Tap(place);
                    // The turn is over without any time in between, so the choices for later come
                    // up while he is still tapping.
                    controls->Show(true, false);
                    for (int more = 0; more < 2; ++more) {
                        Step(wait);
                        finger.Tap(place);
                    }
                    Step(1);
                    // If one of the two later taps had chosen something ahead, it would be sent
                    // now as a second command.
                    Show(true);
                    EXPECT_THAT(TakeCommands(), ElementsAre(command)) << end << " after " << wait << " s";
                }
            }
        }
    }
}

TEST_F(BettingControlsTest, AFingerOnButtonsThatLeaveDoesNothingInTheNextTurn)
{
    Bets(300, 100, 900);
    Show(true);
    // Pressed in one turn and released in the next, over the same button. Press and release belong
    // to different turns and must not make a tap.
    finger.Press(finger.PlaceOf(Part("active/fold")));
    Step(0.1f);
    Show(false);
    Show(true);
    finger.Release();
    Step(0.1f);
    EXPECT_THAT(TakeCommands(), IsEmpty());
}

TEST_F(BettingControlsTest, StandInTheCornerOfEveryScreen)
{
    Bets(0, 0, 500);
    Show(true);
    for (const auto& [width, height] : { std::pair(2400, 1080), { 1024, 768 }, { 1280, 720 } }) {
        ScreenInfo::SetSize(width, height);
        Step(0.1f);
        const Camera& camera = *Camera::ForLayer(controls->Object().Layer());
        // The controls' origin is the lower right corner of the screen; Y counts from below.
        const Vector3 corner = camera.ToScreen(controls->Object().Position());
        EXPECT_NEAR(corner.X, width, 1);
        EXPECT_NEAR(corner.Y, 0, 1);
        // A long phone shows the table's whole height, too.
        const Vector3 top = camera.ToScreen(view->Object().ToWorld({ 0, 320 }));
        // One pixel is allowed for rounding.
        EXPECT_LE(top.Y, float(height) + 1);
    }
}

// The circle has four rings, numbered from the inside: the lowest amount, half the pot, the pot,
// and the highest amount. A place in it is given as a distance from its middle.
struct RaiseCircleTest : BettingControlsTest {
    // Opens with a pot of 400: half of it and the whole lie between the bounds.
    void Open(uint64_t highest, uint64_t stack)
    {
        game->UpdatePot(400);
        Bets(highest, 0, stack, 100, 1000);
        Show(true);
        // Without a bet at the table the button is "Bet", otherwise "Raise".
        Tap(highest == 0 ? "active/bet" : "active/raise");
        Step(1);
        // Drops what was logged so far, so the test sees only its own commands.
        TakeCommands();
    }
    std::string Amount() const { return Part("active/raiseCircle/circle/betMoney").GetComponent<Label>()->Text(); }
    // Away from the middle, in interface units.
    Vector2 Beside(float distance) const
    {
        const SceneObject& circle = Part("active/raiseCircle/circle");
        // Goes through the camera, so the same distance fits every screen size.
        return Camera::ForLayer(circle.Layer())->ToScreen(circle.ToWorld({ distance, 0 })).XY();
    }
    float RingAt(int ring) const
    {
        // Half the ring's width is its radius, the distance that Beside and TapAt take.
        return float(Part("active/raiseCircle/circle/rank/" + std::to_string(ring)).GetComponent<Widget>()->Width())
            / 2;
    }
    void TapAt(float distance)
    {
        finger.Tap(Beside(distance));
        Step(0.2f);
    }
};

TEST_F(RaiseCircleTest, ATapTakesTheRingAroundIt)
{
    Open(50, 5000);
    EXPECT_EQ(Amount(), "$100");
    // By ring, with bounds of 100 and 1000 and a pot of 400.
    const char* const kAmounts[] = { "$100", "$200", "$400", "$1000" };
    // Outward and inward in turn, so each tap has to change the amount by itself. Each lands 2
    // units inside the ring's edge.
    for (const int ring : { 3, 1, 2, 0 }) {
        TapAt(RingAt(ring) - 2);
        EXPECT_EQ(Amount(), kAmounts[ring]);
    }
    TapAt(RingAt(2) - 2);
    finger.Tap(Part("active/raiseCircle/circle/confirm"));
    Step(1);
    EXPECT_THAT(TakeCommands(), ElementsAre("Raise 400"));
    EXPECT_FALSE(Part("active/raiseCircle").IsActive());
}

TEST_F(RaiseCircleTest, ThreeQuickTapsOnRaiseBetNothing)
{
    for (const float apart : { 0.27f, 0.4f, 0.48f }) {
        Bets(50, 0, 5000, 100, 1000);
        Show(true);
        const Vector2 place = finger.PlaceOf(Part("active/raise"));
        for (int i = 0; i < 3; ++i) {
            finger.Tap(place);
            // A tap takes two frames itself; without taking them off, the taps would lie further
            // apart than the message says.
            Step(apart - 2 * float(App::kFrame));
        }
        EXPECT_THAT(TakeCommands(), IsEmpty()) << apart;
        Show(false);
    }
}

// The big blind before the flop: a bet for him, a raise for the server.
TEST_F(RaiseCircleTest, SaysWhatItsButtonSaidAndTheButtonsStayAwayAfterIt)
{
    // The highest bet is already his own, so he has nothing to pay and the button says "Bet". The
    // command is still "Raise", because there is a bet at the table.
    Bets(50, 50, 5000, 100, 1000);
    Show(true);
    Tap("active/bet");
    Step(1);
    EXPECT_EQ(Part("active/raiseCircle/circle/confirm/face/text").GetComponent<Label>()->Text(), "Bet");
    TakeCommands();
    finger.Tap(Part("active/raiseCircle/circle/confirm"));
    EXPECT_THAT(TakeCommands(), ElementsAre("Raise 100"));
    // Asks how opaque a button is, as it can be active and yet not be seen.
    const auto isSeen = [this](const char* button) { return Part(button).GetComponent<Widget>()->Alpha() > 0; };
    Step(0.1f);
    for (const char* const button : { "active/fold", "active/check", "active/bet" })
        EXPECT_FALSE(isSeen(button)) << button;
    // The next turn has to bring back what was hidden after the bet.
    Show(false);
    Show(true);
    for (const char* const button : { "active/fold", "active/check", "active/bet" })
        EXPECT_TRUE(isSeen(button)) << button;
}

TEST_F(RaiseCircleTest, ATapOnANameTakesItsRing)
{
    static constexpr const char* kRings[] = { "", "Half", "Pot", "Max" };
    static const struct {
        uint64_t Pot, Lowest, Highest;
        // A ring below the lowest bet has no name: a pot of 3000 has its half at 1500, under 2000,
        // so only "Pot" and "Max" are there. The highest is the whole stack, so it reads "All-in".
        // Half of 86,300 is 43,150 and is cut to $43.1K.
        std::vector<const char*> Amounts; // by ring; none: it isn't there
    } kCases[] = {
        { 1500, 2000, 86'400, { "", "", "", "All-in" } }, // before the flop
        { 7000, 2000, 86'400, { "", "$3.5K", "$7K", "All-in" } },
        { 64'800, 1000, 86'400, { "", "$32.4K", "$64.8K", "All-in" } },
        { 86'300, 28'400, 86'400, { "", "$43.1K", "$86.3K", "All-in" } }, // pot and highest ring lie side by side
        { 3000, 2000, 86'400, { "", "", "$3K", "All-in" } },
    };
    for (const auto& [width, height] : { std::pair(1280, 720), { 2400, 1080 }, { 1280, 800 }, { 1024, 768 } }) {
        ScreenInfo::SetSize(width, height);
        for (const auto& [pot, lowest, highest, amounts] : kCases) {
            game->UpdatePot(pot);
            Bets(500, 0, 86'400, lowest, highest);
            Show(true);
            Tap("active/raise");
            Step(1);
            for (const int ring : { 3, 1, 2 }) {
                const Widget& name =
                    *Part("active/raiseCircle/circle/rank/" + std::to_string(ring)).FindPart<Widget>("name");
                EXPECT_EQ(name.Object().IsActiveInScene(), *amounts[ring] != 0) << kRings[ring] << " of " << pot;
                if (!name.Object().IsActiveInScene())
                    continue;
                EXPECT_EQ(name.Object().FindPart<Label>("text")->Text(), kRings[ring]);
                const Rectangle area = name.LocalArea();
                // Close to both ends and in the middle, so the whole name answers and not just its
                // centre.
                for (const float share : { 0.05f, 0.5f, 0.95f }) {
                    // Back to the middle first, or an amount left from the tap before could pass
                    // for the result of this one.
                    TapAt(0);
                    const Vector3 place { area.X + share * area.Width, area.Y + area.Height / 2 };
                    finger.Tap(Camera::ForLayer(name.Object().Layer())->ToScreen(name.Object().ToWorld(place)).XY());
                    Step(0.2f);
                    EXPECT_EQ(Amount(), amounts[ring]) << kRings[ring] << " at " << share << " of its width, pot "
                                                       << pot << ", " << width << " x " << height;
                }
            }
            EXPECT_TRUE(Part("active/raiseCircle").IsActive());
            // Closes the circle, so the next case opens it with its own pot and bounds.
            controls->Show(false, false);
            Step(1);
        }
    }
}

// The button that bets comes where "Raise" stood.
TEST_F(RaiseCircleTest, TwoTapsOnRaiseBetNothing)
{
    const SceneObject& confirm = Part("active/raiseCircle/circle/confirm");
    for (const auto& [width, height] : { std::pair(1280, 720), { 1024, 768 } }) {
        ScreenInfo::SetSize(width, height);
        game->UpdatePot(400);
        // Once for all rounds below: the table's amounts don't change when a command is sent here.
        Bets(50, 0, 5000, 100, 1000);
        for (const float end : { -0.45f, 0.0f, 0.45f }) {
            // From a quick double tap to a slow one, while the circle is opening and after it.
            for (const float wait : { 0.1f, 0.2f, 0.3f, 0.4f, 0.5f }) {
                Show(true);
                const SceneObject& raise = Part("active/raise");
                const Vector3 there { end * float(raise.GetComponent<Widget>()->Width()), 0 };
                const Vector2 place = Camera::ForLayer(raise.Layer())->ToScreen(raise.ToWorld(there)).XY();
                finger.Tap(place);
                Step(wait);
                finger.Tap(place);
                Step(1);
                EXPECT_THAT(TakeCommands(), IsEmpty()) << end << " after " << wait << " s";
                // The second tap must not move the amount either, which is still the lowest.
                EXPECT_EQ(Amount(), "$100") << end << " after " << wait << " s";
                // A second later the same button does bet, so it was only held back for a while.
                finger.Tap(confirm);
                EXPECT_THAT(TakeCommands(), ElementsAre("Raise 100"));
                Show(false);
            }
        }
    }
}

TEST_F(RaiseCircleTest, AThumbThatRestsOnTheGlassDisturbsNothing)
{
    Open(50, 5000);
    // A second finger with its own number, which stays down while the first one plays.
    ScriptedFinger thumb(2);
    thumb.Press({ 100, 300 });
    Step(0.1f);
    // Begins within the circle and ends 50 units outside the last ring, where the amount stops at
    // the highest.
    finger.Drag(Beside(10), Beside(RingAt(3) + 50));
    EXPECT_EQ(Amount(), "$1000");
    TapAt(RingAt(2) - 2);
    EXPECT_EQ(Amount(), "$400");
    EXPECT_TRUE(Part("active/raiseCircle").IsActive());
    // Lifting the thumb isn't a tap outside the circle and changes nothing.
    thumb.Release();
    Step(0.5f);
    EXPECT_EQ(Amount(), "$400");
}

TEST_F(RaiseCircleTest, ADragMakesTheCircleWider)
{
    // The stack is as large as the upper bound of 1000, so the highest amount is an all-in.
    Open(0, 1000);
    // The first ring is half the pot of 400. The finger moves in whole pixels, so it may end a
    // little beyond it.
    finger.Drag(Beside(0), Beside(RingAt(1)));
    const std::string half = Amount();
    EXPECT_TRUE(half == "$200" || half == "$201" || half == "$202") << half; // pixels are no units
    // The end alone would give the highest amount, but a drag counts only when it begins inside
    // the circle.
    finger.Drag(Beside(RingAt(3) - 10), Beside(RingAt(3) + 50)); // began outside
    EXPECT_EQ(Amount(), half);
    finger.Drag(Beside(10), Beside(RingAt(3) + 50));
    EXPECT_EQ(Amount(), "All-in");
    finger.Tap(Part("active/raiseCircle/circle/confirm"));
    Step(1);
    // Even with the whole stack, the circle sends the bet with its amount.
    EXPECT_THAT(TakeCommands(), ElementsAre("Bet 1000"));
}

TEST_F(RaiseCircleTest, ATapOutsideNewBoundsAndTheEndOfTheTurnCloseIt)
{
    Open(50, 5000);
    // 20 units beyond the last ring on the left side: outside, so the circle closes and nothing is
    // bet.
    TapAt(-RingAt(3) - 20);
    Step(1);
    EXPECT_FALSE(Part("active/raiseCircle").IsActive());
    EXPECT_THAT(TakeCommands(), IsEmpty());
    Tap("active/raise");
    EXPECT_TRUE(Part("active/raiseCircle").IsActive());
    // Another highest bet makes the open circle out of date, so it closes and he has to open it
    // again.
    Bets(60, 0, 5000, 100, 1000);
    EXPECT_FALSE(Part("active/raiseCircle").IsActive());
    Tap("active/raise");
    Show(false);
    EXPECT_FALSE(Part("active/raiseCircle").IsActive());
}
