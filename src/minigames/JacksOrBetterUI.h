#pragma once
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "protocol/MiniGameMessages.h"
#include "protocol/Money.h"

class Button;
class JacksOrBetterCardUI;
class Label;
enum class ResultCode : int32_t;

// Video poker: the player chooses a bet and gets five cards. While the screen is there it takes the answers itself.
class JacksOrBetterUI : public Component {
private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnStarted() override;

    void OnDealJacksOrBetter(const Response::DealJacksOrBetter& message);
    void Deal(SceneObject&);
    void DownBettingMoney(SceneObject&) { ChooseBet(_bet - 1); }
    void UpBettingMoney(SceneObject&) { ChooseBet(_bet + 1); }
    void ReturnToMainMenu(SceneObject&);
    void ChooseBet(int index);
    void ExplainRefusal(ResultCode result);
    Routine StartDeal(std::vector<std::string> cards);

    Ref<Button> _dealButton;
    Ref<Label> _betLabel;
    std::vector<Money> _bets; // the lowest first
    int _bet = 0; // its place there
    std::vector<Ref<JacksOrBetterCardUI>> _cards;
    RoutineHandle _dealing;
};
