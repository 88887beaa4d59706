#pragma once
#include <unordered_map>

#include "net/HoldemRecvPacket.h"
#include "standin/game/AnswerScript.h"
#include "standin/game/account/Player.h"
#include "standin/session/SessionServer.h"

// The login server or the game server: gives what its clients send to one handler each. To be used on the servers'
// thread.
class MessageServer {
public:
    MessageServer(ServerThread& thread, AccountBook& accounts, Kuv::Net::CmdCategory category, uint16_t port);

    // A handler either returns its answer, which then follows the script, or sends what it likes.
    template <class T, class F> void On(F handler);

    // A closed server refuses every connection, and has cut all that were there.
    void Open();
    void Close();
    uint16_t Port() const { return _port; }

    std::vector<std::shared_ptr<Player>> Players() const;
    // Every message received since the last call: "Request::ServerInfo {Version: …}".
    std::vector<std::string> TakeReceived() { return std::exchange(_received, {}); }

    AnswerScript Handshakes, Answers;
    std::function<void(Player& player)> Gone; // who was logged in

private:
    using Handler = std::function<void(Player& player, const Kuv::Net::NetCommand& packet)>;
    template <class T> static T Refusal(const Player& player, ResultCode result);

    void ShakeHands(const ClientSession& client);
    void Forget(uint32_t session);
    void Receive(const ClientSession& client, const Kuv::Net::NetCommand& packet);
    void Follow(AnswerScript& script, Player& player, std::function<void(Player&, std::optional<ResultCode>)> answer);

    ServerThread& _thread;
    AccountBook& _accounts;
    const Kuv::Net::CmdCategory _category;
    uint16_t _port;
    std::unique_ptr<SessionServer> _sessions;
    std::unordered_map<uint32_t, std::shared_ptr<Player>> _players; // by their sessions' ids
    std::unordered_map<uint16_t, Handler> _handlers; // by command
    std::vector<std::string> _received;
};

template <class T, class F> void MessageServer::On(F handler)
{
    using Answer = std::invoke_result_t<F&, Player&, const T&>;
    _handlers[uint16_t(T::Wire.Number)] = [this, handler](Player& player, const Kuv::Net::NetCommand& packet) mutable {
        const T request = HoldemRecvPacket<T>::Parse(packet);
        _received.push_back(PrintMessage(request));
        if constexpr (requires { request.AccessKey; })
            player.ShowKey(request.AccessKey);
        if constexpr (std::is_void_v<Answer>)
            handler(player, request);
        else
            Follow(Answers, player, [handler, request](Player& player, std::optional<ResultCode> refusal) mutable {
                player.Send(refusal ? Refusal<Answer>(player, *refusal) : handler(player, request));
            });
    };
}

template <class T> T MessageServer::Refusal(const Player& player, ResultCode result)
{
    T answer;
    if constexpr (requires { answer.ResultCode; })
        answer.ResultCode = int16_t(result);
    else
        answer.Result = int16_t(result);
    if constexpr (requires { answer.UserType; })
        answer.UserType = uint16_t(player.Kind());
    return answer;
}
