#pragma once
#include <array>
#include <initializer_list>

#include "engine/core/Component.h"
#include "table/model/TableData.h"

class BettingGaugeUI;
class CardUI;

// Receives the taps on the switcher's slots.
class ITableMultiSwitchUI {
public:
    virtual void OnAddTable() = 0;
    virtual void OnMoveTable(uint32_t tableNumber) = 0;

protected:
    ~ITableMultiSwitchUI() = default;
};

// A joined table in small: the player's cards there, and a gauge while it is his turn. Or blank, to join another table.
class TableMultiSwitchSlotUI : public Component {
public:
    static void Describe(ComponentInfo& info);

    void Init(ITableMultiSwitchUI* multiSwitchUI); // blank
    void Assign(bool isMainSlot, uint32_t tableNumber); // main: the table that it is shown at
    void Unassign(); // blank again
    void ReserveCreation(); // shows that its table is on the way, until the next list of tables
    bool IsBlank() const;
    uint32_t tableNumber() const { return _tableNumber; }

    // None lie face down.
    void UpdatePocketCard(const PocketCards& cards, bool isAnimation);
    void OnEndRoundState() { UpdatePocketCard({}, true); }
    void UpdateBetting(bool isBetting, float startSec, float totalWaitSec);

private:
    void OnAddTable();
    void OnMoveTable();
    void Mark(std::initializer_list<std::string_view> shown);

    Ref<ITableMultiSwitchUI> _multiSwitchUI;
    Ref<BettingGaugeUI> _bettingGaugeUI;
    std::array<Ref<CardUI>, 2> _cards;
    uint32_t _tableNumber = 0;
};
