/*
 * Turns a slider's position into the stack a player brings to a ring table, and back. StackLimits
 * takes the range from the buy-in tables and rounds amounts to whole big blinds. StackSlider reads
 * the position, has it turned into such an amount, and writes back the position and the text that
 * belong to it. Choose does this last part, so it has to run after SetPosition or Move for the
 * label to agree with the slider.
 */
#include "table/hud/StackSlider.h"

#include <algorithm>
#include <cmath>

#include "data/GameScript.h"
#include "data/tables/GameBuyinScript.h"
#include "engine/view/Label.h"
#include "engine/view/Slider.h"
#include "table/hud/BankGauge.h"
#include "table/model/IHoldemTableData.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"

// Outside ring games Min and Max keep their defaults, and AreKnown is there for callers to ask
// first.
StackLimits::StackLimits(const IHoldemTableData& table)
    : BigBlind(table.tableBlindMoney().bigBlind)
{
    if (table.rule() != GameRule::RingGame)
        return;
    Min = GameScript::gameBuyinData->GetRingMinBuyin(table.buyinIdx());
    Max = GameScript::gameBuyinData->GetRingMaxBuyin(table.buyinIdx());
}

Money StackLimits::WholeBlinds(Money amount) const
{
    return BigBlind == Money::Zero ? amount : amount - amount % BigBlind;
}

float StackLimits::PositionOf(Money amount) const
{
    // Also keeps the division below from having a zero or negative range.
    if (amount <= Min || Max <= Min)
        return 0;
    return float(std::min(double((amount - Min).Value) / double((Max - Min).Value), 1.0));
}

Money StackLimits::AmountAt(float position) const
{
    // Rounds down: with 400 to 2000, a blind of 20 and position 0.33, 928 becomes 920.
    const Money amount = WholeBlinds(Min + uint64_t(double((Max - Min).Value) * double(position)));
    // The position of an amount is rounded, and may lie a little below it.
    const Money next = amount + BigBlind;
    return next <= Max && PositionOf(next) <= position ? next : amount;
}

StackSlider::StackSlider(const IPopup& popup)
    : _slider(popup.FindPart<Slider>("slider"))
    , _amount(popup.FindPart<Label>("amount/amount"))
{
}

void StackSlider::SetPosition(float position) { _slider->SetValue(position); }

void StackSlider::Move(int tenths)
{
    // From 0.325 one step up goes over 4.25 to 0.4, and one down over 2.25 to 0.2.
    _slider->SetValue(std::nearbyint(_slider->Value() * 10 + float(tenths)) / 10);
    UIManager::Instance()->PlayClickSFX();
}

Money StackSlider::Choose(const StackLimits& limits, Money funds)
{
    const Money amount = limits.AmountAt(_slider->Value());
    // Puts the slider exactly on the amount; AmountAt's look at the next blind keeps a repeated
    // call from slipping one lower.
    _slider->SetValue(limits.PositionOf(amount));
    _amount->SetText("$" + amount.ToString(","));
    ShowIsCovered(*_slider, funds >= amount);
    return amount;
}
