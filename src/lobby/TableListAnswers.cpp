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
    const bool isRefused = LogIfRefused(message.Result, "info HoldemTableSummaryList");
    if (HoldemTablePopup* const list = FindTableList())
        list->OnTableSummaryList(isRefused ? Response::HoldemTableSummaryList {} : message); // it waits no more
}

void GamePacketDispatcher_Response::HoldemTablePlayInfo(const Response::HoldemTablePlayInfo& message)
{
    const bool isRefused = LogIfRefused(message.Result, "info HoldemTablePlayInfo");
    if (HoldemTablePopup* const list = FindTableList())
        isRefused ? list->OnTablePlayInfoRefused(message.TableNumber) : list->OnTablePlayInfo(message);
}
