/*
 * Opens the pop-ups that the factory knows and checks that the manager leaves nothing behind. The
 * first test wants a closing pop-up to stop blocking touches at once; the second plays at random
 * on three targets, one of which may vanish midway. Meanwhile it follows the order of the
 * manager's events for each pop-up and counts requests against answers, and at the end it bounds
 * what waits in reserve and how many routines still live.
 */
#include "engine/basics/Random.h"
#include "engine/view/Button.h"
#include "engine/view/Widget.h"
#include "table/guide/RangeGuide.h"
#include "tests/ui/PopupTest.h"
#include "ui/BackKey.h"
#include "ui/popup/IPopupBackground.h"
#include "ui/popup/PopupInstantFactory.h"
#include "ui/popup/PopupType.h"

// Of all folders.
static std::vector<PopupType> AllPopups()
{
    std::vector<PopupType> types;
    // The first number that the factory does not know ends the list, so the types must run from 0
    // without a gap; a gap would cut off those after it.
    for (int type = 0; PopupInstantFactory::Find(PopupType(type)); ++type)
        types.push_back(PopupType(type));
    return types;
}

TEST_F(PopupTest, ClosingGivesTheScreenBackAtOnce)
{
    RangeGuide::Create();
    for (const PopupType type : AllPopups()) {
        const Ref<IPopup> popup = Open(type);
        ASSERT_TRUE(popup) << PopupType_CONVERTER::toType(type);
        manager->ClosePopup(popup);
        // Checked before any step, since the shield may not wait for the closing to play out.
        EXPECT_FALSE(popup->popupBackground->FindPart<Widget>("click_shield")->IsEnabled())
            << PopupType_CONVERTER::toType(type);
        Step(1);
    }
}

// A player who does anything at any time, on targets that come and go.
TEST_F(PopupTest, NothingIsLeftBehind)
{
    RangeGuide::Create();
    const std::vector<PopupType> types = AllPopups();
    EXPECT_GE(types.size(), 10u);
    Random random(7);
    const auto tapAButton = [&] {
        const IPopup* const top = manager->GetTopPopup(true);
        const auto buttons = top ? top->Object().GetComponentsBelow<Button>() : std::vector<Button*>();
        const auto* const button = buttons.empty() ? nullptr : buttons[random.Range(0, int(buttons.size()))];
        // A button that is covered or out of reach is left alone: the finger would touch something
        // else at its place.
        if (button && ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(button->Object())) == &button->Object())
            finger.Tap(button->Object());
    };
    const auto settle = [this] {
        manager->CloseAllPopupsWithAllTargets(PopupType::None, true, true);
        Step(1);
    };
    for (const PopupType type : types) // as many as the reserve keeps
        Open(type), Open(type), Open(type, table);
    settle();
    // The first pass has filled the reserve, so this one also meets pop-ups that are used again.
    for (const PopupType type : types)
        Open(type), Open(type), Open(type, table);
    settle();

    std::map<Ref<IPopup>, std::string> last;
    const auto follows = [&](Event<IPopup&>& event, std::string name, std::vector<std::string> before) {
        event.Add([&last, name, before](IPopup& popup) {
            EXPECT_THAT(before, testing::Contains(last[&popup]))
                << PopupType_CONVERTER::toType(popup.popupType()) << " comes before " << name;
            last[&popup] = name;
        });
    };
    // A pop-up goes through open, opened, close and closed, and may start again after closed
    // because it is kept for reuse.
    follows(manager->onReadyToOpen, "open", { "", "closed" });
    follows(manager->onOpened, "opened", { "open" });
    follows(manager->onReadyToClose, "close", { "", "open", "opened", "closed" }); // by itself, in its OnOpen
    follows(manager->onClosed, "closed", { "close" });

    int asked = 0, answered = 0;
    for (int round = 0; round < 40; ++round) {
        Ref<PopupTarget> guest = MakeTable();
        for (int i = 0; i < 30; ++i) {
            const Ref<PopupTarget> targets[] = { common, table, guest };
            const Ref<PopupTarget>& on = targets[random.Range(0, 3)];
            const PopupType type = types[random.Range(0, int(types.size()))];
            // guest is null once its table is destroyed, so the look-up falls back on common. The
            // opening below still gets the null target, and that request must be answered too.
            const auto opened = manager->GetOpenedPopupsTarget(on ? on : common, type);
            switch (random.Range(0, 10)) {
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
                // One action in ten, and then one chance in eight: a table goes about once in 80
                // actions, so roughly three rounds in ten lose theirs midway.
                if (guest && random.Range(0, 8) == 0)
                    guest->Object().Parent()->Destroy();
                break;
            case 4:
            case 5:
                tapAButton();
                break;
            default:
                ++asked;
                manager->OpenPopupTarget(on, type, RecordOf(type).Data, {}, [&](IPopup*) { ++answered; });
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
        size_t(manager->GetReservedCount(PopupType::None)) + 1); // and the effects
    // 40 rounds of 30 actions make 1,200; routines that outlived their pop-ups would add up far
    // beyond this bound.
    EXPECT_LE(App::Get().CountLiving().Routines, 20);
}
