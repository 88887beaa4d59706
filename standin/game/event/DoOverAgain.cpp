/*
 * Runs an event in which a player picks one or two hours, waits, and then claims chips. The
 * account keeps the chosen type, the due time and the date of the last claim; StateOf works out
 * Idle, Process or Claim from these and the clock. Choosing needs Idle and claiming needs Claim,
 * so both handlers ask StateOf before they change anything.
 */
#include "protocol/EventMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

using Type = Request::DoOverAgainSetType::Types;
using State = Response::DoOverAgainGetState::States;

namespace {
constexpr uint32_t SpanOf(Type type) { return type == Type::OneHour ? 3600 : 7200; }
constexpr uint64_t Reward(Type type) { return type == Type::OneHour ? 10'000 : 20'000; }

// The player chooses how long he stays away, and has his reward afterwards; once a day.
Response::DoOverAgainGetState StateOf(StandIn& servers, const Player& player)
{
    const EventsAccount& account = player.Account.Events;
    Response::DoOverAgainGetState state { .Result = int16_t(ResultCode::Success), .Type = Type(account.AgainType) };
    // Leaves State at its default, which must be neither Idle nor Claim, since those are what the
    // handlers below let through.
    if (!servers.IsEventOn(EventCode::DoOverAgain) || account.AgainDate == Today())
        return state;
    // Signed, so that a due time 10 seconds ago gives -10 and leads to Claim.
    const auto left = int64_t(account.AgainDue - servers.Date());
    if (state.Type == Type::None) {
        state.State = State::Idle;
    } else if (left > 0) {
        state.State = State::Process;
        state.LeftSec = uint32_t(left);
    } else {
        state.State = State::Claim;
        state.RewardChip = Reward(state.Type);
    }
    return state;
}
} // namespace

void AddDoOverAgain(StandIn& servers)
{
    // Waiting work is lost when the client goes, so this is called on entry as well as after a
    // choice: whoever returns with 600 seconds left is told in 600 seconds. A due time already
    // past queues nothing.
    const auto tellWhenOver = [&servers](Player& player) {
        const auto left = int64_t(player.Account.Events.AgainDue - servers.Date());
        if (left > 0)
            player.After(double(left), [](Player& player) { player.Send(Notify::DoOverAgainTimesUp {}); });
    };
    servers.OnEntry(tellWhenOver);
    servers.On<Request::DoOverAgainGetState>(
        [&](Player& player, const Request::DoOverAgainGetState&) { return StateOf(servers, player); });
    servers.On<Request::DoOverAgainSetType>(
        [&servers, tellWhenOver](Player& player, const Request::DoOverAgainSetType& request) {
            // None is refused too: it would set a due time and yet leave the state Idle.
            if (request.Type != Type::OneHour && request.Type != Type::TwoHour)
                return Response::DoOverAgainSetType { int16_t(ResultCode::InvalidParam) };
            if (StateOf(servers, player).State != State::Idle)
                return Response::DoOverAgainSetType { int16_t(ResultCode::InvalidState) };
            player.Account.Events.AgainType = int32_t(request.Type);
            player.Account.Events.AgainDue = servers.Date() + SpanOf(request.Type);
            tellWhenOver(player);
            return Response::DoOverAgainSetType { int16_t(ResultCode::Success) };
        });
    servers.On<Request::DoOverAgainGetReward>([&servers](Player& player, const Request::DoOverAgainGetReward&) {
        // Taken before AgainType is cleared, because the reward follows from the type: two hours
        // give 20000 chips.
        const Response::DoOverAgainGetState state = StateOf(servers, player);
        if (state.State != State::Claim)
            return Response::DoOverAgainGetReward { int16_t(ResultCode::InvalidState) };
        player.Account.Events.AgainType = 0;
        // The day of the claim is used up, not that of the choice: an hour begun at 23:30 UTC and
        // claimed at 00:40 counts for the new day.
        player.Account.Events.AgainDate = Today();
        player.ChangeBankroll(int64_t(state.RewardChip));
        return Response::DoOverAgainGetReward { int16_t(ResultCode::Success) };
    });
}
