#include "lobby/TableListAnswers.h"

#include "lobby/HoldemTablePopup.h"
#include "protocol/ResultCode.h"
#include "ui/popup/PopupManager.h"

// For the list of tables, if it is open.
template <class Message>
static void TellTableList(
    void (HoldemTablePopup::*tell)(const Message&), const Message& message, const std::string& handler)
{
    if (const auto result = ResultCode(message.Result); result != ResultCode::Success)
        LogRefusal("info " + handler, result);
    else if (IPopup* const popup = PopupManager::Instance()->GetOpenedFirstPopupAllTargets(PopupType::HoldemTable))
        (static_cast<HoldemTablePopup*>(popup)->*tell)(message);
}

void GamePacketDispatcher_Response::HoldemTableSummaryList(const Response::HoldemTableSummaryList& message)
{
    TellTableList(&HoldemTablePopup::OnTableSummaryList, message, "HoldemTableSummaryList");
}

void GamePacketDispatcher_Response::HoldemTablePlayInfo(const Response::HoldemTablePlayInfo& message)
{
    TellTableList(&HoldemTablePopup::OnTablePlayInfo, message, "HoldemTablePlayInfo");
}
