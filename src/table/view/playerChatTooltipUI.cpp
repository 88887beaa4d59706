#include "table/view/playerChatTooltipUI.h"

#include "base/time/TimerOldFactory.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tween.h"
#include "table/space/IGameSpaceItem.h"

static constexpr float kStaySec = 3;
static constexpr int kMostWidth = 180, kMarginX = 25, kMarginY = 15;
static constexpr float kTip = 5; // the tip's middle beyond the bubble's edge
static constexpr float kFromEdge = 3; // of the screen
static constexpr Vector3 kBeside { 12, -13 }; // the photo's left edge

void playerChatTooltipUI::Describe(ComponentInfo& info) { info.Field("isBeside", &playerChatTooltipUI::_isBeside); }

void playerChatTooltipUI::Init()
{
    _tooltip = FindPart("tooltip");
    _tip = FindPart("tooltip/tip");
    _backSprite = FindPart<Sprite>("tooltip/back");
    _messagelabel = FindPart<Label>("tooltip/messagelabel");
    _timer = TimerOldFactory::CreateTimer(Object(), TimeFuncType::EngineTime);
    CloseTooltip();
}

void playerChatTooltipUI::OpenChatMessage(const std::string& message)
{
    _timer->StopTimer();
    _timer->StartTimer(kStaySec);
    _messagelabel->SetText(message);
    _messagelabel->SetWidth(kMostWidth);
    _messagelabel->SetWidth(int(_messagelabel->PrintedSize().X));
    _backSprite->SetSize(_messagelabel->Width() + kMarginX, _messagelabel->Height() + kMarginY);
    Place();
    _tooltip->SetActive(true);
    for (Tween* const tween : _tooltip->GetComponents<Tween>()) {
        tween->Rewind();
        tween->PlayForward();
    }
}

void playerChatTooltipUI::Place()
{
    const float halfWidth = float(_backSprite->Width()) / 2, halfHeight = float(_backSprite->Height()) / 2;
    Vector3 middle, tip;
    if (_isBeside) {
        tip = kBeside;
        middle = tip - Vector3 { halfWidth + kTip, 0 };
        _tip->SetLocalEuler({ 0, 0, 90 });
    } else {
        middle = { 0, -Overhang(halfHeight) };
        tip = middle - Vector3 { 0, halfHeight + kTip };
    }
    _backSprite->Object().SetLocalPosition(middle);
    _messagelabel->Object().SetLocalPosition(middle);
    _tip->SetLocalPosition(tip);
}

// How far the bubble would reach beyond the upper edge of the table's view.
float playerChatTooltipUI::Overhang(float halfHeight) const
{
    const IGameSpaceItem* const table = Object().GetComponentAbove<IGameSpaceItem>();
    const Camera* const camera = Camera::ForLayer(Object().Layer());
    if (!table || !camera)
        return 0;
    const float top = camera->HalfHeight() / table->Object().Scale().Y;
    const float own = table->Object().ToLocal(Object().Position()).Y;
    return std::max(own + halfHeight + kFromEdge - top, 0.0f);
}

void playerChatTooltipUI::CloseTooltip()
{
    for (Tween* const tween : _tooltip->GetComponents<Tween>())
        tween->SetEnabled(false);
    _tooltip->SetActive(false);
}

void playerChatTooltipUI::OnFrame()
{
    if (_timer->IsRunning() && _timer->IsOnTime()) {
        _timer->StopTimer();
        CloseTooltip();
    }
}
