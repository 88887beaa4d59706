/*
 * Fills the frame of one seat with the player who sits there, and answers its two handlers with
 * his profile or a request for the seat. SetData gives the table and seat, SetPlayInfo the player;
 * what they store is read only later, when a handler runs.
 */
#include "lobby/LobbyPlayerFrame.h"

#include "base/scene/SceneManager.h"
#include "client/photo/UserPhotoLoader.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "protocol/TableMessages.h"
#include "social/FriendListData.h"
#include "table/model/SeatRequest.h"
#include "ui/UIManager.h"
#include "ui/popup/data/ProfilePopupData.h"

void LobbyPlayerFrame::Describe(ComponentInfo& info)
{
    info.Handler("OnProfile", &LobbyPlayerFrame::OnProfile);
    info.Handler("OnRequestJoin", &LobbyPlayerFrame::OnRequestJoin);
}

void LobbyPlayerFrame::OnCreated()
{
    const SceneObject& frame = *FindPart("player_frame");
    _name = frame.FindPart<Label>("name");
    _chip = frame.FindPart<Label>("chip");
    _photoLoader = frame.FindPart<UserPhotoLoader>("photo");
    _friendEmblem = frame.FindPart("friendEmblem");
    _tweenScale = frame.GetComponent<TweenScale>();
}

void LobbyPlayerFrame::SetData(uint32_t tableNumber, int seatNumber)
{
    _tableNumber = tableNumber;
    _seatNumber = seatNumber;
}

void LobbyPlayerFrame::SetPlayInfo(PlayerInfoData info, const PlayerMoneyData& money)
{
    // OnProfile needs this long after the call. The parameter has been moved from, so the lines
    // below read _info.
    _info = std::move(info);
    // The frame is used again for other players, so the effect has to go back to its start before
    // it plays.
    _tweenScale->Rewind();
    _tweenScale->PlayForward();
    _name->SetText(_info.accountName);
    _chip->SetText("$" + money.stackMoney.ToShortString());
    _friendEmblem->SetActive(FriendListData::Instance()->isFriend(_info.playerUid));
    // The former player's picture is dropped before the next is asked for, since the same loader
    // serves whoever takes the seat.
    _photoLoader->Unload();
    _photoLoader->Load(_info.playerUid, _info.avatarType, _info.avatarUrl, false);
}

void LobbyPlayerFrame::OnProfile()
{
    UIManager::Instance()->OpenPopupCommon(ProfilePopupData { ProfilePage::Profile, _info.playerUid, _info.avatarType,
        _info.avatarUrl, _info.accountName, SceneManager::Instance()->CurrScene() });
}

void LobbyPlayerFrame::OnRequestJoin()
{
    RequestSeat(Request::JoinGameDirect { .TableNumber = _tableNumber, .SeatNumber = _seatNumber });
}
