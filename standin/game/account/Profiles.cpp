/*
 * Answers questions about profiles and inventories, and changes a player's name, photo and
 * property. Questions may concern anyone and look the account up by user id, while changes go to
 * the account of the player who asks. ChangeName, ChangePhoto and BuyBack check first and touch
 * the account only if they end in Success; the handlers put their result code into the response. A
 * player's own statistics are also sent to him on entry.
 */
#include "engine/basics/Text.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/social/Friends.h"

namespace {
// The viewer is the one who asks. He matters for the last field alone, which tells whether he has
// sent this account free chips today.
Response::UserProfile ProfileOf(const PlayerAccount& account, const PlayerAccount& viewer)
{
    // std::tie holds references, so neither record is copied, and the temporary tuple lives as
    // long as the names bound to it.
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

// Goes through all accounts and ignores case, so "River" and "RIVER" are the same name. The
// exception is the player himself, who may thus change the case of his own name.
bool IsTaken(StandIn& servers, const std::string& name, uint64_t except)
{
    const auto accounts = servers.Accounts().All();
    return std::any_of(accounts.begin(), accounts.end(), [&](const PlayerAccount& account) {
        return account.Uid() != except && EqualIgnoringCase(account.Profile.AccountName.value_or(""), name);
    });
}

// Counts code points rather than bytes, so letters that take several bytes in UTF-8 don't shorten
// the name allowed. The handler has trimmed the name, so one of blanks alone arrives empty and is
// refused.
ResultCode ChangeName(StandIn& servers, PlayerAccount& account, const std::string& name)
{
    if (name.empty() || ToCodePoints(name).size() > HoldemConst::ACCOUNT_NAME_LENGTH)
        return ResultCode::InvalidLength;
    if (IsTaken(servers, name, account.Uid()))
        return ResultCode::AlreadyExists;
    account.Profile.AccountName = name;
    account.Profile.IsChangedAccountName = true;
    return ResultCode::Success;
}

ResultCode ChangePhoto(StandIn& servers, PlayerAccount& account, const Request::SaveProfilePhotoType& request)
{
    // A custom picture must be among the photos that the servers hold; for other types the address
    // is stored as it was sent.
    const bool isOwn = AvatarType(request.AvatarType) == AvatarType::Custom;
    if (isOwn && !servers.Photos().Has(request.AvatarUrl.value_or("")))
        return ResultCode::NotExistData;
    account.Profile.AvatarType = request.AvatarType;
    account.Profile.AvatarUrl = request.AvatarUrl;
    return ResultCode::Success;
}

// The shop's half price.
ResultCode BuyBack(StandIn& servers, Player& player, const Request::ResalePropertyItem& request)
{
    const auto& prices = servers.Levels().ResalePrices;
    const auto price = prices.find(request.ItemIndex);
    // The order matters: an item without a price is refused before TakeItem could take it away,
    // and chips are paid only after TakeItem has succeeded.
    if (price == prices.end() || !servers.TakeItem(player.Account.Uid(), request.SlotNo, request.ItemIndex))
        return ResultCode::InvalidItemSlot;
    player.ChangeBankroll(int64_t(price->second));
    return ResultCode::Success;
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
    servers.On<Request::ChangeName>([&](Player& player, const Request::ChangeName& request) {
        const ResultCode result = ChangeName(servers, player.Account, std::string(Trim(request.Name.value_or(""))));
        // The name is read after the attempt, so a refused player is told the one he still has.
        return Response::ChangeName { int16_t(result), player.Account.Profile.AccountName };
    });
    servers.On<Request::SaveProfilePhotoType>([&](Player& player, const Request::SaveProfilePhotoType& request) {
        return Response::SaveProfilePhotoType { int16_t(ChangePhoto(servers, player.Account, request)) };
    });
    servers.On<Request::InventoryInfo>([&](Player&, const Request::InventoryInfo& request) {
        // An unknown user id gives an empty list along with NotExistUser.
        const auto account = servers.FindAccount(request.UniqueID);
        const ResultCode result = account ? ResultCode::Success : ResultCode::NotExistUser;
        return Response::InventoryInfo { int16_t(result), request.UniqueID,
            account ? account->Property.Items : Struct::List<Struct::ItemInfo>() };
    });
    servers.On<Request::ResalePropertyItem>([&](Player& player, const Request::ResalePropertyItem& request) {
        return Response::ResalePropertyItem { int16_t(BuyBack(servers, player, request)), request.SlotNo,
            request.ItemIndex };
    });
}
