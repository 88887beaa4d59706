#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/ToastPopup.h"
#include "ui/popup/data/AppUpdatePopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"

TEST_F(PopupTest, ToastLeavesByItself)
{
    const Ref<IPopup> toast = Open(ToastPopup::CreateData("", "Saved", 2));
    EXPECT_EQ(toast->Object().FindPart<Label>("explain")->Text(), "Saved");
    EXPECT_TRUE(toast->Object().FindPart("explain")->IsActive());
    EXPECT_FALSE(toast->Object().FindPart("title")->IsActive());
    EXPECT_EQ(ScriptedFinger::WouldTouch({ 10, 10 }), nullptr); // it shields nothing
    manager->CloseAllPopups(PopupType::None, true, false);
    Step(1.4f);
    EXPECT_TRUE(IsOpen(toast));
    Step(0.3f);
    EXPECT_FALSE(IsOpen(toast));
    EXPECT_TRUE(toast->Object().IsActiveInScene()); // fading
    Step(0.3f);
    EXPECT_FALSE(toast->Object().IsActiveInScene());
}

TEST_F(PopupTest, ToastWithTitleCanBeTapped)
{
    int taps = 0;
    const Ref<IPopup> toast = Open(ToastPopup::CreateData("Bonus", "5,000 chips", 9, Callback([&] { ++taps; })));
    EXPECT_EQ(toast->Object().FindPart<Label>("title")->Text(), "Bonus");
    EXPECT_EQ(toast->Object().FindPart<Label>("title/explain")->Text(), "5,000 chips");
    EXPECT_FALSE(toast->Object().FindPart("explain")->IsActive());
    finger.Tap(*toast->Object().FindPart("plate"));
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(IsOpen(toast));

    Open(ToastPopup::CreateData("", "Another", 9));
    EXPECT_FALSE(IsOpen(toast));
}

TEST_F(PopupTest, TheBoxGrowsWithItsText)
{
    const auto height = [&](const std::string& text) {
        const Ref<IPopup> popup = Open(MsgOkPopupData { text });
        const Label& message = *popup->Object().FindPart<Label>("msg");
        const Sprite& frame = *popup->Object().FindPart<Sprite>("frame");
        EXPECT_LE(message.PrintedSize().Y, float(message.Height()));
        const float top = frame.Object().LocalPosition().Y, bottom = top - float(frame.Height());
        EXPECT_NEAR(top, -bottom, 1) << "it stays in the middle";
        const float above = top - message.Object().LocalPosition().Y - float(message.Height()) / 2;
        const float below = popup->Object().FindPart("ok")->LocalPosition().Y - bottom;
        EXPECT_NEAR(above, 21, 1);
        EXPECT_NEAR(below, 59, 1);
        popup->Close();
        Step(0.5f);
        return frame.Height();
    };
    const int usual = height("Saved");
    std::string text = "The servers rest.";
    for (int line = 0; line < 9; ++line)
        text += "\nAnother line.";
    EXPECT_GT(height(text), usual + 100);
    EXPECT_EQ(height("Saved"), usual);
    for (int line = 0; line < 90; ++line)
        text += "\nAnother line.";
    EXPECT_LT(height(text), 600);
}

TEST_F(PopupTest, AppUpdateDoesNotNag)
{
    const auto shows = [&](bool isManaged) {
        const Ref<IPopup> popup = Open(AppUpdatePopupData { AppUpdatePopupData::Type::OkOnly, "New!", isManaged });
        const bool isOpen = IsOpen(popup);
        popup->Close();
        Step(0.5f);
        return isOpen;
    };
    EXPECT_TRUE(shows(true));
    EXPECT_FALSE(shows(true)); // within a minute
    EXPECT_TRUE(shows(false));
    Step(60);
    EXPECT_TRUE(shows(true));
    Step(61);
    EXPECT_TRUE(shows(true));
    Step(61);
    EXPECT_FALSE(shows(true)); // three in a run
    EXPECT_TRUE(shows(false));
}

TEST_F(PopupTest, AppUpdateAnswers)
{
    using Type = AppUpdatePopupData::Type;
    std::vector<bool> answers;
    const Delegate<bool> note = [&](bool isYes) { answers.push_back(isYes); };
    for (const auto& [type, button] :
        { std::pair(Type::OkOnly, "ok"), { Type::YesNo, "yes" }, { Type::YesNo, "no" } }) {
        const Ref<IPopup> popup = Open(AppUpdatePopupData { type, "New!", false, note });
        finger.Tap(*popup->Object().FindPart(button));
        Step(0.5f);
    }
    EXPECT_THAT(answers, testing::ElementsAre(true, true, false));
}
