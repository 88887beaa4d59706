#include "ui/popup/PopupManager.h"

#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/TextField.h"
#include "tests/ui/PopupTest.h"
#include "ui/BackKey.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/MsgYesNoPopupData.h"
#include "ui/popup/data/ToastPopupData.h"

using testing::ElementsAre;

TEST_F(PopupTest, EventsFrameTheHooks)
{
    const auto finish = [this](const char* what) { return Callback([this, what] { events.push_back(what); }); };
    manager->OpenPopup(PopupType::MsgOk, MsgOkPopupData { "Hello", finish("answer") }, {}, [this](IPopup* popup) {
        EXPECT_EQ(popup->Object().FindPart<Label>("msg")->Text(), "Hello");
        events.push_back("result");
    });
    EXPECT_THAT(events, ElementsAre()); // it loads
    EXPECT_TRUE(manager->IsOpenedPopup(PopupType::MsgOk, true));
    EXPECT_FALSE(manager->IsOpenedPopup(PopupType::MsgOk, false));
    Step(0.5f);
    const Ref<IPopup> popup = manager->GetOpenedFirstPopup(PopupType::MsgOk);
    popup->Close();
    EXPECT_EQ(events.back(), "answer"); // before the call returns
    Step(0.5f);
    const std::vector<std::string> both { "open MsgOk", "result", "opened MsgOk", "close MsgOk", "answer",
        "closed MsgOk" };
    EXPECT_EQ(events, both);

    // From the reserve it is open at once, and the same object.
    events.clear();
    manager->OpenPopup(PopupType::MsgOk, MsgOkPopupData(), {}, [&](IPopup* again) {
        EXPECT_EQ(again, popup.Get());
        events.push_back("result");
    });
    EXPECT_THAT(events, ElementsAre("open MsgOk", "result"));
}

TEST(PopupTypeTest, NamesAndValues)
{
    EXPECT_EQ(PopupType_CONVERTER::toType("msgok", true), PopupType::MsgOk);
    EXPECT_EQ(PopupType_CONVERTER::toType("msgok", false), PopupType::Max);
    EXPECT_EQ(PopupType_CONVERTER::toType(PopupType(int(PopupType::Max) + 1)), "Max");
    EXPECT_EQ(PopupLayer_CONVERTER::toType("Notice", false), PopupLayer::Notice);
    EXPECT_EQ(PopupLayer_CONVERTER::toType("Floor", true), PopupLayer::Top);
    EXPECT_EQ(PopupLayer_CONVERTER::toType(PopupLayer(5)), "Top");
}

TEST_F(PopupTest, EachLayerStandsAboveTheLowerOnes)
{
    const auto depths = [](const Ref<IPopup>& popup) {
        return std::pair(popup->popupBackground->Object().GetComponent<Panel>()->Depth(), popup->popupDepth());
    };
    const Ref<IPopup> first = Open(PopupType::MsgOk);
    EXPECT_EQ(depths(first), std::pair(1100, 1101));
    const int last = first->GetLastDepthOfPanel();
    const Ref<IPopup> top = Open(PopupType::TopMsgYesNo);
    EXPECT_EQ(depths(top), std::pair(1900, 1901));
    const Ref<IPopup> second = Open(PopupType::MsgYesNo);
    EXPECT_EQ(depths(second), std::pair(last + 1, last + 2));
    EXPECT_EQ(manager->GetTopPopup(false), top.Get());

    // What is added later is drawn last.
    const auto page = ObjectTemplate::Read(R"(<object><Panel/><object><Panel/></object></object>)", "page.xml");
    SceneObject& made = second->AddChild(second->Object(), page);
    EXPECT_EQ(made.GetComponent<Panel>()->Depth(), second->popupDepth() + 2);
    EXPECT_EQ(second->GetLastDepthOfPanel(), second->popupDepth() + 3);

    // When it is gone again, the next pop-up still stands above the others.
    made.Destroy();
    Step(0.1f);
    EXPECT_GT(Open(PopupType::AppUpdate)->popupDepth(), second->popupDepth());
}

TEST_F(PopupTest, TheScreenBehindMayLackAnyPart)
{
    for (const char* const parts : { "", "<object name='screen'><Sprite/></object>",
             "<object name='click_shield'><Widget/></object><object name='loading'><Sprite/></object>" }) {
        const std::string text = "<object><PopupBackgroundScreen/>" + std::string(parts) + "</object>";
        manager->Init(common, nullptr, ObjectTemplate::Read(text, "screen.xml"));
        const Ref<IPopup> popup = Open(PopupType::MsgOk, MakeTable());
        ASSERT_TRUE(popup) << parts;
        popup->Close();
        Step(0.5f);
        EXPECT_THAT(TakeExceptions(), testing::IsEmpty()) << parts;
        popup->popupBackground->Object().Destroy(); // the next one gets a screen of its own
        Step(0.1f);
    }
}

TEST_F(PopupTest, OneTooManyClosesTheEarliest)
{
    const Ref<IPopup> first = Open(PopupType::MsgOk), atTable = Open(PopupType::MsgOk, table);
    const Ref<IPopup> second = Open(PopupType::MsgOk);
    EXPECT_FALSE(IsOpen(first));
    EXPECT_TRUE(IsOpen(second) && IsOpen(atTable));
    EXPECT_NE(first, second);

    manager->SetMaxPopupOneTarget(PopupType::MsgOk, 2);
    const Ref<IPopup> third = Open(PopupType::MsgOk);
    EXPECT_THAT(manager->GetOpenedPopups(PopupType::MsgOk), ElementsAre(second.Get(), third.Get()));
    Open(PopupType::MsgOk);
    EXPECT_FALSE(IsOpen(second));
    EXPECT_TRUE(IsOpen(third) && IsOpen(atTable));
}

TEST_F(PopupTest, WhatLoadsCanBeCalledOff)
{
    std::vector<IPopup*> results;
    const auto open = [&](const Ref<PopupTarget>& on) {
        manager->OpenPopupTarget(
            on, PopupType::MsgOk, MsgOkPopupData(), {}, [&](IPopup* popup) { results.push_back(popup); });
    };
    open(common);
    manager->CloseAllPopups(PopupType::None, false, false); // leaves it alone
    open(common);
    manager->CloseAllPopups(PopupType::None, true, false); // both, by now
    Step(0.5f);
    EXPECT_THAT(results, ElementsAre(nullptr, nullptr));
    EXPECT_EQ(manager->GetReservedCount(PopupType::MsgOk), 2);

    // With its target the background dies, too; nothing of the pop-up stays.
    const Ref<PopupTarget> shortLived = MakeTable();
    const int objects = App::Get().CountLiving().Objects;
    manager->OpenPopupTarget(
        shortLived, PopupType::MsgYesNo, MsgYesNoPopupData(), {}, [&](IPopup* popup) { results.push_back(popup); });
    shortLived->Object().Parent()->Destroy();
    Step(0.5f);
    EXPECT_THAT(results, ElementsAre(nullptr, nullptr, nullptr));
    EXPECT_EQ(manager->GetReservedCount(PopupType::MsgYesNo), 0);
    EXPECT_EQ(App::Get().CountLiving().Objects, objects - 2);
    EXPECT_FALSE(manager->IsOpenedPopupAllTargets(PopupType::None, true));
}

TEST_F(PopupTest, WhatCannotOpenIsReported)
{
    log.Take();
    int failures = 0;
    const PopupManager::Result count = [&](IPopup* popup) { failures += !popup; };
    const int objects = App::Get().CountLiving().Objects;
    manager->OpenPopup(PopupType::HandTre2, {}, {}, count);
    EXPECT_EQ(failures, 1); // in the same frame
    EXPECT_THAT(log.Take(),
        ElementsAre("[Error] error in CreatePopup: HandTre2", "[Error] error in OpenPopupConcretely: HandTre2"));
    manager->OpenPopupTarget(nullptr, PopupType::MsgOk, {}, {}, count);
    EXPECT_EQ(failures, 2);
    EXPECT_THAT(log.Take(), ElementsAre("[Error] [PopupManager] parent is null in OpenPopupTarget"));
    Step(0.1f);
    EXPECT_EQ(App::Get().CountLiving().Objects, objects);
}

// One popup's record given to another: half a screen would be worse than none.
TEST_F(PopupTest, OneThatFailsWhileItOpensIsClosed)
{
    int failures = 0;
    manager->OpenPopup(PopupType::MsgOk, MsgYesNoPopupData { "Sure?" }, {}, [&](IPopup* popup) { failures += !popup; });
    Step(0.5f);
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(manager->IsOpenedPopup(PopupType::None, true));
    EXPECT_THAT(TakeExceptions(), ElementsAre(testing::HasSubstr("MsgOk was opened without its record")));
    EXPECT_TRUE(IsOpen(Open(PopupType::MsgOk)));
}

TEST_F(PopupTest, AnswersComeHoweverItCloses)
{
    std::vector<bool> answers;
    const Delegate<bool> note = [&](bool isYes) { answers.push_back(isYes); };
    const MsgYesNoPopupData question { "Sure?", note };
    for (const PopupRecord& record : { PopupRecord(question), PopupRecord(TopMsgYesNoPopupData { question }) }) {
        answers.clear();
        finger.Tap(*Open(record)->Object().FindPart("yes"));
        finger.Tap(*Open(record)->Object().FindPart("no"));
        Open(record)->Close();
        Open(record);
        Open(record); // takes its place
        manager->CloseAllPopups(PopupType::None, true, false);
        EXPECT_THAT(answers, ElementsAre(true, false, false, false, false));
        Step(0.5f);
    }
}

TEST_F(PopupTest, ANoticeTakesNoTouchWhileItLoads)
{
    manager->OpenPopup(PopupType::Toast, ToastPopupData { "", "Saved", 1 });
    for (int frame = 0; frame < 60; ++frame) {
        Step(0.01f);
        ASSERT_EQ(ScriptedFinger::WouldTouch({ 640, 500 }), nullptr) << frame;
    }
    EXPECT_TRUE(manager->IsOpenedPopup(PopupType::Toast, false));
}

// Who types on, or presses return, means what he sees.
TEST_F(PopupTest, OneThatOpensTakesTheFocusFromAFieldBelow)
{
    Make(R"(<object><Widget width="200" height="40"/><TouchBox/><TextField/></object>)", &common->Object());
    TextField& field = *common->Object().FindPart<TextField>("");
    const struct {
        const char* What;
        std::function<void()> Opens;
        bool HasFocus;
    } cases[] = {
        { "a notice",
            [&] {
                Open(ToastPopupData { "", "Saved", 1 });
            },
            true },
        { "at another table, which lies beside the screen", [&] { Open(PopupType::MsgOk, table); }, true },
        { "here", [&] { Open(PopupType::MsgOk); }, false },
    };
    table->Object().SetPosition({ 10, 0 });
    field.Focus();
    finger.Type("Hel");
    for (const auto& [what, opens, hasFocus] : cases) {
        opens();
        finger.Type("l");
        EXPECT_EQ(field.HasFocus(), hasFocus) << what;
    }
    EXPECT_EQ(field.Value(), "Helll");
}

TEST_F(PopupTest, OneThatComesUnderAFingerTakesItsTapForNoAnswer)
{
    std::string answers;
    const MsgYesNoPopupData question { "Sell it?", [&](bool isYes) { answers += isYes ? "yes " : "no "; } };
    const Vector2 yes = finger.PlaceOf(*Open(question)->Object().FindPart("yes"));
    manager->CloseAllPopups(PopupType::None, false, false);
    Step(1);
    answers.clear();
    manager->OpenPopup(PopupType::MsgYesNo, PopupRecord(question).Data);
    Step(0.2f);
    finger.Tap(yes);
    BackKey::ClosePopup();
    EXPECT_EQ(answers, "");
    Step(0.2f);
    finger.Tap(yes);
    EXPECT_EQ(answers, "yes ");
}

TEST_F(PopupTest, OneThatClosesTakesNoTapAndLetsNoneThrough)
{
    SceneObject& below =
        Make(R"(<object><Widget width="2000" height="2000"/><TouchBox/><Button/></object>)", &common->Object());
    int answers = 0, taps = 0;
    below.GetComponent<Button>()->AddClick([&](SceneObject&) { ++taps; });
    const Ref<IPopup> popup = Open(MsgYesNoPopupData { "Sell it?", [&](bool) { ++answers; } });
    const Vector2 yes = finger.PlaceOf(*popup->Object().FindPart("yes"));
    finger.Tap(yes);
    finger.Tap(yes);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(taps, 0);
    Step(0.5f);
    finger.Tap(yes);
    EXPECT_EQ(taps, 1) << "it has gone";

    finger.Tap(*Open(MsgYesNoPopupData { "Sell it?", [&](bool) { ++answers; } })->Object().FindPart("yes"));
    EXPECT_EQ(answers, 2) << "the same one takes taps again";
}

TEST_F(PopupTest, TouchesStayWithThePopup)
{
    const Ref<IPopup> popup = Open(PopupType::MsgOk);
    EXPECT_TRUE(manager->IsContainedInAllPopupsAllTargets({ 640, 360 }));
    EXPECT_TRUE(manager->IsContainedInPopupsTarget(common, { 640, 360 }));
    EXPECT_FALSE(manager->IsContainedInPopupsTarget(table, { 640, 360 }));
    EXPECT_FALSE(manager->IsContainedInAllPopupsAllTargets({ 100, 360 }));
    for (const Vector2 corner : { Vector2 { 1, 1 }, Vector2 { 1279, 719 } })
        EXPECT_EQ(ScriptedFinger::WouldTouch(corner)->Name(), "click_shield");
    popup->Close();
    Step(0.05f); // while it fades out
    EXPECT_EQ(ScriptedFinger::WouldTouch({ 1, 1 }), nullptr);
}

TEST_F(PopupTest, WhatLiesBehindStaysCoveredWhenTheScreenChanges)
{
    const Ref<IPopup> popup = Open(PopupType::MsgOk);
    const SceneObject* const shield = ScriptedFinger::WouldTouch({ 5, 5 });
    ASSERT_TRUE(shield);
    for (const auto& [width, height] : { std::pair(1280, 1000), std::pair(2400, 1080), std::pair(800, 600) }) {
        ScreenInfo::SetSize(width, height);
        Step(0.1f);
        EXPECT_EQ(ScriptedFinger::WouldTouch({ 5, 5 }), shield) << width;
        EXPECT_EQ(ScriptedFinger::WouldTouch({ float(width) - 5, float(height) - 5 }), shield) << width;
        EXPECT_EQ(popup->popupBackground->Object().LocalScale().X, popup->ScaleOnScreen()) << width;
    }
}
