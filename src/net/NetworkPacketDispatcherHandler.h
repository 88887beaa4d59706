#pragma once
#include <map>

#include "engine/core/Clock.h"
#include "engine/core/Component.h"
#include "net/HoldemRecvPacket.h"
#include "protocol/ResultCode.h"

// Gives each received command of a link to its handler, on the main thread. A number has one handler in the whole
// client, the first that was registered.
//
//   dispatcher.RegisterDispatcher(&OnJoinGame);                     void OnJoinGame(const Response::JoinGame& message)
//   dispatcher.RegisterDispatcher(this, &GameLogin::OnServerInfo);  skipped once the target is destroyed
class NetworkPacketDispatcherHandler : public Component {
public:
    template <class T> void RegisterDispatcher(void (*handler)(const T& message)) { Register<T>(handler); }
    template <class C, class T> void RegisterDispatcher(C* target, void (C::*method)(const T& message))
    {
        Register<T>(Delegate<T>(target, method));
    }
    void RegisterDispatcher(uint32_t command, Kuv::Net::NetCommand::Handler packetDispatcher);
    void UnregisterDispatch(uint32_t command);
    void UnregisterDispatch(Command command) { UnregisterDispatch(uint32_t(command)); }

    Event<Command, ResultCode> onAnswer; // the request's number; after the handler of a message with a result

private:
    void OnCreated() override;
    void OnDestroyed() override;

    template <class T> void Register(Delegate<T> handler)
    {
        RegisterDispatcher(
            uint32_t(T::Wire.Number), [this, handler = std::move(handler)](const Kuv::Net::NetCommand& command) {
                T message = HoldemRecvPacket<T>::Parse(command);
                // It may have waited while the game was in the background.
                if constexpr (requires { message.CurrentBettingRemainingMillisec; })
                    message.CurrentBettingRemainingMillisec -= int32_t((Clock::RealTime() - command.ReceivedAt) * 1000);
                handler(message);
                RaiseAnswer(message);
            });
    }
    template <class T> void RaiseAnswer(const T& message)
    {
        if constexpr (requires { message.Result; })
            onAnswer(T::Wire.Number, ResultCode(message.Result));
        else if constexpr (requires { T::RequestNumber; })
            onAnswer(T::RequestNumber, ResultCode(message.ResultCode));
    }
    void Dispatch(const Kuv::Net::NetCommand& command);

    // Shared, for a handler may unregister itself.
    std::map<uint32_t, std::shared_ptr<const Kuv::Net::NetCommand::Handler>> _dispatcherTable;
};
