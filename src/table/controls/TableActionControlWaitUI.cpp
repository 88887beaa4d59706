/*
 * Keeps each choice made ahead tied to the exact offer it was made for, and drops it when that
 * offer changes or the strip is shown or hidden.
 */
#include "table/controls/TableActionControlWaitUI.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Toggle.h"

void TableActionControlWaitUI::Enable(GameAction action, bool isEnable)
{
    const SceneObject* const control = Control(action);
    // Compared before the base class applies the new state; an action without a toggle is passed
    // over.
    if (control && control->IsActive() != isEnable)
        SetOff(action);
    ActionStrip::Enable(action, isEnable);
    if (action == GameAction::Call && !isEnable)
        SetCallAmount(0);
}

void TableActionControlWaitUI::SetCallAmount(Money amount)
{
    // A call chosen at 60 is dropped when it rises to 100, but survives an update that repeats 60.
    if (_callAmount != amount)
        SetOff(GameAction::Call);
    _callAmount = amount;
}

bool TableActionControlWaitUI::IsToggle(GameAction action) const
{
    const SceneObject* const control = Control(action);
    return control && control->IsActiveInScene() && control->GetComponent<Toggle>()->Value();
}

void TableActionControlWaitUI::SetAllOff()
{
    for (const GameAction action : { GameAction::Fold, GameAction::Call, GameAction::Check, GameAction::Allin })
        SetOff(action);
}

void TableActionControlWaitUI::SetOff(GameAction action)
{
    if (const SceneObject* const control = Control(action))
        control->GetComponent<Toggle>()->SetValue(false);
}
