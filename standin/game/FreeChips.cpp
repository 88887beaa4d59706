/*
 * Answers the requests for free chips, ad info and coupons. The daily chips are bound to a date
 * kept in the account, the rescue chips to the bankroll alone. The other two requests get a fixed
 * answer that doesn't depend on the player, and every coupon is turned down.
 */
#include "engine/time/WallClock.h"
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"

namespace {
constexpr int64_t kDailyChips = 5000;
constexpr uint64_t kAlmostLost = 400;
constexpr int64_t kRescueChips = 2000;
} // namespace

void AddFreeChips(StandIn& servers)
{
    servers.On<Request::TakeDailyFreeChip>([](Player& player, const Request::TakeDailyFreeChip&) {
        const std::string today = WallClock::UtcNow().Print("yyyy-MM-dd");
        // Only the same UTC day refuses him; any other date, or none yet, lets him take the chips.
        if (player.Account.Shop.FreeChipsDate == today)
            return Response::TakeDailyFreeChip { .Result = int16_t(ResultCode::NotYet) };
        player.Account.Shop.FreeChipsDate = today;
        player.Then([](Player& player) { player.ChangeBankroll(kDailyChips, ChipsReason::Daily); });
        return Response::TakeDailyFreeChip { .Result = int16_t(ResultCode::Success) };
    });
    servers.On<Request::TakeAlmostLostFreeChip>([](Player& player, const Request::TakeAlmostLostFreeChip&) {
        // With 399 chips he gets 2,000, with 400 nothing. No date is kept, so he may ask again
        // whenever he has fallen below the limit.
        if (player.Account.Profile.Bankroll >= kAlmostLost)
            return Response::TakeAlmostLostFreeChip { .Result = int16_t(ResultCode::OverTheLimit) };
        player.ChangeBankroll(kRescueChips, ChipsReason::Bonus);
        return Response::TakeAlmostLostFreeChip { .Result = int16_t(ResultCode::Success) };
    });
    servers.On<Request::ADInfo>([](Player&, const Request::ADInfo&) {
        return Response::ADInfo { .Result = int16_t(ResultCode::Success), .ADChannel = 1 };
    });
    servers.On<Request::CouponReward>([](Player&, const Request::CouponReward&) {
        return Response::CouponReward { .Result = int16_t(ResultCode::NotExistData) };
    });
}
