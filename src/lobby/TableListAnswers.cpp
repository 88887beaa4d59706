#include "lobby/TableListAnswers.h"

#include "client/TapRequests.h"
#include "lobby/HoldemTablePopup.h"
#include "protocol/ResultCode.h"
#include "ui/popup/PopupManager.h"

void GamePacketDispatcher_Response::HoldemTableSummaryList(const Response::HoldemTableSummaryList& message)
{
    const bool isRefused = LogIfRefused(message.Result, "info HoldemTableSummaryList");
    const auto asked = TapRequests::Answered<Request::HoldemTableSummaryList>();
    for (HoldemTablePopup* const list : OpenPopups<HoldemTablePopup>()) {
        if (asked == list->Choice()) // or he has chosen others since
            isRefused ? list->OnTablesRefused() : list->OnTableSummaryList(message);
    }
}

void GamePacketDispatcher_Response::HoldemTablePlayInfo(const Response::HoldemTablePlayInfo& message)
{
    const bool isRefused = LogIfRefused(message.Result, "info HoldemTablePlayInfo");
    for (HoldemTablePopup* const list : OpenPopups<HoldemTablePopup>())
        isRefused ? list->OnTablePlayInfoRefused(message.TableNumber) : list->OnTablePlayInfo(message);
}
