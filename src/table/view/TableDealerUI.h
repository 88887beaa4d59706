#pragma once
#include <vector>

#include "engine/core/SceneObject.h"

class PlayerUI;
class Sprite;
class TableUI;
class UISpriteAnimation;

// The dealer behind the table: hands out the cards one by one, and claps for the winners.
class TableDealerUI : public Component {
public:
    void Init(TableUI* tableUI);
    void OnInitTablePos() { _startTrans = FindPart("dealer/start"); }
    SceneObject* GetDealerStartTrans() const { return _startTrans.Get(); }

    // The local player's cards first (seat -1: he watches), then one to each of the others from startIndex on, twice.
    void DistributePlayerPocketCard(int32_t mySeatNumber, std::vector<int32_t> seats, size_t startIndex);
    void Applause();
    void StopDealing();
    void Stop(); // cards that aren't dealt yet are left to whoever calls

private:
    enum class DealerAnimState { None, Dealing, Applause };

    Routine Deal(int32_t mySeatNumber, std::vector<int32_t> seats, size_t startIndex);
    Routine DealTo(PlayerUI* seat, std::vector<int> cards);
    Routine Clap();
    void Play(int animation);
    void Rest();

    Ref<TableUI> _tableUI;
    Ref<Sprite> _dealerSprite;
    std::vector<UISpriteAnimation*> _dealerAni; // deals, claps
    Ref<SceneObject> _startTrans; // where dealt cards come from
    DealerAnimState _animState = DealerAnimState::None;
};

// Shows who deals.
class TableDealerBtnUI : public Component {
public:
    void Init(TableUI* tableUI);
    void MoveDealerPosition(int nextPlayerBtnUIIndex, bool isAnimation);

private:
    enum class State { None, Default, Move };
    void OnMoved() { _state = State::Default; }

    Ref<TableUI> _tableUI;
    State _state = State::None;
};
