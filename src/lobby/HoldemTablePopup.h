#pragma once
#include "client/ListNote.h"
#include "lobby/LevelSlider.h"
#include "lobby/TableFilter.h"
#include "protocol/TableListMessages.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PlainPopupData.h"

class Label;
class LobbyTable;
class RowList;
class ScrollArea;
class Slider;

// The ring tables of a stake, the busiest first: the player takes a seat at one of them, or at any.
class HoldemTablePopup : public PopupOf<HoldemTablePopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const HoldemTablePopupData& data) override;

    Request::HoldemTableSummaryList Choice() const; // for the tables that he wants to see

    // --- the server's answers
    void OnTableSummaryList(const Response::HoldemTableSummaryList& message);
    void OnTablesRefused();
    void OnTablePlayInfo(const Response::HoldemTablePlayInfo& message);
    void OnTablePlayInfoRefused(uint32_t tableNumber); // a refusal may come without its table, as 0

    void OnChangeBettingSlider();
    void OnPrevGauge() { _levels.Step(-1); }
    void OnNextGauge() { _levels.Step(1); }
    void OnChangeSpeed(Ref<SceneObject> toggle);
    void OnChangePlayers(Ref<SceneObject> toggle);
    void OnQuickJoin();
    void OnBuyChips();

private:
    void OnFrame() override
    {
        if (_inited)
            ShowLoad();
    }
    void ShowLoad();
    void OnUpdateUserData();
    void RequestTables();
    Routine RequestTableSummaryList();
    void OnUpdateTableList(SceneObject& row, int number, int index);

    bool _inited = false; // while it is being set up nothing is asked for
    Ref<Slider> _slider;
    Ref<Label> _bankroll, _buyin, _blinds;
    std::vector<Ref<LobbyTable>> _lobbyTableList; // the rows
    Ref<SceneObject> _tableLoading;
    Ref<ListNote> _tableNote;
    Ref<ScrollArea> _tableView;
    Ref<RowList> _tableWrapContent;
    RoutineHandle _request;
    ListLoad _load;

    LevelSlider _levels;
    TableFilter _filter;
    std::vector<int32_t> _buyinIndexes; // the cheapest first
    int32_t _lastBuyinTableIndex = -1; // in these
    std::vector<Struct::TableSummary> _tableSummaryList;
};
