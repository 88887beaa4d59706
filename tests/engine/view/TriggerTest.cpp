/*
 * Puts one recording trigger of each listed kind on a single button, taps the button twice and
 * another object once, then compares the logs. A log holds one sign per call: a plus where the
 * event begins, a minus where it ends.
 */
#include "engine/view/Trigger.h"

#include "TouchTest.h"

namespace {
struct Recorder : Trigger {
    void OnTriggered(bool begins) override { Log += begins ? '+' : '-'; }
    void OnAnimate() override { }
    std::string Log;
};
} // namespace

TEST_F(TouchTest, ATriggerTellsItsKindOfEvent)
{
    SceneObject& both = Load(R"(<object>
        <object name="button"><Widget/><TouchBox/><Toggle/></object>
        <object name="other" at="300 0"><Widget/><TouchBox/></object>
    </object>)");
    SceneObject &button = *both.FindPart("button"), &other = *both.FindPart("other");
    // The table fits exactly these three taps. Toggle goes on with the first and off with the
    // second, hence "+-". Select begins with the first, says nothing at the second and ends with
    // the tap on the other object.
    const std::pair<TriggerKind, const char*> cases[] = {
        { TriggerKind::Click, "++" },
        { TriggerKind::DoubleClick, "+" },
        { TriggerKind::Press, "+-+-" },
        { TriggerKind::PressDown, "++" },
        { TriggerKind::PressUp, "++" },
        { TriggerKind::Toggle, "+-" },
        { TriggerKind::ToggledOn, "+" },
        { TriggerKind::ToggledOff, "+" },
        { TriggerKind::Select, "+-" },
        { TriggerKind::Selected, "+" },
        { TriggerKind::Deselected, "+" },
        { TriggerKind::None, "" },
    };
    std::vector<Recorder*> recorders;
    for (const auto& [kind, log] : cases) {
        recorders.push_back(&button.AddComponent<Recorder>());
        recorders.back()->Kind = kind;
    }
    Recorder& disabled = button.AddComponent<Recorder>();
    disabled.SetEnabled(false);

    finger.Tap(button);
    finger.Tap(button);
    finger.Tap(other);
    for (size_t i = 0; i < recorders.size(); ++i)
        EXPECT_EQ(recorders[i]->Log, cases[i].second) << "kind " << int(cases[i].first);
    EXPECT_EQ(disabled.Log, "");
}
