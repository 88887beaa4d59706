/*
 * Connects the clients' requests about tables to the card room and its tables. AddTables registers
 * three groups of handlers, for lists, seats and play. Most of them look a table up by its number,
 * let it do the work and pack its result code into the answer, with NotExistTable when there is no
 * such table. Joining has more rules, which Join and JoinDirect apply before a player sits. On
 * entry, a player also gets the tournament prize note that he missed while he was away.
 */
#include "engine/basics/Numbers.h"
#include "protocol/ChatMessages.h"
#include "protocol/TableListMessages.h"
#include "protocol/TableMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/CardRoom.h"

namespace {
// Both ways of joining test this with >=, so a player at four tables is refused a fifth.
constexpr size_t kMostTables = 4;

// The highest whose middle the player can pay; else the cheapest.
int SuitableLevel(const GameLevels& levels, GameRule rule, uint64_t bankroll)
{
    // Tournaments ignore the bankroll here; the first level in the list is taken, and
    // Tournament::Sit checks the fee later. An empty list gives -1.
    if (rule == GameRule::Tournament)
        return levels.Tournaments.empty() ? -1 : levels.Tournaments.front().Index;
    int index = levels.Rings.empty() ? -1 : levels.Rings.front().Index;
    // The last level that fits wins, so Rings has to be sorted from cheap to dear. With buy-ins
    // from 100 to 300 the middle is 200: a bankroll of 200 reaches this level, one of 199 stays at
    // the one before.
    for (const GameLevels::Ring& level : levels.Rings) {
        if (bankroll >= (level.LeastBuyin + level.MostBuyin) / 2)
            index = level.Index;
    }
    return index;
}

Response::JoinGame Join(StandIn& servers, Player& player, const Request::JoinGame& request)
{
    CardRoom& room = servers.Tables();
    const uint64_t uid = player.Account.Uid();
    Response::JoinGame answer { .Rule = request.Rule, .BuyinIdx = request.BuyinIdx };
    // A negative index leaves the choice of the level to the server; any other is used as it is.
    const int level = request.BuyinIdx >= 0
        ? request.BuyinIdx
        : SuitableLevel(servers.Levels(), GameRule(request.Rule), player.Account.Profile.Bankroll);
    const bool hasTooMany = room.Of(uid).size() >= kMostTables;
    // At the limit no search is made, and the null table leads to the same early return as a
    // failed search. hasTooMany then tells the two apart in the result code.
    const auto table = hasTooMany ? nullptr
                                  : room.FindSeat(uid,
                                      { Poker(request.Type), GameRule(request.Rule), GameSpeed(request.Speed),
                                          GamePlayers(request.Players), level });
    if (!table) {
        answer.Result = int16_t(hasTooMany ? ResultCode::MaxMultiTable : ResultCode::NotExistEmptyTable);
        return answer;
    }
    // Seat -1 means any free one. The player enters only after he has got a seat, yet the answer
    // names the table even when Sit refuses him.
    const ResultCode result = table->Sit(player, -1, request.BuyinMoney);
    if (result == ResultCode::Success)
        table->Enter(player);
    answer.Result = int16_t(result);
    answer.TableNumber = table->Number();
    return answer;
}

// Where every seat is taken he may watch.
Response::JoinGameDirect JoinDirect(StandIn& servers, Player& player, const Request::JoinGameDirect& request)
{
    const auto table = servers.Tables().Find(request.TableNumber);
    const uint64_t uid = player.Account.Uid();
    Response::JoinGameDirect answer { .TableNumber = request.TableNumber };
    // Each check can return early with its own code. Rule and BuyinIdx are filled in as soon as
    // the table is known, so they also reach a player who is then refused.
    const auto result = [&] {
        if (!table)
            return ResultCode::NotExistTable;
        answer.Rule = table->Condition().Rule;
        answer.BuyinIdx = table->Condition().BuyinIdx;
        // Comes before the limit, so that someone at four tables who asks for one of them hears
        // AlreadyJoined and not MaxMultiTable.
        if (table->Has(uid))
            return ResultCode::AlreadyJoined;
        if (servers.Tables().Of(uid).size() >= kMostTables)
            return ResultCode::MaxMultiTable;
        const ResultCode wanted = table->Sit(player, request.SeatNumber, request.BuyinMoney);
        // Only a refusal of the seat itself leads to a second try, with any seat. Other refusals,
        // such as too little money, would not change with another seat and are passed on.
        return wanted == ResultCode::InvalidSeat ? table->Sit(player, -1, request.BuyinMoney) : wanted;
    }();
    // Both codes can come only from Sit, after the test for a missing table, so table is not null
    // here. With NotExistEmptySeat he enters without a seat, and the answer still carries that
    // code.
    if (result == ResultCode::Success || result == ResultCode::NotExistEmptySeat)
        table->Enter(player);
    answer.Result = int16_t(result);
    return answer;
}

void AddLists(StandIn& servers)
{
    // The handlers run long after this function has returned. That works because servers is itself
    // a reference, so they refer to the StandIn and not to the parameter; it has to live as long
    // as they can be called.
    servers.On<Request::HoldemTableSummaryList>([&](Player&, const Request::HoldemTableSummaryList& request) {
        Response::HoldemTableSummaryList answer { .Result = int16_t(ResultCode::Success) };
        for (const auto& table : servers.Tables().List({ Poker::Holdem, GameRule(request.Rule),
                 GameSpeed(request.Speed), GamePlayers(request.Players), request.BuyinIdx }))
            answer.TableSummaryList.Add({ table->Number(), table->Condition(), int16_t(table->Sitters().size()) });
        return answer;
    });
    servers.On<Request::HoldemTablePlayInfo>([&](Player&, const Request::HoldemTablePlayInfo& request) {
        const auto table = servers.Tables().Find(request.TableNumber);
        Response::HoldemTablePlayInfo answer { .Result =
                                                   int16_t(table ? ResultCode::Success : ResultCode::NotExistTable),
            .TableNumber = request.TableNumber };
        // Without a table the list and the count keep their defaults, and only the result tells
        // why.
        if (table) {
            answer.PlayerDatas = table->Sitters();
            answer.Players = int16_t(answer.PlayerDatas.size());
        }
        return answer;
    });
}

void AddSeats(StandIn& servers)
{
    servers.On<Request::JoinGame>(
        [&](Player& player, const Request::JoinGame& request) { return Join(servers, player, request); });
    servers.On<Request::JoinGameDirect>(
        [&](Player& player, const Request::JoinGameDirect& request) { return JoinDirect(servers, player, request); });
    servers.On<Request::BuyinGame>([&](Player& player, const Request::BuyinGame& request) {
        const auto table = servers.Tables().Find(request.TableNumber);
        // Has is asked only when the table exists. Somebody who is not at the table gets the same
        // code as for a missing table, and BuyIn isn't called.
        const bool isHere = table && table->Has(player.Account.Uid());
        return Response::BuyinGame { .Result =
                                         int16_t(isHere ? table->BuyIn(player, request) : ResultCode::NotExistTable),
            .TableNumber = request.TableNumber,
            .PlayerUid = player.Account.Uid(),
            .BuyinMoney = request.BuyinMoney };
    });
    servers.On<Request::ExchangeStack>([&](Player& player, const Request::ExchangeStack& request) {
        const auto table = servers.Tables().Find(request.TableNumber);
        return Response::ExchangeStack { .Result = int16_t(table ? table->ExchangeStack(player, request.RequestStack)
                                                                 : ResultCode::NotExistTable),
            .PlayerUid = player.Account.Uid(),
            .TableNumber = request.TableNumber,
            .Stack = request.RequestStack };
    });
    servers.On<Request::StandUpGame>([&](Player& player, const Request::StandUpGame& request) {
        const auto table = servers.Tables().Find(request.TableNumber);
        return Response::StandUpGame { .Result = int16_t(
                                           table ? table->StandUp(player.Account.Uid()) : ResultCode::NotExistTable),
            .TableNumber = request.TableNumber };
    });
    // Also from a table that is no longer there: the client must get away.
    servers.On<Request::LeaveGame>([&](Player& player, const Request::LeaveGame& request) {
        const auto table = servers.Tables().Find(request.TableNumber);
        // Leaving succeeds in every case; -1 stands for no seat when the table is gone.
        return Response::LeaveGame { .Result = int16_t(ResultCode::Success),
            .TableNumber = request.TableNumber,
            .SeatNumber = table ? table->Leave(player.Account.Uid()) : -1 };
    });
}

void AddPlay(StandIn& servers)
{
    servers.On<Request::CommandBetting>([&](Player& player, const Request::CommandBetting& request) {
        const auto table = servers.Tables().Find(request.TableNumber);
        return Response::CommandBetting { .Result = int16_t(table
                                                  ? table->Act(player, GameAction(request.BetAction), request.BetMoney)
                                                  : ResultCode::NotExistTable),
            .TableNumber = request.TableNumber };
    });
    // Touches no table: it sends the number straight back and returns nothing, unlike the handlers
    // that return their answer.
    servers.On<Request::UnlockUpdateUI>([](Player& player, const Request::UnlockUpdateUI& request) {
        player.Send(Response::UnlockUpdateUI { .TableNumber = request.TableNumber });
    });
    servers.On<Request::SendChat>([&](Player& player, const Request::SendChat& request) {
        const auto& profile = player.Account.Profile;
        // For chat the table's number comes as text in Param. Missing or unreadable text becomes 0
        // and goes through the same lookup.
        const auto table = servers.Tables().Find(ParseNumber<uint32_t>(request.Param.value_or("")).value_or(0));
        const bool isHere = table && table->Has(profile.PlayerUid);
        // Only chat from somebody at the table is counted and passed on. The answer repeats the
        // request's fields either way.
        if (isHere) {
            player.Account.Achievements.CountChat(table->Number());
            table->Chat(profile.PlayerUid, profile.AccountName, request.Message.value_or(""));
        }
        return Response::SendChat { .Result = int16_t(isHere ? ResultCode::Success : ResultCode::NotExistTable),
            .Type = request.Type,
            .Param = request.Param,
            .Message = request.Message };
    });
}
} // namespace

void AddTables(StandIn& servers)
{
    AddLists(servers);
    AddSeats(servers);
    AddPlay(servers);
    servers.OnEntry([](Player& player) {
        // The exchange empties the stored note while reading it, so it is sent once.
        // Tournament::Award stores it for players who are offline; a Ranking of 0 means that there
        // is none, as real places start at 1.
        if (const auto prize = std::exchange(player.Account.Games.MissedPrize, {}); prize.Ranking > 0)
            player.Send(prize);
    });
}
