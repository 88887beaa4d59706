#pragma once
#include <vector>

#include "engine/core/Maths.h"
#include "table/controls/TableMultiSwitchSlotUI.h"
#include "table/model/ITableUI.h"

// Leads from one joined table to the others: a slot for each, in the order of joining, then a blank one while the
// player may join more.
class TableMultiSwitchUI : public Component, public ITableMultiSwitchUI {
public:
    static void Describe(ComponentInfo& info);
    void Init(ITableUI* tableUI);
    void UpdateTableList();
    void UpdatePocketCards(uint32_t tableNumber, bool isAnimation);
    void UpdateBetting(uint32_t tableNumber);
    void OnEndRoundState(); // turns down all cards
    void DeleteAllSlot();

private:
    void OnAddTable() override;
    void OnMoveTable(uint32_t tableNumber) override;

    TableMultiSwitchSlotUI* GetSlot(uint32_t tableNumber) const; // 0: the blank one
    TableMultiSwitchSlotUI& MakeSlot();
    void AlignSlots();

    Ref<ITableUI> _tableUI;
    std::vector<Ref<TableMultiSwitchSlotUI>> _slots;
    Vector3 _columnPlace, _rowPlace; // of the lowest slot on a phone, of the first one on a tablet
};
