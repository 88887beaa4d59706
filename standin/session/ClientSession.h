#pragma once
#include "net/AcceptSession.h"
#include "net/HoldemPacket.h"

// One connected client as its server sees it. Copies mean the same client. Any thread.
class ClientSession {
public:
    explicit ClientSession(std::shared_ptr<Kuv::Net::AcceptSession> session)
        : _session(std::move(session))
    {
    }

    uint32_t Id() const { return _session->SID; }
    bool operator==(const ClientSession&) const = default;

    // False when it is gone.
    template <class T> bool Send(T message, Kuv::Net::KuvCommonHead::Flag flag = Kuv::Net::KuvCommonHead::None) const
    {
        HoldemPacket<T> packet(std::move(message));
        packet.FinalizeMark(flag);
        return SendPacket(packet);
    }
    bool SendPacket(Kuv::Net::KuvPacket& packet) const { return _session->Send(packet.Header, packet.DataStream); }
    void Disconnect() const { _session->Disconnect(); }

    // The first packet, whose two numbers secure all others.
    void ShakeHands(uint16_t a, uint16_t b) const;

private:
    std::shared_ptr<Kuv::Net::AcceptSession> _session;
};
