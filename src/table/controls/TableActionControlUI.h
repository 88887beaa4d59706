#pragma once
#include <functional>

#include "protocol/GameTypes.h"
#include "table/model/ITableActionControl.h"
#include "table/model/ITableUI.h"

class ActionStrip;
class RaiseCircleUI;
class TableActionControlWaitUI;
class TableMultiSwitchUI;
class TweenAlpha;

// The betting controls of one table: buttons in the player's turn, toggles to choose ahead while others act, and a sign
// while an action is on its way. They hold the raise circle and the switcher between tables.
class TableActionControlUI : public ITableActionControl {
public:
    static void Describe(ComponentInfo& info);

    void Init(ITableUI* tableUI) override;
    void Show(bool isShow, bool isActive) override;
    void ForgetChoice() override;
    void UpdateControlData(
        Money myBetMoney, Money myStack, Money bettableLowestMoney, Money bettableHighestMoney) override;

    void UpdateTableList() override;
    void UpdatePocketCards(uint32_t tableNumber, bool isAnimation) override;
    void UpdateBetting(uint32_t tableNumber) override;

    ITableUI* tableUI() const { return _tableUI.Get(); }
    // Sends the player's action with the chips that it adds. Until the server has answered, a second one is ignored.
    void Command(GameAction action, Money amount);
    // Now, or when the buttons that slide away are out of sight.
    void WhenButtonsSettled(std::function<void()> change);

private:
    enum class State { None, Wait, Active, WaitForResponseCommand };

    void OnFold();
    void OnCall();
    void OnCheck();
    void OnAllIn();
    void OnBet() { OpenBettingUI(GameAction::Bet); }
    void OnRaise() { OpenBettingUI(GameAction::Raise); }
    void OpenBettingUI(GameAction offered);
    void CloseBettingUI();
    void OnMiniSlot();

    void Change(State state, Routine change);
    Routine Appear(bool isActive);
    Routine Disappear();
    Routine WaitForResponseCommand();
    Routine HideWaitCommand();
    GameAction ChosenAhead() const;
    void Offer(const std::vector<GameAction>& actions, const std::string& amount = {});

    Ref<ITableUI> _tableUI;
    Ref<ActionStrip> _active;
    Ref<TableActionControlWaitUI> _wait;
    Ref<RaiseCircleUI> _raiseCircleUI;
    Ref<TableMultiSwitchUI> _multiSwitchUI;
    Ref<SceneObject> _waitCommand;
    Ref<TweenAlpha> _waitCommandFade;
    Money _myStack, _myBetMoney;
    State _state = State::None;
};
