/*
 * Answers a client's requests about profiles and lets a player change his own name and picture.
 * AddProfiles hangs the handlers on the servers: statistics go out as he enters, the rest on
 * request. Profiles are read through FindAccount, so they may be anybody's, while changes go to
 * the account of the player who asked.
 */
#include "engine/basics/Text.h"
#include "standin/game/Features.h"
#include "standin/game/Friends.h"
#include "standin/game/StandIn.h"

namespace {
// The free chips flag is about both accounts: whether the viewer has sent some to this one today.
// Two viewers may thus get different answers for the same account.
Response::UserProfile ProfileOf(const PlayerAccount& account, const PlayerAccount& viewer)
{
    const auto& [profile, stats] = std::tie(account.Profile, account.Stats);
    return { .Result = int16_t(ResultCode::Success),
        .UserUniqueID = account.Uid(),
        .User = Struct::UserData { profile.AccountName, profile.Level, profile.Exp, profile.Bankroll,
            profile.AvatarType, profile.AvatarUrl, profile.Memo },
        .BestHand = stats.BestHand,
        .MaxWonMoney = stats.MaxWonMoney,
        .WinCnt = stats.WinCnt,
        .HandCnt = stats.HandCnt,
        .WinRate = stats.WinRate,
        .IsSendFreeChipsToday = HasSentFreeChipsToday(viewer, account.Uid()) };
}

Response::ChangeName ChangeName(Response::LoginHoldemGame& profile, const Struct::Text& wanted)
{
    // Trimmed before it is measured, so a name of blanks alone counts as empty. The length is in
    // code points, not bytes: "Zoë" counts 3, though it takes 4 bytes in UTF-8.
    const std::string name(Trim(wanted.value_or("")));
    const bool isFitting = !name.empty() && ToCodePoints(name).size() <= HoldemConst::ACCOUNT_NAME_LENGTH;
    if (isFitting) {
        profile.AccountName = name;
        profile.IsChangedAccountName = true;
    }
    // After a refusal the answer carries the name he still has.
    return { .Result = int16_t(isFitting ? ResultCode::Success : ResultCode::InvalidLength),
        .Name = profile.AccountName };
}
} // namespace

void AddProfiles(StandIn& servers)
{
    servers.OnEntry([](Player& player) { player.Send(player.Account.Stats); });
    servers.On<Request::UserProfile>([&](Player& player, const Request::UserProfile& request) {
        const auto account = servers.FindAccount(request.UserUniqueID);
        return account ? ProfileOf(*account, player.Account)
                       : Response::UserProfile { .Result = int16_t(ResultCode::NotExistUser),
                             .UserUniqueID = request.UserUniqueID };
    });
    servers.On<Request::ChangeName>([](Player& player, const Request::ChangeName& request) {
        return ChangeName(player.Account.Profile, request.Name);
    });
    servers.On<Request::SaveProfilePhotoType>([](Player& player, const Request::SaveProfilePhotoType& request) {
        player.Account.Profile.AvatarType = request.AvatarType;
        player.Account.Profile.AvatarUrl = request.AvatarUrl;
        return Response::SaveProfilePhotoType { .Result = int16_t(ResultCode::Success) };
    });
}
