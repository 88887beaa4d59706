/*
 * Drives the bonus widget through SetActiveUI and AddChips and reads the countdown and the sum
 * back from the scene, as the player would see them. The fixture creates the widget and finds its
 * frame. Step then moves time on, for the countdown as well as for the chips that are still on
 * their way to the sum.
 */
#include "events/EventTimeWinLoseBonusUI.h"

#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "tests/ui/PopupTest.h"

namespace {
using Type = EventTimeWinLoseBonusRewardType;

struct PlayBonusTest : PopupTest {
    PlayBonusTest()
    {
        EventTimeWinLoseBonusUI::Create();
        widget = ui->eventTimeWinLoseBonusUI;
        widget->SetActiveObj(true);
        frame = widget->Object().Find("timewinlosebonus");
    }
    std::string Time()
    {
        std::string digits;
        for (const char* const digit : { "time/time1", "time/time2", "time/time3", "time/time4" })
            digits += frame->FindPart<Sprite>(digit)->SpriteName();
        return digits;
    }
    std::string Chips() { return frame->FindPart<Label>("chips/text")->Text(); }
    Ref<EventTimeWinLoseBonusUI> widget;
    Ref<SceneObject> frame;
};
} // namespace

TEST_F(PlayBonusTest, CountsDownAndWaitsForTheServer)
{
    // 3725 seconds are 62 minutes and 5 seconds, so one counted second leaves 6204.
    widget->SetActiveUI(false, 3725, 999'999);
    EXPECT_EQ(Chips(), "$999,999");
    Step(1.5f);
    EXPECT_EQ(Time(), "6204") << "hours are shown as minutes";
    // 120 minutes don't fit in two digits. After 61 of the 7200 seconds, 1 hour and 58 whole
    // minutes are left.
    widget->SetActiveUI(false, 7200, 0);
    Step(61);
    EXPECT_EQ(Time(), "0158") << "or as hours and minutes, when there are too many";
    widget->SetActiveUI(false, 3, 1'000'000);
    EXPECT_EQ(Chips(), "$1M");
    // Far longer than the 3 seconds, to see that the countdown stops at zero and that the button
    // still waits for SetActiveUI(true).
    Step(9);
    EXPECT_EQ(Time(), "0000");
    EXPECT_FALSE(frame->FindPart("reward_button")->IsActive());
    widget->SetActiveUI(true);
    EXPECT_TRUE(frame->FindPart("reward_button")->IsActive());
    EXPECT_FALSE(frame->FindPart("time")->IsActive());
}

TEST_F(PlayBonusTest, TheSumChangesWhenTheChipsHaveArrived)
{
    widget->SetActiveUI(false, 100, 50);
    widget->AddChips(Type::GameWin, 120, 170);
    widget->SetActiveUI(true);
    Step(0.3f);
    EXPECT_EQ(Chips(), "$50");
    // The second bonus cuts the wait for the first one short: 170 is shown at once, 210 only
    // later.
    widget->AddChips(Type::GameLose, 40, 210);
    EXPECT_EQ(Chips(), "$170");
    Step(3);
    EXPECT_EQ(Chips(), "$210");
    // Claimed while more arrive.
    widget->AddChips(Type::GameWin, 10, 220);
    // A sum of zero doesn't wait for any chips, unlike the 220 that is still pending.
    widget->AddChips(Type::PlayTime, 0, 0);
    EXPECT_EQ(Chips(), "$0");
    EXPECT_FALSE(widget->Object().FindPart("timewinlosebonus/chips/add_effect")->IsActive());
}
