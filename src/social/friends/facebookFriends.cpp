/*
 * Shows the Facebook friends held by FriendListData, without a copy of its own. Updates of either
 * kind of friends lead to SetFacebookFriendList, which sets the range of rows, returns to the
 * start and has OnUpdateFacebookFriendSlot fill them. A change of state only refills the rows. The
 * note about an empty or loading list is brought up to date in each frame.
 */
#include "social/friends/facebookFriends.h"

#include "client/ListNote.h"
#include "engine/core/SceneObject.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "social/FriendListData.h"
#include "social/friends/friendUser.h"

void facebookFriends::OnCreated()
{
    _friendScrollview = FindPart<ScrollArea>("facebookfriendslist");
    _friendListWrapContent = FindPart<RowList>("facebookfriendslist/startPos");
    _explain = FindPart<ListNote>("explain");
    _friendListWrapContent->FillRow.Add(this, &facebookFriends::OnUpdateFacebookFriendSlot);
    FriendListData& friends = *FriendListData::Instance();
    friends.onUpdateFriends.Add(this, &facebookFriends::SetFacebookFriendList);
    friends.onUpdateFacebookFriends.Add(this, &facebookFriends::SetFacebookFriendList);
    friends.onUpdateFriendState.Add(this, &facebookFriends::SetUserState);
}

void facebookFriends::OnFrame()
{
    const FriendListData& friends = *FriendListData::Instance();
    _explain->Show(friends._FacebookFriendInfoList.empty(), friends._facebookLoad);
}

void facebookFriends::SetFacebookFriendList()
{
    // An inactive page skips the work; addfriends calls this again right after it has activated
    // the page.
    if (!IsActiveAndEnabled())
        return;
    const int count = int(FriendListData::Instance()->_FacebookFriendInfoList.size());
    _friendListWrapContent->SetRange(0, count - 1);
    _friendScrollview->StopSpring();
    _friendScrollview->GoToStart();
    _friendListWrapContent->Refill();
}

void facebookFriends::SetUserState(uint64_t uniqueID)
{
    FriendListData& friends = *FriendListData::Instance();
    for (Struct::FacebookFriendInfo& info : friends._FacebookFriendInfoList) {
        if (info.FindUniqueID == uniqueID)
            info.StateType = friends.getFriendInfo(uniqueID)->StateType;
    }
    // The state is stored even while the page is hidden, only the drawing is left out. There is no
    // return to the start here, so the player keeps his place in the list.
    if (IsActiveAndEnabled())
        _friendListWrapContent->Refill();
}

void facebookFriends::OnUpdateFacebookFriendSlot(SceneObject& row, int, int index)
{
    const FriendListData& friends = *FriendListData::Instance();
    const Struct::FacebookFriendInfo& info = friends._FacebookFriendInfoList[size_t(index)];
    friendUser& user = *row.GetComponent<friendUser>();
    // Must come before ShowFacebook, which places the second name behind the printed width of the
    // first.
    user.setUserInfo(friendUser::ToFriend(info), index, friendUser::List::Others);
    user.ShowFacebook(friends.getFacebookInfo(info.FacebookID.value_or("")));
}
