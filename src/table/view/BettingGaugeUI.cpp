/*
 * Shows the time left in a turn as a sprite that empties and changes colour. Init fetches the
 * sprite and makes the timer, so it precedes StartGauge and StopGauge; OnFrame then draws from the
 * timer while it runs.
 */
#include "table/view/BettingGaugeUI.h"

#include "base/time/TimerOldFactory.h"
#include "engine/view/Sprite.h"

void BettingGaugeUI::Init()
{
    _gaugeSprite = Object().GetComponent<Sprite>();
    _timer = TimerOldFactory::CreateTimer(Object(), TimeFuncType::EngineTimeUnscaled);
}

void BettingGaugeUI::StartGauge(float startSec, float totalWaitSec)
{
    Object().SetActive(true);
    _timer->StopTimer();
    _timer->StartTimer(totalWaitSec);
    _timer->ForceAddElapsedTime(startSec);
}

void BettingGaugeUI::StopGauge()
{
    _timer->StopTimer();
    Object().SetActive(false);
}

void BettingGaugeUI::OnFrame()
{
    if (!_timer->IsRunning())
        return;
    // Smaller steps are not seen, and each draws the seat anew.
    static constexpr float kSteps = 150;
    // Rounded down to a step: 0.504 * 150 = 75.6 becomes 75, so the rate is 0.5.
    const float rate = std::floor(std::clamp(_timer->GetElapsedRate(), 0.0f, 1.0f) * kSteps) / kSteps;
    _gaugeSprite->SetFillAmount(1 - rate);
    _gaugeSprite->SetColour(GetCurrentColor(rate));
    // After the drawing, so that the last state is still shown.
    if (_timer->IsOnTime())
        _timer->StopTimer();
}

Colour BettingGaugeUI::GetCurrentColor(float rate)
{
    static constexpr std::pair<float, Colour> kStops[] = { { 0.0f, { 0, 1, 0 } }, { 0.5f, { 1, 1, 0 } },
        { 1.0f, { 1, 0, 0 } } };
    for (size_t i = 1; i < std::size(kStops); ++i) {
        const auto& [from, start] = kStops[i - 1];
        const auto& [to, end] = kStops[i];
        // At 0.25 the first pair fits and gives the colour halfway from green to yellow, { 0.5, 1,
        // 0 }.
        if (rate >= from && rate <= to)
            return Lerp(start, end, (rate - from) / (to - from));
    }
    return {};
}
