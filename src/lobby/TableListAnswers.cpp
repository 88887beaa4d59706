#include "lobby/TableListAnswers.h"

#include "lobby/HoldemTablePopup.h"
#include "protocol/ResultCode.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"

// The list of tables, if it is open.
static HoldemTablePopup* FindTableList()
{
    return static_cast<HoldemTablePopup*>(
        PopupManager::Instance()->GetOpenedFirstPopupAllTargets(PopupType::HoldemTable));
}

void GamePacketDispatcher_Response::HoldemTableSummaryList(const Response::HoldemTableSummaryList& message)
{
    const bool isSuccess = IsSuccess(message.Result, "info HoldemTableSummaryList");
    if (HoldemTablePopup* const list = FindTableList())
        list->OnTableSummaryList(isSuccess ? message : Response::HoldemTableSummaryList {}); // it waits no more
}

void GamePacketDispatcher_Response::HoldemTablePlayInfo(const Response::HoldemTablePlayInfo& message)
{
    const bool isSuccess = IsSuccess(message.Result, "info HoldemTablePlayInfo");
    if (HoldemTablePopup* const list = FindTableList())
        isSuccess ? list->OnTablePlayInfo(message) : list->OnTablePlayInfoRefused(message.TableNumber);
}
