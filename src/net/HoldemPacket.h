#pragma once
#include "net/KuvPacket.h"
#include "protocol/Message.h"

// A message on its way out:
//
//   HoldemPacket<Request::JoinGame> packet;
//   packet.Context.SeatNumber = -1;
//   packet.FinalizeMark();
//   GameClient::Instance()->SendPacket(packet);
template <class T> class HoldemPacket : public Kuv::Net::KuvPacket {
public:
    explicit HoldemPacket(T context = {})
        : KuvPacket(uint8_t(T::Wire.Kind), uint16_t(T::Wire.Number))
        , Context(std::move(context))
    {
    }

    // Encodes the message, which Compress asks to pack if that is worth it.
    void FinalizeMark(Kuv::Net::KuvCommonHead::Flag flag = Kuv::Net::KuvCommonHead::None)
    {
        Header.PacketFlag = flag;
        DataStream.clear();
        WriteMessage(Context, DataStream);
        SetBodyLength();
    }

    T Context;
};
