/*
 * Places an event's widget for the current scene and screen, and counts its time down. Two
 * switches decide whether it is seen: the component's own object follows the event through
 * SetActiveObj, while _frame follows the game space. Init must come first, since placing needs
 * _frame and _layouts. Later activation and resizing lead to SetUiPosition, which ends by setting
 * _frame anew.
 */
#include "events/EventPlate.h"

#include "base/scene/SceneManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Layers.h"
#include "engine/view/Panel.h"
#include "engine/view/Sprite.h"
#include "table/space/GameSpaceManager.h"
#include "ui/UIManager.h"
#include "ui/screen/ScreenManager.h"
#include "ui/widget/UIRectLayout.h"

static constexpr int kMostInMinutes = 99 * 60 + 59; // seconds; what takes longer is shown as hours and minutes
static constexpr int kAfterEnd = 1; // seconds: the server counts whole ones

SceneObject& EventPlate::AddOverlay(const std::string& asset)
{
    SceneObject& object = UIManager::AddOverlay(*UIManager::Instance()->commonLayer(), "base/object/event", asset);
    object.ResetPlacement();
    return object;
}

void EventPlate::Init(SceneObject& frame)
{
    _frame = &frame;
    // Their order counts: SetUiPosition picks by index.
    for (UIRectLayout* const layout : frame.GetComponents<UIRectLayout>())
        _layouts.push_back(layout);
    Object().SetActive(false);
    GameSpaceManager::Instance()->onChangeCurrentGameSpaceItem.Add(this, &EventPlate::onChangeCurrentGameSpaceItem);
    GameSpaceManager::Instance()->onMoveToGameSpaceItem.Add(this, &EventPlate::OnMoveToGameSpaceItem);
    ScreenManager::Instance()->AddScreenResizeEventObserver(
        { this, [this](Vector2) { SetUiPosition(SceneManager::Instance()->CurrScene()); } });
}

void EventPlate::SetActiveObj(bool isActive)
{
    // Switched before placing, because SetUiPosition returns at once on an inactive object.
    Object().SetActive(isActive);
    if (isActive)
        SetUiPosition(SceneManager::Instance()->CurrScene());
}

void EventPlate::SetUiPosition(SceneType scene)
{
    if (!Object().IsActive())
        return;
    const bool isMenu = scene == SceneType::MainMenu;
    Object().SetLayer(isMenu ? Layers::kMenu : Layers::kHud); // below all pop-ups there
    Object().GetComponent<Panel>()->SetDepth(isMenu ? 2 : 0); // and below the tables' menu
    // A tablet in the menu gives 2, a phone at a table 0; the layouts not chosen are disabled.
    const size_t chosen = ScreenManager::Instance()->IsTablet() ? (isMenu ? 2 : 3) : (isMenu ? 1 : 0);
    for (size_t i = 0; i < _layouts.size(); ++i)
        _layouts[i]->SetEnabled(i == chosen);
    onChangeCurrentGameSpaceItem(isMenu ? nullptr : GameSpaceManager::Instance()->currentSpaceItem());
}

// The slot machine has its pay table there.
static bool IsFreeOver(const IGameSpaceItem& item)
{
    return item.spaceLayer() != HoldemGameSpaceLayer::IngameSlotMachine;
}

void EventPlate::onChangeCurrentGameSpaceItem(IGameSpaceItem* item) { _frame->SetActive(!item || IsFreeOver(*item)); }

void EventPlate::OnMoveToGameSpaceItem(IGameSpaceItem* item)
{
    // Can hide the frame but not show it, which is left to onChangeCurrentGameSpaceItem. Unlike
    // there, item must not be null.
    if (!IsFreeOver(*item))
        _frame->SetActive(false);
}

void EventPlate::StartCountDown(SceneObject& digits, int32_t seconds)
{
    for (size_t i = 0; i < _digits.size(); ++i)
        _digits[i] = digits.FindPart<Sprite>("time" + std::to_string(i + 1));
    _colon = digits.FindPart("colon");
    StopRoutine(CoRewardTime);
    CoRewardTime = StartRoutine(CountDown(seconds));
}

Routine EventPlate::CountDown(int32_t seconds)
{
    // A start at zero or less never leads to OnTimeUp, so a caller can show 0 without setting it
    // off.
    bool isWaitingForEnd = seconds > 0;
    for (const double start = Clock::RealTime();; co_await NextFrame()) {
        // Rounded up: 10 seconds still read 10 after 0.2 and reach 0 after 10. After 11 rest is -1
        // and OnTimeUp is called, once; left stays 0.
        const int rest = int(std::ceil(seconds - (Clock::RealTime() - start))), left = std::max(rest, 0);
        const bool isInHours = left > kMostInMinutes;
        const int shown = isInHours ? left / 60 : left;
        // 5999 gives 9, 9, 5, 9 as minutes and seconds; 6000 becomes 100 minutes and gives 0, 1,
        // 4, 0 as hours and minutes.
        const int digits[] = { shown / 600 % 10, shown / 60 % 10, shown % 60 / 10, shown % 10 };
        for (size_t i = 0; i < _digits.size(); ++i)
            _digits[i]->SetSprite(std::to_string(digits[i]));
        _colon->SetActive(!isInHours || left % 2 == 0); // it blinks, or the time would seem to stand still
        if (isWaitingForEnd && rest <= -kAfterEnd) {
            isWaitingForEnd = false;
            OnTimeUp();
        }
    }
}
