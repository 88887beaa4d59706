/*
 * Shows the pot's amount and sends winnings from it to the seats. DistributeWinningAmount makes a
 * flying object for each payment, keeps it in _currPotToPlayers and lowers the shown amount at
 * once. When its tween finishes, the object reports back through OnCompleteDealing, which removes
 * it and tells the table which seat was paid.
 */
#include "table/view/TablePotUI.h"

#include "base/resource/ResourceLoader.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "table/view/TableUI.h"

void TablePotUI::Init(TableUI* tableUI)
{
    _tableUI = tableUI;
    Object().SetPosition(tableUI->worldPotPos());
    _counter.Init(Object(), FindPart<Label>("amount"));
    SetAmount(0);
}

void TablePotUI::SetAmount(Money amount)
{
    _counter.Set(amount);
    Object().SetActive(amount != 0);
}

void TablePotUI::UpdateAmount(Money amount)
{
    // Stays visible while either the old or the new amount isn't zero, so that counting down to
    // zero can be seen; OnFrame hides it at the end.
    Object().SetActive(_counter.Amount() != 0 || amount != 0);
    _counter.Count(amount);
}

void TablePotUI::OnFrame()
{
    if (_counter.Update() && _counter.Amount() == 0)
        Object().SetActive(false);
}

void TablePotUI::DistributeWinningAmount(Money amount, int32_t seatNumber, Vector3 playerWorldPos)
{
    SceneObject& parent = *Object().Parent();
    const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/game/table", "pot_to_player");
    SceneObject& object = file->Instantiate(&parent);
    object.SetLocalPosition(Object().LocalPosition());
    TablePotToPlayer* const flight = object.GetComponent<TablePotToPlayer>();
    _currPotToPlayers.push_back(flight);
    // The tween works on local positions, so the seat's world position is turned into the space of
    // the parent that pot and flight share.
    flight->DealWinningAmount(this, seatNumber, amount, parent.ToLocal(playerWorldPos));
    // Stops at zero: 500 less 200 leaves 300, but 100 less 150 leaves nothing.
    SetAmount(_counter.Amount() > amount ? _counter.Amount() - amount : Money::Zero);
}

void TablePotUI::DisappearPotToPlayerUI()
{
    // Goes through a copy, since an arrival erases its flight from the list.
    for (const auto& flight : std::vector(_currPotToPlayers))
        flight->Complete();
}

void TablePotUI::OnEndRoundState()
{
    SetAmount(0);
    // These flights end without an arrival, so the table gets no event for them.
    for (const auto& flight : std::exchange(_currPotToPlayers, {}))
        flight->Object().Destroy();
}

void TablePotUI::OnCompleteDealing(TablePotToPlayer* flight)
{
    std::erase(_currPotToPlayers, Ref<TablePotToPlayer>(flight));
    flight->Object().Destroy();
    _tableUI->HandleHoldemUIEvent(HoldemUIEvent::INTER_FINISH_DIST_WINNING_AMOUNT, flight->seatNumber());
}

void TablePotToPlayer::DealWinningAmount(TablePotUI* potUI, int32_t seatNumber, Money amount, Vector3 target)
{
    _potUI = potUI;
    _seatNumber = seatNumber;
    FindPart<Label>("amount")->SetText(ChipText(amount));
    TweenPosition& flight = *Object().GetComponent<TweenPosition>();
    flight.From = Object().LocalPosition();
    flight.To = target;
    flight.OnFinished.Set(this, &TablePotToPlayer::OnArrived);
    flight.Rewind();
    flight.PlayForward();
}

void TablePotToPlayer::Complete() { Object().GetComponent<TweenPosition>()->Complete(); }

void TablePotToPlayer::OnArrived() { _potUI->OnCompleteDealing(this); }
