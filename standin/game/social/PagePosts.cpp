/*
 * Answers two requests about a fixed list of posts: one lists them with their rewards and whether
 * the player has shared them, the other records a share and pays for it. Both go by the account's
 * SharedPosts, which is what keeps a post from being paid twice.
 */
#include "protocol/FriendMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

namespace {
struct Post {
    const char* Id;
    int64_t Reward;
};
// The Id is what SharedPosts remembers, so a post whose Id changes counts as a new one and can be
// paid again.
constexpr Post kPosts[] = { { "1001_weekend", 3000 }, { "1001_tips", 1500 } };

bool HasShared(const Player& player, const std::string& post)
{
    const auto& shared = player.Account.Friends.SharedPosts;
    return std::find(shared.begin(), shared.end(), post) != shared.end();
}
} // namespace

// Posts of the game's page at the social network, each of which pays a player once.
void AddPagePosts(StandIn& servers)
{
    servers.On<Request::GetFacebookPagePostInfo>([](Player& player, const Request::GetFacebookPagePostInfo&) {
        Response::GetFacebookPagePostInfo answer { .Result = int16_t(ResultCode::Success) };
        for (const Post& post : kPosts)
            answer.PostInfoList.Add({ post.Id, uint64_t(post.Reward), HasShared(player, post.Id) });
        return answer;
    });
    servers.On<Request::PostFacebookPagePostInfo>([](Player& player, const Request::PostFacebookPagePostInfo& request) {
        const auto post = std::find_if(
            std::begin(kPosts), std::end(kPosts), [&](const Post& one) { return one.Id == request.PostID; });
        // An unknown post and one already shared get the same answer, with reward 0, and the
        // account stays as it is.
        if (post == std::end(kPosts) || HasShared(player, post->Id))
            return Response::PostFacebookPagePostInfo { int16_t(ResultCode::NotExistData), request.PostID, 0 };
        player.Account.Friends.SharedPosts.Add(post->Id);
        player.ChangeBankroll(post->Reward);
        return Response::PostFacebookPagePostInfo { int16_t(ResultCode::Success), request.PostID,
            uint64_t(post->Reward) };
    });
}
