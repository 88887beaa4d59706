/*
 * Asks whether to add a friend, remove one or accept a request, and sends the answer to the
 * server. OnOpen keeps the data; OnYes and OnNo act on its popupType and finish through OnOk,
 * which closes. Only a request is answered through Reply, and the mark it leaves in _isAnswered
 * makes BeginClose turn to MailBoxManager after closing.
 */
#include "social/friends/friendYesNoPopup.h"

#include "client/TapRequests.h"
#include "client/photo/UserPhotoLoader.h"
#include "data/texts/TextId.h"
#include "engine/basics/EnumNames.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Picture.h"
#include "protocol/FriendMessages.h"
#include "protocol/MailMessages.h"
#include "social/FriendListData.h"
#include "social/MailBoxManager.h"
#include "ui/UIManager.h"
#include "ui/screen/LocalizingUILabel.h"

using Type = FriendYesNoPopupType;

Type FriendYesNoPopupType_CONVERTER::toType(std::string_view name, bool ignoreCase)
{
    const auto type = ParseEnum<Type>(name);
    // An unknown name becomes AddFriendRequest. Without ignoreCase the name must also equal the
    // enum's own spelling, so one that was parsed in spite of other capitals falls back as well.
    return type && (ignoreCase || EnumName(*type) == name) ? *type : Type::AddFriendRequest;
}

std::string FriendYesNoPopupType_CONVERTER::toType(Type type)
{
    // A number without a name is written as AddFriendRequest, the same fallback as in reading.
    return EnumName(HasName(type) ? type : Type::AddFriendRequest);
}

void friendYesNoPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnYes", &friendYesNoPopup::OnYes);
    info.Handler("OnNo", &friendYesNoPopup::OnNo);
    info.Handler("OnCancel", &friendYesNoPopup::OnCancel);
    info.Handler("OnOk", &friendYesNoPopup::OnOk);
}

void friendYesNoPopup::OnInit()
{
    _name = FindPart<Label>("name");
    _explainLocalizing = FindPart<LocalizingUILabel>("explain");
    _pic = FindPart<UserPhotoLoader>("pic");
}

static TextId QuestionOf(Type type)
{
    switch (type) {
    case Type::AddFriendYesOrNo:
        return TextId::AddFriendQuestion;
    case Type::DeleteFriendYesOrNo:
        return TextId::RemoveFriendQuestion;
    case Type::AddFriendRequest:
        break;
    }
    // Reached by AddFriendRequest and by any value outside the enum.
    return TextId::FriendRequestQuestion;
}

void friendYesNoPopup::OnOpen(const FriendYesNoPopupData& data)
{
    _data = data;
    // Cleared at each opening, or an answer to an earlier request would still count when this one
    // closes.
    _isAnswered = false;
    _name->SetText(data.friendName);
    _explainLocalizing->SetIdx(int32_t(QuestionOf(data.popupType)));
    // A picture handed over is shown directly. The loader is emptied first and the loading sign
    // hidden, since no load is started here that could end it.
    if (data.picTexture) {
        _pic->Unload();
        FindPart("pic/loading")->SetActive(false);
        FindPart<Picture>("pic")->SetParameter("_Photo", data.picTexture);
    } else {
        _pic->Load(data.uniqueID, data.avatarType, data.avatarUrl, false);
    }
    whileOpen.Add(FriendListData::Instance()->onUpdateFriends, this, &friendYesNoPopup::OnUpdateFriends);
}

// Both have asked, and the other one was the first to answer.
void friendYesNoPopup::OnUpdateFriends()
{
    // Questions the player raised himself stay open. The mark prevents a second reply if the
    // friends change again while the popup is closing.
    if (_data.popupType != Type::AddFriendRequest || _isAnswered
        || !FriendListData::Instance()->isFriend(_data.uniqueID))
        return;
    Reply(true);
    // Closes without OnOk, whose click sound belongs to a tap.
    Close();
}

void friendYesNoPopup::Reply(bool isAccepted)
{
    // Set for a yes and a no alike, as both settle the request.
    _isAnswered = true;
    TapRequests::Send(Request::ReplyInviteFriendMail { _data.MailBoxIndex, isAccepted });
    LogWriter::WriteDebugAll("ReplyInviteFriendMail send maileboxIndex: " + std::to_string(_data.MailBoxIndex));
}

void friendYesNoPopup::OnYes()
{
    const uint64_t uid = _data.uniqueID;
    switch (_data.popupType) {
    case Type::AddFriendYesOrNo:
        TapRequests::Send(Request::SendInviteFriendMail { uid });
        LogWriter::WriteDebugAll("SendInviteFriendMail send UniqueID: " + std::to_string(uid));
        break;
    case Type::DeleteFriendYesOrNo:
        TapRequests::Send(Request::DeleteFriend { uid });
        LogWriter::WriteDebugAll("SendDeleteFriend send UniqueID: " + std::to_string(uid));
        break;
    case Type::AddFriendRequest:
        // The new friend is noted on the client before the reply is sent.
        FriendListData::Instance()->addNewFriend(uid);
        Reply(true);
        break;
    }
    OnOk();
}

void friendYesNoPopup::OnNo()
{
    // For the other two questions a no changes nothing, so nothing is sent.
    if (_data.popupType == Type::AddFriendRequest)
        Reply(false);
    OnOk();
}

void friendYesNoPopup::OnOk()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}

Routine friendYesNoPopup::BeginClose()
{
    // The base class finishes closing first, so that the alarm comes when this popup is gone. If
    // it closes without a reply, there is no alarm.
    co_await IPopup::BeginClose();
    if (_isAnswered)
        MailBoxManager::Instance()->AlarmInviteFriend();
}
