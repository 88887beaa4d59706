/*
 * Fetches the player's friends from the network, replaces the stored list with them and sends
 * their ids to the game server. On success _facebookLoad stays open until the server's
 * FacebookFriendList answer ends it.
 */
#include "social/facebook/FindFacebookFriend.h"

#include "client/GameClient.h"
#include "social/FriendListData.h"

void FindFacebookFriend::Run()
{
    // Asks for one page of at most 25 friends.
    CallAPI("/me/friends?fields=picture.width(40),name,id&limit=25&offset=0", GraphMethod::Get);
}

void FindFacebookFriend::OnFinish(const SocialResult& result)
{
    if (result.Error) {
        FriendListData::Instance()->_facebookLoad.End(false);
        LogWriter::WriteInfoAll("[Facebook] error FindFacebookFriend: " + *result.Error);
        return;
    }
    LogWriter::WriteInfoAll("[Facebook] success FindFacebookFriend");
    std::vector<FriendFaceBookInfo>& friends = FriendListData::Instance()->_FriendFaceBookInfoList;
    friends.clear();
    // Sent even when no friend is found, since its answer ends the load.
    Request::FacebookFriendList request { .FacebookIDs { Struct::Empty } };
    if (const auto* const list = result.Values["data"].AsList()) {
        for (const JsonValue& one : *list) {
            const std::string id = one["id"].Text();
            // Skipped for both lists, so they keep the same friends in the same order.
            if (id.empty())
                continue;
            friends.push_back({ one["picture"]["data"]["url"].Text(), one["name"].Text(), id });
            request.FacebookIDs.Add(id);
        }
    }
    GameClient::Instance()->SendPacket(std::move(request));
}
