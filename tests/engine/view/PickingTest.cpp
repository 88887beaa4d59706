/*
 * Feeds taps, drags and mouse events into the input and checks which TouchBox takes them and what
 * its object is told, in which order. A test loads a small scene from XML, sends events through
 * finger or SendMouse and steps the app, since held-back releases and waiting times depend on
 * frames. Witness collects the callbacks as words in a log, and Take hands them over for
 * comparison. The later tests are about time: quick taps must not click something that has just
 * appeared under the finger.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include "TouchTest.h"
#include "engine/view/Panel.h"
#include "engine/view/TouchBox.h"
#include "engine/view/TouchEvents.h"
#include "engine/view/TouchMute.h"
#include "engine/view/TouchReceiver.h"
#include "engine/view/Widget.h"

namespace {
// Writes down what it is told.
struct Witness : Component, TouchReceiver {
    void OnPress(bool pressed) override { log += pressed ? "press " : "release "; }
    void OnPressTaken() override { log += "taken "; }
    void OnBeforeClick() override { log += "before "; }
    void OnClick() override { log += "click "; }
    void OnDoubleClick() override { log += "double "; }
    void OnHover(bool over) override { log += over ? "in " : "out "; }
    void OnSelect(bool selected) override { log += selected ? "select " : "deselect "; }
    void OnDragOver() override { log += "over "; }
    // Hands over the log and leaves it empty, so the next expectation sees just what came after
    // this call.
    std::string Take() { return std::exchange(log, {}); }
    std::string log;
};

struct PickingTest : TouchTest {
    // Takes a place with Y counted upward and turns it into SDL's, which counts downward from the
    // top: 600 becomes 40. What isn't a motion is sent as an event of the left button, so type
    // must be a motion, a button down or a button up.
    void SendMouse(uint32_t type, Vector2 place)
    {
        SDL_Event event {};
        event.type = type;
        if (type == SDL_MOUSEMOTION) {
            event.motion.x = int(place.X);
            event.motion.y = int(640 - place.Y);
        } else {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = int(place.X);
            event.button.y = int(640 - place.Y);
        }
        input.Feed(event);
    }
};
} // namespace

TEST_F(PickingTest, TheTopmostBoxThatCanBeSeenTakesTheTouch)
{
    SceneObject& top = Load(R"(
        <object name="top">
          <object name="low"><Widget width="200" height="200" depth="1"/><TouchBox/></object>
          <object name="high"><Widget width="100" height="100" depth="2"/><TouchBox/></object>
          <object name="popup"><Panel depth="5"/>
            <object name="shield"><Widget width="60" height="60" depth="-3"/><TouchBox/></object>
          </object>
          <object name="holder" at="300 0"><Widget depth="7"/>
            <object name="bare"><TouchBox size="40 40"/></object>
          </object>
          <object name="beside" at="300 0"><Widget width="300" depth="6"/><TouchBox/></object>
          <object name="window" at="-300 0"><Panel clips="true" clipRegion="0 0 100 100"/>
            <object name="row"><Widget width="300" height="30"/><TouchBox/></object>
          </object>
        </object>)");
    // The path has to lead to an existing part with a Rect, as both are dereferenced unchecked.
    const auto set = [&](const char* path, const auto& change) { change(*Rect::Of(*top.FindPart(path))); };

    struct Case {
        const char* What;
        float X, Y;
        const char* Hit;
        std::function<void()> Before;
    };
    // The cases share one scene and run in order, and what a Before changes stays changed for
    // those after it. At 0, 0 the hit thus sinks from shield to high to low to nothing. The sizes
    // give the places: shield reaches 30 from the centre, high 50 and low 100, so 40 hits high and
    // 70 hits low. The clip around -300 ends at -350, which leaves -360 outside although row
    // reaches to -450.
    const Case cases[] = {
        { "the panel's depth goes before the widget's", 0, 0, "shield", {} },
        { "the widget's depth", 40, 0, "high", {} },
        { "outside of it", 70, 0, "low", {} },
        { "nothing", 0, 200, "", {} },
        { "a box without a widget takes the depth of the nearest above", 300, 0, "bare", {} },
        { "clipped in", -300, 0, "row", {} },
        { "clipped out", -360, 0, "", {} },
        { "a transparent widget", 0, 0, "high", [&] { set("popup/shield", [](Rect& r) { r.SetAlpha(0); }); } },
        { "visible again", 0, 0, "shield", [&] { set("popup/shield", [](Rect& r) { r.SetAlpha(1); }); } },
        { "a transparent panel", 0, 0, "high", [&] { set("popup", [](Rect& r) { r.SetAlpha(0); }); } },
        { "a disabled panel", 0, 0, "high",
            [&] {
                set("popup", [](Rect& r) {
                    // Alpha goes back to 1 first, so that being disabled is the one reason left
                    // for the panel to be passed over.
                    r.SetAlpha(1);
                    r.SetEnabled(false);
                });
            } },
        { "a disabled widget", 0, 0, "low", [&] { set("high", [](Rect& r) { r.SetEnabled(false); }); } },
        { "an inactive object", 0, 0, "", [&] { top.FindPart("low")->SetActive(false); } },
        { "scaled to nothing", 300, 0, "beside", [&] { top.FindPart("holder")->SetLocalScale({}); } },
        { "turned by 90 degrees", 300, 100, "beside",
            [&] {
                // Its width of 300 now stands upright and reaches 150 up, past the touch at 100.
                top.FindPart("beside")->SetLocalEuler({ 0, 0, 90 });
            } },
    };
    for (const Case& one : cases) {
        // An empty std::function throws when called, and most cases have nothing to change.
        if (one.Before)
            one.Before();
        EXPECT_EQ(NameAt(one.X, one.Y), one.Hit) << one.What;
    }
}

// A cover of four boxes leaves a gap for the control below, which belongs to another root and camera.
TEST_F(PickingTest, ATouchBetweenTheBoxesOfOneRootGoesOnToTheOthers)
{
    Load(R"(<object name="control"><Widget width="50" height="50"/><TouchBox/></object>)");
    SceneObject& cover = Load(R"(
        <object name="tutorial" layer="tutorial"><UIRoot/>
          <object name="camera"><Camera layers="tutorial" order="5"/></object>
          <object name="cover"><Widget width="1136" height="640"/><TouchBox/></object>
        </object>)",
        nullptr);
    EXPECT_EQ(NameAt(0, 0), "cover");

    // The one box that covers the whole screen gives way to four around a gap from -30 to 30 in
    // both directions.
    SceneObject& screen = *cover.FindPart("cover");
    screen.GetComponent<TouchBox>()->Destroy();
    const std::pair<Vector2, Vector2> boxes[] = {
        { { -568, 30 }, { 568, 320 } },
        { { -568, -320 }, { 568, -30 } },
        { { -568, -30 }, { -30, 30 } },
        { { 30, -30 }, { 568, 30 } },
    };
    for (const auto& [least, most] : boxes) {
        TouchBox& box = screen.AddComponent<TouchBox>();
        // A box is set by centre and size, here worked out from two corners: the first has its
        // centre at 0, 175 and measures 1136 by 290.
        box.SetCentre((least + most) * 0.5f);
        box.SetSize(most - least);
    }
    EXPECT_EQ(NameAt(0, 0), "control"); // at once, in the same frame
    EXPECT_EQ(NameAt(0, 100), "cover");
    // Ten units to the left of the gap, so the third box takes it.
    EXPECT_EQ(NameAt(-40, 0), "cover");
}

TEST_F(PickingTest, WhatIsMuteCoversTheRestAndHearsNothing)
{
    SceneObject& both = Load(R"(
        <object>
          <object name="low"><Widget/><TouchBox/></object>
          <object name="window"><TouchMute/><object name="button"><Widget depth="2"/><TouchBox/></object></object>
        </object>)");
    Witness& low = both.FindPart("low")->AddComponent<Witness>();
    Witness& button = both.FindPart("window/button")->AddComponent<Witness>();
    // The button lies on top but is mute. It hears nothing, and the tap doesn't fall through to
    // low either.
    finger.Tap(button.Object());
    EXPECT_EQ(button.Take() + low.Take(), "");

    TouchMute& mute = *both.FindPart<TouchMute>("window");
    // Open while the finger comes down and mute again before it lifts: the button still gets its
    // release, so it isn't left looking pressed, but the click is withheld.
    mute.SetEnabled(false);
    finger.Press(finger.PlaceOf(button.Object()));
    app.StepFrame();
    mute.SetEnabled(true);
    finger.Release();
    app.StepFrame();
    EXPECT_EQ(button.Take(), "select press release ") << "no click";
    EXPECT_EQ(low.Take(), "");
}

TEST_F(PickingTest, TellsAnObjectWhatHappensToIt)
{
    SceneObject& both = Load(R"(
        <object>
          <object name="a" at="-100 0"><Widget/><TouchBox/></object>
          <object name="b" at="100 0"><Widget/><TouchBox/></object>
        </object>)");
    SceneObject &a = *both.FindPart("a"), &b = *both.FindPart("b");
    Witness& left = a.AddComponent<Witness>();
    Witness& right = b.AddComponent<Witness>();

    // The first tap also selects the object. The second finds it selected already, so its log
    // starts with the press, and the double click follows the ordinary click.
    finger.Tap(a);
    EXPECT_EQ(left.Take(), "select press release before click ");
    finger.Tap(a);
    EXPECT_EQ(left.Take(), "press release before click double ");
    finger.Tap(a); // a third tap begins anew
    EXPECT_EQ(left.Take(), "press release before click ");

    // The release comes back to where the press was; sliding off is no click.
    finger.Drag(finger.PlaceOf(a), finger.PlaceOf(b));
    EXPECT_EQ(left.Take(), "press release ");
    EXPECT_EQ(right.Take(), "over ");
    // Being dragged over doesn't select b; the selection stays where the press was.
    EXPECT_EQ(input.SelectedObject(), &a);

    // Also when the object was hidden meanwhile.
    finger.Press(finger.PlaceOf(b));
    app.StepFrame();
    // Hiding the pressed object takes the selection from it at once. It still hears the release
    // although it is inactive by then, and no click comes.
    b.SetActive(false);
    finger.Release();
    app.StepFrame();
    EXPECT_EQ(left.Take(), "deselect ");
    EXPECT_EQ(right.Take(), "select press deselect release ");
}

// The first tap hides its button, and another one comes up under the finger.
TEST_F(PickingTest, TheSecondTapOfADoubleTapBelongsToTheFirst)
{
    // Log is what the second button hears of the second tap. With "taken" the press was withdrawn
    // and no click follows; with "before click" the tap counted as a new one.
    struct Case {
        const char* What;
        double Wait; // between the two taps
        Vector2 Way; // from the first to the second
        bool IsLeft; // the first button destroyed, and not only hidden
        double Frame; // seconds
        const char* Log;
    };
    // Taps 0.1 and 0.35 apart belong together, while 0.6 makes a new one. A tap 80 units away
    // counts at once, and so does one after the first button was destroyed. In the last case the
    // frame takes 0.8, but the taps came 0.1 apart, and it is the latter that decides.
    const Case cases[] = {
        { "at once", 0.1, {}, false, App::kFrame, "select press taken release " },
        { "slowly", 0.35, {}, false, App::kFrame, "select press taken release " },
        { "anew", 0.6, {}, false, App::kFrame, "select press release before click " },
        { "elsewhere", 0.1, { 80, 0 }, false, App::kFrame, "select press release before click " },
        { "the first is gone for good", 0.1, {}, true, App::kFrame, "select press release before click " },
        { "while a frame takes long", 0.1, {}, false, 0.8, "select press taken release " },
    };
    for (const Case& one : cases) {
        SceneObject& both = Load(R"(
            <object>
              <object name="first"><Widget width="300" depth="2"/><TouchBox/><TouchEvents/></object>
              <object name="second"><Widget width="300"/><TouchBox/></object>
            </object>)");
        Witness& second = both.FindPart("second")->AddComponent<Witness>();
        // The handler holds the loop's variable by reference, so the scene must not outlive this
        // round; it is destroyed at its end.
        both.FindPart<TouchEvents>("first")->Clicked.Add([&](SceneObject& first) {
            if (one.IsLeft)
                first.Destroy();
            else
                first.SetActive(false);
        });
        finger.Tap(At(0, 0));
        app.Step(one.Wait);
        // Press and release are fed within one frame, and the input spreads them over two, hence
        // the two frames stepped below.
        finger.Press(At(0, 0) + one.Way);
        finger.Release();
        app.StepFrame(one.Frame);
        app.StepFrame(one.Frame);
        EXPECT_EQ(second.Take(), one.Log) << one.What;
        both.Destroy();
        // A pause longer than the 0.6 that makes a tap new, so the next case starts without a tap
        // remembered from this one.
        app.Step(1);
    }
}

TEST_F(PickingTest, QuickTapsWaitLongestForWhatTheFirstHasOpened)
{
    // IsNew says whether the first tap makes the second button appear or just uncovers one that
    // was there all along. Apart is the time from one tap to the next.
    struct Case {
        const char* What;
        bool IsNew;
        const char* Box;
        double Apart;
        int Counts; // the first tap that does
    };
    // Counted from the first tap: an opened button still refuses a tap at 0.96 and takes one at
    // 1.08. One that was uncovered refuses 0.4 and takes 0.8. With harmless set the waits are
    // shorter: uncovered it takes a tap at 0.4 but not at 0.2, and opened it takes one at 0.8 but
    // not at 0.4.
    const Case cases[] = {
        { "opened", true, "<TouchBox/>", 0.27, 5 },
        { "opened, slow taps", true, "<TouchBox/>", 0.48, 4 },
        { "uncovered", false, "<TouchBox/>", 0.4, 3 },
        { "an X uncovered", false, R"(<TouchBox harmless="true"/>)", 0.4, 2 },
        { "an X uncovered by a double tap", false, R"(<TouchBox harmless="true"/>)", 0.2, 3 },
        { "an X opened", true, R"(<TouchBox harmless="true"/>)", 0.4, 3 },
    };
    for (const Case& one : cases) {
        SceneObject& both = Load(R"(<object><object name="first"><Widget depth="2"/><TouchBox/><TouchEvents/></object>)"
            + std::string(R"(<object name="second"><Widget/><TouchEvents/>)") + one.Box + "</object></object>");
        SceneObject& second = *both.FindPart("second");
        // A new one starts inactive. The other is active from the start but lies below the first,
        // whose depth is 2.
        second.SetActive(!one.IsNew);
        both.FindPart<TouchEvents>("first")->Clicked.Add([&](SceneObject& first) {
            first.SetActive(false);
            second.SetActive(true);
        });
        int taps = 0;
        bool isClicked = false;
        second.GetComponent<TouchEvents>()->Clicked.Add([&](SceneObject&) { isClicked = true; });
        // The count goes up after the tap that clicked, so it includes that one. The bound of 9
        // ends the loop when no click ever comes.
        for (; !isClicked && taps < 9; ++taps) {
            finger.Tap(At(0, 0));
            // The two frames for the tap itself are taken off, so that the taps begin Apart
            // seconds after one another.
            app.Step(one.Apart - 2 * App::kFrame);
        }
        EXPECT_EQ(taps, one.Counts) << one.What;
        both.Destroy();
        app.Step(1);
    }
}

TEST_F(PickingTest, WhatComesUnaskedUnderQuickTapsWaitsUntilTheyPause)
{
    SceneObject& both = Load(R"(<object><object name="first"><Widget/><TouchBox/><TouchEvents/></object>
        <object name="second" active="false"><Widget depth="2"/><TouchBox/><TouchEvents/></object></object>)");
    SceneObject& second = *both.FindPart("second");
    int clicks = 0;
    second.GetComponent<TouchEvents>()->Clicked.Add([&](SceneObject&) { ++clicks; });
    const auto tap = [&](int times) {
        for (int i = 0; i < times; ++i) {
            finger.Tap(At(0, 0));
            app.Step(0.4);
        }
    };
    tap(1);
    both.FindPart("first")->GetComponent<TouchBox>()->SetEnabled(false); // these taps do nothing, as on a busy button
    tap(3);
    // It appears while the taps go on but not because one of them hit something, so there is no
    // click from which its waiting time could run.
    second.SetActive(true);
    tap(2);
    EXPECT_EQ(clicks, 0);
    // With the 0.4 at the end of the last tap this makes a pause of 0.6. The pauses of 0.4 before
    // were too short to let a tap through.
    app.Step(0.2);
    tap(1);
    EXPECT_EQ(clicks, 1);
}

// He acted there in his last turn; now he taps a moment too early, and once more.
TEST_F(PickingTest, ATapThatComesTooEarlyHoldsUpNoOther)
{
    SceneObject& button = Load("<object><Widget/><TouchBox/><TouchEvents/></object>");
    int clicks = 0;
    button.GetComponent<TouchEvents>()->Clicked.Add([&](SceneObject&) { ++clicks; });
    finger.Tap(At(0, 0));
    app.Step(5);
    // The tap that follows falls into the mute time and is lost. It must not count as the first
    // half of a double tap, or the one 0.4 later would be held back too; so two clicks in all, the
    // first and the last.
    TouchMute::Briefly(button);
    finger.Tap(At(0, 0));
    app.Step(0.4);
    finger.Tap(At(0, 0));
    EXPECT_EQ(clicks, 2);
}

// Nothing seems to happen, so he taps twice more; meanwhile the answer has come.
TEST_F(PickingTest, ASecondDoubleTapHitsNothingThatHasJustCome)
{
    SceneObject& both = Load(R"(<object><object name="first"><Widget/><TouchBox/></object>
        <object name="second" active="false"><Widget depth="2"/><TouchBox/><TouchEvents/></object></object>)");
    SceneObject& second = *both.FindPart("second");
    int clicks = 0;
    second.GetComponent<TouchEvents>()->Clicked.Add([&](SceneObject&) { ++clicks; });
    finger.Tap(At(0, 0));
    app.Step(0.35);
    // Shown 0.35 after the first tap. The next two come at about 0.6 and 0.7, when it has been
    // there for 0.25 and 0.35, and neither may click it.
    second.SetActive(true);
    TouchMute::Briefly(second);
    app.Step(0.25);
    finger.Tap(At(0, 0));
    app.Step(0.1);
    finger.Tap(At(0, 0));
    EXPECT_EQ(clicks, 0);
}

TEST_F(PickingTest, APressEndsWithWhatItHolds)
{
    SceneObject& a = Load(R"(<object name="a"><Widget/><TouchBox/></object>)");
    Witness& witness = a.AddComponent<Witness>();
    // Both interruptions are over before the finger lifts. The press must be given up all the
    // same, and not come back to life with its object.
    const std::pair<const char*, std::function<void()>> cases[] = {
        { "hidden for a moment",
            [&] {
                a.SetActive(false);
                app.StepFrame();
                a.SetActive(true);
            } },
        { "mute for a moment",
            [&] {
                TouchMute& mute = a.AddComponent<TouchMute>();
                app.StepFrame();
                mute.SetEnabled(false);
            } },
    };
    for (const auto& [what, happens] : cases) {
        finger.Press(At(0, 0));
        app.StepFrame();
        happens();
        app.StepFrame();
        finger.Release();
        app.StepFrame();
        // Just the end is compared, as whether a select or deselect comes before it depends on the
        // case.
        EXPECT_THAT(witness.Take(), testing::EndsWith("taken release ")) << what;
    }

    // A minimised window isn't told of the release.
    SendMouse(SDL_MOUSEBUTTONDOWN, At(0, 0));
    app.StepFrame();
    SDL_Event event {};
    // The button is still down when this arrives, and no button-up follows it. The input has to
    // end the press by itself.
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_MINIMIZED;
    input.Feed(event);
    app.StepFrame();
    EXPECT_THAT(witness.Take(), testing::EndsWith("press taken release "));
    // An ordinary click works afterwards, so nothing of the lost press is left behind.
    SendMouse(SDL_MOUSEBUTTONDOWN, At(0, 0));
    SendMouse(SDL_MOUSEBUTTONUP, At(0, 0));
    app.Step(0.1);
    EXPECT_THAT(witness.Take(), testing::EndsWith("click "));
}

TEST_F(PickingTest, TheMouseHovers)
{
    SceneObject& a = Load(R"(<object name="a"><Widget/><TouchBox/></object>)");
    Witness& witness = a.AddComponent<Witness>();
    SendMouse(SDL_MOUSEMOTION, At(0, 0));
    app.StepFrame();
    EXPECT_EQ(witness.Take(), "in ");
    SendMouse(SDL_MOUSEBUTTONDOWN, At(0, 0));
    SendMouse(SDL_MOUSEBUTTONUP, At(0, 0));
    // Down and up were fed together: the first frame tells of the press, the second of the release
    // and the click.
    app.StepFrame();
    app.StepFrame();
    EXPECT_EQ(witness.Take(), "select press release before click ");
    // The mouse sends no event here, so the input has to look again at what lies under it as the
    // frame goes by.
    a.SetLocalPosition({ 300, 0 }); // it moves away from under the mouse
    app.StepFrame();
    EXPECT_EQ(witness.Take(), "out ");
}

// What a frame's code asks is the same all through the frame, and a tap within one frame is seen by it.
TEST_F(PickingTest, PerFrameCodeSeesPressAndRelease)
{
    SceneObject& a = Load(R"(<object name="a"><Widget/><TouchBox/></object>)");
    finger.Press(At(10, 5));
    finger.Release();
    app.StepFrame();
    // The release has been fed already but is held back for a frame. Otherwise code that asks once
    // a frame would never see this tap as held.
    EXPECT_TRUE(input.IsPressed() && input.IsHeld() && !input.IsReleased());
    EXPECT_EQ(input.Position(), At(10, 5));
    EXPECT_EQ(input.LastHit(), a.GetComponent<TouchBox>());
    EXPECT_EQ(input.PressedObject(), &a);
    // The world position led back into the object gives the 10 units at which the finger came
    // down.
    EXPECT_NEAR(a.ToLocal(input.WorldPosition()).X, 10, 0.01);
    app.StepFrame();
    EXPECT_TRUE(!input.IsPressed() && !input.IsHeld() && input.IsReleased());
    app.StepFrame();
    // A release is seen for one frame.
    EXPECT_FALSE(input.IsReleased());

    finger.PressKey(SDLK_AC_BACK);
    // PressKey leaves the key's release visible at once, and the next frame clears it.
    EXPECT_TRUE(input.IsBackReleased());
    app.StepFrame();
    EXPECT_FALSE(input.IsBackReleased());
}
