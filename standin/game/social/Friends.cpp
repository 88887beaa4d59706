/*
 * Runs friendships: who is there, invitations and their answers, searching and parting. An
 * invitation to a player is stored in his account until Answer takes it out, while one to a bot is
 * answered by LetBotAnswer after a pause. Both ways lead to Accept, which tells the inviter and
 * has Befriend enter each in the other's list. Bots come and go by a timer that starts itself
 * again, and SetThere passes such changes on to their friends. Notices go only to players who are
 * logged in; the accounts hold the rest until they enter.
 */
#include "standin/game/social/Friends.h"

#include "engine/basics/Text.h"
#include "engine/time/WallClock.h"
#include "protocol/FriendMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/Bot.h"

using Struct::FacebookFriendInfo;
using Struct::FindFriendInfo;
using Struct::FriendInfo;

namespace {
// SecondsAway parses what NoteVisit has printed, so both must use the same pattern, also for times
// that are already stored.
constexpr char kTimePattern[] = "yyyy-MM-dd HH:mm:ss";
constexpr int32_t kMostFriends = 100;
constexpr size_t kMostFound = 20;
constexpr double kComingAndGoing = 12; // seconds, until one of the bots does
constexpr double kFirstThought = 3, kLastThought = 8; // seconds until a bot answers an invitation
constexpr int kDeclined = 5; // they say no to every fifth of a player
// PlaceBots takes entry i / 3 - 1 for the bots 5, 8, 11, 14 and 17: bot 5 has been away for 1 day,
// bot 17 for 400. Five entries serve up to 20 bots; with more of them the list must grow too.
constexpr int kDaysAway[] = { 1, 3, 9, 45, 400 }; // of some bots, who come for their friends only

// Counts from the last noted visit; without one the result is 0.
int32_t SecondsAway(const PlayerAccount& account)
{
    const Struct::Text& seen = account.Friends.LastSeen;
    return seen ? int32_t(WallClock::UtcNow() - UtcDateTime::Parse(*seen, kTimePattern)) : 0;
}

// A bot carries a flag, which SetThere changes. A player needs none: he is there while the servers
// find him logged in.
bool IsThere(const StandIn& servers, const PlayerAccount& account)
{
    return account.IsBot() ? account.Friends.IsThere : servers.FindPlayer(account.Uid()) != nullptr;
}

// As others see him: a FriendInfo, or another record with the same members.
template <class T> T Describe(const StandIn& servers, const PlayerAccount& account)
{
    const auto& profile = account.Profile;
    T info { .AccountName = profile.AccountName,
        .Bankroll = profile.Bankroll,
        .AvatarType = profile.AvatarType,
        .AvatarUrl = profile.AvatarUrl,
        .StateType = int16_t(IsThere(servers, account)),
        .IntervalSeconds = IsThere(servers, account) ? 0 : SecondsAway(account),
        .Level = profile.Level };
    // The members of T decide at compile time what is filled. The account's number goes to
    // FriendUniqueID where T has one and to FindUniqueID otherwise, and the Facebook id is left
    // out where T has no member for it.
    if constexpr (requires { info.FriendUniqueID; })
        info.FriendUniqueID = account.Uid();
    else
        info.FindUniqueID = account.Uid();
    if constexpr (requires { info.FacebookID; })
        info.FacebookID = account.FacebookId;
    return info;
}

// Notes now, or the same time some days ago, as the last visit. SecondsAway and LetSomebodyMove
// build on it.
void NoteVisit(PlayerAccount& account, int daysAgo = 0)
{
    account.Friends.LastSeen = WallClock::UtcNow().AddDays(-daysAgo).Print(kTimePattern);
}

template <class T> void Remove(Struct::List<T>& list, auto&& isIt)
{
    // The list may be unset, and then there is nothing to dereference.
    if (list)
        std::erase_if(*list, isIt);
}

// --- coming and going

void TellFriends(StandIn& servers, const PlayerAccount& account, bool isThere)
{
    // Friends who aren't logged in are skipped; they get everybody's state with their list when
    // they enter.
    for (const uint64_t uid : account.Friends.Uids) {
        if (const auto player = servers.FindPlayer(uid))
            player->Send(Notify::FriendState { account.Uid(), int16_t(isThere) });
    }
}

// Every third is away, and some for long.
void PlaceBots(StandIn& servers)
{
    for (int i = 0; i < Bot::kCount; ++i) {
        servers.ChangeAccount(Bot::UidOf(i), [i](PlayerAccount& account) {
            // A noted visit shows that this bot was placed before, so he keeps the state he has.
            if (account.Friends.LastSeen)
                return;
            account.Friends.IsThere = i % 3 != 2;
            // Bot 2 is away too, but since now, as there is no entry for him. The visit is noted
            // for all bots, which also marks them as placed.
            NoteVisit(account, i % 3 == 2 && i > 2 ? kDaysAway[i / 3 - 1] : 0);
        });
    }
}

void LetSomebodyMove(StandIn& servers)
{
    static Random random;
    const auto bot = servers.FindAccount(Bot::UidOf(random.Range(0, Bot::kCount)));
    // A bot whose visit was noted a day ago or more is left alone. So those placed by kDaysAway
    // stay away until something else calls SetThere for them, such as an invitation. This holds
    // for the 1 day one as well, since he begins at the limit and the comparison is strict.
    if (bot && SecondsAway(*bot) < 24 * 60 * 60)
        SetThere(servers, bot->Uid(), !bot->Friends.IsThere);
    // Asked for after every try, also when nobody moved, or the coming and going would end.
    servers.After(kComingAndGoing, [&servers] { LetSomebodyMove(servers); });
}

// --- friendships

Notify::FriendListInfo FriendsOf(const StandIn& servers, const PlayerAccount& account)
{
    Notify::FriendListInfo list { .MaxFriendCount = kMostFriends };
    for (const uint64_t uid : account.Friends.Uids) {
        // A friend whose account isn't found is left out of the list but keeps his place in Uids.
        if (const auto other = servers.FindAccount(uid))
            list.FriendInfoList.Add(Describe<FriendInfo>(servers, *other));
    }
    return list;
}

void Befriend(StandIn& servers, uint64_t one, uint64_t other)
{
    // Friendship is stored twice, once in each account, so the same steps run for both directions.
    // Each side's list is changed before he is told.
    for (const auto& [uid, with] : { std::pair(one, other), std::pair(other, one) }) {
        servers.ChangeAccount(uid, [with = with](PlayerAccount& account) {
            // Keeps a number from being entered twice, which would show the friend twice in the
            // list.
            if (!AreFriends(account, with))
                account.Friends.Uids.Add(with);
        });
        const auto player = servers.FindPlayer(uid);
        const auto account = servers.FindAccount(with);
        if (player && account)
            player->Send(Notify::AddFriend { Describe<FriendInfo>(servers, *account) });
    }
}

// The notice comes first: it marks the friend as new.
void Accept(StandIn& servers, uint64_t inviter, uint64_t invited)
{
    const auto account = servers.FindAccount(invited);
    // When both have invited each other, the first answer makes them friends and the second ends
    // here, without another notice.
    if (!account || AreFriends(*account, inviter)) // by another invitation
        return;
    const auto& profile = account->Profile;
    Struct::InviteFriendReplyMailInfo reply { 0, invited, profile.AccountName, profile.AvatarType, profile.AvatarUrl };
    const auto player = servers.FindPlayer(inviter);
    servers.ChangeAccount(inviter, [&](PlayerAccount& account) {
        // The number is drawn inside the change, as LastIndex belongs to the inviter's account.
        // The reply is stored only when he isn't logged in; otherwise he gets it at once below,
        // and storing it too would show it again on the next load.
        reply.MailBoxIndex = ++account.Friends.LastIndex;
        if (!player)
            account.Friends.Replies.Add(reply);
    });
    if (player)
        player->Send(Notify::NewInviteFriendReplyMailInfo { reply });
    // Has to stay behind the notice above, since Befriend sends the AddFriend that the notice
    // prepares.
    Befriend(servers, inviter, invited);
}

// Lets the bot accept after 3 to 8 seconds and send free chips 8 seconds later. The numbers are
// captured by value because the work runs long after this call has returned.
void LetBotAnswer(StandIn& servers, uint64_t inviter, uint64_t bot)
{
    static Random random;
    servers.After(random.Range(float(kFirstThought), float(kLastThought)), [&servers, inviter, bot] {
        // Comes before Accept, so that the inviter receives his new friend as being there.
        // TellFriends wouldn't reach him yet, as he isn't in the bot's list.
        SetThere(servers, bot, true);
        Accept(servers, inviter, bot);
        servers.After(kLastThought, [&servers, inviter, bot] { SendFreeChips(servers, bot, inviter); });
    });
}

// Checks that the other exists, isn't the player himself and isn't a friend yet, and that the
// player's own list has room. Only then does it split between bots, who answer by timer, and
// players, who find the invitation in their mailbox.
ResultCode Invite(StandIn& servers, Player& player, uint64_t uid)
{
    const auto invited = servers.FindAccount(uid);
    const uint64_t own = player.Account.Uid();
    if (!invited || uid == own)
        return ResultCode::NotExistUser;
    if (AreFriends(player.Account, uid))
        return ResultCode::AlreadyExists;
    if (player.Account.Friends.Uids.size() >= size_t(kMostFriends))
        return ResultCode::OverTheLimit;
    if (invited->IsBot()) {
        // The count runs over all bots this player invites: the first four invitations are
        // answered, the fifth gives 5 % 5 = 0 and stays without an answer. The result is Success
        // either way, so the player isn't told which it was.
        if (++player.Account.Friends.InvitedBots % kDeclined != 0)
            LetBotAnswer(servers, own, uid);
        return ResultCode::Success;
    }
    const auto& profile = player.Account.Profile;
    Struct::InviteFriendMailInfo invitation { 0, own, profile.AccountName, profile.AvatarType, profile.AvatarUrl };
    servers.ChangeAccount(uid, [&](PlayerAccount& account) {
        // A new invitation takes the place of an earlier one from the same sender, so there is at
        // most one of his in the mailbox.
        Remove(account.Friends.Invitations, [&](const auto& info) { return info.SenderUniqueID == own; });
        // Sets the number in the outer invitation, so the notice sent below carries the same one
        // as the stored copy.
        invitation.MailBoxIndex = ++account.Friends.LastIndex;
        account.Friends.Invitations.Add(invitation);
    });
    if (const auto other = servers.FindPlayer(uid))
        other->Send(Notify::NewInviteFriendMailInfo { invitation });
    return ResultCode::Success;
}

ResultCode Answer(StandIn& servers, Player& player, const Request::ReplyInviteFriendMail& request)
{
    auto& invitations = player.Account.Friends.Invitations;
    for (const Struct::InviteFriendMailInfo& invitation : invitations) {
        if (invitation.MailBoxIndex != request.MailBoxIndex)
            continue;
        // Copied first, because the removal below destroys the element that invitation refers to.
        // For the same reason the removal compares with the request's number. Changing the list
        // inside the loop works only because the function returns right after it.
        const uint64_t inviter = invitation.SenderUniqueID;
        Remove(invitations, [&](const auto& info) { return info.MailBoxIndex == request.MailBoxIndex; });
        // A refusal only removes the invitation, and the inviter hears nothing. An acceptance is
        // handed to Then with the inviter's number, not a reference to the removed entry.
        if (request.ReplyFlag)
            player.Then([&servers, inviter](Player& player) { Accept(servers, inviter, player.Account.Uid()); });
        return ResultCode::Success;
    }
    return ResultCode::NotExistData;
}

// Takes each out of the other's list, as AreFriends looks at one side only. The other, if logged
// in, gets his whole list anew, while the player himself has just the response to go by.
ResultCode Part(StandIn& servers, Player& player, uint64_t uid)
{
    if (!AreFriends(player.Account, uid))
        return ResultCode::NotExistData;
    const uint64_t own = player.Account.Uid();
    Remove(player.Account.Friends.Uids, [&](uint64_t one) { return one == uid; });
    servers.ChangeAccount(
        uid, [&](PlayerAccount& account) { Remove(account.Friends.Uids, [&](uint64_t one) { return one == own; }); });
    if (const auto other = servers.FindPlayer(uid))
        other->Send(FriendsOf(servers, other->Account));
    return ResultCode::Success;
}

Response::FindFriend Find(StandIn& servers, const Player& player, const std::string& text)
{
    Response::FindFriend answer { .Result = int16_t(ResultCode::Success) };
    // Both sides are trimmed or lowered as needed, so a search for " ann " finds "Joanna".
    const std::string wanted = ToLower(Trim(text));
    // An empty text is contained in every name and would list everybody up to the limit.
    if (wanted.empty())
        return answer;
    for (const PlayerAccount& account : servers.Accounts().All()) {
        const std::string name = ToLower(account.Profile.AccountName.value_or(""));
        if (account.Uid() == player.Account.Uid() || name.find(wanted) == name.npos)
            continue;
        answer.FindFriendInfoList.Add(Describe<FindFriendInfo>(servers, account));
        // Stops at the first 20 in the order of the accounts; there is no ranking by how well a
        // name fits.
        if (answer.FindFriendInfoList.size() == kMostFound)
            break;
    }
    return answer;
}
} // namespace

void SetThere(StandIn& servers, uint64_t bot, bool isThere)
{
    const auto before = servers.FindAccount(bot);
    // Without a change nobody is told, and the last visit keeps its time. Callers can therefore
    // ask for a state without checking it first.
    if (!before || before->Friends.IsThere == isThere)
        return;
    servers.ChangeAccount(bot, [&](PlayerAccount& account) {
        account.Friends.IsThere = isThere;
        NoteVisit(account);
    });
    // The record from before the change will do here, since the change touches neither the bot's
    // number nor his friends.
    TellFriends(servers, *before, isThere);
}

bool AreFriends(const PlayerAccount& account, uint64_t uid)
{
    // Looks at this account's list only, which is enough while Befriend and Part change both
    // sides.
    const auto& uids = account.Friends.Uids;
    return std::find(uids.begin(), uids.end(), uid) != uids.end();
}

void AddFriends(StandIn& servers)
{
    // The bots are placed before the timer starts, as LetSomebodyMove goes by their noted visits.
    PlaceBots(servers);
    servers.After(kComingAndGoing, [&servers] { LetSomebodyMove(servers); });
    servers.OnEntry([&](Player& player) {
        // Noted on entry and on exit, so after he leaves, friends see the seconds since the exit.
        NoteVisit(player.Account);
        player.Send(FriendsOf(servers, player.Account));
        TellFriends(servers, player.Account, true);
    });
    servers.OnExit([&](Player& player) {
        NoteVisit(player.Account);
        TellFriends(servers, player.Account, false);
    });
    servers.On<Request::FindFriend>([&](Player& player, const Request::FindFriend& request) {
        return Find(servers, player, request.FindString.value_or(""));
    });
    servers.On<Request::DeleteFriend>([&](Player& player, const Request::DeleteFriend& request) {
        return Response::DeleteFriend { int16_t(Part(servers, player, request.FriendUniqueID)),
            request.FriendUniqueID };
    });
    servers.On<Request::SendInviteFriendMail>([&](Player& player, const Request::SendInviteFriendMail& request) {
        return Response::SendInviteFriendMail { int16_t(Invite(servers, player, request.InviteUniqueID)),
            request.InviteUniqueID };
    });
    servers.On<Request::LoadInviteFriendMail>([](Player& player, const Request::LoadInviteFriendMail&) {
        return Response::LoadInviteFriendMail { int16_t(ResultCode::Success), player.Account.Friends.Invitations };
    });
    servers.On<Request::ReplyInviteFriendMail>([&](Player& player, const Request::ReplyInviteFriendMail& request) {
        return Response::ReplyInviteFriendMail { int16_t(Answer(servers, player, request)), request.MailBoxIndex,
            request.ReplyFlag };
    });
    servers.On<Request::LoadInviteFriendReplyMail>([](Player& player, const Request::LoadInviteFriendReplyMail&) {
        // Hands the replies out and empties the list in one step, so each stored reply is shown
        // once. Invitations, in contrast, stay until they are answered.
        return Response::LoadInviteFriendReplyMail { int16_t(ResultCode::Success),
            std::exchange(player.Account.Friends.Replies, {}) };
    });
    servers.On<Request::FacebookFriendList>([&](Player&, const Request::FacebookFriendList& request) {
        Response::FacebookFriendList answer { .Result = int16_t(ResultCode::Success) };
        for (const std::string& id : request.FacebookIDs) {
            // Ids that belong to no account are passed over, so the answer may be shorter than the
            // request.
            if (const auto account = servers.Accounts().FindFacebook(id))
                answer.FacebookFriendInfoList.Add(Describe<FacebookFriendInfo>(servers, *account));
        }
        return answer;
    });
    servers.On<Request::AddInvitedFacebookFriend>([](Player&, const Request::AddInvitedFacebookFriend&) {
        return Response::AddInvitedFacebookFriend { int16_t(ResultCode::Success) };
    });
}
