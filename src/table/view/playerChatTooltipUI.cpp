#include "table/view/playerChatTooltipUI.h"

#include "base/time/TimerOldFactory.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tween.h"
#include "table/space/IGameSpaceItem.h"
#include "ui/screen/ScreenManager.h"

static constexpr float kStaySec = 3;
static constexpr int kMostWidth = 180, kMostWidthAtTop = 300, kMarginX = 25, kMarginY = 15;
static constexpr float kTip = 5; // the tip's middle beyond the bubble's edge
static constexpr float kCorner = 21; // the bubble's rounding and half the tip
static constexpr float kFromEdge = 3; // of the screen
// Beside the table's middle and as high as the screen's buttons, a bubble keeps between the dealer and them.
static constexpr float kButtonsAbove = 250, kDealer = 57, kButtons = 404, kButtonsOnTablet = 385;
static constexpr float kPlate = 480; // the one with free chips, at the edge of a phone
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
    Fit(kMostWidth);
    if (!_isBeside && Overhang() > 0)
        Fit(kMostWidthAtTop); // fewer lines hide less of the photo
    Place();
    _tooltip->SetActive(true);
    for (Tween* const tween : _tooltip->GetComponents<Tween>()) {
        tween->Rewind();
        tween->PlayForward();
    }
}

void playerChatTooltipUI::Fit(int mostWidth)
{
    _messagelabel->SetWidth(mostWidth);
    _messagelabel->SetWidth(int(_messagelabel->PrintedSize().X));
    _backSprite->SetSize(_messagelabel->Width() + kMarginX, _messagelabel->Height() + kMarginY);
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
        middle = { Sidestep(halfWidth, halfHeight), -Overhang() };
        const float straight = std::max(halfWidth - kCorner, 0.0f);
        tip = { std::clamp(0.0f, middle.X - straight, middle.X + straight), middle.Y - halfHeight - kTip };
    }
    _backSprite->Object().SetLocalPosition(middle);
    _messagelabel->Object().SetLocalPosition(middle);
    _tip->SetLocalPosition(tip);
}

// In the table's space, whose origin is the middle of the screen.
Vector3 playerChatTooltipUI::OwnPlace() const
{
    const IGameSpaceItem* const table = Object().GetComponentAbove<IGameSpaceItem>();
    return table ? table->Object().ToLocal(Object().Position()) : Vector3();
}

// How far the bubble would reach beyond the upper edge of the table's view.
float playerChatTooltipUI::Overhang() const
{
    const IGameSpaceItem* const table = Object().GetComponentAbove<IGameSpaceItem>();
    const Camera* const camera = Camera::ForLayer(Object().Layer());
    if (!table || !camera)
        return 0;
    const float top = camera->HalfHeight() / table->Object().Scale().Y;
    return std::max(OwnPlace().Y + float(_backSprite->Height()) / 2 + kFromEdge - top, 0.0f);
}

// How far it has to shift so that it neither covers the dealer nor lies under what the screen has at its edges.
float playerChatTooltipUI::Sidestep(float halfWidth, float halfHeight) const
{
    const Vector3 own = OwnPlace();
    const float side = own.X < 0 ? -1 : 1, distance = std::abs(own.X);
    if (own.Y + halfHeight < kButtonsAbove)
        return side * std::min(kPlate - halfWidth - distance, 0.0f);
    const float buttons = ScreenManager::Instance()->IsTablet() ? kButtonsOnTablet : kButtons;
    return side
        * (std::clamp(distance, kDealer + halfWidth, std::max(buttons, kDealer + 2 * halfWidth) - halfWidth)
            - distance);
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
