/*
 * Lists the running events to a player on entry, and gives the daily login bonus and the bonus for
 * time and hands played. The latter gathers chips in PlayBonus, through GivePlayBonus for hands or
 * through the info request for time alone. Once PlayBonusDue has passed, the player can fetch
 * them, which empties PlayBonus and starts the next wait of 180 seconds.
 */
#include "protocol/EventMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

namespace {
constexpr uint64_t kDays[] = { 1000, 1500, 2000, 3000, 4000, 6000, 10000 };
constexpr uint64_t kForTime = 100, kForWin = 120, kForLoss = 40;
constexpr uint64_t kPlayBonusSeconds = 180;

// A new player's first day has none: he gets the first one when he comes back.
Response::CheckDailyLoginEvent GiveDailyBonus(Player& player)
{
    EventsAccount& account = player.Account.Events;
    const std::string today = Today();
    // An absent date marks a new player; it is set below without any chips, so he is new only
    // once. Today's date means that the bonus has been given already.
    const bool isNew = !account.BonusDate;
    if (isNew || account.BonusDate == today) {
        if (isNew)
            account.BonusDate = "";
        return { .Result = int16_t(ResultCode::Success) };
    }
    account.BonusDate = today;
    // Runs from 1 to 7 and starts over: 0 becomes 1, 6 becomes 7, and 7 % 7 + 1 is 1 again. Day 7
    // pays kDays[6], 10000 chips. Missed days don't set it back.
    account.BonusDay = account.BonusDay % int32_t(std::size(kDays)) + 1;
    const uint64_t chips = kDays[account.BonusDay - 1];
    // Put off with Then, so that the bankroll message comes after the answer that names the bonus.
    player.Then([chips](Player& player) { player.ChangeBankroll(int64_t(chips)); });
    return { int16_t(ResultCode::Success), chips, int16_t(account.BonusDay) };
}

int32_t SecondsToBonus(StandIn& servers, const Player& player)
{
    const uint64_t due = player.Account.Events.PlayBonusDue, now = servers.Date();
    // Compares before subtracting, since both are unsigned and a due time in the past would wrap.
    return int32_t(due > now ? due - now : 0);
}

bool HasPlayBonus(StandIn& servers, const Player& player)
{
    return player.Account.Events.PlayBonus > 0 && SecondsToBonus(servers, player) == 0;
}

void AddPlayBonus(StandIn& servers, Player& player, EventTimeWinLoseBonusRewardType type, uint64_t chips)
{
    // Leaves PlayBonusDue alone, so further hands raise the bonus without delaying it.
    player.Account.Events.PlayBonus += chips;
    player.Save();
    player.Send(Notify::EventTimeWinLoseBonusAddReward {
        int16_t(type), HasPlayBonus(servers, player), chips, player.Account.Events.PlayBonus });
}
} // namespace

void AddEvents(StandIn& servers)
{
    servers.OnEntry([&servers](Player& player) {
        // Chips not yet fetched keep their due time, so coming back doesn't make him wait again.
        // With none, the wait starts anew.
        if (player.Account.Events.PlayBonus == 0)
            player.Account.Events.PlayBonusDue = servers.Date() + kPlayBonusSeconds;
        Notify::EventList events;
        for (const EventCode code : servers.EventsOn())
            events.EventCodeList.Add(int32_t(code));
        player.Send(events);
    });
    servers.On<Request::CheckDailyLoginEvent>(
        [](Player& player, const Request::CheckDailyLoginEvent&) { return GiveDailyBonus(player); });
    servers.On<Request::EventTimeWinLoseBonusInfo>(
        [&servers](Player& player, const Request::EventTimeWinLoseBonusInfo&) {
            // The 100 chips go in before the answer is built, so it already reports a bonus that
            // is ready. Asking again adds nothing, as PlayBonus is no longer 0.
            if (player.Account.Events.PlayBonus == 0 && SecondsToBonus(servers, player) == 0) // he played no hand
                AddPlayBonus(servers, player, EventTimeWinLoseBonusRewardType::PlayTime, kForTime);
            return Response::EventTimeWinLoseBonusInfo { int16_t(ResultCode::Success), HasPlayBonus(servers, player),
                SecondsToBonus(servers, player), player.Account.Events.PlayBonus };
        });
    servers.On<Request::EventTimeWinLoseBonusGetReward>(
        [&servers](Player& player, const Request::EventTimeWinLoseBonusGetReward&) {
            if (!HasPlayBonus(servers, player))
                return Response::EventTimeWinLoseBonusGetReward { .Result = int16_t(ResultCode::NotYet) };
            // Emptied at once, while the payment is still queued, so a second request in between
            // finds nothing to fetch. The amount is copied into the lambda, which outlives this
            // handler.
            const uint64_t chips = std::exchange(player.Account.Events.PlayBonus, 0);
            player.Account.Events.PlayBonusDue = servers.Date() + kPlayBonusSeconds;
            player.Then([chips](Player& player) { player.ChangeBankroll(int64_t(chips)); });
            return Response::EventTimeWinLoseBonusGetReward { int16_t(ResultCode::Success), int32_t(kPlayBonusSeconds),
                chips };
        });
}

void GivePlayBonus(StandIn& servers, Player& player, bool hasWon)
{
    if (!servers.IsEventOn(EventCode::TimeWinLoseBonus))
        return;
    using Type = EventTimeWinLoseBonusRewardType;
    // Three wins and two losses bring 3 * 120 + 2 * 40 = 440 chips.
    AddPlayBonus(servers, player, hasWon ? Type::GameWin : Type::GameLose, hasWon ? kForWin : kForLoss);
}
