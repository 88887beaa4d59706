#pragma once
#include "net/NetCommand.h"
#include "protocol/Message.h"

// Logs a command that is not of the kind that its handler takes.
void CheckWire(const Kuv::Net::KuvCommonHead& head, Binding expected);

template <class T> class HoldemRecvPacket {
public:
    // Throws a MessageError when the body is none of the message's.
    static T Parse(const Kuv::Net::NetCommand& command)
    {
        CheckWire(command.Header, T::Wire);
        return ReadMessage<T>(command.Body());
    }
};
