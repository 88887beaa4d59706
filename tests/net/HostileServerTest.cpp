/*
 * Lets a real client talk to a raw server on the same machine that writes whatever bytes a test
 * likes, and checks what is delivered, what is logged and whether the session closes. Connect()
 * opens a session and normally sends the handshake, whose second number seeds the packet sequence
 * on both sides. IsClosedAfter() then writes bytes, waits for the I/O threads and runs the
 * client's frames before it judges. Since _sequence advances with each number drawn, packets have
 * to be sent in the order in which they were built.
 */
#include <gmock/gmock.h>
#include <thread>

#include "engine/codec/ZipWriter.h"
#include "engine/net/IoThreads.h"
#include "net/CommandClient.h"
#include "net/CommandTable.h"
#include "tests/net/NetLines.h"
#include "tests/net/RawServer.h"

using namespace Kuv::Net;
using Kuv::Common::Well512Random;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
constexpr uint16_t kKnown = 200; // the command that has a handler
constexpr uint16_t kB = 4711; // the second number of the handshakes here

// A client whose server says what it likes. Whatever that is, the worst is a closed session.
class HostileServerTest : public testing::Test {
protected:
    HostileServerTest()
    {
        // The table is shared by the whole process and the handler captures this, so the
        // destructor has to take it out again.
        CommandTable::CommandTable_().AddCmdTable(CmdCategory::DEFAULT, kKnown,
            [this](const NetCommand& command) { _received.emplace_back(AsText(command.Body())); });
        _client->OnDisconnect.Add([this](int, const auto&) { _isClosed = true; });
        _client->OnApprove.Add([this](int, const auto&) { ++_approvals; });
        _client->Start();
    }
    ~HostileServerTest() override
    {
        CommandTable::CommandTable_().DelCmdTable(CmdCategory::DEFAULT, kKnown);
        _client->Stop();
        _client = nullptr;
        IoThreads::Stop();
    }

    // Returns void because ASSERT_TRUE needs it. Callers wrap it in ASSERT_NO_FATAL_FAILURE, or
    // they would go on without a session.
    void Connect(bool shakeHands = true)
    {
        _isClosed = false;
        // Every session counts from the start again, so the seed has to be renewed and has to
        // equal the 4711 in the handshake.
        _sequence.Init(kB);
        _session = _client->Connect("Game", "127.0.0.1", _server.Port);
        ASSERT_TRUE(_session);
        _server.Accept();
        if (shakeHands)
            _server.Write(MakePacket(0, 0, AsBytes("17|4711")));
    }
    // Never 0, which is why a test can use 0 as a number that is certainly wrong.
    uint16_t Next() { return uint16_t(_sequence.Next(1, 65535)); }
    Bytes Known(ByteView body, int flags = 0) { return MakePacket(kKnown, Next(), body, uint8_t(flags)); }

    // What has arrived is taken; true when the client has closed.
    bool IsClosedAfter(ByteView bytes)
    {
        _server.Write(bytes);
        // Frames run too early would find nothing, so the bytes must have passed the I/O threads
        // first. Then frames are run until none has anything left to do.
        while (IoThreads::IsBusy())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        while (_client->MoveFrame()) { }
        // Closed means all three: the event was raised, the session is idle and the client no
        // longer lists it.
        return _isClosed && _session->State() == NetState::Idle && _client->ActiveSessionList.Sessions().empty();
    }

    RawServer _server;
    std::shared_ptr<CommandClient> _client = std::make_shared<CommandClient>(65536, 65536, 10);
    std::shared_ptr<ConnectSession> _session;
    Well512Random _sequence { 0 };
    std::vector<std::string> _received;
    // Atomic, because events can be raised on another thread: a refused connect is reported
    // without any frame being run.
    std::atomic<bool> _isClosed = false;
    std::atomic<int> _approvals = 0;
};

// An archive whose directory states another size than its content has.
Bytes LyingArchive(size_t size, uint32_t stated)
{
    ZipWriter writer;
    writer.Add("", Bytes(size));
    Bytes archive = writer.Finish();
    // A zip ends with a 22-byte end record, and before it stands the 46-byte directory entry, with
    // no name here to lengthen it. The uncompressed size is at offset 24 of that entry, lowest
    // byte first, so 16 is written as 16, 0, 0, 0.
    for (int i = 0; i < 4; ++i)
        archive[archive.size() - 22 - 46 + 24 + i] = uint8_t(stated >> 8 * i);
    return archive;
}

TEST_F(HostileServerTest, BadPacketsCloseTheSession)
{
    const Bytes block(16);
    // Functions rather than finished packets, because each must draw its sequence number after
    // Connect() has reset the sequence and "fine" has used the first one.
    const struct {
        const char* Line;
        std::function<Bytes()> Packet;
    } cases[] = {
        { "Error(Invalid Packet Sequence)", [&] { return MakePacket(kKnown, uint16_t(Next() + 1), {}); } },
        { "Error(Invalid body length)",
            [&] {
                Bytes packet = Known({});
                // The length is stored lowest byte first: 0x01, 0xF0 is 0xF001, one more than the
                // 61,440 that still pass.
                packet[6] = 0x01, packet[7] = 0xF0; // 61,441
                return packet;
            } },
        { "a wrong padding", [&] { return Known(block, KuvCommonHead::Encryption); } },
        { "a wrong length", [&] { return Known({}, KuvCommonHead::Encryption); } },
        { "Invalid ", [&] { return Known(LyingArchive(2'000'000, 2'000'000), KuvCommonHead::Compress); } },
        { "Invalid ", [&] { return Known(LyingArchive(2'000'000, 16), KuvCommonHead::Compress); } },
        { "Error(Invalid body length)", [&] { return MakePacket(0, 0, Bytes(1025)); } },
    };
    for (const auto& [line, packet] : cases) {
        ASSERT_NO_FATAL_FAILURE(Connect());
        EXPECT_FALSE(IsClosedAfter(Known(AsBytes("fine"))));
        // Created after "fine" has arrived, so that it collects only what the bad packet causes,
        // which must be a single line.
        NetLines lines;
        EXPECT_TRUE(IsClosedAfter(packet())) << line;
        const std::string session = "▣Session(" + _session->ToString() + ")";
        EXPECT_THAT(lines.Take(), ElementsAre(testing::AllOf(HasSubstr(line), HasSubstr(session))));
    }
    EXPECT_EQ(_received, std::vector<std::string>(std::size(cases), "fine"));
}

TEST_F(HostileServerTest, PacketsMayBeCutAnywhereOrGlued)
{
    ASSERT_NO_FATAL_FAILURE(Connect());
    Bytes packets;
    std::vector<std::string> expected;
    for (int i = 0; i < 40; ++i) {
        // Lengths run from 0 to 39 and each body repeats a character of its own, such as "333" for
        // the fourth, so bytes that slip into a neighbour show up.
        expected.push_back(std::string(size_t(i), char('0' + i)));
        const Bytes packet = Known(AsBytes(expected.back()));
        packets.insert(packets.end(), packet.begin(), packet.end());
    }
    for (const uint8_t& byte : packets)
        ASSERT_FALSE(IsClosedAfter({ &byte, 1 }));
    EXPECT_EQ(std::exchange(_received, {}), expected);

    packets.clear();
    for (const std::string& body : expected) {
        // Built anew, since the sequence numbers of the first round are used up.
        const Bytes packet = Known(AsBytes(body));
        packets.insert(packets.end(), packet.begin(), packet.end());
    }
    EXPECT_FALSE(IsClosedAfter(packets));
    EXPECT_EQ(_received, expected);
}

TEST_F(HostileServerTest, TheLogNamesWhatWasWrong)
{
    ASSERT_NO_FATAL_FAILURE(Connect());
    // Writes nothing, but lets the handshake be dealt with before lines are collected.
    EXPECT_FALSE(IsClosedAfter({}));
    NetLines lines;
    EXPECT_FALSE(IsClosedAfter(MakePacket(37, Next(), Bytes(12))));
    EXPECT_TRUE(IsClosedAfter(MakePacket(kKnown, 0, {})));
    const std::string id = std::to_string(_session->SID), session = _session->ToString();
    EXPECT_EQ(session, "Game:" + std::to_string(_session->CSID) + ":" + id);
    EXPECT_THAT(lines.Take(),
        ElementsAre("ERROR ◈NetCommand(Header(CmdNo(37),Flag(None),BodyLen(12)),Unique(" + id
                + ")) ●Error(Invalid Packet command) ▣Session(" + session + ") ",
            "ERROR ◈NetCommand(Header(CmdNo(200),Flag(None),BodyLen(0)),Unique(" + id
                + ")) ●Error(Invalid Packet Sequence) ▣Session(" + session + ") "));
}

TEST_F(HostileServerTest, ADamagedArchiveCostsOneMessage)
{
    ASSERT_NO_FATAL_FAILURE(Connect());
    // Only the message is lost. Its sequence number counts all the same, so the next packet is
    // accepted.
    EXPECT_FALSE(IsClosedAfter(Known(AsBytes("no archive at all, but so many bytes"), KuvCommonHead::Compress)));
    EXPECT_FALSE(IsClosedAfter(Known(AsBytes("next"))));
    EXPECT_THAT(_received, ElementsAre("next"));
}

TEST_F(HostileServerTest, OnlyTwoNumbersMakeAHandshake)
{
    // Too few numbers, too many, no number, one above the 16-bit range, and empty ones.
    for (const char* text : { "17", "17|4711|1", "17|x", "17|65536", "|", "" }) {
        ASSERT_NO_FATAL_FAILURE(Connect(false));
        NetLines lines;
        EXPECT_FALSE(IsClosedAfter(MakePacket(0, 0, AsBytes(text))));
        EXPECT_THAT(lines.Take(),
            ElementsAre("ERROR ◈PacketHeader ●Fail(Packet Sequence Init Fail) ▣Session(" + _session->ToString()
                + ") ※seq(" + text + ")"));
        EXPECT_EQ(_approvals, 0);
        _session->Disconnect();
    }
    ASSERT_NO_FATAL_FAILURE(Connect(false));
    // The length is given because the text ends in two zero bytes, where a plain literal would
    // stop. Blanks, line ends and those zeros around the numbers are put up with.
    EXPECT_FALSE(IsClosedAfter(MakePacket(0, 0, AsBytes(std::string_view("\r\n 17 | 4711 \n\0\0", 16)))));
    EXPECT_EQ(_approvals, 1);
    EXPECT_FALSE(IsClosedAfter(Known(AsBytes("fine"))));
    EXPECT_THAT(_received, ElementsAre("fine"));
}

TEST_F(HostileServerTest, AnEncryptedBodyBeforeTheHandshakeClosesTheSession)
{
    ASSERT_NO_FATAL_FAILURE(Connect(false));
    // Without a handshake the client still counts from 0. With this seed the packet passes the
    // sequence check and fails only at its body.
    _sequence.Init(0);
    NetLines lines;
    EXPECT_TRUE(IsClosedAfter(Known(Bytes(16), KuvCommonHead::Encryption)));
    EXPECT_THAT(lines.Take(), ElementsAre(HasSubstr("●Invalid ")));
}

// Nobody handles the first one, but the second is chained to it.
TEST_F(HostileServerTest, UnwantedBodiesAreDecryptedToo)
{
    // The numbers of the handshake, 17 and 4711, filled up with zeros to the 16 bytes of an AES
    // block.
    AesCbcChain encryptor(AesCbcChain::Direction::Encrypt, AsBytes("0000000000000017"), AsBytes("0000000000004711"));
    ASSERT_NO_FATAL_FAILURE(Connect());
    EXPECT_FALSE(IsClosedAfter(MakePacket(37, Next(), encryptor.Run(AsBytes("unwanted")), KuvCommonHead::Encryption)));
    // In CBC a block is decrypted with the ciphertext before it, so this one comes out right only
    // if the unwanted body went through the client's chain as well.
    EXPECT_FALSE(IsClosedAfter(Known(encryptor.Run(AsBytes("wanted")), KuvCommonHead::Encryption)));
    EXPECT_THAT(_received, ElementsAre("wanted"));
}

TEST_F(HostileServerTest, AConnectionMayEndAnywhere)
{
    const Bytes handshake = MakePacket(0, 0, AsBytes("17|4711"));
    // From no byte at all up to the complete handshake, both included.
    for (size_t length = 0; length <= handshake.size(); ++length) {
        ASSERT_NO_FATAL_FAILURE(Connect(false));
        NetLines lines;
        _server.Write({ handshake.data(), length });
        _server.Close();
        EXPECT_TRUE(IsClosedAfter({}));
        EXPECT_THAT(lines.Take(), testing::IsEmpty()); // an ordinary end
    }
}

TEST_F(HostileServerTest, ARefusedConnectIsReportedOnce)
{
    NetLines lines(LogLevel::DEBUG);
    std::atomic<int> failures = 0;
    _client->OnDisconnect.Add([&](int reason, const auto&) { failures += reason == int(Error::ConnectFail); });
    const auto session = _client->Connect("Game", "127.0.0.1", 1);
    // Waits for the state and the event, as either may come first.
    while (session->State() != NetState::Idle || failures == 0)
        std::this_thread::yield();
    EXPECT_EQ(failures, 1);
    const std::string name = session->ToString();
    EXPECT_THAT(lines.Take(),
        ElementsAre("DEBUG ◈Session(" + name + ") ●ConnectFail(ConnectionRefused) ▣Address(127.0.0.1:1) "
                + "※LastOperation(Connect)",
            "ERROR ◈Connector(Game) ●ConnectFail ▣Address(127.0.0.1:1) "));
}
} // namespace
