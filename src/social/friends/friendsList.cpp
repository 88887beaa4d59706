/*
 * Fills a scrolling list with the friends held by FriendListData and follows its changes.
 * RefreshView sets the count, the range of rows and the scroll position; the row list then has
 * OnUpdatefriendSlot fill a row from the friend at its index. A mere change of state refills the
 * rows and leaves the scroll position alone.
 */
#include "social/friends/friendsList.h"

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "social/FriendListData.h"
#include "social/friends/friendUser.h"

void friendsList::OnCreated()
{
    _friendScrollview = FindPart<ScrollArea>("friendlist");
    _friendListWrapContent = FindPart<RowList>("friendlist/startPos");
    _explainObject = FindPart("explain");
    _FriendCountUilabel = FindPart<Label>("count");
    _friendListWrapContent->FillRow.Add(this, &friendsList::OnUpdatefriendSlot);
    FriendListData::Instance()->onUpdateFriends.Add(this, &friendsList::RefreshView);
    FriendListData::Instance()->onUpdateFriendState.Add(this, &friendsList::SetUserState);
}

void friendsList::RefreshView()
{
    // While hidden the page skips updates; OnShown catches up by calling RefreshView.
    if (!IsActiveAndEnabled())
        return;
    const int count = int(FriendListData::Instance()->friends().size());
    _FriendCountUilabel->SetText(
        std::to_string(count) + " / " + std::to_string(GameScript::globalData->GetInt("MAX_FRIEND_COUNT")));
    _explainObject->SetActive(count == 0);
    // The last index counts too, so 3 friends give 0 to 2, and none gives 0 to -1.
    _friendListWrapContent->SetRange(0, count - 1);
    _friendScrollview->StopSpring();
    _friendScrollview->GoToStart();
    _friendListWrapContent->Refill();
}

void friendsList::SetUserState()
{
    if (IsActiveAndEnabled())
        _friendListWrapContent->Refill();
}

void friendsList::OnUpdatefriendSlot(SceneObject& row, int, int index)
{
    row.GetComponent<friendUser>()->setUserInfo(
        FriendListData::Instance()->friends()[size_t(index)], index, friendUser::List::Friends);
}
