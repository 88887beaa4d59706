/*
 * Runs the network manager as a component of an app against servers on this machine: a session
 * server, a raw one, and this same program started again as an echo process. Packets arrive on I/O
 * threads, but their handlers run as the app's frames do, so a test has to step the app before it
 * looks at what was received. ConnectTo() and Send() cover the ordinary way. Tests about timing
 * pause the app and step single frames themselves.
 */
#include "net/NetworkManager.h"

#include <gmock/gmock.h>
#include <thread>

#include "engine/basics/Log.h"
#include "engine/core/App.h"
#include "engine/net/IoThreads.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "net/Well512Random.h"
#include "protocol/ChatMessages.h"
#include "protocol/Command.h"
#include "protocol/ServiceMessages.h"
#include "protocol/TableNotifications.h"
#include "standin/session/SessionServer.h"
#include "tests/LogLines.h"
#include "tests/net/RawServer.h"

using Kuv::Net::KuvCommonHead;
using Kuv::Net::KuvPacket;
using Kuv::Net::NetCommand;
using testing::ElementsAre;

namespace {
constexpr uint16_t kCommand = 200;

void Echo(ClientSession client, const NetCommand& received)
{
    KuvPacket answer(received.Header.Category, received.Header.Command);
    // The flags go back with the body, so each kind of packet is tried in both directions.
    answer.Header.PacketFlag = received.Header.PacketFlag;
    answer.DataStream.assign(received.Body().begin(), received.Body().end());
    client.SendPacket(answer);
}

class NetworkManagerTest : public testing::Test {
protected:
    NetworkManagerTest() { link.Init({ "Game", 65536, 65536, 10, 5 }); }
    ~NetworkManagerTest() override { IoThreads::Stop(); }

    void ConnectTo(const SessionServer& server)
    {
        link.Connect("127.0.0.1", server.Port());
        // Gives the connection time to be approved, before which nothing can be sent.
        app.Step(0.1);
    }
    void Send(uint16_t command, ByteView body = {}, int flags = 0)
    {
        KuvPacket packet(1, command);
        packet.Header.PacketFlag = KuvCommonHead::Flag(flags);
        packet.DataStream.assign(body.begin(), body.end());
        link.SendPacket(packet);
    }

    // Declared before link, whose object is created in this app.
    App app;
    NetworkManager& link = SceneObject::Create().AddComponent<NetworkManager>();
};

// A server in a process of its own, which serves one client.
TEST(EchoServer, DISABLED_Run)
{
    std::atomic<bool> isDone = false;
    const SessionServer server({ .Received = Echo, .Closed = [&](auto) { isDone = true; } });
    printf("port %d\n", server.Port());
    // Output to a pipe is buffered, so without this the other process would wait for the port.
    fflush(stdout);
    // Ends when the client has gone, or after some 30 seconds if none ever comes, so that no
    // process is left behind.
    for (int i = 0; i < 30'000 && !isDone; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

TEST_F(NetworkManagerTest, ExchangesEveryKindOfPacketWithAnotherProcess)
{
    char path[4096] = {};
    // One byte is spared because readlink writes no terminating zero; the zeroed buffer supplies
    // it.
    ASSERT_GT(readlink("/proc/self/exe", path, sizeof path - 1), 0);
    const std::string command =
        std::string(path) + " --gtest_filter=EchoServer.DISABLED_Run --gtest_also_run_disabled_tests";
    const std::unique_ptr<FILE, int (*)(FILE*)> server(popen(command.c_str(), "r"), &pclose);
    int port = 0;
    // The test framework prints lines of its own, which are passed over until one gives the port.
    for (char line[256]; port == 0 && fgets(line, sizeof line, server.get());)
        sscanf(line, "port %d", &port);
    ASSERT_NE(port, 0);

    std::vector<Bytes> received;
    link.packetHandler->RegisterDispatcher(
        kCommand, [&](const NetCommand& answer) { received.emplace_back(answer.Body().begin(), answer.Body().end()); });
    bool isApproved = false;
    link.onApproved.Add(Callback([&] { isApproved = true; }));
    const auto runUntil = [&](const auto& condition) {
        for (int i = 0; i < 10'000 && !condition(); ++i) {
            app.RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    };

    link.Connect("localhost", port);
    ASSERT_TRUE(runUntil([&] { return isApproved; }));
    std::vector<Bytes> sent;
    // Includes an empty body, a whole AES block of 16 and the greatest length that passes, 61,440.
    for (const size_t length : { 0, 1, 20, 21, 16, 3000, 61439, 61440 }) {
        for (const int flags : { 0, 1, 2, 3 }) {
            // 61,440 is a multiple of 16, so padding adds a whole block and makes 61,456, whereas
            // 61,439 is filled up to exactly 61,440. With compression as well the body shrinks
            // first, so that case stays in.
            if (length == 61440 && flags == KuvCommonHead::Encryption)
                continue; // with its padding it is too long
            Bytes body(length);
            // Twelve zeros to begin with, then values that change ever faster: it can be
            // compressed, yet a shifted or cut body doesn't match.
            for (size_t i = 0; i < length; ++i)
                body[i] = uint8_t(i * i >> 7);
            Send(kCommand, body, flags);
            sent.push_back(std::move(body));
            if (length > 3000)
                ASSERT_TRUE(runUntil([&] { return received.size() == sent.size(); })); // more would fill the ring
        }
    }
    EXPECT_TRUE(runUntil([&] { return received.size() == sent.size(); }));
    EXPECT_TRUE(received == sent);
    // The other process ends once its client is gone, and pclose waits for that when the test is
    // left.
    link.Disconnect(HoldemDisconnectReason::Unused);
}

TEST_F(NetworkManagerTest, LogsWhatHappensToTheConnection)
{
    SessionServer server({ .Received = Echo });
    LogLines log;
    LogWriter::CanLogDebug(true);
    link.packetHandler->RegisterDispatcher(kCommand, [](const NetCommand&) {});
    // The second registration for a command is refused and logged, which gives the first expected
    // line.
    link.packetHandler->RegisterDispatcher(kCommand, [](const NetCommand&) {});
    Send(kCommand);
    ConnectTo(server);
    Send(kCommand, Bytes(3));
    // Nothing is registered for the echoed answer, hence the line about the missing command. The
    // sending itself leaves no line.
    Send(uint16_t(Command::ECHO));
    app.Step(0.1);
    link.Connect("127.0.0.1", server.Port());
    link.Disconnect(HoldemDisconnectReason::Reconnect);
    Send(kCommand);
    app.Step(0.1);
    LogWriter::CanLogDebug(false);

    const std::string port = std::to_string(server.Port());
    auto lines = log.Take();
    // Three lines come before it: the refused registration, the failed sending and the connect.
    // The session is what follows "=", and its id what follows the last colon, so "Game:1:5" gives
    // "5".
    const std::string& connected = lines.at(3); // names the session
    const std::string session = connected.substr(connected.find('=') + 1);
    const std::string id = session.substr(session.rfind(':') + 1);
    EXPECT_THAT(lines,
        ElementsAre("[Error] [Network] packet dispatcher has already registered: 200",
            "[Warning] [Network] Fail packet sending [SendPacketFail(Game, 0, 200, 1, 0]",
            "[Info] [Network] connect to server. [ConnectServer(Game, 127.0.0.1, " + port + ")]",
            "[Debug] [Network] Connect session=" + session, "[Debug] [Network] Approve session=" + session,
            "[Info] [Network] Packet sent. [SendPacket(Game, " + id + ", 200, 1, 3]",
            "[Warning] [Network] Not Exist Cmd In Table [[session(" + session + ") error(NotExistCmdInTable)]]",
            "[Warning] [Network] Already connected to server. session=(" + session + ")",
            "[Warning] [Network] Fail packet sending [SendPacketFail(Game, " + id + ", 200, 1, 0]",
            "[Debug] [Network] Disconnect session=" + session));
}

TEST_F(NetworkManagerTest, OnlyTheCurrentSessionDecidesWhatMayBeSent)
{
    RawServer silent;
    int received = 0;
    SessionServer server({ .Received = [&](auto, const auto&) { ++received; } });
    link.Connect("127.0.0.1", silent.Port);
    silent.Accept();
    app.Step(0.1);
    link.Disconnect(HoldemDisconnectReason::Reconnect);
    link.Connect("127.0.0.1", silent.Port);
    link.Disconnect(HoldemDisconnectReason::Reconnect); // mostly while it still connects
    ConnectTo(server);
    // The handshake and the end of a session that was already given up: neither may approve or
    // close the current one.
    silent.Write(MakePacket(0, 0, AsBytes("1|2")));
    silent.Close();
    app.Step(0.1);
    Send(kCommand);
    app.Step(0.1);
    EXPECT_EQ(received, 1);
}

TEST_F(NetworkManagerTest, IsIdleAfterAFailedConnect)
{
    link.Connect("127.0.0.1", 1);
    // True at first, because the refusal arrives only later.
    EXPECT_TRUE(link.IsValidSession());
    EXPECT_TRUE(app.StepUntil([&] { return link.IsIdle(); }));
}

TEST_F(NetworkManagerTest, AFailingHandlerCostsOneMessage)
{
    // Static because the handlers are plain function pointers, made with the unary plus, and can't
    // capture. It is reset as it outlives a single run of the test.
    static int chats;
    chats = 0;
    // Sends a message whose handler throws, one whose body can't be read and a proper one. The
    // last two share a command, so a count of 1 means that only the proper one got through.
    SessionServer server({ .Connected = [](ClientSession client) {
        client.Send(Response::Echo {});
        KuvPacket broken { uint8_t(Category::NOTIFY), uint16_t(Command::CHAT_MESSAGE) };
        broken.DataStream = { 0xFF };
        client.SendPacket(broken);
        client.Send(Notify::ChatMessage {}, KuvCommonHead::Encryption);
    } });
    link.packetHandler->RegisterDispatcher(+[](const Response::Echo&) { throw std::runtime_error("a test's"); });
    link.packetHandler->RegisterDispatcher(+[](const Notify::ChatMessage&) { ++chats; });
    EngineLog::SetConsole(false);
    ConnectTo(server);
    EngineLog::SetConsole(true);
    EXPECT_EQ(chats, 1);
    EXPECT_TRUE(link.IsConnected());
}

TEST_F(NetworkManagerTest, AfterAPauseOneCommandRunsAFrame)
{
    int received = 0;
    std::optional<ClientSession> client;
    SessionServer server({ .Connected = [&](ClientSession connected) { client = connected; } });
    link.packetHandler->RegisterDispatcher(kCommand, [&](const NetCommand&) { ++received; });
    ConnectTo(server);
    // Waits until the I/O threads are done, so that all ten are there before the next frame.
    const auto send = [&] {
        for (int i = 0; i < 10; ++i) {
            KuvPacket packet(1, kCommand);
            client->SendPacket(packet);
        }
        while (IoThreads::IsBusy())
            std::this_thread::yield();
    };

    app.SetPaused(true);
    send();
    app.SetPaused(false);
    std::vector<int> counts;
    for (int i = 0; i < 4; ++i) {
        app.StepFrame();
        counts.push_back(received);
    }
    // The first frame after the pause runs none of the ten, and each later one runs a single
    // command.
    EXPECT_THAT(counts, ElementsAre(0, 1, 2, 3));
    // Long enough for the rest to run and for the usual pace to return, at which one frame takes
    // all ten.
    app.Step(5);
    received = 0;
    send();
    app.StepFrame();
    EXPECT_EQ(received, 10);

    // A new session doesn't wait for the old one's.
    app.SetPaused(true);
    send();
    app.SetPaused(false);
    received = 0;
    link.Disconnect(HoldemDisconnectReason::Reconnect);
    ConnectTo(server);
    EXPECT_EQ(received, 10);
}

TEST_F(NetworkManagerTest, ATurnRunsOnWhileItsMessageWaits)
{
    static int32_t remaining;
    std::optional<ClientSession> client;
    SessionServer server({ .Connected = [&](ClientSession connected) { client = connected; } });
    link.packetHandler->RegisterDispatcher(
        +[](const Notify::GameStartBettingPlayer& turn) { remaining = turn.CurrentBettingRemainingMillisec; });
    ConnectTo(server);
    app.SetPaused(true);
    client->Send(Notify::GameStartBettingPlayer { .CurrentBettingRemainingMillisec = 10'000 });
    while (IoThreads::IsBusy())
        std::this_thread::yield();
    // A single frame of four seconds while paused: the message has arrived but isn't handled, and
    // its time runs on.
    app.StepFrame(4);
    app.SetPaused(false);
    app.Step(0.1);
    // 10,000 less the 4,000 that passed. The tolerance covers the tenth of a second stepped
    // afterwards.
    EXPECT_NEAR(remaining, 6000, 100);
}

TEST_F(NetworkManagerTest, AFloodOfCommandsNeitherStopsTheFramesNorFillsTheMemory)
{
    constexpr int kCount = 20'000;
    int received = 0, most = 0;
    link.packetHandler->RegisterDispatcher(kCommand, [&](const NetCommand&) { ++received; });
    RawServer server;
    link.Connect("127.0.0.1", server.Port);
    server.Accept();
    // Written from a thread of its own, because a write may block until the client reads, and the
    // client needs the frames run below.
    std::thread flood([&server] {
        server.Write(MakePacket(0, 0, AsBytes("17|4711")));
        Kuv::Common::Well512Random sequence(4711);
        for (int i = 0; i < kCount; ++i)
            server.Write(MakePacket(kCommand, uint16_t(sequence.Next(1, 65535)), Bytes(1000)));
    });
    for (int i = 0; i < 10'000 && received < kCount; ++i) {
        const int before = received;
        app.StepFrame();
        most = std::max(most, received - before);
        // The slow start lets commands pile up, so that the limit for one frame is really put to
        // use.
        std::this_thread::sleep_for(std::chrono::milliseconds(i < 20 ? 10 : 1)); // at first slower than the server
    }
    flood.join();
    EXPECT_EQ(received, kCount);
    EXPECT_LT(most, 1200); // a thousand, and what one receive brings
}
} // namespace
