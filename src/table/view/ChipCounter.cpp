/*
 * Runs a chip amount on a label towards its goal, keeping the goal apart from the figure last
 * written. Init must come first, as it makes the number that the others use.
 */
#include "table/view/ChipCounter.h"

#include "base/time/TimerOldFactory.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/view/Label.h"

std::string ChipText(Money amount) { return "$" + amount.ToShortString(); }

void ChipCounter::Init(SceneObject& owner, Label* label)
{
    _number = std::make_unique<IncreasingUlong>(TimerOldFactory::CreateTimer(owner, TimeFuncType::EngineTime));
    _number->SetDesireElapsedTime(GameScript::globalData->GetFloat("NUMBER_INC_ELAPSED_SEC"));
    _label = label;
    Set(0);
}

void ChipCounter::Set(Money amount)
{
    _amount = amount;
    _number->Set(amount.Value);
    Write(amount);
}

void ChipCounter::Count(Money amount)
{
    _amount = amount;
    _number->IncreasingSet(amount.Value);
}

bool ChipCounter::Update()
{
    const Money now = _number->currNumber();
    // Between steps nothing is written. Reaching the goal returns true once, as the next call
    // finds it already shown.
    if (now == _shown)
        return false;
    Write(now);
    return now == _amount;
}

void ChipCounter::Write(Money amount)
{
    _shown = amount;
    if (_label)
        _label->SetText(ChipText(amount));
}
