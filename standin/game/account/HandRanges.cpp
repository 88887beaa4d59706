/*
 * Hands a player his saved hand ranges and merges changed ones into them by key; keys that a
 * request leaves out keep their range.
 */
#include "protocol/HandRangeMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"

void AddHandRanges(StandIn& servers)
{
    servers.On<Request::LoadHandRange>([](Player& player, const Request::LoadHandRange&) {
        return Response::LoadHandRange { .Result = int16_t(ResultCode::Success),
            .HandRangeList = player.Account.HandRanges };
    });
    servers.On<Request::SaveHandRange>([](Player& player, const Request::SaveHandRange& request) {
        auto& ranges = player.Account.HandRanges;
        for (const auto& changed : request.HandRangeList) {
            // The old entry goes before the new one is added, so a key stays unique, and one sent
            // twice ends with its last range.
            if (ranges)
                std::erase_if(*ranges, [&](const auto& range) { return range.Key == changed.Key; });
            ranges.Add(changed);
        }
        return Response::SaveHandRange { .Result = int16_t(ResultCode::Success) };
    });
}
