/*
 * Checks how a CommandClient takes up a lost link again, against a real TcpServer on the loopback
 * address. The fixture's listeners count connections, losses and failures in atomics; the tests
 * wait for a count with Comes, or for the counts to stand still with IsQuiet. LoseConnection cuts
 * the link from the server's side.
 */
#include <gtest/gtest.h>
#include <thread>

#include "engine/net/IoThreads.h"
#include "net/CommandClient.h"

using namespace Kuv::Net;

namespace {
// The interval is in milliseconds. The count limits the failures in a row, and 0 sets no limit.
constexpr int kInterval = 20, kCount = 2;

// A client whose link is taken up again, and its server.
class ReconnectTest : public testing::Test {
protected:
    ReconnectTest()
    {
        _server->OnAccept.Add([this](int, const auto&) { ++_accepted; });
        _server->Start();
        // The server is made with port 0, so its real port has to be asked for after Start.
        _port = _server->Acceptors().front()->ListenPort();
        _client->OnConnect.Add([this](int, const auto&) { ++_connected; });
        _client->OnDisconnect.Add(
            [this](int reason, const auto&) { ++(Error(reason) == Error::ConnectFail ? _failed : _lost); });
    }
    // The listeners write to this object, so client, server and threads must end here, before the
    // members are destroyed.
    ~ReconnectTest() override
    {
        if (_client)
            _client->Stop();
        _server->Stop();
        IoThreads::Stop();
    }

    void Connect(int count, int interval = kInterval)
    {
        ASSERT_TRUE(_client->Connect("Game", CmdCategory::DEFAULT, "127.0.0.1", _port, true, interval, count));
    }
    static bool Comes(const std::atomic<int>& number, int least)
    {
        // Gives up after 10,000 waits of a millisecond, which is at least ten seconds.
        for (int i = 0; i < 10'000 && number < least; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return number >= least;
    }
    // True when nothing is tried for longer than the interval, after what was under way.
    bool IsQuiet()
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(kInterval));
        const int before = _failed + _accepted;
        std::this_thread::sleep_for(std::chrono::milliseconds(5 * kInterval));
        return _failed + _accepted == before;
    }
    void LoseConnection()
    {
        for (const auto& session : _server->ActiveSessionList.Sessions())
            session->Disconnect();
    }

    std::atomic<int> _accepted = 0, _connected = 0, _lost = 0, _failed = 0;
    std::shared_ptr<TcpServer> _server = std::make_shared<TcpServer>(CmdCategory::DEFAULT, 0, 1, 1024, 1024);
    std::shared_ptr<TcpServer> _client = std::make_shared<CommandClient>(1024, 1024, 10);
    int _port = 0;
};

TEST_F(ReconnectTest, TriesSoManyTimesInARow)
{
    Connect(kCount);
    for (int time = 1; time <= 2 * kCount; ++time) { // each success begins the count anew
        // The server needs its session, too: LoseConnection goes through the server's list and
        // would find nothing to close.
        ASSERT_TRUE(Comes(_connected, time) && Comes(_accepted, time));
        LoseConnection();
    }
    ASSERT_TRUE(Comes(_connected, 2 * kCount + 1) && Comes(_accepted, 2 * kCount + 1));
    EXPECT_EQ(_client->ActiveSessionList.Sessions().size(), 1);
    EXPECT_EQ(_failed, 0);

    _server->Stop();
    ASSERT_TRUE(Comes(_failed, kCount));
    EXPECT_TRUE(IsQuiet());
    EXPECT_EQ(_failed, kCount);
    // Four losses come from the loop and one from stopping the server: 2 * 2 + 1 = 5.
    EXPECT_EQ(_lost, 2 * kCount + 1);
    EXPECT_TRUE(_client->ActiveSessionList.Sessions().empty());
}

TEST_F(ReconnectTest, AListenerThatThrowsHoldsNothingUp)
{
    _client->OnDisconnect.Add([](int, const auto&) { throw std::runtime_error("not now"); });
    Connect(kCount);
    ASSERT_TRUE(Comes(_connected, 1) && Comes(_accepted, 1));
    LoseConnection();
    EXPECT_TRUE(Comes(_connected, 2));
    _server->Stop();
    EXPECT_TRUE(Comes(_failed, kCount));
}

TEST_F(ReconnectTest, NothingIsTriedAfterTheEnd)
{
    _server->Stop();
    Connect(0);
    // Four failures are twice what kCount would have allowed.
    ASSERT_TRUE(Comes(_failed, 2 * kCount));
    _client->Stop();
    EXPECT_TRUE(IsQuiet());

    _client = std::make_shared<CommandClient>(1024, 1024, 10);
    // A new client has none of the fixture's listeners and needs its own to be counted.
    _client->OnDisconnect.Add([this](int, const auto&) { ++_failed; });
    const int before = _failed;
    Connect(0);
    ASSERT_TRUE(Comes(_failed, before + 2));
    // Letting go of the client without Stop must end its attempts as well.
    _client = nullptr;
    EXPECT_TRUE(IsQuiet());

    _client = std::make_shared<CommandClient>(1024, 1024, 10);
    Connect(0, 3'600'000);
    EXPECT_TRUE(IsQuiet()); // and the fixture's end doesn't wait for it
}
} // namespace
