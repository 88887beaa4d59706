/*
 * Takes a client from its first question for a game server into the game, and links Facebook ids
 * to accounts. ServerInfo hands out a ticket, which CreateAccount wants before it makes a guest
 * account; LoginAccount uses the account that the client already has. Both of these queue
 * EnterGame with Then, so that it runs after their own answer has been returned. EnterGame drops
 * other clients of the same account, reloads it and brings the player back to his tables.
 */
#include "engine/basics/Text.h"
#include "protocol/LoginMessages.h"
#include "protocol/ServiceMessages.h"
#include "protocol/TableListMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/CardRoom.h"

namespace {
constexpr double kEchoInterval = 5; // seconds

// Schedules itself again after each echo, so one call starts the whole chain. It ends with the
// client, since After drops the work of a player who is gone.
void KeepAlive(Player& player)
{
    player.Send(Request::Echo {});
    player.After(kEchoInterval, &KeepAlive);
}

Response::LoginAccount AccountOf(const Player& player)
{
    return { .ResultCode = int16_t(ResultCode::Success),
        .UserType = uint16_t(player.Account.Kind),
        .UniqueID = std::to_string(player.Account.Uid()),
        .AccessKey = player.Account.AccessKey };
}

// The end of every login, which comes unasked.
void EnterGame(StandIn& servers, Player& player)
{
    servers.ForEachPlayer([&](Player& other) {
        if (other.Account.Uid() != player.Account.Uid())
            return;
        other.Disconnect(); // who comes last plays
        other.IsLoggedIn = false;
    });
    // Reloads the account after the others are dropped, so that what they saved isn't overwritten
    // by an older copy, and before the profile is sent from it.
    player.Refresh();
    // Must come after the loop, which clears the flag on any player it meets with this user id.
    player.IsLoggedIn = true;
    player.Send(player.Account.Profile);
    servers.Enter(player);
    const auto tables = servers.Tables().Of(player.Account.Uid());
    Notify::HoldemPlayTableList list;
    for (const auto& table : tables)
        list.TableNumberList.Add(table->Number());
    player.Send(list);
    for (const auto& table : tables)
        table->Enter(player, true);
    player.After(kEchoInterval, &KeepAlive);
}

// A key that led to no account is turned away, but a missing or blank one passes, as a newcomer
// has none yet. His ticket is then made for the user id 0.
Response::ServerInfo ChooseGameServer(StandIn& servers, const Player& player, const Request::ServerInfo& request)
{
    if (!Trim(request.AccessKey.value_or("")).empty() && !player.HasAccount())
        return { .ResultCode = int16_t(ResultCode::InvalidAccessKey) };
    // The port in the request counts only together with an address; without one the client gets
    // the local address and the servers' own game port.
    return { .ResultCode = int16_t(ResultCode::Success),
        .ServerIP = request.ServerIP.value_or("127.0.0.1"),
        .ServerPort = request.ServerIP ? request.ServerPort : servers.GamePort(),
        .AccessKey = servers.Accounts().MakeTicket(player.Account.Uid()) };
}

Response::LinkAccount LinkFacebook(StandIn& servers, Player& player, const Request::LinkFacebook& request)
{
    const std::string id = request.FBUserID.value_or("");
    if (!player.IsLoggedIn || id.empty())
        return { .ResultCode = int16_t(ResultCode::FacebookFail) };
    const auto known = servers.Accounts().FindFacebook(id);
    // Finding the player's own account is no conflict, so linking the same id twice succeeds
    // without a reconnect.
    const bool isAnother = known && known->Uid() != player.Account.Uid();
    if (!isAnother) {
        player.Account.Kind = LoginUserType::Facebook;
        player.Account.FacebookId = id;
    }
    const PlayerAccount& account = isAnother ? *known : player.Account;
    return { .ResultCode = int16_t(ResultCode::Success),
        .ReconnectFlag = isAnother,
        .UserType = uint16_t(LoginUserType::Facebook),
        .UniqueID = std::to_string(account.Uid()),
        .AccessKey = account.AccessKey };
}
} // namespace

void AddLogins(StandIn& servers)
{
    servers.On<Request::ServerInfo>(
        [&](Player& player, const Request::ServerInfo& request) { return ChooseGameServer(servers, player, request); });
    servers.On<Request::CreateAccount>([&](Player& player, const Request::CreateAccount& request) {
        if (!servers.Accounts().IsTicket(request.AccessKey.value_or("")))
            return Response::CreateAccount { .ResultCode = int16_t(ResultCode::InvalidAccessKey) };
        player.Account = servers.Accounts().Create(LoginUserType::Guest);
        // The client hasn't asked for a login here, so it is sent the login answer with its new
        // access key before the messages of EnterGame arrive.
        player.Then([&](Player& player) {
            player.Send(AccountOf(player));
            EnterGame(servers, player);
        });
        return Response::CreateAccount { .ResultCode = int16_t(ResultCode::Success) };
    });
    servers.On<Request::LoginAccount>([&](Player& player, const Request::LoginAccount&) {
        if (!player.HasAccount())
            return Response::LoginAccount { .ResultCode = int16_t(ResultCode::InvalidAccessKey),
                .UserType = uint16_t(LoginUserType::Guest) };
        // The fields of this request aren't read: the account must have been chosen before, as
        // ShowKey does.
        player.Then([&](Player& player) { EnterGame(servers, player); });
        return AccountOf(player);
    });
    servers.On<Request::LinkFacebook>(
        [&](Player& player, const Request::LinkFacebook& request) { return LinkFacebook(servers, player, request); });
}
