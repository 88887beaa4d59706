/*
 * Lets the player pick one of three reasons and sends a report about another player. OnOpen stores
 * whom the report is about, OnSelectItem turns the clicked object into a reason, and OnSend sends
 * both. Each change of reason goes through Select, which keeps the marks and the send button in
 * step with it.
 */
#include "profile/UserReportPopup.h"

#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "protocol/ServiceMessages.h"
#include "ui/UIManager.h"

void UserReportPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnSelectItem", &UserReportPopup::OnSelectItem);
    info.Handler("OnSend", &UserReportPopup::OnSend);
}

void UserReportPopup::OnInit()
{
    // The parts are named from zero: item_0, item_1 and item_2.
    for (size_t i = 0; i < _selectItems.size(); ++i)
        _selectItems[i] = FindPart("selectItems/item_" + std::to_string(i));
}

void UserReportPopup::OnOpen(const UserReportPopupData& data)
{
    _reportPlayerUid = data.PlayerUid;
    Select(0);
}

void UserReportPopup::OnSelectItem(Ref<SceneObject> item)
{
    const auto found = std::find(_selectItems.begin(), _selectItems.end(), item);
    // Position 0 becomes reason 1; an object that is not among the three gives 0, which clears the
    // choice.
    Select(found == _selectItems.end() ? 0 : uint16_t(found - _selectItems.begin() + 1));
    UIManager::Instance()->PlayClickSFX();
}

void UserReportPopup::Select(uint16_t reason)
{
    _currentSelectItem = reason;
    for (size_t i = 0; i < _selectItems.size(); ++i)
        _selectItems[i]->FindPart("on")->SetActive(reason == i + 1);
    FindPart<Button>("send")->SetEnabled(reason != 0);
}

void UserReportPopup::OnSend()
{
    // Without a session the popup stays open and keeps its choice.
    if (!GameClient::Instance()->gameLogin()->RequireSession())
        return;
    GameClient::Instance()->SendPacket(Request::Report { _reportPlayerUid, _currentSelectItem }); // has no answer
    LogWriter::WriteDebugAll("SendReport send  : {}", _reportPlayerUid);
    Close();
    UIManager::Instance()->OpenMessage(TextId::ReportThanks);
    UIManager::Instance()->PlayClickSFX();
}
