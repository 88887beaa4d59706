/*
 * Drives a scrolling list with scripted fingers and reads back which items stand where. LoadList()
 * builds five rows that a RowList fills again and again for any number of items; the FillRow
 * handler notes the item of each row in `items`, and Seen() looks up there what lies under four
 * points of the view. The list tests set a range and call Refill() before they look, then move the
 * view by code, finger or spring, stepping the app where a movement needs time.
 */
#include "TouchTest.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/Panel.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/ScrollHandle.h"
#include "engine/view/ScrollSpring.h"
#include "engine/view/TouchBox.h"
#include "engine/view/TouchEvents.h"
#include "engine/view/Widget.h"

namespace {
// A view of 100 by 200 in which 4 rows of 50 show and a fifth one is in reserve.
struct ScrollTest : TouchTest {
    SceneObject* area = nullptr;
    ScrollArea* scroll = nullptr;
    RowList* list = nullptr;
    // Items from shownItems on are hidden as they are filled; INT_MAX hides none.
    int fills = 0, shownItems = INT_MAX;

    void LoadList(const std::string& direction = "down", const std::string& start = "topLeft")
    {
        std::string rows;
        for (int i = 0; i < 5; ++i)
            rows += "<object name='" + std::to_string(i)
                + "'><Widget width='100' height='50'/><TouchBox/>"
                  "<TouchEvents/><ScrollHandle/></object>";
        // The centre of the first row: the view reaches from -100 to 100 and a row is 50 high, so
        // 100 - 25 = 75 at the top, or -75 at the bottom for a list that grows upward.
        const std::string at = direction == "up" ? "0 -75" : "0 75";
        area = &Load("<object name='view'><Panel clips='true' clipRegion='0 0 100 200'/><ScrollArea start='" + start
            + "'/><object name='startPos' at='" + at + "'><RowList rowSize='50' direction='" + direction + "'/>" + rows
            + "</object></object>");
        scroll = area->GetComponent<ScrollArea>();
        list = area->Find<RowList>("startPos");
        list->FillRow.Add([this](SceneObject& row, int, int item) {
            ++fills;
            items[&row] = item;
            // Set both ways, for a row that was hidden for one item has to come back for another.
            row.SetActive(item < shownItems);
        });
    }
    // What stands in the view from its upper end down.
    std::string Seen()
    {
        std::string seen;
        // The centres of the four places: 75, 25, -25 and -75. An empty one gives a dash, and a
        // blank follows each, so the expected texts end in one.
        for (float y = 75; y > -100; y -= 50) {
            const SceneObject* row = ScriptedFinger::WouldTouch(At(0, y));
            seen += (row ? std::to_string(items[row]) : std::string("-")) + " ";
        }
        return seen;
    }
    float Scrolled() const { return area->LocalPosition().Y; }
    std::map<const SceneObject*, int> items;
};
} // namespace

TEST_F(ScrollTest, ARowThatBeginsToStandForAnotherTakesNoTapForAMoment)
{
    LoadList();
    uint64_t first = 1;
    int taps = 0;
    // Item 1 has the id 2 at first. Once `first` drops to 0 its id is 1, so the row under the
    // finger stands for something else though its item number is the same.
    list->IdOf = [&](int item) { return first + uint64_t(item); };
    list->SetRange(0, 99);
    list->Refill();
    area->FindPart<TouchEvents>("startPos/1")->Clicked.Add([&](SceneObject&) { ++taps; });
    finger.Tap(At(0, 25));
    list->Refill();
    finger.Tap(At(0, 25));
    EXPECT_EQ(taps, 2);
    --first; // somebody comes before them
    list->Refill();
    finger.Tap(At(0, 25));
    EXPECT_EQ(taps, 2);
    app.Step(0.5);
    finger.Tap(At(0, 25));
    EXPECT_EQ(taps, 3);
}

TEST_F(ScrollTest, FewRowsShowAnyNumberOfItems)
{
    LoadList();
    list->SetRange(0, 99);
    list->Refill();
    EXPECT_EQ(Seen(), "0 1 2 3 ");
    EXPECT_EQ(fills, 5);
    scroll->MoveBy({ 0, 50 });
    EXPECT_EQ(Seen(), "1 2 3 4 ");
    EXPECT_EQ(fills, 5); // the one in reserve was ready
    scroll->MoveBy({ 0, 50 });
    EXPECT_EQ(Seen(), "2 3 4 5 ");
    // Item 5 needs a row, and one that has left the view is filled for it.
    EXPECT_EQ(fills, 6);
    scroll->GoTo(1, 1);
    EXPECT_EQ(Seen(), "96 97 98 99 ");
    // The last of the 100 items is at the lower end when 100 - 4 = 96 rows have gone by. The clip
    // region moves the opposite way, so it stays in place while the area moves.
    EXPECT_EQ(Scrolled(), 96 * 50);
    EXPECT_EQ(area->GetComponent<Panel>()->ClipOffset(), Vector2(0, -96 * 50));
    scroll->GoToStart();
    EXPECT_EQ(Seen(), "0 1 2 3 ");

    scroll->GoTo(0, 0.5f);
    const float before = Scrolled();
    fills = 0;
    list->Refill(); // the view stays
    EXPECT_EQ(fills, 5);
    EXPECT_EQ(Scrolled(), before);
}

TEST_F(ScrollTest, TheWayEndsAtTheLastRowThatIsShown)
{
    struct Case {
        const char* What;
        int Highest, Shown;
        const char *AtStart, *AtEnd;
    };
    // Highest is the last item of the range, so -1 makes it empty. With 6 and 6 shown, item 6 is
    // hidden and the way ends at item 5, which leaves 2 to 5 in view. The cases share one list, so
    // a later one starts from the rows that the one before has left.
    const Case cases[] = {
        { "one item", 0, 99, "0 - - - ", "0 - - - " },
        { "none", -1, 99, "- - - - ", "- - - - " },
        { "range with one surplus item", 6, 6, "0 1 2 3 ", "2 3 4 5 " },
        { "hardly any of the range is shown", 60, 3, "0 1 2 - ", "0 1 2 - " },
        { "exactly the view", 3, 99, "0 1 2 3 ", "0 1 2 3 " },
        { "rows come back after they were hidden", 9, 99, "0 1 2 3 ", "6 7 8 9 " },
    };
    LoadList();
    for (const Case& one : cases) {
        // Has to be set before Refill(), whose handler reads it.
        shownItems = one.Shown;
        list->SetRange(0, one.Highest);
        list->Refill();
        scroll->GoTo(0, 0);
        EXPECT_EQ(Seen(), one.AtStart) << one.What;
        scroll->GoTo(1, 1);
        EXPECT_EQ(Seen(), one.AtEnd) << one.What;
    }
}

// As a chat wants it: item 0 at the bottom.
TEST_F(ScrollTest, AListMayGrowUpward)
{
    LoadList("up", "bottomLeft");
    list->SetRange(0, 1);
    list->Refill();
    scroll->GoTo(1, 1);
    EXPECT_EQ(Seen(), "- - 1 0 ");
    list->SetRange(0, 9);
    list->Refill();
    scroll->GoTo(1, 1);
    EXPECT_EQ(Seen(), "3 2 1 0 ");
    // The fractions run from the upper end to the lower one in this direction too, so 0 leads to
    // the highest item.
    scroll->GoTo(0, 0);
    EXPECT_EQ(Seen(), "9 8 7 6 ");
}

TEST_F(ScrollTest, AFingerScrollsThroughHandlesOnly)
{
    LoadList();
    list->SetRange(0, 99);
    list->Refill();
    int clicks = 0, glides = 0;
    for (SceneObject* row : list->Object().Children())
        row->GetComponent<TouchEvents>()->Clicked.Add([&](SceneObject&) { ++clicks; });
    scroll->SetOnGlide([&] { ++glides; });

    finger.Press(At(0, 0));
    app.StepFrame();
    finger.MoveTo(At(0, 20));
    app.StepFrame();
    EXPECT_TRUE(scroll->IsDragged());
    // From 20 to 50 the list follows by 30; the 30 sideways have no effect.
    finger.MoveTo(At(30, 50));
    app.StepFrame();
    EXPECT_EQ(Scrolled(), 30); // the first way only made it a drag
    EXPECT_EQ(area->LocalPosition().X, 0);
    // Holding still before letting go takes the speed away, so nothing glides afterwards.
    app.Step(0.3);
    finger.Release();
    app.StepFrame();
    EXPECT_FALSE(scroll->IsDragged());
    EXPECT_EQ(clicks, 0); // a press that scrolled is no click
    EXPECT_EQ(glides, 0);

    // A quick release lets it glide; a touch halts it and is no click either.
    finger.Flick(At(0, -80), At(0, 80));
    const float before = Scrolled();
    app.Step(0.2);
    EXPECT_GT(Scrolled(), before + 50);
    EXPECT_GT(glides, 3);
    finger.Tap(At(0, 0));
    const float halted = Scrolled();
    app.Step(0.2);
    EXPECT_EQ(Scrolled(), halted);
    EXPECT_EQ(clicks, 0);
    finger.Tap(At(0, 0));
    EXPECT_EQ(clicks, 1);

    // The rows keep their TouchBox and can still be touched, but without handles a drag moves
    // nothing.
    for (SceneObject* row : list->Object().Children())
        row->GetComponent<ScrollHandle>()->Destroy();
    app.StepFrame();
    finger.Drag(At(0, 0), At(0, 60));
    EXPECT_EQ(Scrolled(), halted);
}

TEST_F(ScrollTest, TwoFingersScrollItTogetherAndTheLastEndsIt)
{
    LoadList();
    list->SetRange(0, 99);
    list->Refill();
    int clicks = 0;
    for (SceneObject* row : list->Object().Children())
        row->GetComponent<TouchEvents>()->Clicked.Add([&](SceneObject&) { ++clicks; });
    ScriptedFinger thumb(2);
    thumb.Press(At(0, -30));
    app.StepFrame();
    finger.Press(At(0, 80));
    // A frame comes before each move, so the last move needs the frame after the loop.
    for (const float y : { 60.0f, 40.0f, 25.0f }) {
        app.StepFrame();
        finger.MoveTo(At(0, y));
    }
    app.StepFrame();
    EXPECT_LT(Scrolled(), -5); // beyond its end
    thumb.Release();
    // One finger still holds the list, so it doesn't spring back yet.
    app.Step(0.5);
    EXPECT_LT(Scrolled(), -5);
    thumb.Press(At(0, -30)); // once more, on what is being scrolled
    app.StepFrame();
    thumb.Release();
    app.StepFrame();
    finger.Release();
    app.Step(1);
    EXPECT_NEAR(Scrolled(), 0, 0.001);
    EXPECT_EQ(clicks, 0);
}

// The next finger comes before the last one has gone: only its own way counts for how far the list glides.
TEST_F(ScrollTest, FingersThatTakeTurnsDontAddUp)
{
    LoadList();
    list->SetRange(0, 99);
    list->Refill();
    ScriptedFinger thumb(2);
    thumb.Press(At(0, -90));
    // The thumb goes from -90 to 85, a way of 175 that must not be added to the finger's 20.
    for (float y = -90; y < 90; y += 5) {
        thumb.MoveTo(At(0, y));
        app.StepFrame();
    }
    app.Step(0.5);
    finger.Press(At(0, 0));
    app.StepFrame();
    thumb.Release();
    app.StepFrame();
    for (const float y : { 5.0f, 10.0f, 15.0f, 20.0f }) {
        finger.MoveTo(At(0, y));
        app.StepFrame();
    }
    finger.Release();
    const float before = Scrolled();
    app.Step(3);
    EXPECT_GT(Scrolled(), before + 20);
    EXPECT_LT(Scrolled(), before + 200);
}

TEST_F(ScrollTest, AQuickSwipeGoesAsFarHoweverSlowTheFramesAre)
{
    LoadList();
    list->SetRange(0, 99);
    list->Refill();
    finger.Flick(At(0, -80), At(0, 80));
    app.Step(3);
    const float fast = Scrolled();
    scroll->GoToStart();

    finger.Press(At(0, -80));
    app.StepFrame(0.1);
    // Move and release fall into the same frame, so the speed has to come from this one move. The
    // 30 frames of 0.1 then make the same three seconds as above.
    finger.MoveTo(At(0, 80));
    finger.Release();
    for (int i = 0; i < 30; ++i)
        app.StepFrame(0.1);
    EXPECT_GT(Scrolled(), fast / 2);
}

TEST_F(ScrollTest, ADragEndsWithTheRowThatTheFingerHolds)
{
    LoadList();
    list->SetRange(0, 9);
    list->Refill();
    finger.Press(At(0, 80));
    for (const float y : { 40.0f, 0.0f, -40.0f }) {
        app.StepFrame();
        finger.MoveTo(At(0, y));
    }
    app.StepFrame();
    ASSERT_TRUE(scroll->IsDragged());
    ASSERT_LT(Scrolled(), -20);
    // The finger is never lifted; the loss of its row has to end the drag and let the list spring
    // back.
    input.PressedObject()->Destroy();
    app.Step(1);
    EXPECT_FALSE(scroll->IsDragged());
    EXPECT_NEAR(Scrolled(), 0, 0.001);
}

TEST_F(ScrollTest, SpringsBackToItsEnds)
{
    LoadList();
    list->SetRange(0, 9);
    list->Refill();
    finger.Drag(At(0, 50), At(0, -80));
    EXPECT_LT(Scrolled(), -20);
    app.Step(1);
    EXPECT_NEAR(Scrolled(), 0, 0.001);
    EXPECT_NEAR(area->GetComponent<Panel>()->ClipOffset().Y, 0, 0.001);

    // Without the restriction it stays where the finger left it, beyond its end.
    scroll->SetRestricted(false);
    finger.Drag(At(0, 50), At(0, -80));
    app.Step(1);
    EXPECT_LT(Scrolled(), -80);
}

TEST_F(ScrollTest, ASpringArrivesExactlyAndOnce)
{
    LoadList();
    list->SetRange(0, 99);
    list->Refill();
    std::string log;
    ScrollSpring::Begin(*scroll, { 0, 300 }, 1, [&] { log += "first "; });
    app.Step(0.1);
    const float underWay = Scrolled();
    EXPECT_GT(underWay, 50);
    EXPECT_LT(underWay, 250);
    // A new one replaces it; presses add up from its target.
    ScrollSpring& spring = ScrollSpring::Begin(*scroll, { 0, 350 }, 2, [&] { log += "second "; });
    EXPECT_EQ(spring.Target(), Vector3(0, 350));
    app.Step(2);
    EXPECT_EQ(Scrolled(), 350);
    // The replaced spring never calls its function, though the list went on past its target of
    // 300.
    EXPECT_EQ(log, "second ");
    EXPECT_FALSE(spring.IsRunning());
    ScrollSpring::Begin(*scroll, { 0, 0 }, 1, [&] { log += "third "; });
    // Stopped before a frame has passed: the list hasn't moved and the function isn't called.
    scroll->StopSpring();
    app.Step(1);
    EXPECT_EQ(Scrolled(), 350);
    EXPECT_EQ(log, "second ");
}

TEST_F(ScrollTest, AButtonThatScrollsIsNoLongerPressed)
{
    // The row is twice as high as the view, so there is something to scroll. With a duration of 0
    // the scale follows the press at once and shows whether it still holds.
    area = &Load(R"(<object><Panel clips="true" width="100" height="200"/><ScrollArea/>
        <object name="row"><Widget width="100" height="400"/><TouchBox/><ScrollHandle/><Button/><TweenScale enabled="false"
            to="0.5 0.5 1" duration="0"/><TweenTrigger on="press"/></object></object>)");
    SceneObject& row = *area->FindPart("row");
    Button& button = *row.GetComponent<Button>();
    std::string log;
    button.Released.Add([&](SceneObject&) { log += "up "; });
    button.Clicked.Add([&](SceneObject&) { log += "click "; });
    finger.Press(At(0, 0));
    app.StepFrame();
    app.StepFrame();
    EXPECT_EQ(button.GetLook(), Button::Look::Pressed);
    EXPECT_EQ(row.LocalScale().X, 0.5f);
    finger.MoveTo(At(0, 60));
    app.StepFrame();
    app.StepFrame();
    EXPECT_TRUE(area->GetComponent<ScrollArea>()->IsDragged());
    EXPECT_NE(button.GetLook(), Button::Look::Pressed);
    EXPECT_EQ(row.LocalScale().X, 1);
    // The drag has taken the press back, but Released waits for the finger to leave, and Clicked
    // isn't called at all.
    EXPECT_EQ(log, "");
    finger.Release();
    app.StepFrame();
    EXPECT_EQ(log, "up ");
}
