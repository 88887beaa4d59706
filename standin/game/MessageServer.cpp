/*
 * Runs the clients of one server: the session server's events are posted to the servers' thread,
 * where each session gets a Player and each packet goes to the handler of its command. Handshakes
 * and scripted answers pass through Follow, which takes one step of the script for each and lets
 * it out at once, later or not at all. The posting keeps _players on one thread, so it needs no
 * lock.
 */
#include "standin/game/MessageServer.h"

#include <cmath>

#include "protocol/MessageTypes.h"
#include "standin/game/ServerThread.h"

using Kuv::Net::NetCommand;

MessageServer::MessageServer(ServerThread& thread, AccountBook& accounts, Kuv::Net::CmdCategory category, uint16_t port)
    : _thread(thread)
    , _accounts(accounts)
    , _category(category)
    , _port(port)
{
    Open();
}

void MessageServer::Open()
{
    if (_sessions)
        return;
    _sessions = std::make_unique<SessionServer>(
        SessionServer::Events {
            .Accepted = [this](ClientSession client) { _thread.Post([this, client] { ShakeHands(client); }); },
            .Received =
                [this](ClientSession client, const NetCommand& packet) {
                    // The posted call may outlast this event, so it takes its own copy of the
                    // body.
                    NetCommand copy { packet.Unique, packet.Header, { packet.Body().begin(), packet.Body().end() },
                        {} };
                    _thread.Post([this, client, copy = std::move(copy)] { Receive(client, copy); });
                },
            .Closed = [this](ClientSession client) { _thread.Post([this, id = client.Id()] { Forget(id); }); } },
        _port, _category);
    // Kept so that opening again after Close asks for the same port that the session server got.
    _port = _sessions->Port();
}

void MessageServer::Close()
{
    _sessions.reset();
    _players.clear();
}

std::vector<std::shared_ptr<Player>> MessageServer::Players() const
{
    std::vector<std::shared_ptr<Player>> players;
    for (const auto& [id, player] : _players)
        players.push_back(player);
    return players;
}

void MessageServer::ShakeHands(const ClientSession& client)
{
    const auto player = std::make_shared<Player>(client, _thread, _accounts);
    _players[client.Id()] = player;
    Follow(Handshakes, *player, [this, client](Player&, auto) {
        // The script may have delayed this until after Close.
        if (_sessions)
            _sessions->ShakeHands(client);
    });
}

void MessageServer::Forget(uint32_t session)
{
    const auto entry = _players.extract(session);
    if (!entry || !entry.mapped()->IsLoggedIn || !Gone)
        return;
    // He is out of _players already, and what Gone changes in his account is still saved
    // afterwards.
    Gone(*entry.mapped());
    entry.mapped()->Save();
}

void MessageServer::Receive(const ClientSession& client, const NetCommand& packet)
{
    const auto found = _players.find(client.Id());
    if (found == _players.end())
        return;
    // Keeps the player alive even if the handler has him removed from _players.
    const std::shared_ptr<Player> player = found->second;
    if (const auto handler = _handlers.find(packet.Header.Command); handler != _handlers.end()) {
        handler->second(*player, packet);
        player->Save();
    } else {
        const MessageType* const type = FindMessageType(packet.Header.Category, packet.Header.Command);
        _received.push_back(type ? type->Print(packet.Body()) : packet.ToString());
    }
}

void MessageServer::Follow(
    AnswerScript& script, Player& player, std::function<void(Player&, std::optional<ResultCode>)> answer)
{
    const AnswerScript::Step step = script.Next();
    if (step.IsCut)
        return player.Disconnect();
    // An endless delay means no answer; LastAnswer stays as it is, so later answers aren't held
    // up.
    if (!std::isfinite(step.Delay))
        return;
    // One that is late holds up those behind it.
    const double now = _thread.Time();
    // At time 10 a delay of 3 gives 13; an answer without delay at 11 then waits until 13 as well,
    // thus 2 seconds.
    player.LastAnswer = std::max(player.LastAnswer, now) + step.Delay;
    if (player.LastAnswer == now)
        answer(player, step.Refusal);
    else
        player.After(player.LastAnswer - now,
            [answer = std::move(answer), refusal = step.Refusal](Player& player) { answer(player, refusal); });
}
