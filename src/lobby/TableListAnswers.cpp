#include "lobby/TableListAnswers.h"

#include <algorithm>

#include "client/TapRequests.h"
#include "lobby/HoldemTablePopup.h"
#include "protocol/ResultCode.h"
#include "ui/popup/PopupManager.h"

// Whether a choice takes in a table, or all that another one asks for.
static bool IsAmong(const auto& kind, const Request::HoldemTableSummaryList& choice)
{
    return kind.BuyinIdx == choice.BuyinIdx && (choice.Speed == int16_t(GameSpeed::Max) || kind.Speed == choice.Speed)
        && (choice.Players == int16_t(GamePlayers::Max) || kind.Players == choice.Players);
}

// Tables tell what they are, so that a list which never comes doesn't shift the later ones.
static bool AreChosen(const Struct::List<Struct::TableSummary>& tables, const Request::HoldemTableSummaryList& choice)
{
    return std::ranges::all_of(
        tables, [&](const Struct::TableSummary& table) { return IsAmong(table.Condition, choice); });
}

void GamePacketDispatcher_Response::HoldemTableSummaryList(const Response::HoldemTableSummaryList& message)
{
    const bool isRefused = LogIfRefused(message.Result, "info HoldemTableSummaryList");
    const auto asked = TapRequests::Answered<Request::HoldemTableSummaryList>();
    for (HoldemTablePopup* const list : OpenPopups<HoldemTablePopup>()) {
        const Request::HoldemTableSummaryList choice = list->Choice();
        const auto& tables = message.TableSummaryList;
        // He may have asked for the fast ones before he asked for all.
        const bool isPart = asked && !IsAmong(choice, *asked) && AreChosen(tables, *asked);
        const bool isWanted = tables.size() > 0 ? AreChosen(tables, choice) && !isPart : asked == choice;
        if (isWanted) // or he has chosen others since
            isRefused ? list->OnTablesRefused() : list->OnTableSummaryList(message);
    }
}

void GamePacketDispatcher_Response::HoldemTablePlayInfo(const Response::HoldemTablePlayInfo& message)
{
    const bool isRefused = LogIfRefused(message.Result, "info HoldemTablePlayInfo");
    for (HoldemTablePopup* const list : OpenPopups<HoldemTablePopup>())
        isRefused ? list->OnTablePlayInfoRefused(message.TableNumber) : list->OnTablePlayInfo(message);
}
