/*
 * Pins the bytes of messages against hex written by hand, in the protobuf wire format: each member
 * is led by a tag, its number times eight plus its wire type. Same checks both directions, ReadsAs
 * checks that unusual input is rewritten in the usual form, and Fails checks the kind of error.
 * The later tests cover forms that the writer itself doesn't produce, refused input, and the
 * difference between an absent member and an empty one.
 */
#include <gtest/gtest.h>

#include "protocol/Messages.h"
#include "tests/protocol/Hex.h"

namespace {
// Negative numbers are sign-extended to 64 bits before they are written, whatever the member's
// width. Nine bytes carry seven bits each, and the tenth carries the last one, so -1 takes ten
// bytes. UINT64_MAX has the same bits and so the same text.
constexpr auto kMinusOne = "FF FF FF FF FF FF FF FF FF 01";

// The message gives these bytes, and the bytes give the message.
template <class T> void Same(const T& message, const std::string& hex)
{
    EXPECT_EQ(WriteHex(message), hex) << PrintMessage(message);
    // Messages are compared by their printed form, which also makes a failure readable.
    EXPECT_EQ(PrintMessage(ReadHex<T>(hex)), PrintMessage(message)) << hex;
}

// A body in an unusual form reads like the usual one.
template <class T> void ReadsAs(const std::string& hex, const std::string& usual)
{
    // Writing the message again shows two things at once: that the input was accepted, and which
    // members were kept from it.
    EXPECT_EQ(WriteHex(ReadHex<T>(hex)), usual) << hex;
}

// Passes only when reading throws a MessageError of the given kind. A normal return is reported
// together with what was read, and an exception of another type isn't caught here, so GoogleTest
// reports it as a failure.
template <class T> void Fails(const std::string& hex, MessageError::Kind kind)
{
    try {
        const T message = ReadHex<T>(hex);
        ADD_FAILURE() << hex << " was read as " << PrintMessage(message);
    } catch (const MessageError& error) {
        EXPECT_EQ(error.Reason, kind) << hex;
    }
}

template <class T> using Vector = std::vector<T>;
} // namespace

TEST(MessageBytes, Members)
{
    // Plain numbers at zero are left out, so a message with nothing set has an empty body.
    Same(Request::JoinGame {}, "");
    // Tag 10 is member 2 as a varint, and 30 is member 6. Varints put the low seven bits first: E8
    // 07 is 0x68 + 7 * 128 = 104 + 896 = 1000.
    Same(Request::JoinGame { .Rule = 1, .BuyinMoney = 1000 }, "10 01 30 E8 07");
    Same(Request::JoinGame { .SeatNumber = -2 }, "38 FE FF FF FF FF FF FF FF FF 01");
    Same(Request::ShopItemSubGroupList { .Group = -1 }, std::string("08 ") + kMinusOne);
    Same(Request::LoadMessageMail { .LastMailBoxIndex = UINT64_MAX }, std::string("10 ") + kMinusOne);
    // An optional text that is set but empty is still written, with length 0, because the reader
    // must tell it from an absent one.
    Same(Response::ChangeChannel { .AccessKey = "" }, "22 00");
    // Tag 45 is member 8 with wire type 5, four bytes in little-endian order: 1.5f is 0x3FC00000.
    Same(Response::UserProfile { .WinRate = 1.5f }, "45 00 00 C0 3F");
    // Negative zero counts as zero and is left out, so its sign doesn't travel.
    Same(Response::UserProfile { .WinRate = -0.0f }, "");
    Same(Response::UserProfile { .IsSendFreeChipsToday = true }, "48 01");
    // Lists of numbers are written unpacked, with the tag before each element. A zero element is
    // written too, or the list would come back shorter.
    Same(Response::PlaySlotMachine { .RealReelNums = Vector<uint32_t> { 7, 0, 300 } }, "20 07 20 00 20 AC 02");
    // A map is a list of entries with the key as member 1 and the value as member 2. Both are
    // written even at zero, unlike plain members. The first entry is 5 bytes long: 08 03 for the
    // key, 10 F4 03 for 500.
    Same(Notify::UserLevelUpReward { .Reward = Vector<Struct::Entry<uint64_t>> { { 3, 500 }, { 0, 0 } } },
        "0A 05 08 03 10 F4 03 0A 04 08 00 10 00");
    // For text values absence survives: the entry of key 2 has only its key, while key 1 has an
    // empty text, 12 00.
    Same(Request::SaveHandRange { .HandRangeList = Vector<Struct::Entry<Struct::Text>> { { 2, {} }, { 1, "" } } },
        "0A 02 08 02 0A 04 08 01 12 00");
}

TEST(MessageBytes, Records)
{
    Same(Struct::PlayerMoney { .SeatNumber = 3, .StackMoney = 1000 }, "08 03 10 E8 07");
    Same(Struct::PlayerMoney { .SeatNumber = -1 }, std::string("08 ") + kMinusOne);
    Same(Struct::TablePositionData { .BigBlind = 2, .SmallBlind = 1, .UnderTheGun = 3 }, "10 02 18 01 20 03");
    // A record that isn't optional is written even when nothing in it is set, so its tag and a
    // length of 0 remain.
    Same(Struct::TableSummary {}, "12 00");
    // The nested record's length counts its own bytes only: 10 01 18 0A 20 09 28 02 is 8.
    // CurrPlayers follows it as member 3 of the outer record.
    Same(
        Struct::TableSummary {
            .TableNumber = 7, .Condition = { .Rule = 1, .Speed = 10, .Players = 9, .BuyinIdx = 2 }, .CurrPlayers = 4 },
        "08 07 12 08 10 01 18 0A 20 09 28 02 18 04");
    Same(Struct::HoldemPlayStatsBase {}, "0A 00");
    // Only writing is checked here. A new HoldemPlayStatsBase already holds an empty BestHand, so
    // reading the empty body would not give back nullopt.
    EXPECT_EQ(WriteHex(Struct::HoldemPlayStatsBase { .BestHand = std::nullopt }), "");
    Same(Struct::FacebookPostInfo { .IsRewarded = true }, "18 01");
    Same(Struct::CashProductInfo { .Price = 1.5f }, "35 00 00 C0 3F");
}

TEST(MessageBytes, LoginAndEvents)
{
    Same(Request::ServerInfo { .Version = "1.0" }, "0A 03 31 2E 30");
    Same(Request::ServerInfo { .Version = "1.0", .AccessKey = "" }, "0A 03 31 2E 30 12 00");
    // Two empty records in a list give two zero-length elements, which keeps the count.
    Same(Response::GameServerList { .GameServerInfoList = Vector<Struct::GameServerInfo>(2) }, "0A 00 0A 00");
    Same(Response::CheckDailyLoginEvent { .Result = 1 }, "08 01");
    // Enumerations travel as varints of their numeric value.
    Same(Request::DoOverAgainSetType { .Type = Request::DoOverAgainSetType::Types::TwoHour }, "08 02");
    Same(Response::DoOverAgainGetState { .State = Response::DoOverAgainGetState::States::Claim }, "30 03");
    Same(Notify::EventList { .EventCodeList = Vector<int32_t> { 1, 0, 4 } }, "08 01 08 00 08 04");
}

TEST(MessageBytes, Table)
{
    Same(Request::JoinGame { .Players = 9, .Speed = 20, .BuyinIdx = -1, .SeatNumber = -1 },
        std::string("18 09 20 14 28 ") + kMinusOne + " 38 " + kMinusOne);
    Same(Request::CommandBetting { .TableNumber = 7, .BetAction = 8 }, "08 07 10 08");
    Same(Request::CommandBetting { .TableNumber = 7, .BetAction = 6, .BetMoney = 1500 }, "08 07 10 06 18 DC 0B");
    Same(
        Request::BuyinGame {
            .TableNumber = 7, .SeatNumber = 3, .BuyinMoney = 500, .BuyinType = 1, .AutoRebuyin = true },
        "08 07 10 03 18 F4 03 20 01 28 01");
    // Both nested records, members 3 and 4, appear though they are empty.
    Same(Notify::HoldemTablePlayData {}, "1A 00 22 00");
    Same(Notify::JoinTable { .TableNumber = 5 }, "08 05 12 00");
    Same(Response::UnlockUpdateUI { .TableNumber = 3 }, "08 03");
    Same(Request::HoldemTableSummaryList { .Players = 9, .Speed = 20, .BuyinIdx = 3 }, "10 09 18 14 20 03");
    Same(Notify::HoldemPlayTableList { .TableNumberList = Vector<uint32_t> { 5, 300 } }, "08 05 08 AC 02");
    Same(Response::HoldemTablePlayInfo { .Result = 1, .TableNumber = 7 }, "08 01 10 07");
}

TEST(MessageBytes, PlayerAndFriends)
{
    Same(Response::LoginHoldemGame { .PlayerUid = 1, .AccountName = "ab", .Level = 3, .Bankroll = 1000, .Memo = "" },
        "08 01 1A 02 61 62 20 03 30 E8 07 4A 00");
    Same(
        Notify::UserChangeBankroll {
            .PlayerUid = 9, .Bankroll = 5000, .ChangeAmount = 1000, .IsIncrease = true, .Reason = 13 },
        "08 09 10 88 27 18 E8 07 20 01 28 0D");
    Same(Notify::UserChangeBankroll { .Reason = -1 }, std::string("28 ") + kMinusOne);
    Same(Notify::UserLevelUpReward { .Reward = Vector<Struct::Entry<uint64_t>> { { 5, 1000 }, { 10, 0 } } },
        "0A 05 08 05 10 E8 07 0A 04 08 0A 10 00");
    Same(Notify::HoldemPlayStats { .WinRate = 50 }, "6D 00 00 48 42");
    // Member 21 needs a tag of two bytes: 21 * 8 + 5 = 173, which as a varint is AD 01.
    Same(Notify::HoldemPlayStats { .RiverFoldRate = 1.5f }, "AD 01 00 00 C0 3F");
    // An optional record that is present but empty is kept as 1A 00. Without User those two bytes
    // would be missing.
    Same(Response::UserProfile { .Result = 1, .UserUniqueID = 42, .User = Struct::UserData {} }, "08 01 10 2A 1A 00");
    Same(Response::ChangeName { .Result = 1, .Name = "abc" }, "08 01 12 03 61 62 63");
    Same(Notify::FriendListInfo { .MaxFriendCount = 50 }, "08 32");
    // The first friend takes 7 bytes, and the second, with nothing set, is a record of length 0.
    Same(Notify::FriendListInfo { .MaxFriendCount = 50,
             .FriendInfoList =
                 Vector<Struct::FriendInfo> { { .FriendUniqueID = 7, .AccountName = "a", .StateType = 1 }, {} } },
        "08 32 12 07 08 07 12 01 61 30 01 12 00");
    Same(Notify::FriendState { .FriendUniqueID = 7 }, "08 07");
    Same(Request::FacebookFriendList { .FacebookIDs = Vector<std::string> { "1", "22" } }, "0A 01 31 0A 02 32 32");
    Same(Request::AddInvitedFacebookFriend { .FacebookIDList = Vector<std::string> { "10", "" } }, "0A 02 31 30 0A 00");
    Same(Response::SendFreeChip { .Result = 56, .RecvUniqueID = 7 }, "08 38 10 07");
    Same(Response::PostFacebookPagePostInfo { .Result = 1, .PostID = "p", .RewardChip = 500 },
        "08 01 12 01 70 18 F4 03");
    Same(Notify::AddFriend { .Friend = Struct::FriendInfo {} }, "0A 00");
}

TEST(MessageBytes, MailShopAndGames)
{
    Same(Request::ActionPostalMail { .MailItemIndex = 300, .ReceiveFlag = true }, "08 AC 02 10 01");
    Same(Request::ReplyInviteFriendMail { .MailBoxIndex = 5 }, "08 05");
    Same(Request::SendMessageMail { .RecvUniqueID = 7, .Message = "hi" }, "08 07 12 02 68 69");
    Same(Notify::MailBoxInfo { .TotalNewCount = 3, .NewMessageMailCount = 2, .NewPostalMailCount = 1 },
        "10 03 18 02 20 01");
    // Three texts that are set but empty make a record of 6 bytes, two for each.
    Same(Request::CheckPurchaseReceiptApple { .PurchaseReceipt =
                                                  Request::CheckPurchaseReceipt {
                                                      .TransactionID = "", .Signature = "", .PurchaseData = "" } },
        "0A 06 0A 00 12 00 1A 00");
    Same(Response::ShopItemSubGroupList { .Result = 1, .Group = 1, .SubGroupList = Vector<int16_t> { 2, 7 } },
        "08 01 10 01 18 02 18 07");
    Same(Notify::InventoryItemInfo { .SlotItemInfo = Struct::ItemInfo {} }, "0A 00");
    // YearWeek starts as an empty text in a new message, so it is written although nobody set it.
    Same(Response::GetRankWeeklyWon {}, "12 00");
    // This list starts absent, so nothing is written.
    Same(Notify::AchievementList {}, "");
    Same(Request::GetAchievementReward { .AchievementIdx = 300 }, "08 AC 02");
    Same(Notify::ChangeAchievement { .Achievement = Struct::AchievementData {} }, "0A 00");
    Same(Request::PlaySlotMachine { .SlotMachineType = 2, .BetMoney = 1000 }, "08 02 10 E8 07");
    Same(Request::PlayDoubleUpJacksOrBetter { .PlayDoubleUpFlag = true }, "08 01");
    Same(Request::DrawJacksOrBetter { .HoldIndexList = Vector<int32_t> { 0, 4 } }, "08 00 08 04");
    Same(Qsx::ChangeSkin::Response { .ResultCode = Qsx::ChangeSkin::Response::EnumResult::Etc }, "08 04");
}

TEST(MessageBytes, ReadsWhatOthersMayWrite)
{
    // Packed numbers, also beside single ones.
    ReadsAs<Response::PlaySlotMachine>("22 04 07 00 AC 02", "20 07 20 00 20 AC 02");
    // Tag 0A is member 1 with a length, here 3 bytes holding 1, 0 and 4, where the writer would
    // repeat tag 08 for each number.
    ReadsAs<Notify::EventList>("0A 03 01 00 04", "08 01 08 00 08 04");
    ReadsAs<Response::ShopItemSubGroupList>("08 01 10 01 1A 02 02 07", "08 01 10 01 18 02 18 07");
    // A packed run after single elements is appended to them and doesn't replace them.
    ReadsAs<Notify::HoldemPlayTableList>("08 05 08 AC 02 0A 03 05 AC 02", "08 05 08 AC 02 08 05 08 AC 02");
    // Any order, and lists in several runs.
    ReadsAs<Notify::GameSyncMoney>(
        "1A 02 08 01 10 05 1A 02 08 02 1A 00 08 09", "08 09 10 05 1A 02 08 01 1A 02 08 02 1A 00");
    // Again: a number is replaced, a record gains members.
    ReadsAs<Struct::ItemInfo>("08 01 08 02", "08 02");
    // The second 1A record changes member 1 from 2 to 5 and leaves member 2 at 4. Record 22 was
    // not sent but is written, as it isn't optional.
    ReadsAs<Notify::HoldemTablePlayData>("1A 04 08 02 10 04 1A 02 08 05", "1A 04 08 05 10 04 22 00");
    // The same merging for an optional record. The result is written in order of the numbers, so
    // 0A now comes before 10.
    ReadsAs<Response::UserProfile>("1A 02 10 03 1A 03 0A 01 61", "1A 05 0A 01 61 10 03");
    // Members of a later version, in every form: a group, 64 bits, a text, 32 bits.
    ReadsAs<Notify::FriendState>(
        "08 07 53 08 01 5B 08 02 5C 54 59 01 02 03 04 05 06 07 08 62 01 61 6D 01 02 03 04 10 01", "08 07 10 01");
    // Nothing of these two members is kept, so they are skipped and the body comes out empty.
    ReadsAs<Request::Echo>("08 01 12 01 61", "");
    // An entry without a value is accepted and gets 0, which is then written out.
    ReadsAs<Notify::UserLevelUpReward>("0A 02 08 05", "0A 04 08 05 10 00");
}

TEST(MessageBytes, RefusesWhatIsWrong)
{
    using Kind = MessageError::Kind;
    Fails<Notify::FriendState>("08", Kind::Malformed); // no value
    // The high bit of 87 promises another byte, but the body ends.
    Fails<Notify::FriendState>("08 87", Kind::Malformed); // half a number
    Fails<Notify::FriendState>("08 FF FF FF FF FF FF FF FF FF FF 01", Kind::Malformed); // eleven bytes
    Fails<Notify::FriendState>("00 01", Kind::Malformed); // no field has number 0
    Fails<Notify::FriendState>("53 08 01", Kind::Malformed); // an open group
    Fails<Notify::FriendState>("54", Kind::Malformed); // its end alone
    Fails<Request::ChangeName>("0A 05 61 62", Kind::Malformed); // a text past the end
    // The body does hold five bytes for the text, but the record ends after the first. The limit
    // that counts is that of the enclosing record.
    Fails<Notify::AddFriend>("0A 03 12 05 61 62 63 64 65", Kind::Malformed); // past its record's end
    // The length is 2^64 - 1. A check that added it to the position would wrap around and accept
    // it.
    Fails<Request::ChangeName>("0A FF FF FF FF FF FF FF FF FF 01 61", Kind::Malformed);
    // A length-delimited value where a plain number is expected. It can't pass as a packed run,
    // since the member is not a list.
    Fails<Notify::FriendState>("0A 01 61", Kind::WireType);
    Fails<Request::ChangeName>("08 01", Kind::WireType);
    Fails<Notify::AddFriend>("08 01", Kind::WireType);
    // Tag 30 sends member 6 as a varint, while this float has to come as 35 with four bytes.
    Fails<Struct::CashProductInfo>("30 01", Kind::WireType);
    Fails<Struct::FacebookPostInfo>("18 02", Kind::OutOfRange); // bool
    // The first value that no longer fits 16 unsigned bits: 4 * 2^14. It is refused, not cut down
    // to 0. The next lines do the same at the edges of other widths.
    Fails<Struct::ItemInfo>("08 80 80 04", Kind::OutOfRange); // 65536
    Fails<Response::ChangeName>("08 80 80 02", Kind::OutOfRange); // 32768
    Fails<Struct::ItemInfo>("10 80 80 80 80 10", Kind::OutOfRange); // 2^32
    Fails<Notify::StartEvent>("08 80 80 80 80 08", Kind::OutOfRange); // 2^31
    // The same key twice is refused, whereas a plain number sent twice takes the later value.
    Fails<Notify::UserLevelUpReward>("0A 04 08 05 10 01 0A 04 08 05 10 02", Kind::RepeatedKey);
    // These enumerations are closed: a number without an enumerator is an error and is not kept.
    Fails<Request::RegisterPushNotificationKey>("08 05", Kind::UnknownValue);
    Fails<Response::DoOverAgainGetState>("30 04", Kind::UnknownValue);
    Fails<Qsx::ChangeSkin::Response>("08 05", Kind::UnknownValue);

    // Groups nested 100000 deep and never closed. A reader that called itself for each level
    // without a limit could run out of stack before it reached the end, so this must end in an
    // ordinary error.
    std::string groups;
    for (int i = 0; i < 100000; ++i)
        groups += "53 ";
    Fails<Request::Echo>(groups, Kind::Malformed);

    // The writer refuses an unknown enumerator as well, so such a message fails before it is sent.
    EXPECT_THROW(WriteHex(Request::RegisterPushNotificationKey { .type = PushNotiType(4) }), MessageError);
}

TEST(MessageBytes, AbsentIsNotEmpty)
{
    // What an absent member reads as depends on what a new message holds. EventCodeList starts
    // absent and stays so.
    EXPECT_FALSE(ReadHex<Notify::EventList>("").EventCodeList.has_value());
    // PlayersMoney is not in this body either, yet it has a value, because a new GameSyncMoney
    // starts with an empty list.
    EXPECT_TRUE(ReadHex<Notify::GameSyncMoney>("08 01 10 02").PlayersMoney.has_value());
    EXPECT_FALSE(ReadHex<Notify::GameCommunityCard>("08 01").CommunityCards.has_value());
    // Only the two bytes 12 00 separate this from the line above, where the text is absent.
    EXPECT_EQ(ReadHex<Notify::GameCommunityCard>("08 01 12 00").CommunityCards, "");
    EXPECT_FALSE(ReadHex<Response::UserProfile>("08 01").User.has_value());
    EXPECT_EQ(ReadHex<Response::GetRankWeeklyWon>("").YearWeek, "");
}
