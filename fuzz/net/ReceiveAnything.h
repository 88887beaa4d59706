#pragma once
#include "net/ClientPacketWorker.h"
#include "net/CommandTable.h"
#include "tests/net/MakePacket.h"

// Gives a client without a network what a server might send. The first byte says what follows: packets with their
// heads, a handshake's body, or a packet's flags and its body. Returns how many bytes of bodies reached a handler.
inline size_t ReceiveAnything(ByteView input)
{
    using namespace Kuv::Net;
    constexpr uint16_t kCommand = 200;
    constexpr uint16_t kSequence = 42551; // the first after this handshake
    enum Kind { Packets, Handshake, Body };

    if (input.size() < 2 || input.size() > SharedConst::MAX_BODY_LENGTH)
        return 0;
    const ByteView rest = input.subspan(1);
    Bytes bytes = MakePacket(0, 0, input[0] == Handshake ? rest : AsBytes("17|4711"));
    if (input[0] == Packets)
        bytes.insert(bytes.end(), rest.begin(), rest.end());
    if (input[0] == Body) {
        const Bytes packet = MakePacket(kCommand, kSequence, rest.subspan(1), rest[0]);
        bytes.insert(bytes.end(), packet.begin(), packet.end());
    }

    static const auto server = std::make_shared<TcpServer>(CmdCategory::DEFAULT, 0, 1, 1024, 65536);
    size_t received = 0;
    CommandTable& table = CommandTable::CommandTable_();
    table.AddCmdTable(CmdCategory::DEFAULT, kCommand,
        [&](const NetCommand& command) { received += Bytes(command.Body().begin(), command.Body().end()).size(); });
    ClientPacketWorker worker(1);
    worker.IsWorking = true;
    const auto session = std::make_shared<ConnectSession>(server, CmdCategory::DEFAULT, "Fuzz");
    session->RecvStream.Write(bytes);
    worker.RecvWork(session);
    while (worker.MoveFrame()) { }
    table.DelCmdTable(CmdCategory::DEFAULT, kCommand);
    return received;
}
