/*
 * Tests toggles, alone and in a group, and a slider, both by finger and by code. The toggle tests
 * gather each change in a log as the object's name with + or -, so a single comparison covers
 * which events came, how often and in what order. The slider test counts its events instead and
 * lets a handler change the value again while it is being told.
 */
#include "TouchTest.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Slider.h"
#include "engine/view/Toggle.h"
#include "engine/view/ToggleGroup.h"
#include "engine/view/TouchEvents.h"
#include "engine/view/Widget.h"

namespace {
struct ControlsTest : TouchTest {
    // Toggle a starts on and b off. The argument goes into the markup as text and decides whether
    // a tap may switch off the last member that is on.
    SceneObject& LoadToggles(const char* canBeNone)
    {
        SceneObject& group = Load(std::string("<object><ToggleGroup canBeNone='") + canBeNone + R"('/>
              <object name="a" at="-100 0"><Widget/><TouchBox/><TouchEvents/><Toggle value="true"/></object>
              <object name="b" at="100 0"><Widget/><TouchBox/><TouchEvents/><Toggle on="tick"/>
                <object name="tick"/></object>
            </object>)");
        for (SceneObject* one : group.Children()) {
            one->GetComponent<Toggle>()->Changed.Add(
                [this](Toggle& toggle) { log += toggle.Object().Name() + (toggle.Value() ? "+" : "-"); });
        }
        return group;
    }
    // Empties the log as it is read, so each check sees only what happened since the one before.
    std::string Take() { return std::exchange(log, {}); }
    std::string log;
};
} // namespace

TEST_F(ControlsTest, AGroupHasOneToggleOnAtMost)
{
    SceneObject& group = LoadToggles("false");
    SceneObject &a = *group.FindPart("a"), &b = *group.FindPart("b");
    Toggle &first = *a.GetComponent<Toggle>(), &second = *b.GetComponent<Toggle>();
    b.GetComponent<TouchEvents>()->Clicked.Add(
        [&](SceneObject& object) { log += object.GetComponent<Toggle>()->Value() ? "click on " : "click off "; });

    // The old member is told off before the new one is told on, and the click comes last, when
    // both values are settled.
    finger.Tap(b); // the value has changed when the click runs
    EXPECT_EQ(Take(), "a-b+click on ");
    EXPECT_TRUE(b.FindPart("tick")->IsActive());
    finger.Tap(b); // the lit member stays lit
    EXPECT_EQ(Take(), "click on ");
    second.SetValue(false); // code may leave the group empty
    EXPECT_EQ(Take(), "b-");
    EXPECT_FALSE(b.FindPart("tick")->IsActive());

    group.SetActive(false); // works while hidden
    first.SetValue(true);
    second.SetValue(true);
    // Setting the value it already has tells nobody, hence a single b+ in the log.
    second.SetValue(true);
    EXPECT_EQ(Take(), "a+a-b+");
}

TEST_F(ControlsTest, AGroupMayBeEmptiedWhereItsFileSaysSo)
{
    SceneObject& group = LoadToggles("true");
    finger.Tap(*group.FindPart("a"));
    EXPECT_EQ(Take(), "a-");
    // With the group disabled, taps on its members change nothing.
    group.GetComponent<ToggleGroup>()->SetEnabled(false);
    finger.Tap(*group.FindPart("a"));
    EXPECT_EQ(Take(), "");
}

TEST_F(ControlsTest, ADisabledToggleShowsNeitherOnNorOff)
{
    SceneObject& object = Load(R"(<object><Toggle value="true" on="on" off="off" disabled="disabled"/>
        <object name="on"/><object name="off"/><object name="disabled"/></object>)");
    const auto shown = [&] {
        std::string names;
        for (const SceneObject* child : object.Children())
            names += child->IsActive() ? child->Name() : "";
        return names;
    };
    EXPECT_EQ(shown(), "on");
    object.GetComponent<Toggle>()->SetEnabled(false);
    EXPECT_EQ(shown(), "disabled");
    // The value changes underneath while the disabled look stays; it shows only once the toggle is
    // enabled again, as "off".
    object.GetComponent<Toggle>()->SetValue(false);
    EXPECT_EQ(shown(), "disabled");
    object.GetComponent<Toggle>()->SetEnabled(true);
    EXPECT_EQ(shown(), "off");
}

// Handlers that switch other toggles, or the one itself, see each change once.
TEST_F(ControlsTest, ToggleHandlersMaySwitchToggles)
{
    SceneObject& group = LoadToggles("true");
    Toggle &a = *group.FindPart("a")->GetComponent<Toggle>(), &b = *group.FindPart("b")->GetComponent<Toggle>();
    // Runs after the logging handler, which was added first.
    a.Changed.Add([&](Toggle& toggle) {
        if (!toggle.Value())
            b.SetValue(false);
    });
    b.SetValue(true);
    // Switching b on first switches a off, and a's handler then switches b off again. By the time
    // b's own turn comes it is no longer on, so no b+ may be told.
    EXPECT_EQ(Take(), "a-b-");
    EXPECT_FALSE(a.Value() || b.Value());
}

TEST_F(ControlsTest, ASliderSetByCodeActsAsSetByTheFinger)
{
    SceneObject& object = Load(R"(
        <object><Widget width="240" height="40"/><TouchBox/>
          <Slider inset="20" margin="20" thumb="thumb"><foreground>gold</foreground><foreground>red</foreground></Slider>
          <object name="gold"><Widget width="200" pivot="left"/></object>
          <object name="red"><Widget width="200" pivot="left"/></object>
          <object name="thumb" at="0 3"><Widget width="30"/></object>
        </object>)");
    Slider& slider = *object.GetComponent<Slider>();
    // The handler sets the value while being told of it. This ends because an unchanged value
    // raises no event: 0.3 becomes 0.25 in the first call, and the second call sets 0.25 again
    // without effect.
    int calls = 0;
    // Snaps to quarters, from inside the handler.
    slider.Changed.Add([&](ProgressBar& bar) {
        ++calls;
        bar.SetValue(std::round(bar.Value() * 4) / 4);
    });

    slider.SetValue(0.3f);
    EXPECT_EQ(slider.Value(), 0.25f);
    EXPECT_EQ(calls, 2);
    slider.SetValue(0.25f);
    EXPECT_EQ(calls, 2);
    // A quarter of the full 200. The thumb's way runs from -100 to 100, the width of 240 less an
    // inset of 20 at each end, so it stands at -100 + 50 = -50 and keeps its own height of 3.
    EXPECT_EQ(object.FindPart<Widget>("gold")->Width(), 50);
    EXPECT_EQ(object.FindPart<Widget>("red")->Width(), 50);
    EXPECT_EQ(object.FindPart("thumb")->LocalPosition(), Vector3(-50, 3));
    // Values out of range are cut to 0 to 1, and one that is no number becomes 0.
    slider.SetValue(7);
    EXPECT_EQ(slider.Value(), 1);
    slider.SetValue(NAN);
    EXPECT_EQ(slider.Value(), 0);

    // This gives 0.275, which the handler snaps to 0.25.
    finger.Tap(At(-45, 0)); // (-45 + 100) / 200
    EXPECT_EQ(slider.Value(), 0.25f);
    // A thumb taken at its edge is moved by the finger's way, also beyond the end.
    calls = 0;
    // The thumb covers -65 to -35, so this takes hold of it off its middle, and the value must not
    // jump to 0.3. Moving on by 50 then adds 50 / 200 to 0.25. The finger may leave the slider's
    // height meanwhile.
    finger.Press(At(-40, 0));
    app.StepFrame();
    EXPECT_EQ(calls, 0);
    finger.MoveTo(At(10, 100));
    app.StepFrame();
    EXPECT_EQ(slider.Value(), 0.5f);
    finger.MoveTo(At(400, 100));
    app.StepFrame();
    EXPECT_EQ(slider.Value(), 1);
    finger.Release();
    app.StepFrame();

    slider.SetEnabled(false);
    // An enabled slider would go to 0.25 here.
    finger.Tap(At(-50, 0));
    EXPECT_EQ(slider.Value(), 1);
}
