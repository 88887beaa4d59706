/*
 * Answers requests for tables as a place that has none: joining fails, and the list succeeds but
 * is empty. Since On replaces a handler, a later one for the same request takes over.
 */
#include "protocol/TableListMessages.h"
#include "protocol/TableMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"

void AddTables(StandIn& servers)
{
    // Sends the asked rule and buy-in back with the refusal.
    servers.On<Request::JoinGame>([](Player&, const Request::JoinGame& request) {
        return Response::JoinGame {
            .Result = int16_t(ResultCode::NotExistEmptyTable), .Rule = request.Rule, .BuyinIdx = request.BuyinIdx
        };
    });
    servers.On<Request::JoinGameDirect>([](Player&, const Request::JoinGameDirect& request) {
        return Response::JoinGameDirect { .Result = int16_t(ResultCode::NotExistTable),
            .TableNumber = request.TableNumber };
    });
    servers.On<Request::HoldemTableSummaryList>([](Player&, const Request::HoldemTableSummaryList&) {
        return Response::HoldemTableSummaryList { .Result = int16_t(ResultCode::Success) };
    });
}
