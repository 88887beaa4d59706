/*
 * Holds two separate sets of friends, those on the game server and those at the social network,
 * and fires an event after changing either. Initialize replaces the server's list, and the add,
 * delete and state calls then keep it current. The server's friends are dropped on onClear, the
 * network's on onChangePlayer.
 */
#include "social/FriendListData.h"

#include "client/player/MyUserData.h"

template class SingletonComponent<FriendListData>;

// They belong to the player who logged in with them.
void FriendListData::OnCreated()
{
    MyUserData::Instance()->onClear.Add(this, &FriendListData::Clear);
    MyUserData::Instance()->onChangePlayer.Add(this, &FriendListData::ClearFacebookFriends);
}

void FriendListData::Clear()
{
    _FriendInfoList.clear();
    _NewFriendUIDList.clear();
    onUpdateFriends();
}

void FriendListData::ClearFacebookFriends()
{
    _FriendFaceBookInfoList.clear();
    _FacebookFriendInfoList.clear();
    _facebookLoad = {};
    onUpdateFacebookFriends();
}

// The pointer leads into the vector, so it must not be kept past a call that adds, removes or
// reloads friends.
const Struct::FriendInfo* FriendListData::getFriendInfo(uint64_t uniqueID) const
{
    const auto found = std::find_if(_FriendInfoList.begin(), _FriendInfoList.end(),
        [&](const Struct::FriendInfo& info) { return info.FriendUniqueID == uniqueID; });
    return found == _FriendInfoList.end() ? nullptr : &*found;
}

void FriendListData::Initialize(const Notify::FriendListInfo& data)
{
    _NewFriendUIDList.clear();
    _FriendInfoList.assign(data.FriendInfoList.begin(), data.FriendInfoList.end());
    // Intervals of 300, 0 and 300 become 0, 300, 300, and the two equal ones keep the order in
    // which the server sent them.
    std::stable_sort(_FriendInfoList.begin(), _FriendInfoList.end(),
        [](const auto& a, const auto& b) { return a.IntervalSeconds < b.IntervalSeconds; });
    onUpdateFriends();
}

void FriendListData::setFriendState(uint64_t uniqueID, int16_t stateType)
{
    // An unknown id changes nothing and fires no event. The list isn't sorted again, so the friend
    // keeps his place.
    for (Struct::FriendInfo& info : _FriendInfoList) {
        if (info.FriendUniqueID == uniqueID) {
            info.StateType = stateType;
            if (stateType == 0)
                info.IntervalSeconds = 0; // he was here just now
            onUpdateFriendState(uniqueID);
            return;
        }
    }
}

void FriendListData::addFriend(const Struct::FriendInfo& info)
{
    if (!isFriend(info.FriendUniqueID))
        _FriendInfoList.push_back(info);
    onUpdateFriends();
}

void FriendListData::deleteFriend(uint64_t uniqueID)
{
    std::erase_if(_FriendInfoList, [&](const Struct::FriendInfo& info) { return info.FriendUniqueID == uniqueID; });
    onUpdateFriends();
}

// Gives a copy, which stays valid when the list is replaced.
FriendFaceBookInfo FriendListData::getFacebookInfo(const std::string& facebookId) const
{
    for (const FriendFaceBookInfo& info : _FriendFaceBookInfoList) {
        if (info.FaceBookId == facebookId)
            return info;
    }
    return {};
}
