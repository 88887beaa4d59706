#include "protocol/FriendMessages.h"
#include "protocol/MailMessages.h"
#include "tests/standin/game/StandInTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// A new player, and what he is told of friends and mail.
class FriendsServerTest : public StandInTest {
protected:
    FriendsServerTest()
    {
        Keep(game, friends);
        Keep(game, mailBox);
        Keep(game, found);
        Keep(game, reply);
        Keep(game, added);
        Keep(game, deleted);
        Keep(game, partners);
        Keep(game, page);
        Keep(game, sent);
        Keep(game, received);
        Keep(game, present);
        Keep(game, taken);
        Keep(game, gift);
        LogIn(servers);
    }
    uint64_t Find(const std::string& name)
    {
        Send(game, Request::FindFriend { .FindString = name });
        // The first one found, or 0 when the name fits nobody.
        return found->FindFriendInfoList.size() > 0 ? found->FindFriendInfoList.begin()->FindUniqueID : 0;
    }
    uint64_t Befriend(const std::string& name)
    {
        const uint64_t uid = Find(name);
        Send(game, Request::SendInviteFriendMail { uid });
        // Bots take a while to answer an invitation; ten seconds are enough for it.
        app.Step(10);
        return uid;
    }

    StandIn servers;
    std::optional<Notify::FriendListInfo> friends;
    std::optional<Notify::MailBoxInfo> mailBox;
    std::optional<Response::FindFriend> found;
    std::optional<Notify::NewInviteFriendReplyMailInfo> reply;
    std::optional<Notify::AddFriend> added;
    std::optional<Response::DeleteFriend> deleted;
    std::optional<Response::LoadMessageMailUserList> partners;
    std::optional<Response::LoadMessageMail> page;
    std::optional<Response::SendMessageMail> sent;
    std::optional<Notify::NewMessageMailInfo> received;
    std::optional<Notify::NewPostalMailInfo> present;
    std::optional<Response::ActionPostalMail> taken;
    std::optional<Response::SendFreeChip> gift;
};

TEST_F(FriendsServerTest, ABotBecomesAFriendUntilThePlayerEndsIt)
{
    // Blanks fit nobody, and the player doesn't find himself.
    EXPECT_EQ(Find("  "), 0u);
    EXPECT_EQ(Find(*profile->AccountName), 0u);
    order.clear();
    // Part of a name is enough, and capitals don't matter.
    const uint64_t noor = Befriend("nOO");
    EXPECT_THAT(order, testing::IsSupersetOf({ "NEW_INVITE_FRIEND_REPLY_MAIL_INFO", "ADD_FRIEND" }));
    // The reply has to come before the new friend. Both are known to be there from the check
    // above, since a missing one would be found at the end and could pass for the later.
    EXPECT_LT(std::find(order.begin(), order.end(), "NEW_INVITE_FRIEND_REPLY_MAIL_INFO"),
        std::find(order.begin(), order.end(), "ADD_FRIEND"));
    EXPECT_EQ(added->Friend->AccountName, "Noor");

    // A copy, because the next login replaces the message it is taken from. The key brings back
    // the same player, so this shows what the server has remembered.
    const std::string key = *loggedIn->AccessKey;
    LogIn(servers, key);
    EXPECT_EQ(friends->FriendInfoList.size(), 1u);
    Send(game, Request::DeleteFriend { noor });
    EXPECT_EQ(deleted->Result, Code(ResultCode::Success));
    Send(game, Request::DeleteFriend { noor });
    EXPECT_EQ(deleted->Result, Code(ResultCode::NotExistData));
    LogIn(servers, key);
    EXPECT_EQ(friends->FriendInfoList.size(), 0u);
}

TEST_F(FriendsServerTest, TwoInvitationsMakeOneFriend)
{
    const uint64_t noor = Find("Noor");
    order.clear();
    // Both are sent before the bot has answered the first.
    for (int i = 0; i < 2; ++i)
        Send(game, Request::SendInviteFriendMail { noor });
    app.Step(10);
    EXPECT_EQ(std::ranges::count(order, "ADD_FRIEND"), 1);
    EXPECT_EQ(std::ranges::count(order, "NEW_INVITE_FRIEND_REPLY_MAIL_INFO"), 1);
}

TEST_F(FriendsServerTest, ConversationsComeByPages)
{
    // One message is waiting for a new player from the start, which makes the second partner
    // further down.
    EXPECT_EQ(mailBox->NewMessageMailCount, 1);
    const uint64_t noor = Befriend("Noor");
    for (int i = 0; i < 40; ++i)
        Send(game, Request::SendMessageMail { noor, std::to_string(i) });
    Send(game, Request::SendMessageMail { noor, " " });
    EXPECT_EQ(sent->Result, Code(ResultCode::InvalidLength));
    // Amara was never invited, and only friends can be written to.
    Send(game, Request::SendMessageMail { Find("Amara"), "Hello" });
    EXPECT_EQ(sent->Result, Code(ResultCode::NotExistUser));
    // Noor answers each message, so 40 of hers are new, and the conversation has 80 in all.
    app.Step(9);
    EXPECT_EQ(received->NewMessageMail->AccountName, "Noor");

    Send(game, Request::LoadMessageMailUserList {});
    EXPECT_EQ(partners->MessageMailUserInfoList.size(), 2u);
    EXPECT_EQ(partners->MessageMailUserInfoList.begin()->OtherUniqueID, noor);
    EXPECT_EQ(partners->MessageMailUserInfoList.begin()->NewMessageMailCount, 40);
    // The list is asked for from the third partner on, and there are only two.
    Send(game, Request::LoadMessageMailUserList { 2 });
    EXPECT_FALSE(partners->MessageMailUserInfoList);

    // 0 asks for the latest page. The first message of a page is its oldest, and its number asks
    // for the page before: 30, 30 and 20 make 80, then comes an empty one.
    uint64_t oldest = 0;
    std::vector<size_t> pages;
    do {
        Send(game, Request::LoadMessageMail { noor, oldest });
        pages.push_back(page->MessageMailInfoList.size());
        EXPECT_EQ(page->LastMailBoxIndex, oldest);
        if (page->MessageMailInfoList)
            oldest = page->MessageMailInfoList.begin()->MailBoxIndex;
    } while (page->MessageMailInfoList);
    EXPECT_THAT(pages, ElementsAre(30, 30, 20, 0));

    Send(game, Request::LoadMessageMailUserList {});
    // Loading the conversation has marked it as read.
    EXPECT_EQ(partners->MessageMailUserInfoList.begin()->NewMessageMailCount, 0);
    Send(game, Request::DeleteMessageMail { noor });
    Send(game, Request::LoadMessageMailUserList {});
    EXPECT_EQ(partners->MessageMailUserInfoList.size(), 1u);
}

TEST_F(FriendsServerTest, PresentsAreTakenOnceAndFreeChipsSentOnceADay)
{
    const uint64_t noor = Befriend("Noor");
    // The new friend sends a present some time after accepting.
    app.Step(10);
    ASSERT_TRUE(present);
    // Item 1 is chips, so taking it goes straight to the bankroll.
    EXPECT_EQ(present->NewPostalMail->ItemIndex, 1u);
    const uint64_t before = profile->Bankroll;
    Send(game, Request::ActionPostalMail { present->NewPostalMail->MailItemIndex, true });
    EXPECT_EQ(bankroll->Bankroll, before + taken->PostalMail->ItemCount);
    // The same present again: it is gone, so no chips are given twice.
    Send(game, Request::ActionPostalMail { present->NewPostalMail->MailItemIndex, true });
    EXPECT_EQ(taken->Result, Code(ResultCode::NotExistData));

    // The second gift to the same friend on the same day is refused.
    for (const ResultCode result : { ResultCode::Success, ResultCode::AlreadyExists }) {
        Send(game, Request::SendFreeChip { noor });
        EXPECT_EQ(gift->Result, Code(result));
    }
    Send(game, Request::SendFreeChip { Find("Amara") });
    EXPECT_EQ(gift->Result, Code(ResultCode::NotExistUser));
}
} // namespace
