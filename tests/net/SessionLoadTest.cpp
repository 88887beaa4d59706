/*
 * Opens 250 rounds of four connections to a SessionServer, cuts them off at various moments and
 * checks that neither a session nor a key is left behind. The server echoes what it receives and
 * hangs up after an empty body. The client sends 100 bytes once approved and an empty packet
 * later, while the test thread calls MoveFrame.
 */
#include <gtest/gtest.h>
#include <thread>

#include "engine/net/IoThreads.h"
#include "net/CommandClient.h"
#include "net/CommandTable.h"
#include "net/KeyGenerator.h"
#include "net/KuvPacket.h"
#include "standin/session/SessionServer.h"

using namespace Kuv::Net;

namespace {
constexpr uint16_t kCommand = 200;

// Both sides talk and close whenever they like. Meant for the thread sanitizer, too.
TEST(SessionLoadTest, AThousandConnectsLeaveNothing)
{
    std::atomic<int> echoes = 0;
    CommandTable::CommandTable_().AddCmdTable(CmdCategory::DEFAULT, kCommand, [&](const auto&) { ++echoes; });
    // Weak pointers, so that this list doesn't itself keep the sessions alive.
    std::vector<std::weak_ptr<AcceptSession>> sessions;
    {
        SessionServer server({ .Received = [](ClientSession client, const NetCommand& received) {
            KuvPacket answer(received.Header.Category, received.Header.Command);
            answer.Header.PacketFlag = KuvCommonHead::CompEncry;
            answer.DataStream.assign(received.Body().begin(), received.Body().end());
            client.SendPacket(answer);
            if (received.Body().empty())
                client.Disconnect();
        } });
        const auto client = std::make_shared<CommandClient>(8192, 8192, 10);
        // Captures a plain reference, as a shared pointer inside the client's own listener would
        // keep the client alive for good.
        client->OnApprove.Add([&client = *client](int, const auto& session) {
            KuvPacket packet(1, kCommand);
            packet.DataStream.resize(100);
            client.Send(packet, session->SID);
        });
        client->Start();
        for (int round = 0; round < 250; ++round) {
            std::vector<std::shared_ptr<ConnectSession>> open;
            for (int i = 0; i < 4; ++i) { // fewer than the server's backlog, which would cost a second
                open.push_back(client->Connect("Game", "127.0.0.1", server.Port()));
                ASSERT_TRUE(open.back());
                sessions.push_back(open.back());
                // One connection is abandoned when round % 16 is below 4: round 18 gives 2, the
                // third one; round 20 gives 4, so none.
                if (i == round % 16)
                    open.back()->Abandon();
            }
            for (const auto& session : open) {
                KuvPacket packet(1, kCommand);
                while (session->State() == NetState::Connecting)
                    std::this_thread::yield();
                client->Send(packet, session->SID);
                client->MoveFrame();
                // Even rounds are cut by the client; in odd rounds the server's answer to the
                // empty body ends the connection.
                if (round % 2 == 0)
                    client->HardDisconnect(*session, "Test", "Round");
                while (session->State() == NetState::Connected) // until the server has had enough
                    std::this_thread::yield();
            }
        }
        // The network work must be over before the frames are drained, or more could arrive after
        // the last one.
        while (IoThreads::IsBusy())
            std::this_thread::yield();
        while (client->MoveFrame()) { }
        EXPECT_GT(echoes, 100);
        client->Stop();
        EXPECT_TRUE(client->ActiveSessionList.Sessions().empty());
        while (server.ClientCount() > 0)
            std::this_thread::yield();
    }
    IoThreads::Stop();
    CommandTable::CommandTable_().DelCmdTable(CmdCategory::DEFAULT, kCommand);

    for (const auto& session : sessions)
        EXPECT_TRUE(session.expired());
    // 32765 is the whole supply, so a single key still held by a session would make this throw.
    std::vector<int16_t> keys(32765);
    EXPECT_NO_THROW(std::generate(keys.begin(), keys.end(), &Kuv::Common::KeyGenerator::AllocUniqueKey));
    std::for_each(keys.begin(), keys.end(), &Kuv::Common::KeyGenerator::FreeUniqueKey);
}
} // namespace
