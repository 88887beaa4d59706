/*
 * Turns the state of the table and the player's taps into one betting command per turn.
 * UpdateControlData works out which actions the player has and for how much, Show picks the state,
 * and Change starts the routine that slides the matching strip of buttons or toggles into place. A
 * tap, or a choice made ahead, ends in Command, which sends the packet and leaves the active state
 * until Show brings it back. The player's bet and stack are kept from the last UpdateControlData,
 * so they must be up to date before Show opens his turn, as a choice made ahead is sent from
 * there.
 */
#include "table/controls/TableActionControlUI.h"

#include <algorithm>

#include "base/log/LogWriter.h"
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/texts/TextId.h"
#include "data/texts/ValueToString.h"
#include "engine/basics/EnumNames.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Tweens.h"
#include "protocol/TableMessages.h"
#include "table/controls/RaiseCircleUI.h"
#include "table/controls/TableActionControlWaitUI.h"
#include "table/controls/TableMultiSwitchUI.h"
#include "table/space/GameSpaceManager.h"
#include "table/view/ChipCounter.h"

void TableActionControlUI::Describe(ComponentInfo& info)
{
    // The strings are names of their own and needn't match the methods: OnCloseBettingUI is served
    // by CloseBettingUI.
    info.Handler("OnFold", &TableActionControlUI::OnFold);
    info.Handler("OnCall", &TableActionControlUI::OnCall);
    info.Handler("OnCheck", &TableActionControlUI::OnCheck);
    info.Handler("OnBet", &TableActionControlUI::OnBet);
    info.Handler("OnRaise", &TableActionControlUI::OnRaise);
    info.Handler("OnAllIn", &TableActionControlUI::OnAllIn);
    info.Handler("OnMiniSlot", &TableActionControlUI::OnMiniSlot);
    info.Handler("OnCloseBettingUI", &TableActionControlUI::CloseBettingUI);
}

void TableActionControlUI::Init(ITableUI* tableUI)
{
    _tableUI = tableUI;
    SceneObject& object = Object();
    _active = &object.AddComponent<ActionStrip>();
    _active->Init(*object.FindPart("active"));
    _wait = &object.AddComponent<TableActionControlWaitUI>();
    _wait->Init(*object.FindPart("wait"));
    _waitCommand = object.FindPart("waitCommand");
    _waitCommandFade = _waitCommand->GetComponent<TweenAlpha>();
    _waitCommand->SetActive(false);

    _raiseCircleUI = object.FindPart<RaiseCircleUI>("active/raiseCircle");
    _raiseCircleUI->Init(this);
    _multiSwitchUI = object.FindPart<TableMultiSwitchUI>("multi_switch");
    _multiSwitchUI->Init(tableUI);
    const int32_t level = GameScript::globalData->GetInt("OPEN_LEVEL_MULTI_TABLE");
    // The switcher stays hidden below the level for several tables, and in tournaments at any
    // level.
    if (MyUserData::Instance()->level() < level || tableUI->GetTableData()->rule() == GameRule::Tournament)
        _multiSwitchUI->Object().SetActive(false);
    // Comes last, because the change of state closes the raise circle and slides both strips, so
    // they must all be set up by now.
    Show(false, false);
}

// --- what is shown

void TableActionControlUI::Show(bool isShow, bool isActive)
{
    // isActive counts only while isShow is true.
    const State state = !isShow ? State::None : isActive ? State::Active : State::Wait;
    // Hiding runs again even when nothing is shown. The other two states start only on a real
    // change, so a repeated call doesn't restart their animation or send a choice twice.
    if (state == State::None)
        Change(state, Disappear());
    else if (_state != state)
        Change(state, Appear(isActive));
    // The hint event goes out with every call, whether or not the state has changed.
    _tableUI->HandleHoldemUIEvent(HoldemUIEvent::INTER_OPEN_ACTION_HINT, isShow && isActive);
}

void TableActionControlUI::ForgetChoice() { _wait->SetAllOff(); }

void TableActionControlUI::Change(State state, Routine change)
{
    // The state is set before the routine starts, because Appear can end in Command, which sends
    // only in the active state. Stopping the old routines keeps a half-finished slide from going
    // on against the new one.
    _state = state;
    StopAllRoutines();
    StartRoutine(std::move(change));
    if (state != State::Active)
        CloseBettingUI(); // the turn is over, and the buttons slide away by now
}

Routine TableActionControlUI::Appear(bool isActive)
{
    // The sign and then the other strip are waited for, so that they are gone before the new strip
    // slides in. The new strip itself isn't waited for.
    co_await HideWaitCommand();
    if (!isActive) {
        co_await _active->Show(false);
        StartRoutine(_wait->Show(true));
        co_return;
    }
    // Read before the toggles are hidden, since hiding turns them all off and the choice would be
    // lost.
    const GameAction chosen = ChosenAhead();
    co_await _wait->Show(false);
    StartRoutine(_active->Show(true));
    // A choice takes the same path as a tap, so its amount is worked out now and not when the
    // toggle was set. With no choice the buttons simply stay up for the player.
    if (chosen == GameAction::Allin)
        OnAllIn();
    else if (chosen == GameAction::Call)
        OnCall();
    else if (chosen == GameAction::Check)
        OnCheck();
    else if (chosen == GameAction::Fold)
        OnFold();
}

GameAction TableActionControlUI::ChosenAhead() const
{
    // If more than one toggle were on, the first in this order would win.
    for (const GameAction action : { GameAction::Allin, GameAction::Call, GameAction::Check, GameAction::Fold }) {
        if (_wait->IsToggle(action))
            return action;
    }
    return GameAction::None;
}

Routine TableActionControlUI::Disappear()
{
    co_await HideWaitCommand();
    // Both strips leave at the same time, whichever of them was showing.
    StartRoutine(_active->Show(false));
    StartRoutine(_wait->Show(false));
}

Routine TableActionControlUI::WaitForResponseCommand()
{
    co_await _active->Show(false);
    // The fade is rewound and started before the sign is switched on, so that it doesn't appear as
    // the last fade left it.
    _waitCommandFade->Rewind();
    _waitCommandFade->PlayForward();
    _waitCommand->SetActive(true);
}

Routine TableActionControlUI::HideWaitCommand()
{
    // Without this the callers would sit through a fade of something that isn't visible.
    if (!_waitCommand->IsActive())
        co_return;
    co_await _waitCommandFade->PlayToEnd(false);
    _waitCommand->SetActive(false);
}

// --- what is offered

void TableActionControlUI::UpdateControlData(
    Money myBetMoney, Money myStack, Money bettableLowestMoney, Money bettableHighestMoney)
{
    _myBetMoney = myBetMoney;
    _myStack = myStack;
    _raiseCircleUI->UpdateControl(bettableLowestMoney, bettableHighestMoney);
    const Money highest = _tableUI->GetTableData()->highestBetMoney();
    LogWriter::WriteDebugAll("[Game] highestBetAmount={0}, myBetMoney={1}, myStack={2}, "
                             "bettableLowestMoney={3}, _bettableHighestMoney={4}",
        highest.ToString(), myBetMoney.ToString(), myStack.ToString(), bettableLowestMoney.ToString(),
        bettableHighestMoney.ToString());

    const auto name = &ValueToString::GameActionToString;
    const std::string orText = " " + Text(TextId::Or) + " ";
    std::string hint;
    // Three cases, by what the player still owes. With a highest bet of 100 and 40 of his own in,
    // he owes 60. A stack of 200 gives 240 > 100, so he may call 60 or raise. A stack of 60 gives
    // exactly 100, which isn't more, so all-in for 60 is offered in place of a call. If his own
    // bet is already 100, he may check or bet.
    if (highest <= myBetMoney) {
        Offer({ GameAction::Check, GameAction::Bet });
        hint = name(GameAction::Check) + orText + name(GameAction::Bet);
    } else if (myStack + myBetMoney > highest) {
        const Money toCall = highest - myBetMoney;
        Offer({ GameAction::Call, GameAction::Raise }, ChipText(toCall));
        // Needed only here: in the other two cases the toggle for a call is disabled, which sets
        // its amount to zero.
        _wait->SetCallAmount(toCall);
        hint = name(GameAction::Call) + " " + ChipText(toCall) + orText + name(GameAction::Raise);
    } else {
        Offer({ GameAction::Allin }, ChipText(myStack));
        hint = name(GameAction::Allin) + " " + ChipText(myStack);
    }
    _tableUI->HandleHoldemUIEvent(HoldemUIEvent::INTER_ACTION_HINT, hint);
    // An open circle is closed on every update, as its limits have just been replaced.
    CloseBettingUI();
}

// Folding is always possible.
static void OfferOn(ActionStrip& strip, const std::vector<GameAction>& actions, const std::string& amount)
{
    const auto isOffered = [&](GameAction action) {
        return std::find(actions.begin(), actions.end(), action) != actions.end();
    };
    // All five are set each time, so that an action from the last offer goes off when it isn't in
    // this one.
    for (const GameAction action :
        { GameAction::Call, GameAction::Check, GameAction::Bet, GameAction::Raise, GameAction::Allin })
        strip.Enable(action, isOffered(action));
    if (isOffered(GameAction::Call))
        strip.SetCallHint(amount);
    if (isOffered(GameAction::Allin))
        strip.SetAllinHint(amount);
}

void TableActionControlUI::Offer(const std::vector<GameAction>& actions, const std::string& amount)
{
    OfferOn(*_wait, actions, amount);
    // The toggles change at once, which also drops a choice that no longer holds, but the buttons
    // wait until they have settled. The lambda may run after this method has returned, so it holds
    // copies of the actions and the amount.
    _active->WhenSettled([this, actions, amount] { OfferOn(*_active, actions, amount); });
}

// --- what the player does

void TableActionControlUI::OnFold() { Command(GameAction::Fold, 0); }

void TableActionControlUI::OnCheck() { Command(GameAction::Check, 0); }

void TableActionControlUI::OnCall()
{
    const Money highest = _tableUI->GetTableData()->highestBetMoney();
    // Only the missing part is sent: 60 for a highest bet of 100 with 40 already in. The
    // comparison keeps the amount from going below zero.
    Command(GameAction::Call, highest > _myBetMoney ? highest - _myBetMoney : Money::Zero);
}

void TableActionControlUI::OnAllIn() { Command(GameAction::Allin, _myStack); }

void TableActionControlUI::Command(GameAction action, Money amount)
{
    // The last line of this method leaves the active state, so the second of two quick taps stops
    // here. The same check covers amounts that come from the raise circle.
    if (_state != State::Active)
        return;
    Request::CommandBetting command;
    command.TableNumber = _tableUI->GetTableData()->tableNumber();
    command.BetAction = uint16_t(action);
    command.BetMoney = amount.Value;
    LogWriter::WriteDebugAll("[Game] {} Amount={}", EnumName(action), amount.ToString());
    GameClient::Instance()->SendPacket(command);
    Change(State::WaitForResponseCommand, WaitForResponseCommand());
}

void TableActionControlUI::WhenButtonsSettled(std::function<void()> change) { _active->WhenSettled(std::move(change)); }

void TableActionControlUI::OpenBettingUI(GameAction offered)
{
    const IHoldemTableData::Turn turn = _tableUI->GetTableData()->TryGetCurrentBettingData();
    _raiseCircleUI->Open(offered, turn.remainingSec, turn.limitSec);
}

void TableActionControlUI::CloseBettingUI() { _raiseCircleUI->Close(); }

void TableActionControlUI::OnMiniSlot()
{
    GameSpaceManager::Instance()->Move(HoldemGameSpaceLayer::IngameSlotMachine, 0, true);
    UIManager::Instance()->PlayClickSFX();
}

// --- the player's other tables

void TableActionControlUI::UpdateTableList() { _multiSwitchUI->UpdateTableList(); }

void TableActionControlUI::UpdatePocketCards(uint32_t tableNumber, bool isAnimation)
{
    _multiSwitchUI->UpdatePocketCards(tableNumber, isAnimation);
}

void TableActionControlUI::UpdateBetting(uint32_t tableNumber) { _multiSwitchUI->UpdateBetting(tableNumber); }
