#pragma once
#include "table/model/HoldemUIEvent.h"
#include "table/space/IGameSpaceItem.h"

// Where a table's view reads what goes on at the player's other tables.
class IHoldemMultiTableData {
public:
    virtual std::vector<MultiTableData> multiData() const = 0; // in the order of joining
    // False, and an empty record, for a table that isn't joined.
    virtual bool TryGetMultiData(uint32_t tableNumber, MultiTableData& data) const = 0;

protected:
    ~IHoldemMultiTableData() = default;
};

// Where it reports the player's own cards and turn.
class IHoldemMultiTableEventReceiver {
public:
    virtual void UpdateMultiTablePocketCards(uint32_t tableNumber, const PocketCards& cards, bool isAnimation) = 0;
    virtual void UpdateMultiTableBetting(uint32_t tableNumber, bool isBetting, float startSec, float totalWaitSec) = 0;

protected:
    ~IHoldemMultiTableEventReceiver() = default;
};

struct HoldemMultiTableParam {
    IHoldemMultiTableData* data;
    IHoldemMultiTableEventReceiver* eventReceiver;
};

// A table's view as its controller knows it: the component on the root of the template "table".
class ITableUI : public IGameSpaceItem, public IHoldemUIEventHandler {
public:
    virtual void Init(TablePtr table, HoldemMultiTableParam multiTable) = 0;
    virtual Routine CreateTableUI() = 0; // over some frames
    virtual TablePtr GetTableData() const = 0;
    virtual void OnBettingRefused() { } // the player's action didn't count
    virtual bool IsChatControlUIOpen() const { return false; }
};
