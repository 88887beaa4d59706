#pragma once
#include <set>
#include <vector>

#include "base/shared/SingletonComponent.h"
#include "client/ListLoad.h"
#include "protocol/FriendMessages.h"

// A friend as the social network describes him.
struct FriendFaceBookInfo {
    std::string FacebookAvatarUrl, FaceBookName, FaceBookId;
};

// The player's friends, as the game server tells.
//
//   if (FriendListData::Instance()->isFriend(playerUid)) …
class FriendListData : public SingletonComponent<FriendListData> {
public:
    // Those seen last come first; friends made later follow in the order in which they were made.
    const std::vector<Struct::FriendInfo>& friends() const { return _FriendInfoList; }
    bool isFriend(uint64_t uniqueID) const { return getFriendInfo(uniqueID) != nullptr; }
    const Struct::FriendInfo* getFriendInfo(uint64_t uniqueID) const; // none for a stranger
    // Did the friendship begin in this session? Lists mark such friends.
    bool isNewFriend(uint64_t uniqueID) const { return _NewFriendUIDList.contains(uniqueID); }
    void addNewFriend(uint64_t uniqueID) { _NewFriendUIDList.insert(uniqueID); }

    Event<> onUpdateFriends; // the list has others in it than before
    Event<uint64_t> onUpdateFriendState; // this friend has come or gone

    // --- told by the server
    void Initialize(const Notify::FriendListInfo& data); // the whole list, at each login
    void setFriendState(uint64_t uniqueID, int16_t stateType);
    void addFriend(const Struct::FriendInfo& info); // one who is there already is left as he is
    void deleteFriend(uint64_t uniqueID);

    // --- friends at the social network
    std::vector<FriendFaceBookInfo> _FriendFaceBookInfoList; // all of them, as the network tells
    std::vector<Struct::FacebookFriendInfo> _FacebookFriendInfoList; // those who play, as the game server tells
    Event<> onUpdateFacebookFriends; // these
    ListLoad _facebookLoad;
    FriendFaceBookInfo getFacebookInfo(const std::string& facebookId) const; // empty for a stranger

protected:
    void OnCreated() override;

private:
    void Clear();
    void ClearFacebookFriends();

    std::vector<Struct::FriendInfo> _FriendInfoList;
    std::set<uint64_t> _NewFriendUIDList;
};
extern template class SingletonComponent<FriendListData>;
