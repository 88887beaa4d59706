#include "engine/basics/Random.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "tests/ui/PopupTest.h"
#include "ui/BackKey.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/MsgYesNoPopup.h"
#include "ui/popup/ToastPopup.h"

using testing::ElementsAre;

TEST_F(PopupTest, EventsFrameTheHooks)
{
    const auto finish = [this](const char* what) { return Callback([this, what] { events.push_back(what); }); };
    manager->OpenPopup(PopupType::MsgOk, "Hello", finish("answer"), [this](IPopup* popup) {
        EXPECT_EQ(popup->Object().Find<Label>("msg")->Text(), "Hello");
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
    manager->OpenPopup(PopupType::MsgOk, {}, {}, [&](IPopup* again) {
        EXPECT_EQ(again, popup.Get());
        events.push_back("result");
    });
    EXPECT_THAT(events, ElementsAre("open MsgOk", "result"));
}

TEST(PopupTypeTest, NamesAndValues)
{
    EXPECT_EQ(PopupType_CONVERTER::toType("msgok", true), PopupType::MsgOk);
    EXPECT_EQ(PopupType_CONVERTER::toType("msgok", false), PopupType::Max);
    EXPECT_EQ(PopupType_CONVERTER::toType(PopupType(51)), "Max");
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
    const SceneObject& made = second->AddChild(second->Object(), page);
    EXPECT_EQ(made.GetComponent<Panel>()->Depth(), second->popupDepth() + 2);
    EXPECT_EQ(second->GetLastDepthOfPanel(), second->popupDepth() + 3);
}

TEST_F(PopupTest, OneTooManyClosesTheEarliest)
{
    const Ref<IPopup> first = Open(PopupType::MsgOk), atTable = Open(PopupType::MsgOk, {}, {}, table);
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
        manager->OpenPopupTarget(on, PopupType::MsgOk, {}, {}, [&](IPopup* popup) { results.push_back(popup); });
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
    manager->OpenPopupTarget(shortLived, PopupType::MsgYesNo, {}, {}, [&](IPopup* popup) { results.push_back(popup); });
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

TEST_F(PopupTest, AnswersComeHoweverItCloses)
{
    std::vector<bool> answers;
    const MsgYesNoPopup::Answer note = [&](bool isYes) { answers.push_back(isYes); };
    for (const PopupType type : { PopupType::MsgYesNo, PopupType::TopMsgYesNo }) {
        answers.clear();
        finger.Tap(*Open(type, "Sure?", note)->Object().Find("yes"));
        finger.Tap(*Open(type, "Sure?", note)->Object().Find("no"));
        manager->GetTopPopup(false); // closed by now
        Open(type, "Sure?", note)->Close();
        Open(type, "Sure?", note);
        Open(type, "Really?", note); // takes its place
        manager->CloseAllPopups(PopupType::None, true, false);
        EXPECT_THAT(answers, ElementsAre(true, false, false, false, false));
        Step(0.5f);
    }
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

// A player who does anything at any time, on targets that come and go.
TEST_F(PopupTest, NothingIsLeftBehind)
{
    const PopupType types[] = { PopupType::MsgOk, PopupType::MsgYesNo, PopupType::TopMsgYesNo, PopupType::Toast,
        PopupType::AppUpdate };
    const auto settle = [this] {
        manager->CloseAllPopupsWithAllTargets(PopupType::None, true, true);
        Step(1);
    };
    for (const PopupType type : types) // as many as the reserve keeps
        Open(type), Open(type), Open(type, {}, {}, table);
    settle();
    for (const PopupType type : types)
        Open(type), Open(type), Open(type, {}, {}, table);
    settle();

    std::map<Ref<IPopup>, std::string> last;
    const auto follows = [&](Event<IPopup&>& event, std::string name, std::vector<std::string> before) {
        event.Add([&last, name, before](IPopup& popup) {
            EXPECT_THAT(before, testing::Contains(last[&popup])) << "comes before " << name;
            last[&popup] = name;
        });
    };
    follows(manager->onReadyToOpen, "open", { "", "closed" });
    follows(manager->onOpened, "opened", { "open" });
    follows(manager->onReadyToClose, "close", { "", "open", "opened", "closed" }); // by itself, in its OnOpen
    follows(manager->onClosed, "closed", { "close" });

    Random random(7);
    int asked = 0, answered = 0;
    for (int round = 0; round < 40; ++round) {
        Ref<PopupTarget> guest = MakeTable();
        for (int i = 0; i < 30; ++i) {
            const Ref<PopupTarget> targets[] = { common, table, guest };
            const Ref<PopupTarget>& on = targets[random.Range(0, 3)];
            const PopupType type = types[random.Range(0, int(std::size(types)))];
            const auto opened = manager->GetOpenedPopupsTarget(on ? on : common, type);
            switch (random.Range(0, 8)) {
            case 0:
                manager->CloseAllPopupsWithAllTargets(type, random.Range(0, 2) == 1, random.Range(0, 2) == 1);
                break;
            case 1:
                if (!opened.empty())
                    opened.front()->Close();
                break;
            case 2:
                BackKey::ClosePopup();
                break;
            case 3:
                if (guest && random.Range(0, 8) == 0)
                    guest->Object().Parent()->Destroy();
                break;
            default:
                ++asked;
                manager->OpenPopupTarget(
                    on, type, ToastPopup::CreateData("", "Hi", 0.2f), {}, [&](IPopup*) { ++answered; });
            }
            Step(float(random.Range(0, 4)) * 0.07f);
        }
        if (guest)
            guest->Object().Parent()->Destroy();
        settle();
        EXPECT_FALSE(manager->IsOpenedPopupAllTargets(PopupType::None, true));
    }
    EXPECT_EQ(answered, asked);
    for (const PopupType type : types)
        EXPECT_LE(manager->GetReservedCount(type), 3);
    // All objects below the targets are pop-ups that wait.
    EXPECT_EQ(common->Object().Children().size() + table->Object().Children().size(),
        size_t(manager->GetReservedCount()) + 1); // and the effects
    EXPECT_LE(App::Get().CountLiving().Routines, 20);
}
