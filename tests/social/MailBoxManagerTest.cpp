/*
 * Checks the client's mailbox: conversations built from loaded pages and single messages, the
 * order of partners, and the counts of what is new. Load and Receive play the server's part, while
 * Messages and Users reduce the mailbox to numbers that are easy to compare. The mailbox takes
 * friends from FriendListData, so the constructor adds two there first.
 */
#include "social/MailBoxManager.h"

#include "client/player/MyUserData.h"
#include "engine/view/Label.h"
#include "protocol/ResultCode.h"
#include "social/FriendListData.h"
#include "social/SocialAnswers.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// Only the first two become friends. The poker team is none either, but is listed all the same.
constexpr uint64_t kAda = 7, kBen = 8, kStranger = 9, kPokerTeam = 11301010105;

class MailBoxTest : public GameTest {
protected:
    MailBoxTest()
    {
        for (const uint64_t uid : { kAda, kBen })
            FriendListData::Instance()->addFriend({ .FriendUniqueID = uid });
    }
    // Messages with these numbers, as a page of the server.
    void Load(uint64_t partner, std::initializer_list<uint64_t> numbers, uint64_t before = 0)
    {
        Response::LoadMessageMail page { .Result = 1, .MessageUniqueID = partner, .LastMailBoxIndex = before };
        // Odd numbers are written by the partner and even ones by user 1, who is the player here.
        // So message 2 is his own and message 3 is not.
        for (const uint64_t number : numbers)
            page.MessageMailInfoList.Add({ number, number % 2 ? partner : 1, std::to_string(number), "" });
        mail.SetLoadMessageMail(page);
    }
    void Receive(uint64_t sender, uint64_t number)
    {
        mail.SetNewMessageMailInfo({ .MailBoxIndex = number, .SenderUniqueID = sender, .Message = "Hello" });
    }
    std::vector<uint64_t> Messages(uint64_t partner) const
    {
        std::vector<uint64_t> numbers;
        for (const MessageData& message : mail.getMessages(partner)->MessageInfoList)
            numbers.push_back(message.MailBoxIndex);
        return numbers;
    }
    std::vector<uint64_t> Users() const
    {
        std::vector<uint64_t> uids;
        for (const MailBoxManager::User& user : mail.users())
            uids.push_back(user.OtherUniqueID);
        return uids;
    }

    MailBoxManager& mail = *MailBoxManager::Instance();
};

TEST_F(MailBoxTest, HistoryIsPutTogetherInOrderAndWithoutDoubles)
{
    // The page loaded next has 9 as well, and it must appear once.
    Receive(kAda, 9); // before any of it was loaded
    Load(kAda, { 6, 7, 8, 9 });
    Load(kAda, { 2, 3, 5 }, 6);
    // A page that overlaps two others adds nothing: 3, 5 and 6 are there already.
    Load(kAda, { 3, 5, 6 });
    EXPECT_THAT(Messages(kAda), ElementsAre(2, 3, 5, 6, 7, 8, 9));
    EXPECT_TRUE(mail.getMessages(kAda)->MessageInfoList[0].isMy);
    EXPECT_FALSE(mail.getMessages(kAda)->MessageInfoList[1].isMy);
    EXPECT_FALSE(mail.getMessages(kAda)->IsMaxDataLoadComplete);
    // An empty page before the oldest message means that there is no more to load.
    Load(kAda, {}, 2);
    EXPECT_TRUE(mail.getMessages(kAda)->IsMaxDataLoadComplete);
}

TEST_F(MailBoxTest, WhoeverWritesComesFirstAndThePlayerStaysWithHisPartner)
{
    Struct::List<MailBoxManager::User> page;
    for (const uint64_t uid : { kAda, kStranger, kBen, kPokerTeam })
        page.Add({ .OtherUniqueID = uid });
    mail.LoadMessageMailUserList(page);
    // The same page again must not double anybody. The stranger is left out both times.
    mail.LoadMessageMailUserList(page);
    EXPECT_THAT(Users(), ElementsAre(kAda, kBen, kPokerTeam));
    EXPECT_EQ(mail.currentUser()->OtherUniqueID, kAda);

    // Ben moves to the front, but the current partner is kept by who he is and not by his place,
    // so the player doesn't find himself writing to somebody else.
    Receive(kBen, 1);
    Receive(kBen, 2);
    EXPECT_THAT(Users(), ElementsAre(kBen, kAda, kPokerTeam));
    EXPECT_EQ(mail.currentUser()->OtherUniqueID, kAda);
    EXPECT_EQ(mail.users()[0].NewMessageMailCount, 2);
    EXPECT_EQ(mail._mailBoxInfo.NewMessageMailCount, 2);

    // The tab, the mark that turns the writing direction and the bell are taken out; the line
    // break stays.
    mail.SetNewMessageMailInfo({ .MailBoxIndex = 3, .SenderUniqueID = kBen, .Message = "a\tb\nc\u202e\u0007d" });
    EXPECT_EQ(mail.getMessages(kBen)->MessageInfoList.back().Message, "ab\ncd");

    // The current partner is gone, so the first one left takes his place.
    mail.DeleteMessageUser(kAda);
    EXPECT_EQ(mail.currentUser()->OtherUniqueID, kBen);
    EXPECT_FALSE(mail.StartConversation(kStranger));
    // Ada is still a friend, so her conversation can begin again, and she comes to the front.
    EXPECT_TRUE(mail.StartConversation(kAda));
    EXPECT_THAT(Users(), ElementsAre(kAda, kBen, kPokerTeam));
}

TEST_F(MailBoxTest, TheBadgeLeavesOutWhatHeCantRead)
{
    mail.Initialize({ .NewMessageMailCount = 4 });
    Struct::List<MailBoxManager::User> page;
    page.Add({ .OtherUniqueID = kAda, .NewMessageMailCount = 3 });
    page.Add({ .OtherUniqueID = kStranger, .NewMessageMailCount = 1 });
    // The server counted 4, of which 1 is the stranger's, so 3 remain. Taking it off again at the
    // second answer would give 2.
    for (int answer = 0; answer < 2; ++answer) { // the first one was late, and asked for again
        mail.LoadMessageMailUserList(page);
        EXPECT_EQ(mail._mailBoxInfo.NewMessageMailCount, 3);
    }
}

TEST_F(MailBoxTest, AUsualRefusalIsNoError)
{
    // Empties the log, so that only the two answers below are looked at.
    log.Take();
    GamePacketDispatcher_Response::DeleteMessageMail({ .Result = int16_t(ResultCode::Fail) });
    GamePacketDispatcher_Response::LoadPostalMail({ .Result = int16_t(ResultCode::NotExistData) });
    EXPECT_THAT(log.Take(),
        testing::IsSupersetOf(
            { "[Info] [Game] info DeleteMessageMail: Fail", "[Info] [Game] info LoadPostalMail: NotExistData" }));
}

TEST_F(MailBoxTest, CountsFollowWhatIsTakenAndNeverFallBelowNothing)
{
    mail.SetNewPostalMailInfo({ .MailItemIndex = 5 });
    // There is no present 6, so the count stays at 1.
    mail.deletePresentMail(6);
    EXPECT_EQ(mail._mailBoxInfo.NewPostalMailCount, 1);
    // The present is still listed while the count says none, so taking it would lead to -1.
    mail._mailBoxInfo.NewPostalMailCount = 0;
    mail.deletePresentMail(5);
    EXPECT_EQ(mail._mailBoxInfo.NewPostalMailCount, 0);
    EXPECT_THAT(mail.presents(), IsEmpty());

    // The total is made anew from the other counts and the 9 is not used: 1 + 2 + 3 = 6, while 1 +
    // 5 - 9 = -3 becomes 0.
    for (const auto& [messages, presents, total] : { std::tuple(5, -9, 0), { 2, 3, 6 } }) {
        mail._mailBoxInfo = { 1, 9, int16_t(messages), int16_t(presents) };
        mail.SetMailInfoCount();
        EXPECT_EQ(mail._mailBoxInfo.TotalNewCount, total);
    }
    // The last round has left 2 and 3 behind, which make the 5 on the badge; the 1 that the total
    // includes is missing there.
    const SceneObject& badge =
        Make(R"(<object><MailBadge/><object name="badge"><object name="text"><Label/></object></object></object>)");
    EXPECT_EQ(badge.FindPart<Label>("badge/text")->Text(), "5") << "at a table nobody answers an invitation";

    // The badge is on screen already and has to follow by itself.
    Receive(kAda, 1);
    EXPECT_EQ(badge.FindPart<Label>("badge/text")->Text(), "6");
    MyUserData::Instance()->Clear(); // another login
    EXPECT_THAT(mail.users(), IsEmpty());
    EXPECT_EQ(mail.getMessages(kAda), nullptr);
}
} // namespace
