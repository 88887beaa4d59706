#include "table/view/playerChatTooltipUI.h"

#include "base/TimerOldFactory.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tween.h"

static constexpr float kStaySec = 3;
static constexpr int kMostWidth = 180, kMarginX = 25, kMarginY = 15;

void playerChatTooltipUI::Init()
{
    _tooltip = FindPart("tooltip");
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
    _tooltip->SetActive(true);
    for (Tween* const tween : _tooltip->GetComponents<Tween>()) {
        tween->Rewind();
        tween->PlayForward();
    }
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
