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

static constexpr int kMostShown = 99 * 60 + 59; // seconds; hours have no digits of their own

SceneObject& EventPlate::AddOverlay(const std::string& asset)
{
    SceneObject& object = UIManager::AddOverlay(*UIManager::Instance()->commonLayer(), "base/object/event", asset);
    object.ResetPlacement();
    return object;
}

void EventPlate::Init(SceneObject& frame)
{
    _frame = &frame;
    for (UIRectLayout* const layout : frame.GetComponents<UIRectLayout>())
        _layouts.push_back(layout);
    Object().SetActive(false);
    GameSpaceManager::Instance()->onChangeCurrentGameSpaceItem.Add(this, &EventPlate::onChangeCurrentGameSpaceItem);
    ScreenManager::Instance()->AddScreenResizeEventObserver(
        { this, [this](Vector2) { SetUiPosition(SceneManager::Instance()->CurrScene()); } });
}

void EventPlate::SetActiveObj(bool isActive)
{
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
    const size_t chosen = ScreenManager::Instance()->IsTablet() ? (isMenu ? 2 : 3) : (isMenu ? 1 : 0);
    for (size_t i = 0; i < _layouts.size(); ++i)
        _layouts[i]->SetEnabled(i == chosen);
    onChangeCurrentGameSpaceItem(isMenu ? nullptr : GameSpaceManager::Instance()->currentSpaceItem());
}

// The slot machine has its pay table there.
void EventPlate::onChangeCurrentGameSpaceItem(IGameSpaceItem* item)
{
    _frame->SetActive(!item || item->spaceLayer() != HoldemGameSpaceLayer::IngameSlotMachine);
}

void EventPlate::StartCountDown(SceneObject& digits, int32_t seconds)
{
    for (size_t i = 0; i < _digits.size(); ++i)
        _digits[i] = digits.FindPart<Sprite>("time" + std::to_string(i + 1));
    StopRoutine(CoRewardTime);
    CoRewardTime = StartRoutine(CountDown(seconds));
}

Routine EventPlate::CountDown(int32_t seconds)
{
    for (const double start = Clock::RealTime();; co_await NextFrame()) {
        const int left = std::clamp(int(std::ceil(seconds - (Clock::RealTime() - start))), 0, kMostShown);
        const int digits[] = { left / 600, left / 60 % 10, left % 60 / 10, left % 10 };
        for (size_t i = 0; i < _digits.size(); ++i)
            _digits[i]->SetSprite(std::to_string(digits[i]));
    }
}
