/*
 * Pins down the parts a packet passes through: the byte stream that buffers it, the random numbers
 * and unique keys used beside it, the log line, the header, and the coding of a body. Expected
 * values are written out as literals, so a change of the wire format shows up here. The codec
 * tests run a body through PacketPreLoader and back through PacketPostLoader with a matching pair
 * of chains. KeyGenerator works on static state, so the test that empties it hands its keys back.
 */
#include <gmock/gmock.h>
#include <set>

#include "net/HoldemPacket.h"
#include "net/KeyGenerator.h"
#include "net/MemoryStreamEx.h"
#include "net/NetLog.h"
#include "net/PacketPostLoader.h"
#include "net/PacketPreLoader.h"
#include "net/Well512Random.h"
#include "protocol/LoginMessages.h"

using namespace Kuv::Net;
using Kuv::Common::KeyGenerator;
using Kuv::Common::MemoryStreamEx;
using Kuv::Common::Well512Random;
using testing::ElementsAre;

namespace {
// Asks for count bytes and cuts the string to the number the stream reports, so a short read gives
// a shorter text instead of trailing spaces.
std::string Read(MemoryStreamEx& stream, size_t count)
{
    std::string text(count, ' ');
    text.resize(stream.Read({ reinterpret_cast<uint8_t*>(text.data()), count }));
    return text;
}

// Both directions get the same two 16-byte values, without which one chain couldn't decrypt what
// the other encrypts.
AesCbcChain MakeChain(AesCbcChain::Direction direction)
{
    return { direction, AsBytes("0000000000000017"), AsBytes("0000000000004711") };
}

TEST(MemoryStreamExTest, KeepsTheOrderAcrossItsEnd)
{
    MemoryStreamEx stream(16);
    EXPECT_TRUE(stream.Write(AsBytes("0123456789")));
    EXPECT_EQ(Read(stream, 100), "0123456789");
    // Ten of the 16 bytes were used before, so these twelve would end at 10 + 12 = 22 and run past
    // the end.
    EXPECT_TRUE(stream.Write(AsBytes("abcdefghijkl")));
    EXPECT_EQ(Read(stream, 8), "abcdefgh");
    stream.ReadBackSeek(8);
    EXPECT_EQ(Read(stream, 8), "abcdefgh");
    // "ijkl" is still unread, and 4 + 12 = 16 just fits.
    EXPECT_FALSE(stream.IsFull(12));
    EXPECT_FALSE(stream.Write(AsBytes("0123456789abc"))); // one too many: nothing of it is kept
    EXPECT_TRUE(stream.Write(AsBytes("0123456789ab")));
    stream.Skip(2);
    EXPECT_EQ(Read(stream, 100), "kl0123456789ab");
    EXPECT_EQ(Read(stream, 1), "");
}

TEST(MemoryStreamExTest, ExpandsWhenAsked)
{
    MemoryStreamEx stream(8, Kuv::Common::StreamMode::Expand);
    EXPECT_TRUE(stream.Write(AsBytes("012345")));
    EXPECT_EQ(Read(stream, 4), "0123");
    // Two unread bytes and 26 new ones make 28, more than the eight it began with, so the stream
    // has to grow and keep "45" in front.
    EXPECT_TRUE(stream.Write(AsBytes("abcdefghijklmnopqrstuvwxyz")));
    EXPECT_EQ(Read(stream, 100), "45abcdefghijklmnopqrstuvwxyz");
    // 32 is the four bytes read before the growth plus the 28 read after it, so growing must also
    // keep what was already read.
    stream.ReadBackSeek(32);
    EXPECT_EQ(Read(stream, 100), "012345abcdefghijklmnopqrstuvwxyz");
}

TEST(Well512RandomTest, DrawsWhatTheServersDraw)
{
    Well512Random random(1);
    EXPECT_EQ(random.Next(), 2773420945u);
    EXPECT_EQ(random.Next(), 2690058075u);
    EXPECT_EQ(random.Next(5, 5), 5u);
    EXPECT_EQ(random.Next(), 1223493332u);
    random.Init(54321);
    // Draws 99 numbers so that the 100th is compared; WELL512 keeps 16 words of state, which have
    // been gone round six times by then.
    for (int i = 1; i < 100; ++i)
        random.Next();
    EXPECT_EQ(random.Next(), 4175609705u);
    random.Init(17);
    EXPECT_EQ(random.Next(1, 65535), 40118u);
}

TEST(KeyGeneratorTest, GivesEachKeyOnceAndTheLongestFreeFirst)
{
    std::vector<int16_t> keys;
    // Keys run from 2 to 32766, so there are 32766 - 2 + 1 = 32765 of them and the next request
    // must throw. A key still held elsewhere would make this loop throw early.
    for (int i = 0; i < 32765; ++i)
        keys.push_back(KeyGenerator::AllocUniqueKey());
    EXPECT_EQ(std::set(keys.begin(), keys.end()).size(), keys.size());
    EXPECT_EQ(*std::min_element(keys.begin(), keys.end()), 2);
    EXPECT_EQ(*std::max_element(keys.begin(), keys.end()), 32766);
    EXPECT_THROW(KeyGenerator::AllocUniqueKey(), std::exception);
    for (const int16_t key : keys)
        KeyGenerator::FreeUniqueKey(key);
    EXPECT_THROW(KeyGenerator::FreeUniqueKey(2), std::exception);
    EXPECT_EQ(KeyGenerator::AllocUniqueKey(), keys.front());
    KeyGenerator::FreeUniqueKey(keys.front());
}

TEST(LogCollatorTest, PrintsSentences)
{
    // Four groups are joined by three spaces, and an empty group keeps its space; hence the two
    // before ※ below, where no NLogO was added.
    EXPECT_EQ(LogCollator().ToString(), "   ");
    EXPECT_EQ(
        std::string(LogCollator() + NLogX("MemoryStreamEx buffer") + NLogV(NLogV::Full) + NLogS(NLogS::Session, "2:7")),
        "◈Session(2:7) ●Full  ※MemoryStreamEx buffer");
    // Groups come out in a fixed order whatever the order of adding, while entries of one group
    // follow each other without a space.
    EXPECT_EQ(std::string(LogCollator() + NLogS(NLogS::Session, "2:7") + NLogV(NLogV::Error)
                  + NLogV(NLogV::UnusualDisconnect, "ConnectionReset") + NLogO(NLogO::Address)
                  + NLogX("LastOperation", "Receive")),
        "◈Session(2:7) ●Error●UnusualDisconnect(ConnectionReset) ▣Address ※LastOperation(Receive)");
}

TEST(KuvCommonHeadTest, HasEightBytes)
{
    KuvCommonHead head(1, 0x0102);
    head.PacketFlag = KuvCommonHead::Compress;
    head.Seq = 0x1234;
    head.BodyLength = 16;
    // Numbers of two bytes go out low byte first: command 0x0102 becomes 02 01 and is printed as
    // 258.
    EXPECT_THAT(head.GetBytes(), ElementsAre(0x01, 0x01, 0x34, 0x12, 0x02, 0x01, 0x10, 0x00));
    EXPECT_EQ(KuvCommonHead(head.GetBytes()).ToString(), "CmdNo(258),Flag(Compress),BodyLen(16)");
    EXPECT_FALSE(head.IsPacketFlag(KuvCommonHead::CompEncry));
}

// Coded here, and decoded by the other side.
TEST(PacketCodecTest, CodesAsTheFlagsSay)
{
    // Encryption pads to the next multiple of 16 and adds a whole block to a length that is one
    // already: 15 becomes 16, but 16 becomes 32.
    const struct {
        size_t Length;
        int Flags, FlagsSent;
        size_t LengthSent; // 0: not known beforehand
    } cases[] = {
        { 0, 0, 0, 0 },
        { 20, 1, 0, 20 }, // too short to pack
        { 21, 1, 1, 0 },
        { 15, 2, 2, 16 },
        { 16, 2, 2, 32 },
        { 20, 3, 2, 32 },
        { 5000, 3, 3, 0 },
        { 61440, 0, 0, 61440 },
        { 61439, 2, 2, 61440 },
    };
    // One pair of chains serves the whole table, so a case that left them out of step would spoil
    // the cases after it.
    AesCbcChain encryptor = MakeChain(AesCbcChain::Direction::Encrypt);
    AesCbcChain decryptor = MakeChain(AesCbcChain::Direction::Decrypt);
    for (const auto& [length, flags, flagsSent, lengthSent] : cases) {
        const Bytes plain(length, 'x');
        Bytes body = plain;
        KuvCommonHead head;
        head.PacketFlag = KuvCommonHead::Flag(flags);
        ASSERT_TRUE(PacketPreLoader::Load(head, body, &encryptor));
        EXPECT_EQ(head.PacketFlag, flagsSent);
        EXPECT_EQ(head.BodyLength, body.size());
        if (lengthSent)
            EXPECT_EQ(body.size(), lengthSent);

        MemoryStreamEx stream(body.size());
        stream.Write(body);
        PacketPostLoader::Load(head, stream, &decryptor, body);
        EXPECT_EQ(head.BodyLength, plain.size());
        EXPECT_EQ(body, plain);
    }
}

TEST(PacketCodecTest, RefusesWhatCannotGoOut)
{
    AesCbcChain encryptor = MakeChain(AesCbcChain::Direction::Encrypt);
    KuvCommonHead head;
    head.PacketFlag = KuvCommonHead::Encryption;
    Bytes body(61440);
    EXPECT_FALSE(PacketPreLoader::Load(head, body, &encryptor)); // its padding is one block too much
    body.resize(5);
    EXPECT_FALSE(PacketPreLoader::Load(head, body, nullptr));
    // The refused body left no trace in the chain: "hello" as openssl encrypts it.
    const std::string_view hello = "hello";
    body.assign(hello.begin(), hello.end());
    EXPECT_TRUE(PacketPreLoader::Load(head, body, &encryptor));
    EXPECT_THAT(body,
        ElementsAre(0x58, 0xc7, 0x1b, 0x23, 0x89, 0xd0, 0x13, 0x5d, 0x90, 0x82, 0x01, 0xff, 0x63, 0x31, 0x86, 0xd9));
}

TEST(HoldemPacketTest, HoldsTheMessageOnce)
{
    HoldemPacket<Request::CreateAccount> packet({ .AccessKey = { "k" } });
    // The second call must build the three bytes anew instead of appending to them, and its flag
    // replaces the earlier one.
    packet.FinalizeMark();
    packet.FinalizeMark(KuvCommonHead::Compress);
    EXPECT_THAT(packet.DataStream, ElementsAre(0x0A, 0x01, 'k'));
    EXPECT_EQ(packet.Header.ToString(), "CmdNo(3),Flag(Compress),BodyLen(3)");
    EXPECT_EQ(packet.Header.Category, 1);

    // One byte of tag and three of length precede the text, as 61440 needs three groups of seven
    // bits: 61440 + 4 = 61444.
    packet.Context.AccessKey = std::string(61440, 'k');
    try {
        packet.FinalizeMark();
        FAIL();
    } catch (const std::exception& failure) {
        EXPECT_STREQ(failure.what(), "Invalid body length at FinalizeMark.(Max:61440, Try:61444)");
    }
}
} // namespace
