#pragma once
#include "engine/core/Component.h"
#include "protocol/Money.h"

class ITableUI;

// The betting controls as a table's view knows them: the component on "control" in the strip's template.
class ITableActionControl : public Component {
public:
    virtual void Init(ITableUI* tableUI) = 0;

    // Active in the player's turn; otherwise he may choose ahead.
    virtual void Show(bool isShow, bool isActive) = 0;
    virtual void ForgetChoice() = 0; // what he chose ahead holds for its street
    // What the player may put in: from the lowest to the highest amount on top of his bet.
    virtual void UpdateControlData(
        Money myBetMoney, Money myStack, Money bettableLowestMoney, Money bettableHighestMoney) = 0;

    // --- the switcher between the player's tables
    virtual void UpdateTableList() = 0;
    virtual void UpdatePocketCards(uint32_t tableNumber, bool isAnimation) = 0;
    virtual void UpdateBetting(uint32_t tableNumber) = 0;
};
