#pragma once
#include <vector>

#include "engine/core/SceneObject.h"
#include "table/view/ChipCounter.h"

class TablePotToPlayer;
class TableUI;

// The pot in the middle of the table, and what flies from it to the winners.
class TablePotUI : public Component {
public:
    void Init(TableUI* tableUI);
    void SetAmount(Money amount);
    void UpdateAmount(Money amount);
    void DistributeWinningAmount(Money amount, int32_t seatNumber, Vector3 playerWorldPos);
    void DisappearPotToPlayerUI(); // all that fly arrive now
    void OnEndRoundState();

private:
    friend class TablePotToPlayer;
    void OnFrame() override;
    void OnCompleteDealing(TablePotToPlayer* flight);

    Ref<TableUI> _tableUI;
    ChipCounter _counter;
    std::vector<Ref<TablePotToPlayer>> _currPotToPlayers;
};

// An amount on its way to a seat.
class TablePotToPlayer : public Component {
public:
    void DealWinningAmount(TablePotUI* potUI, int32_t seatNumber, Money amount, Vector3 target);
    void Complete();
    int32_t seatNumber() const { return _seatNumber; }

private:
    void OnArrived();

    Ref<TablePotUI> _potUI;
    int32_t _seatNumber = 0;
};
