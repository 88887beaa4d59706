/*
 * Players get chips here without a purchase: once a day, when they are nearly broke, for watched
 * videos and for coupon codes. The handlers check the limits against the account, where
 * ShopAccount keeps dates, a count and the used codes; the rescue looks at the bankroll instead. A
 * stored date other than today's makes its limit start afresh, without a reset at midnight.
 */
#include <algorithm>
#include <map>

#include "engine/files/Files.h"
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

namespace {
constexpr int64_t kDailyChips = 5000;
constexpr uint64_t kAlmostLost = 400;
constexpr int64_t kRescueChips = 2000;
constexpr uint16_t kMostVideos = 5; // seen today, after which there is one more
constexpr int64_t kVideoChips = 1000;
constexpr double kVideoSeconds = 4;

uint16_t VideosToday(const ShopAccount& account)
{
    return account.VideoDate == Today() ? account.VideoCount : uint16_t(0);
}

// The ad network tells when he has watched it.
void RewardVideo(Player& player)
{
    ShopAccount& account = player.Account.Shop;
    // Counted before the date is set, because VideosToday reads that date: 6 videos from yesterday
    // count as 0, so this one is the first.
    account.VideoCount = uint16_t(VideosToday(account) + 1);
    account.VideoDate = Today();
    player.ChangeBankroll(kVideoChips, ChipsReason::Video);
}

// Each player may use each code once.
ResultCode Redeem(Player& player, const std::string& code)
{
    static const std::map<std::string, int64_t> kCoupons { { "LAMPLIT", 5000 }, { "NIGHTOWL", 10000 } };
    const auto coupon = kCoupons.find(code);
    if (coupon == kCoupons.end())
        return ResultCode::NotExistData;
    auto& used = player.Account.Shop.Coupons;
    if (std::find(used.begin(), used.end(), code) != used.end())
        return ResultCode::AlreadyExists;
    used.Add(code);
    player.ChangeBankroll(coupon->second);
    return ResultCode::Success;
}
} // namespace

void AddFreeChips(StandIn& servers)
{
    servers.On<Request::TakeDailyFreeChip>([](Player& player, const Request::TakeDailyFreeChip&) {
        if (player.Account.Shop.FreeChipsDate == Today())
            return Response::TakeDailyFreeChip { .Result = int16_t(ResultCode::NotYet) };
        player.Account.Shop.FreeChipsDate = Today();
        // The date is already set, so a second request gets NotYet whether or not this step has
        // run.
        player.Then([](Player& player) { player.ChangeBankroll(kDailyChips, ChipsReason::Daily); });
        return Response::TakeDailyFreeChip { .Result = int16_t(ResultCode::Success) };
    });
    servers.On<Request::TakeAlmostLostFreeChip>([](Player& player, const Request::TakeAlmostLostFreeChip&) {
        // 399 chips become 2399, and 400 are refused. No date is kept: he may come again whenever
        // he falls below the limit.
        if (player.Account.Profile.Bankroll >= kAlmostLost)
            return Response::TakeAlmostLostFreeChip { .Result = int16_t(ResultCode::OverTheLimit) };
        player.ChangeBankroll(kRescueChips, ChipsReason::Bonus);
        return Response::TakeAlmostLostFreeChip { .Result = int16_t(ResultCode::Success) };
    });
    servers.On<Request::ADInfo>([](Player& player, const Request::ADInfo&) {
        const uint16_t seen = VideosToday(player.Account.Shop);
        // With 5 seen a sixth is still rewarded; with 6 the request is answered, but no timer
        // starts.
        if (seen <= kMostVideos)
            player.After(kVideoSeconds, &RewardVideo);
        return Response::ADInfo { int16_t(ResultCode::Success), uint16_t(ADChannel::Videos), seen };
    });
    servers.Web().Script("/coupon.png", [](const WebQuestion&) {
        // Read anew for each request, from a path relative to the working directory.
        return WebAnswer { .Body = std::string(AsText(Files::ReadAll("standin/content/coupon.png"))) };
    });
    servers.On<Request::CouponReward>([&](Player& player, const Request::CouponReward& request) {
        return Response::CouponReward { int16_t(Redeem(player, request.CouponCode.value_or(""))),
            servers.Web().Address("/coupon.png") };
    });
}
