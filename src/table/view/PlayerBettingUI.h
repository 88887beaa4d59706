#pragma once
#include "table/view/ChipCounter.h"

class PlayerFrameUI;
class TweenPosition;

// What a player has put in during the betting round, in front of his seat. At its end a copy flies to the pot.
class PlayerBettingUI : public Component {
public:
    void Init(PlayerFrameUI* playerFrameUI);
    void SetAmount(Money amount);
    void UpdateAmount(Money amount);
    void OnCloseBettingState();
    void DisappearAmountToPotBettingUI(); // a flight ends now
    void OnUnoccupied();

private:
    void OnFrame() override;
    void OnArrived();

    Ref<PlayerFrameUI> playerFrameUI;
    ChipCounter _counter;
    Ref<SceneObject> _amountUI, _amountToPotUI; // each with a pile and a label
    Ref<Label> _amountToPotLabel;
    Ref<TweenPosition> _moveEffect;
    float _moveDuration = 0;
    bool _isMovingToPot = false;
};
