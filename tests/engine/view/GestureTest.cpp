/*
 * Puts a tap, two pans and a flick on one touch layer and moves scripted fingers over it. Each
 * gesture writes a word to a shared log, so the checks cover which gestures answer to a movement
 * and also their order. The pans differ on purpose: the first takes only horizontal movement, the
 * second any direction but not before 30 units.
 */
#include "TouchTest.h"
#include "engine/view/Camera.h"
#include "engine/view/FlickGesture.h"
#include "engine/view/PanGesture.h"
#include "engine/view/TapGesture.h"
#include "engine/view/TouchEvents.h"
#include "engine/view/TouchLayer.h"
#include "engine/view/Widget.h"

namespace {
struct GestureTest : TouchTest {
    SceneObject* layer = &Load(R"(
        <object><TouchLayer/><TapGesture/><PanGesture way="horizontal"/><PanGesture distance="30"/>
                <FlickGesture way="horizontal"/></object>)");
    // In the order of the markup: index 0 is the horizontal pan, index 1 the one with the
    // distance. The log counts them from 1.
    std::vector<PanGesture*> pans = layer->GetComponents<PanGesture>();
    FlickGesture& flick = *layer->GetComponent<FlickGesture>();
    std::string log;

    GestureTest()
    {
        layer->GetComponent<TapGesture>()->Tapped.Add([this] { log += "tap "; });
        flick.Flicked.Add([this] { log += "flick "; });
        for (size_t i = 0; i < pans.size(); ++i) {
            const std::string number = std::to_string(i + 1);
            // The number is copied into the handler, as the local string is gone when the gesture
            // happens.
            pans[i]->Started.Add([=, this] { log += "start" + number + " "; });
            pans[i]->Completed.Add([=, this] { log += "end" + number + " "; });
            pans[i]->Cancelled.Add([=, this] { log += "cancel" + number + " "; });
        }
    }
    std::string Take() { return std::exchange(log, {}); }
};
} // namespace

TEST_F(GestureTest, TellsMovementsApart)
{
    struct Case {
        const char* What;
        Vector2 From, To;
        float Seconds, Rest;
        const char* Log;
    };
    // The last two numbers are the seconds spent moving and the seconds resting before release. A
    // rest of 0.3 spoils the flick but not the pans, and 20 units are enough for the first pan but
    // not for the second, which wants 30.
    const Case cases[] = {
        { "a quick swipe", { 200, 300 }, { 500, 310 }, 0.1f, 0, "start1 start2 flick end1 end2 " },
        { "a swipe that halts", { 200, 300 }, { 500, 310 }, 0.1f, 0.3f, "start1 start2 end1 end2 " },
        { "upward", { 200, 300 }, { 205, 500 }, 0.1f, 0, "start2 end2 " },
        { "upward and a little aside", { 200, 300 }, { 280, 500 }, 0.1f, 0, "start2 end2 " },
        { "a short way", { 200, 300 }, { 220, 300 }, 0.1f, 0, "start1 end1 " },
        { "in place", { 200, 300 }, { 203, 300 }, 0.1f, 0, "tap " },
        { "in place, but long", { 200, 300 }, { 200, 300 }, 0.1f, 0.6f, "" },
    };
    for (const Case& one : cases) {
        finger.Drag(one.From, one.To, one.Seconds, one.Rest);
        EXPECT_EQ(Take(), one.Log) << one.What;
    }
    // Press and release fall within one long frame. The frame's 0.6 s must not count as holding,
    // though a rest that long prevents a tap in the table above.
    finger.Press({ 200, 300 });
    finger.Release();
    app.StepFrame(0.6);
    app.StepFrame(0.6);
    EXPECT_EQ(Take(), "tap ") << "on a slow phone";
    // The markup names no camera, so the layer has found the root's own.
    EXPECT_EQ(layer->GetComponent<TouchLayer>()->GetCamera(), root->Find<Camera>("camera"));
}

TEST_F(GestureTest, TellsWhereTheFingerWasAndIs)
{
    Vector2 start, now;
    // At the start the pan still reports where the finger came down, 600, and not the place where
    // it had gone far enough to count.
    pans[1]->Started.Add([&] { start = pans[1]->ScreenPosition(); });
    pans[1]->Moved.Add([&] { now = pans[1]->ScreenPosition(); });
    Vector2 way;
    // The flick's two positions span its whole way, here 400 - 600 = -200.
    flick.Flicked.Add([&] { way = flick.ScreenPosition() - flick.PreviousScreenPosition(); });
    finger.Flick({ 600, 300 }, { 400, 300 });
    EXPECT_NEAR(start.X, 600, 0.01);
    EXPECT_NEAR(now.X, 400, 0.01);
    EXPECT_NEAR(way.X, -200, 0.01);
}

// Gestures see every touch, and a widget's click comes first.
TEST_F(GestureTest, ComesAfterTheClick)
{
    SceneObject& button = Load(R"(<object><Widget width="200" height="100"/><TouchBox/><TouchEvents/></object>)");
    button.GetComponent<TouchEvents>()->Clicked.Add([this](SceneObject&) { log += "click "; });
    finger.Tap(button);
    EXPECT_EQ(Take(), "click tap ");
    // Whoever swipes over a button doesn't mean the button, though the finger may still lie on it.
    finger.Flick(At(-90, 0), At(90, 0));
    EXPECT_EQ(Take(), "start1 start2 flick end1 end2 ");
}

TEST_F(GestureTest, FollowsTheFingerThatWasPressedLast)
{
    // A second finger that stays down from before; the later press is the one followed, so the tap
    // still counts.
    ScriptedFinger thumb(2);
    thumb.Press({ 100, 100 });
    app.StepFrame();
    finger.Tap({ 200, 300 });
    EXPECT_EQ(Take(), "tap ");
    finger.Press({ 200, 300 });
    app.StepFrame();
    finger.MoveTo({ 300, 300 });
    app.StepFrame();
    EXPECT_EQ(Take(), "start1 start2 ");
    thumb.Release();
    app.StepFrame();
    // The older finger is now the one pressed last: the running pans end at once, without waiting
    // for the first finger's release.
    thumb.Press({ 100, 100 }); // takes over
    app.StepFrame();
    EXPECT_EQ(Take(), "end1 end2 ");
    finger.Release();
    thumb.Release();
    // Only the thumb's short touch makes a tap. The first finger lost its lead, so its release
    // adds nothing.
    app.Step(0.1);
    EXPECT_EQ(Take(), "tap ");
}

TEST_F(GestureTest, CanBeCancelled)
{
    pans[0]->Cancel();
    EXPECT_EQ(Take(), "cancel1 "); // also when idle
    finger.Press({ 200, 300 });
    app.StepFrame();
    finger.MoveTo({ 300, 300 });
    app.StepFrame();
    // Cancelling one gesture leaves the others alone. The first pan neither starts again with the
    // next 100 units nor tells an end, while the second pan and the flick go on.
    pans[0]->Cancel();
    finger.MoveTo({ 400, 300 });
    app.StepFrame();
    finger.Release();
    app.StepFrame();
    EXPECT_EQ(Take(), "start1 start2 cancel1 flick end2 ");
}
