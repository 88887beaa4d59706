/*
 * Checks the tables around the messages: the category and command that a class travels under, the
 * number of each model, and the printed forms of messages and codes. AllMessageTypes gives entries
 * to look at while running, and MessageFamilies gives the classes as lists of types, which generic
 * lambdas walk with fold expressions. Several tests compare one table with another, so a new class
 * or command has to be entered consistently or one of them fails.
 */
#include "protocol/MessageTypes.h"

#include <gtest/gtest.h>
#include <set>

#include "engine/basics/Text.h"
#include "protocol/Command.h"
#include "protocol/ModelKeys.h"
#include "protocol/ResultCode.h"
#include "tests/LogLines.h"
#include "tests/protocol/Hex.h"

TEST(MessageTypes, EveryCommandIsCarried)
{
    std::set<std::string_view> names;
    std::set<Command> carried;
    for (const MessageType& type : AllMessageTypes()) {
        // The insertion reports false for a name that is already there, so names have to be
        // unique.
        EXPECT_TRUE(names.insert(type.Name).second) << type.Name;
        // An entry without Wire has no head of its own and carries no command.
        if (type.Wire)
            carried.insert(type.Wire->Number);
    }
    // Commands are numbered from 1 without a gap. The loop ends at the first number that NameOf
    // can only give back as digits.
    size_t number = 1;
    for (; NameOf(Command(number)) != std::to_string(number); ++number)
        EXPECT_TRUE(carried.contains(Command(number))) << NameOf(Command(number));
    // Every named command was found above, so an equal count means that no class uses 0 or a
    // number past the last name.
    EXPECT_EQ(carried.size(), number - 1);
}

// A class leaves under the command of its own name and the category of its namespace, but for these.
TEST(MessageTypes, HeadsFollowTheNames)
{
    // Each pair is the category and then the command. A class that breaks the naming rule belongs
    // here with its exact head.
    const std::map<std::string_view, std::pair<int, int>> others {
        { "Notify::StartEvent", { 4, 112 } },
        { "Notify::EndEvent", { 4, 113 } },
        { "Request::DoOverAgainGetState", { 1, 115 } },
        { "Response::DoOverAgainGetState", { 2, 115 } },
        { "Request::DoOverAgainSetType", { 1, 116 } },
        { "Response::DoOverAgainSetType", { 2, 116 } },
        { "Notify::DoOverAgainTimesUp", { 2, 117 } },
        { "Request::DoOverAgainGetReward", { 2, 118 } },
        { "Response::DoOverAgainGetReward", { 2, 118 } },
        { "Notify::AchievementList", { 4, 137 } },
        { "Notify::ChangeName", { 4, 82 } },
        { "Notify::InviteFriendMailCountInfo", { 4, 56 } },
        { "Notify::RewardTournamentPrize", { 4, 98 } },
        { "Request::ADInfo", { 1, 110 } },
        { "Response::ADInfo", { 2, 110 } },
        { "Request::CashProductInfoList", { 1, 70 } },
        { "Response::CashProductInfoList", { 2, 70 } },
        { "Request::CouponReward", { 1, 108 } },
        { "Response::CouponReward", { 2, 108 } },
        { "Request::PreparingPurchase", { 1, 71 } },
        { "Response::PreparingPurchase", { 2, 71 } },
        { "Request::Report", { 1, 101 } },
        { "Request::SaveProfileMemo", { 1, 94 } },
        { "Response::SaveProfileMemo", { 2, 94 } },
        { "Request::SaveProfilePhotoType", { 1, 93 } },
        { "Response::SaveProfilePhotoType", { 2, 93 } },
        { "Response::BuyinGame", { 1, 109 } },
    };
    for (const MessageType& type : AllMessageTypes()) {
        if (!type.Wire)
            continue;
        const std::pair head { int(type.Wire->Kind), int(type.Wire->Number) };
        if (const auto other = others.find(type.Name); other != others.end()) {
            // An exception is held to its listed head and skips the comparison of names.
            EXPECT_EQ(head, other->second) << type.Name;
            continue;
        }
        std::string name = NameOf(type.Wire->Number);
        // Commands are spelled with underscores and classes without, so these go first, and the
        // comparison then ignores case.
        std::erase(name, '_');
        const size_t colons = type.Name.find("::");
        EXPECT_TRUE(EqualIgnoringCase(name, type.Name.substr(colons + 2))) << type.Name << ' ' << name;
        // The part before the first colons is the namespace, which has to match the name of the
        // category.
        EXPECT_TRUE(EqualIgnoringCase(NameOf(type.Wire->Kind), type.Name.substr(0, colons))) << type.Name;
    }
}

TEST(MessageTypes, FoundByHead)
{
    // A command alone doesn't identify a class: 88 is found in two categories as two different
    // types.
    EXPECT_EQ(FindMessageType(4, 88)->Name, "Notify::HoldemPlayStats");
    EXPECT_EQ(FindMessageType(2, 88)->Name, "Response::HoldemPlayStats");
    EXPECT_EQ(FindMessageType(2, 118)->Name, "Request::DoOverAgainGetReward");
    // Response::BuyinGame has the head 1, 109 too, as listed above. The lookup gives the request.
    EXPECT_EQ(FindMessageType(1, 109)->Name, "Request::BuyinGame");
    // A head that no class has gives a null pointer, so callers must check before they use the
    // result.
    EXPECT_EQ(FindMessageType(2, 9), nullptr);
    EXPECT_EQ(FindMessageType(4, 0), nullptr);
    // The body sets members 1 and 2. BetMoney stays at zero and is left out of the printed text.
    EXPECT_EQ(FindMessageType(1, 20)->Print(FromHex("08 07 10 08")),
        "Request::CommandBetting {TableNumber: 7, BetAction: 8}");
}

TEST(ModelKeys, NumberEveryMessageAndRecord)
{
    // These keys are checked while compiling, so a type put in or taken out before them stops the
    // build.
    static_assert(kModelKey<Struct::AchievementData> == 0 && kModelKey<Response::UserProfile> == 257);
    static_assert(kModelKey<Request::LinkPelnar> == 74 && kModelKey<Request::LoginFacebook> == 78);
    static_assert(kModelKey<Qsx::ChangeSkin::Request> == 258 && kModelKey<PushNotiType> == 274);
    static_assert(std::is_same_v<ModelType<119>, Request::ADInfo>);
    static_assert(std::is_same_v<ModelType<280>, Qsx::TakePoint::Response::EnumResult>);
    struct Derived : Request::JoinGame { };
    // A key belongs to the exact type. A derived class doesn't inherit it and gets -1.
    static_assert(kModelKey<Derived> == -1);

    std::set<int> keys;
    // Calls the insertion once for each type in a list. The set drops duplicates, so two types
    // sharing a key would lower the count below.
    const auto walk = [&]<class... T>(MessageList<T...>) { (keys.insert(kModelKey<T>), ...); };
    std::apply([&](auto... family) { (walk(family), ...); }, MessageFamilies());
    keys.erase(-1); // of messages that are not listed
    EXPECT_GE(keys.size(), 271);
}

TEST(MessageTypes, PrintsOneLineWithoutSecrets)
{
    const Response::LoginAccount login { .ResultCode = 1, .UniqueID = "7", .AccessKey = "k3y" };
    // The member's name stays visible and its text is replaced by stars.
    EXPECT_EQ(PrintMessage(login), "Response::LoginAccount {ResultCode: 1, UniqueID: \"7\", AccessKey: ***}");

    // A line break inside a text becomes a blank, so that a message stays on one line.
    EXPECT_EQ(PrintMessage(Request::SendChat { .Message = "a\nb" }), "Request::SendChat {Message: \"a b\"}");

    // Every text of these names is one.
    const std::set<std::string> secrets { "AccessKey", "UserPW", "FBAccessToken", "TransactionID", "Signature",
        "PurchaseData", "key" };
    // Checks both directions: a member with one of these names must be a Struct::Secret, and a
    // Secret must have one of these names. A new kind of secret therefore needs its name in the
    // set.
    const auto check = [&]<class T>(T message) {
        // Messages without members are passed over, as they need not have Fields.
        if constexpr (!std::is_empty_v<T>) {
            T::Fields(message, [&](int, const char* name, const auto& member) {
                // The parameter is a const reference, so its declared type includes both, and the
                // comparison must name them.
                const bool secret = std::is_same_v<decltype(member), const Struct::Secret&>;
                EXPECT_EQ(secret, secrets.contains(name)) << name;
            });
        }
    };
    const auto checkFamily = [&]<class... T>(MessageList<T...>) { (check(T()), ...); };
    std::apply([&](auto... family) { (checkFamily(family), ...); }, MessageFamilies());
}

TEST(ResultCode, Names)
{
    EXPECT_EQ(NameOf(ResultCode::TooManayPlayers), "TooManayPlayers");
    EXPECT_EQ(int(ResultCode::TooManayPlayers), 62);
    EXPECT_EQ(NameOf(ResultCode::NotYet), "NotYet");
    EXPECT_EQ(int(ResultCode::NotYet), 72);
    // A number without a name prints as its digits.
    EXPECT_EQ(NameOf(ResultCode(80)), "80");
    EXPECT_EQ(NameOf(Command::CHECK_PURCHASE_RECEIPT_DEV_TEST), "CHECK_PURCHASE_RECEIPT_DEV_TEST");
    EXPECT_EQ(NameOf(Category::TIMER), "TIMER");
}

TEST(ResultCode, OnlySuccessLogsNothing)
{
    // Collects the log lines of the calls below, so it has to exist before them.
    LogLines log;
    // 1 means success: the result is false and no line is logged, as the two lines expected at the
    // end show.
    EXPECT_FALSE(LogIfRefused(1, "error FindFriend"));
    EXPECT_TRUE(LogIfRefused(0, "error FindFriend")); // the server sent no result
    // Numbered selects the other wording, which gives the code as a number instead of its name.
    EXPECT_TRUE(LogIfRefused(63, "LoadADInfo", Refusal::Numbered));
    EXPECT_EQ(log.Take(),
        (std::vector<std::string> { "[Error] [Game] error FindFriend: Default",
            "[Error] [Game] An error occurred in LoadADInfo. ResultCode: 63" }));
}
