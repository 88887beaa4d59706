/*
 * Keeps a line of slots, one for each table the player has joined, with a blank one at the end
 * while there is room. UpdateTableList rebuilds the line from the game manager's data, and the
 * updates for cards and betting then find their slot by table number, doing nothing if the table
 * has none. Taps come back from the slots and become a request for a seat or a move to another
 * table.
 */
#include "table/controls/TableMultiSwitchUI.h"

#include <algorithm>

#include "base/log/LogWriter.h"
#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/TouchMute.h"
#include "protocol/TableMessages.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/SeatRequest.h"
#include "table/space/GameSpaceManager.h"
#include "ui/screen/ScreenManager.h"

void TableMultiSwitchUI::Describe(ComponentInfo& info)
{
    info.Field("column", &TableMultiSwitchUI::_columnPlace);
    info.Field("row", &TableMultiSwitchUI::_rowPlace);
}

void TableMultiSwitchUI::Init(ITableUI* tableUI)
{
    _tableUI = tableUI;
    // Lets the slots be placed anew when the screen changes size, without a new list of tables.
    ScreenManager::Instance()->AddScreenResizeEventObserver({ this, &TableMultiSwitchUI::AlignSlots });
}

// Slots stay with their tables, so that cards and gauges run on.
void TableMultiSwitchUI::UpdateTableList()
{
    const size_t most = size_t(GameScript::globalData->GetInt("MAX_SWITCH_SLOT_COUNT"));
    std::vector<Ref<TableMultiSwitchSlotUI>> row;
    // Prefers the slot that already shows the table, then one without a table, and makes a new one
    // last. With slots for 7 and 9 and a blank one, and tables 7 and 12 in the list, 7 keeps its
    // slot, 12 gets the blank one, a new blank one is made, and the slot of 9 is left over.
    const auto take = [&](uint32_t tableNumber) {
        TableMultiSwitchSlotUI* slot = GetSlot(tableNumber);
        if (!slot)
            slot = GetSlot(0);
        // Taking the slot out of the old list keeps it from being found twice, and from being
        // destroyed with the rest.
        std::erase(_slots, Ref(slot));
        row.push_back(slot ? slot : &MakeSlot());
        return row.back();
    };
    for (const MultiTableData& table : HoldemGameManager::Instance()->multiData()) {
        if (row.size() >= most) {
            LogWriter::WriteErrorAll("[Game] can't add switch slot anymore");
            break;
        }
        const Ref<TableMultiSwitchSlotUI> slot = take(table.tableNumber);
        // A slot that already has its table is left alone, since Assign would clear its cards and
        // stop its gauge.
        if (slot->tableNumber() == 0)
            slot->Assign(table.tableNumber == _tableUI->GetTableData()->tableNumber(), table.tableNumber);
    }
    // With room for four and two tables, the third slot is the blank one; with four tables there
    // is none. Unassign also resets a slot that was showing "loading".
    if (row.size() < most)
        take(0)->Unassign();
    // Must run before the new row moves in, as it destroys whatever the list holds.
    DeleteAllSlot(); // that are left
    _slots = std::move(row);
    AlignSlots();
}

TableMultiSwitchSlotUI* TableMultiSwitchUI::GetSlot(uint32_t tableNumber) const
{
    const auto found = std::find_if(
        _slots.begin(), _slots.end(), [tableNumber](const auto& slot) { return slot->tableNumber() == tableNumber; });
    return found != _slots.end() ? found->Get() : nullptr;
}

TableMultiSwitchSlotUI& TableMultiSwitchUI::MakeSlot()
{
    const char* const name = ScreenManager::Instance()->IsTablet() ? "multi_switch_slot_tab" : "multi_switch_slot";
    const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/game/ui", name);
    auto* const slot = file->Instantiate(&Object()).GetComponent<TableMultiSwitchSlotUI>();
    // Leaves the slot with table number zero, by which UpdateTableList knows that it has yet to be
    // assigned.
    slot->Init(this);
    TouchMute::Briefly(slot->Object());
    return *slot;
}

// A row from the first on a tablet; elsewhere a column that stands on the last.
void TableMultiSwitchUI::AlignSlots()
{
    GlobalDataTableScript& settings = *GameScript::globalData;
    const bool isTablet = ScreenManager::Instance()->IsTablet();
    Object().SetLocalPosition(isTablet ? _rowPlace : _columnPlace);
    const int gap = settings.GetInt(isTablet ? "SWITCH_SLOT_WIDTH" : "SWITCH_SLOT_HEIGHT");
    for (int i = 0, count = int(_slots.size()); i < count; ++i) {
        // With a gap of 100, three slots stand at x = 0, 100, 200 on a tablet, and elsewhere at y
        // = 200, 100, 0, so the column grows upwards as slots are added.
        const Vector3 place = isTablet ? Vector3(float(i * gap), 0) : Vector3(0, float((count - 1 - i) * gap));
        SceneObject& slot = _slots[size_t(i)]->Object();
        if (slot.LocalPosition() != place)
            TouchMute::Briefly(slot); // "+" may come where he is about to tap a table
        slot.SetLocalPosition(place);
    }
}

void TableMultiSwitchUI::UpdatePocketCards(uint32_t tableNumber, bool isAnimation)
{
    MultiTableData table;
    TableMultiSwitchSlotUI* const slot = GetSlot(tableNumber);
    if (slot && HoldemGameManager::Instance()->TryGetMultiData(tableNumber, table))
        slot->UpdatePocketCard(table.cards, isAnimation);
}

void TableMultiSwitchUI::UpdateBetting(uint32_t tableNumber)
{
    MultiTableData table;
    TableMultiSwitchSlotUI* const slot = GetSlot(tableNumber);
    if (slot && HoldemGameManager::Instance()->TryGetMultiData(tableNumber, table))
        slot->UpdateBetting(table.isBetting || table.needsChips,
            table.startSec + float(Clock::RealTime() - table.reportedAt), table.totalWaitSec);
}

void TableMultiSwitchUI::OnEndRoundState()
{
    for (const Ref<TableMultiSwitchSlotUI>& slot : _slots)
        slot->OnEndRoundState();
}

void TableMultiSwitchUI::DeleteAllSlot()
{
    // The list is emptied before the first slot is destroyed, so it never holds a destroyed one.
    for (const Ref<TableMultiSwitchSlotUI>& slot : std::exchange(_slots, {}))
        slot->Object().Destroy();
}

// Another table of the same kind.
void TableMultiSwitchUI::OnAddTable()
{
    LogWriter::WriteDebugAll("[Game] OnAddTable");
    // UpdateTableList puts the blank slot last, so a last slot that isn't blank means the line is
    // full or a table is already on its way.
    if (!_slots.back()->IsBlank()) {
        LogWriter::WriteErrorAll("[Game] can't add switch slot anymore");
        return;
    }
    const TablePtr game = _tableUI->GetTableData();
    RequestSeat(Request::JoinGame { .Type = int16_t(game->pokerType()),
        .Rule = int16_t(game->rule()),
        .Players = int16_t(game->maxPlayers()),
        .Speed = int16_t(game->speed()),
        .BuyinIdx = int16_t(game->buyinIdx()),
        .SeatNumber = -1 });
}

void TableMultiSwitchUI::OnMoveTable(uint32_t tableNumber)
{
    MultiTableData table;
    // A table that has gone since the slot was drawn is not in the data, and the tap then moves
    // nowhere.
    if (HoldemGameManager::Instance()->TryGetMultiData(tableNumber, table))
        GameSpaceManager::Instance()->Move(table.tableUIGameSpaceItem.Get(), true);
}
