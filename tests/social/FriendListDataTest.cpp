/*
 * Checks the list of friends the client keeps: how it is filled at the start, changed by single
 * friends, told of their coming and going, and emptied with the user's data. The list is a shared
 * instance, which the constructor fills anew with three friends.
 */
#include "social/FriendListData.h"

#include "client/player/MyUserData.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class FriendListTest : public GameTest {
protected:
    FriendListTest()
    {
        Notify::FriendListInfo list;
        list.FriendInfoList.Add({ .FriendUniqueID = 3, .IntervalSeconds = 300 });
        list.FriendInfoList.Add({ .FriendUniqueID = 1, .IntervalSeconds = 0 });
        list.FriendInfoList.Add({ .FriendUniqueID = 9, .IntervalSeconds = 86400 });
        friends.Initialize(list);
    }
    std::vector<uint64_t> Uids() const
    {
        std::vector<uint64_t> uids;
        for (const Struct::FriendInfo& info : friends.friends())
            uids.push_back(info.FriendUniqueID);
        return uids;
    }

    FriendListData& friends = *FriendListData::Instance();
};

TEST_F(FriendListTest, KnowsWhoIsAFriendNow)
{
    // They were handed over as 3, 1, 9, so the list has been put in order; friends added later go
    // to the end.
    EXPECT_THAT(Uids(), ElementsAre(1, 3, 9));
    friends.addFriend({ .FriendUniqueID = 5 });
    // He is a friend already and must not be listed twice.
    friends.addFriend({ .FriendUniqueID = 3 });
    EXPECT_THAT(Uids(), ElementsAre(1, 3, 9, 5));
    friends.deleteFriend(3);
    friends.deleteFriend(4);
    EXPECT_THAT(Uids(), ElementsAre(1, 9, 5));
    EXPECT_FALSE(friends.isFriend(3));

    friends.addNewFriend(5);
    MyUserData::Instance()->Clear(); // another login
    EXPECT_THAT(Uids(), IsEmpty());
    EXPECT_FALSE(friends.isNewFriend(5));
}

TEST_F(FriendListTest, OnlyFriendsComeAndGo)
{
    std::vector<uint64_t> told;
    friends.onUpdateFriendState.Add([&](uint64_t uid) { told.push_back(uid); });
    // Number 4 is no friend, so nobody is told.
    friends.setFriendState(4, 1);
    friends.setFriendState(9, 1);
    EXPECT_THAT(told, ElementsAre(9));
    EXPECT_EQ(friends.getFriendInfo(9)->StateType, 1);
    friends.setFriendState(9, 0);
    EXPECT_EQ(friends.getFriendInfo(9)->IntervalSeconds, 0) << "he has just left";
}
} // namespace
