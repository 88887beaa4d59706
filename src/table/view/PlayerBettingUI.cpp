/*
 * Keeps two piles for a seat: one shows the current bet, the other is a copy that carries a closed
 * round's bet to the pot. A changed figure counts on the first pile frame by frame. Closing the
 * round hands that figure to the copy, which flies while the first pile takes the model's bet. Its
 * arrival tells the table and puts the copy back for the next flight.
 */
#include "table/view/PlayerBettingUI.h"

#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "table/view/PlayerFrameUI.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableUI.h"

void PlayerBettingUI::Init(PlayerFrameUI* frame)
{
    playerFrameUI = frame;
    _amountUI = FindPart("amount");
    _amountToPotUI = FindPart("amountToPot");
    _amountToPotLabel = _amountToPotUI->FindPart<Label>("text");
    _amountToPotUI->SetActive(false);
    _moveEffect = _amountToPotUI->GetComponent<TweenPosition>();
    _moveEffect->SetEnabled(false);
    _moveEffect->OnFinished.Set(this, &PlayerBettingUI::OnArrived);
    // Kept because a restarted flight overwrites the tween's own Duration.
    _moveDuration = _moveEffect->Duration;
    _counter.Init(Object(), _amountUI->FindPart<Label>("text"));
    SetAmount(0);
}

// As long as the amount on it.
static void FitPill(const SceneObject& bet)
{
    static constexpr int kBesideText = 32;
    bet.FindPart<Widget>("pill")->SetWidth(int(bet.FindPart<Label>("text")->PrintedSize().X) + kBesideText);
}

void PlayerBettingUI::SetAmount(Money amount)
{
    _counter.Set(amount);
    FitPill(*_amountUI);
    _amountUI->SetActive(amount != 0);
}

void PlayerBettingUI::UpdateAmount(Money amount)
{
    if (_counter.Amount() == 0)
        SetAmount(amount); // a new bet never reads "$0"
    else
        _counter.Count(amount);
}

void PlayerBettingUI::OnFrame()
{
    if (!_counter.IsCounting())
        return;
    const bool isDone = _counter.Update();
    FitPill(*_amountUI);
    // A bet counted down to zero stays in view until the label gets there; SetAmount(0) hides it
    // at once.
    if (isDone && _counter.Amount() == 0)
        _amountUI->SetActive(false);
}

void PlayerBettingUI::OnCloseBettingState()
{
    if (_counter.Amount() == 0)
        return;
    _amountToPotLabel->SetText(ChipText(_counter.Amount()));
    FitPill(*_amountToPotUI);
    // One still on its way goes on within the time left.
    _moveEffect->Duration = _isMovingToPot ? _moveEffect->Duration * (1 - _moveEffect->Factor()) : _moveDuration;
    // Starting where the copy now is keeps a second flight from jumping. A 0.4 s flight at factor
    // 0.25 gets 0.3 s for the rest.
    _moveEffect->From = _amountToPotUI->LocalPosition();
    _moveEffect->To = Object().ToLocal(playerFrameUI->playerUI()->tableUI()->worldPotPos());
    _amountToPotUI->SetActive(true);
    _moveEffect->Rewind();
    _moveEffect->PlayForward();
    _isMovingToPot = true;
    // Last, because the copy's text was read from the same counter.
    SetAmount(playerFrameUI->playerUI()->player()->money().betMoney);
}

void PlayerBettingUI::DisappearAmountToPotBettingUI()
{
    if (_isMovingToPot && _moveEffect->IsEnabled())
        _moveEffect->Complete();
}

void PlayerBettingUI::OnArrived()
{
    _isMovingToPot = false;
    playerFrameUI->playerUI()->tableUI()->HandleHoldemUIEvent(HoldemUIEvent::INTER_FINISH_BET_TO_POT, {});
    _amountToPotUI->SetActive(false);
    _amountToPotUI->SetLocalPosition(_amountUI->LocalPosition());
}

void PlayerBettingUI::OnUnoccupied()
{
    DisappearAmountToPotBettingUI();
    _amountUI->SetActive(false);
}
