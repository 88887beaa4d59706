#include <SDL.h>
#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "engine/files/Files.h"
#include "engine/social/ScriptedSocialSdk.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/TextField.h"
#include "lobby/LobbyPlayerFrame.h"
#include "protocol/TableMessages.h"
#include "social/FriendListData.h"
#include "social/MailBoxManager.h"
#include "social/facebook/SocialPlayerBonusRequester.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/Bot.h"
#include "standin/player/Client.h"
#include "table/model/HoldemGameManager.h"
#include "table/space/GameSpaceManager.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/FriendPopupData.h"

namespace {
// A new player in the running client.
class FriendsTest : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(client.WaitForMenu()); }

    // The friends popup must be open and have this part, as the result is used without a check. A
    // reference kept from here is good only as long as that popup exists.
    static SceneObject& Part(const std::string& path) { return *Client::Opened(PopupType::Friend).FindPart(path); }
    void Type(const std::string& field, const char* text)
    {
        client.TapIn(PopupType::Friend, field);
        Part(field).GetComponent<TextField>()->TypeText(text);
    }
    // Goes from the empty friend list through the search to the first row found, and waits for the
    // request to be accepted. It must be the player's first friend: with one already in the list,
    // the wait would end at once.
    void Befriend(const char* name)
    {
        client.Tap("top/friend");
        client.TapIn(PopupType::Friend, "friends/explain/text"); // "Add friends"
        Type("addfriends/pelnarFriends/input/Label", name);
        client.TapIn(PopupType::Friend, "addfriends/pelnarFriends/search");
        client.TapIn(PopupType::Friend, "addfriends/pelnarFriends/friendlist/startPos/0/request");
        const IPopup& question = Client::Opened(PopupType::FriendYesNo);
        EXPECT_FALSE(question.FindPart("pic/loading")->IsActive()) << "his photo is there already";
        client.TapIn(PopupType::FriendYesNo, "yes");
        client.Step(0.5);
        EXPECT_TRUE(client.IsOpen(PopupType::Toast)) << "says that the request has gone out";
        ASSERT_TRUE(client.WaitFor([] { return !FriendListData::Instance()->friends().empty(); }));
        client.Step(3);
    }
    // Takes a seat and gives it up again. The table stays open, and the player is there as an
    // onlooker.
    void WatchATable()
    {
        client.Tap("bottom/play");
        const HoldemGameManager& tables = *HoldemGameManager::Instance();
        ASSERT_TRUE(client.WaitFor([&] { return tables.GetTableData(tables.currentTableNumber) != nullptr; }));
        GameClient::Instance()->SendPacket(Request::StandUpGame { .TableNumber = tables.currentTableNumber });
        client.Step(5);
    }
    // How the last message reads.
    static std::string LastMessage()
    {
        // Row 0 is the newest message. Each row has a bubble for either side, and the active one
        // tells who wrote it.
        const std::string path = "message/messagelist/startPos/0/";
        for (const char* const side : { "sendmessage", "receivemessage" }) {
            // The inner brackets make a string first; two plain character pointers couldn't be
            // added. The result reads like "sendmessage: Are you there?".
            if (Part(path + side).IsActive())
                return side + (": " + Part(path + side + "/text").GetComponent<Label>()->Text());
        }
        return "";
    }

private:
    struct Folder {
        Folder() { Files::CreatePrivateFolder(Path); }
        ~Folder() { Files::DeleteTree(Path); }
        const std::string Path = std::filesystem::temp_directory_path() / ("poker-friends-" + std::to_string(getpid()));
    };
    // Stands before the client, so that the folder exists when the client starts and is deleted
    // only after the client is gone.
    const Folder _folder;

protected:
    Client client { _folder.Path, 1280, 720, true };
    MailBoxManager& mail = *MailBoxManager::Instance();
};
} // namespace

TEST_F(FriendsTest, ANewPlayerFindsAFriendAndWritesWithHim)
{
    Befriend("noor");
    client.TapIn(PopupType::Friend, "common/menu/friends");
    EXPECT_EQ(Part("friends/count").GetComponent<Label>()->Text(), "1 / 100");
    EXPECT_TRUE(Part("friends/friendlist/startPos/0/newfriend").IsActive());

    client.TapIn(PopupType::Friend, "friends/friendlist/startPos/0/message");
    Type("message/input/Label", "Are you there?");
    client.TapIn(PopupType::Friend, "message/send");
    client.Step(0.5);
    EXPECT_EQ(LastMessage(), "sendmessage: Are you there?");
    EXPECT_EQ(Part("message/input/Label").GetComponent<TextField>()->Value(), "");

    // Who reads what comes in has no new mail, and keeps what he is writing and to whom.
    Type("message/input/Label", "And");
    // More than one message means that the answer to the first has come in.
    ASSERT_TRUE(client.WaitFor(
        [&] { return mail.getMessages(mail.currentUser()->OtherUniqueID)->MessageInfoList.size() > 1; }));
    client.Step(0.5);
    EXPECT_THAT(LastMessage(), testing::StartsWith("receivemessage: "));
    EXPECT_EQ(mail._mailBoxInfo.NewMessageMailCount, 0);
    EXPECT_EQ(Part("message/input/Label").GetComponent<TextField>()->Value(), "And");
    // What is half written belongs to a partner: the second row shows an empty field, and going
    // back to the first brings "And" again.
    client.TapIn(PopupType::Friend, "message/userlist/startPos/1");
    EXPECT_EQ(Part("message/input/Label").GetComponent<TextField>()->Value(), "") << "it is for the other";
    client.TapIn(PopupType::Friend, "message/userlist/startPos/0");
    EXPECT_EQ(Part("message/input/Label").GetComponent<TextField>()->Value(), "And");

    // A line may be finished before the last one has arrived, and with a word that is still being composed.
    client.Servers.Game().Delay(1);
    // Return sends "And". With the answers held back for a second, the next message goes out while
    // this one is still under way.
    client.TapIn(PopupType::Friend, "message/input/Label");
    client.Finger().PressKey(SDLK_RETURN);
    client.Finger().Compose("안녕");
    client.TapIn(PopupType::Friend, "message/send");
    client.Step(2);
    std::vector<std::string> sent;
    // The list holds both sides' messages, so the player's own are picked out. Their order must be
    // the order of sending.
    for (const MessageData& message : mail.getMessages(mail.currentUser()->OtherUniqueID)->MessageInfoList) {
        if (message.isMy)
            sent.push_back(message.Message);
    }
    EXPECT_THAT(sent, testing::ElementsAre("Are you there?", "And", "안녕"));

    // Each is answered. A letter that came later would open the conversation anew.
    ASSERT_TRUE(client.WaitFor(
        [&] { return mail.getMessages(mail.currentUser()->OtherUniqueID)->MessageInfoList.size() == 6; }));
    client.TapIn(PopupType::Friend, "message/delete");
    client.Step(0.5);
    EXPECT_EQ(mail.users().size(), 1u) << "the welcome is still there";

    client.TapIn(PopupType::Friend, "common/menu/friends");
    client.TapIn(PopupType::Friend, "friends/friendlist/startPos/0/delete");
    client.TapIn(PopupType::FriendYesNo, "yes");
    client.Step(0.5);
    EXPECT_TRUE(client.IsOpen(PopupType::FriendDeleteConfirm));
    // With the only friend gone, the list shows its explanation again.
    EXPECT_TRUE(Part("friends/explain").IsActive());
    client.Step(3);
    EXPECT_FALSE(client.IsOpen(PopupType::FriendDeleteConfirm));
}

TEST_F(FriendsTest, TheLampOverTheSearchGoesOutWhenNobodyIsFound)
{
    client.Tap("top/friend");
    client.TapIn(PopupType::Friend, "common/menu/addfriends");
    client.Step(1);
    EXPECT_FALSE(Part("addfriends/tabMenu").IsActive()) << "he has one way only";
    const std::string page = "addfriends/pelnarFriends/";
    // The same widget is read before and after the search, so the popup has to stay open in
    // between.
    const Widget& light = *Part(page + "nobody/lights/light").GetComponent<Widget>();
    EXPECT_EQ(light.Alpha(), 1);
    Type(page + "input/Label", "nobody");
    client.TapIn(PopupType::Friend, page + "search");
    client.Step(1);
    EXPECT_EQ(light.Alpha(), 0);

    // Sets the whole value, so that "nobody" is replaced and not added to.
    Part(page + "input/Label").GetComponent<TextField>()->SetValue("noor");
    client.TapIn(PopupType::Friend, page + "search");
    client.Step(1);
    EXPECT_FALSE(Part(page + "nobody").IsActive());
    EXPECT_TRUE(Part(page + "friendlist/startPos/0").IsActive());
}

TEST_F(FriendsTest, AConversationKeepsItsPartnerWhileThePlayerWritesElsewhere)
{
    // The friends are put straight into the client's list, since this test needs partners and not
    // the way to them.
    for (const int bot : { 3, 4 })
        FriendListData::Instance()->addFriend({ .FriendUniqueID = Bot::UidOf(bot) });
    WatchATable();
    GameSpaceManager& space = *GameSpaceManager::Instance();
    for (const int place : { 0, 1 }) { // the table, the slot machine
        space.Move(place, true);
        client.Step(1);
        // Place 0 gets bot 3 and place 1 gets bot 4. Each place keeps a friends popup of its own,
        // while the current partner is shared and has to follow the player.
        UIManager::Instance()->OpenPopupCurrentTable(FriendPopupData { friendPage::message, Bot::UidOf(3 + place) });
        client.Step(1);
    }
    EXPECT_EQ(mail.currentUser()->OtherUniqueID, Bot::UidOf(4));
    // Going back opens nothing new: the popup that was left there must make its partner the
    // current one again.
    space.Move(0, true);
    client.Step(1);
    EXPECT_EQ(mail.currentUser()->OtherUniqueID, Bot::UidOf(3));
}

TEST_F(FriendsTest, AHalfWrittenLetterFollowsThePlayer)
{
    WatchATable();
    GameSpaceManager& space = *GameSpaceManager::Instance();
    // The index is the place: 0 is the field at the table, 1 the one at the slot machine. Both
    // popups stay open, so both fields can be read to the end.
    std::vector<TextField*> fields;
    for (const int place : { 0, 1 }) { // the table, the slot machine
        space.Move(place, true);
        client.Step(1);
        UIManager::Instance()->OpenPopupCurrentTable(FriendPopupData { friendPage::message });
        client.Step(1);
        const auto open = PopupManager::Instance()->GetOpenedPopupsAllTargets(PopupType::Friend);
        fields.push_back(open.back()->FindPart<TextField>("message/input/Label"));
        // The second popup must open with what was begun in the first.
        EXPECT_EQ(fields.back()->Value(), place == 0 ? "" : "Are you");
        fields.back()->SetValue(place == 0 ? "Are you" : "Are you there?");
    }
    client.Step(0.1);
    EXPECT_EQ(fields[0]->Value(), "Are you there?");
    // Raises the field's event directly, as a finished line would. Sending from one popup must
    // empty the field in the other too.
    fields[1]->Submitted(*fields[1]);
    client.Step(0.1);
    EXPECT_EQ(fields[0]->Value(), "") << "it was sent";
}

TEST_F(FriendsTest, ALongMessageIsSeenWhole)
{
    client.Tap("top/friend");
    client.TapIn(PopupType::Friend, "common/menu/message"); // the welcome has four lines
    client.Step(0.5);
    const SceneObject& bubble = Part("message/messagelist/startPos/0/receivemessage");
    ASSERT_TRUE(bubble.IsActive());
    const Panel& view = *Part("message/messagelist").GetComponent<Panel>();
    // Measured relative to the view, so that the box can be compared with the view's clip region.
    const Box box = WidgetBounds(bubble, &view.Object());
    const Vector4 clip = view.FinalClipRegion();
    // Makes sure that the bubble really is tall; a single line would fit in any case.
    EXPECT_GT(box.Max.Y - box.Min.Y, 100);
    // The clip region holds its centre in Y and its height in W, so its edges are Y - W / 2 and Y
    // + W / 2.
    EXPECT_GE(box.Min.Y, clip.Y - clip.W / 2);
    EXPECT_LE(box.Max.Y, clip.Y + clip.W / 2);
}

TEST_F(FriendsTest, WhoWritesToSomebodyWhoIsNoFriendAnyMoreIsToldSo)
{
    Befriend("noor");
    client.TapIn(PopupType::Friend, "common/menu/friends");
    client.TapIn(PopupType::Friend, "friends/friendlist/startPos/0/message");
    // Ends the friendship on the servers alone. The client still believes in it and lets the
    // player write.
    client.Servers.ForEachPlayer([](Player& player) { player.Account.Friends.Uids = {}; });
    Type("message/input/Label", "Are you there?");
    // The refusal comes four seconds later, after "Hello?" has been typed. The rejected text must
    // return to the field in front of that and not replace it.
    client.Servers.Game().Delay(4);
    client.TapIn(PopupType::Friend, "message/send");
    Type("message/input/Label", "Hello?");
    client.Step(4);
    EXPECT_TRUE(client.IsOpen(PopupType::MsgOk));
    EXPECT_EQ(Part("message/input/Label").GetComponent<TextField>()->Value(), "Are you there? Hello?");

    // No answer comes. The notice that tells it ends the word that he is composing.
    client.PressBack();
    client.Servers.Game().Silence();
    client.TapIn(PopupType::Friend, "message/send");
    Type("message/input/Label", "Oh, ");
    client.Finger().Compose("hey");
    // Long enough for the client to give up waiting. The composed "hey" must still be in the field
    // behind the text that comes back.
    client.Step(11);
    EXPECT_EQ(Part("message/input/Label").GetComponent<TextField>()->Value(), "Are you there? Hello? Oh, hey");
}

TEST_F(FriendsTest, OlderMessagesComeWhileThePlayerReadsOn)
{
    Befriend("noor");
    const uint64_t noor = FriendListData::Instance()->friends()[0].FriendUniqueID;
    for (int i = 0; i < 70; ++i)
        GameClient::Instance()->SendPacket(Request::SendMessageMail { noor, std::to_string(i) });
    client.Step(12); // he has answered, too
    client.PressBack();
    // Losing the connection makes the client load the conversation afresh, beginning with the
    // newest part. Without that it would still hold what it saw go by.
    client.Servers.GoAway();
    client.Step(1);
    client.Servers.ComeBack();
    client.Step(20);
    client.CloseNotes();

    client.Tap("top/friend");
    client.TapIn(PopupType::Friend, "common/menu/message");
    client.TapIn(PopupType::Friend, "message/userlist/startPos/0");
    const auto held = [&] { return mail.getMessages(noor)->MessageInfoList.size(); };
    EXPECT_EQ(held(), 30u);
    const SceneObject& list = Part("message/messagelist");
    const Vector2 middle = ScriptedFinger::PlaceOf(Part("message/drag"));
    float place = 0;
    // Drags until the client knows that nothing older is left; the limit of 200 ends the loop if
    // that doesn't happen.
    for (int i = 0; i < 200 && !mail.getMessages(noor)->IsMaxDataLoadComplete; ++i) {
        client.Finger().Drag(middle + Vector2 { 0, 150 }, middle - Vector2 { 0, 150 });
        client.Step(0.1);
        // A drag covers 300, and the list must follow by 199 to 301. Older messages that are put
        // in above must not shift what the player is looking at.
        ASSERT_NEAR(list.LocalPosition().Y, place - 250, 51) << "the view has jumped, or stands still";
        place = list.LocalPosition().Y;
    }
    // 70 messages and 70 answers.
    EXPECT_EQ(held(), 140u);
}

TEST_F(FriendsTest, AllPartnersAreFoundAtTheEndOfTheirList)
{
    for (const PlayerAccount& account : client.Servers.Accounts().All()) {
        if (!account.IsBot())
            continue;
        // The servers refuse letters to somebody who isn't a friend, so each bot becomes one
        // before it is written to.
        client.Servers.ForEachPlayer([&](Player& player) { player.Account.Friends.Uids.Add(account.Uid()); });
        GameClient::Instance()->SendPacket(Request::SendMessageMail { account.Uid(), "Hello" });
    }
    client.Step(10); // all have answered
    client.Servers.GoAway();
    client.Step(1);
    client.Servers.ComeBack();
    client.Step(20);
    client.CloseNotes();
    const size_t all = FriendListData::Instance()->friends().size(); // with the welcome, without the deleted one
    // Shows that only a part of the partners has been loaded; otherwise the scrolling below would
    // prove nothing.
    EXPECT_LT(mail.users().size(), all);

    client.Tap("top/friend");
    client.TapIn(PopupType::Friend, "common/menu/message");
    client.TapIn(PopupType::Friend, "message/delete");
    client.Step(0.5);
    // Moves on in small steps with time between them, so that further partners can arrive on the
    // way to the end.
    for (int i = 0; i < 20; ++i) {
        Part("message/userlist").GetComponent<ScrollArea>()->MoveBy({ 0, 100 });
        client.Step(0.1);
    }
    EXPECT_EQ(mail.users().size(), all);
}

TEST_F(FriendsTest, APresentIsTakenAndFreeChipsAreSentBack)
{
    Befriend("noor");
    // The present comes from the new friend, some time after the request was accepted.
    ASSERT_TRUE(client.WaitFor([&] { return !mail.presents().empty(); }));
    client.TapIn(PopupType::Friend, "common/menu/present");
    const Money before = MyUserData::Instance()->bankroll();
    client.TapIn(PopupType::Friend, "present/presentlist/startPos/0/getFreeChips");
    client.TapIn(PopupType::MsgYesNo, "yes");
    client.Step(0.5);
    EXPECT_EQ(MyUserData::Instance()->bankroll(), before + 2000);
    // The only present is taken: the page explains itself again, and the menu's badge is gone.
    EXPECT_TRUE(Part("present/explain").IsActive());
    EXPECT_FALSE(Part("common/menu/present/count").IsActive());

    client.TapIn(PopupType::Friend, "common/menu/friends");
    client.TapIn(PopupType::Friend, "friends/friendlist/startPos/0");
    client.TapIn(PopupType::Profile, "contents/menu/chipgift");
    EXPECT_TRUE(client.IsOpen(PopupType::Toast));
}

TEST_F(FriendsTest, InvitationsAreAskedAboutOneByOneUntilThePlayerHasEnough)
{
    // Each invitation is stored in the account and also announced, so that the servers can find it
    // when the client answers.
    client.Servers.ForEachPlayer([](Player& player) {
        for (uint64_t number = 1; number <= 3; ++number) {
            const Struct::InviteFriendMailInfo invitation { number, Bot::UidOf(int(number)), "Somebody" };
            player.Account.Friends.Invitations.Add(invitation);
            player.Send(Notify::NewInviteFriendMailInfo { invitation });
        }
    });
    client.Step(0.5);
    EXPECT_EQ(client.Text("top/friend/pic/count"), "4") << "with the welcome";
    client.Tap("top/friend");
    // The three ways out of the question, one for each invitation: accepted, declined and put off.
    client.TapIn(PopupType::FriendYesNo, "yes");
    client.TapIn(PopupType::FriendYesNo, "no");
    client.TapIn(PopupType::FriendYesNo, "close");
    client.Step(1);
    EXPECT_FALSE(client.IsOpen(PopupType::FriendYesNo));
    ASSERT_EQ(FriendListData::Instance()->friends().size(), 1u);
    EXPECT_TRUE(FriendListData::Instance()->isNewFriend(Bot::UidOf(1)));

    // The third is still there for another time, though the badge no longer counts it.
    client.Servers.ForEachPlayer([](Player& player) { EXPECT_EQ(player.Account.Friends.Invitations.size(), 1u); });
    client.Tap("top/friend");
    EXPECT_TRUE(client.IsOpen(PopupType::Friend));
}

TEST_F(FriendsTest, FriendsAreMarkedInTheListOfTables)
{
    // With every bot a friend, each player shown in the list must carry the emblem, whichever
    // tables come up.
    for (const PlayerAccount& account : client.Servers.Accounts().All()) {
        if (account.IsBot())
            FriendListData::Instance()->addFriend({ .FriendUniqueID = account.Uid() });
    }
    client.Tap("tiles/tables");
    client.Step(2);
    const auto frames = Client::Opened(PopupType::HoldemTable).Object().GetComponentsBelow<LobbyPlayerFrame>();
    ASSERT_FALSE(frames.empty());
    for (const LobbyPlayerFrame* const frame : frames)
        EXPECT_TRUE(frame->FindPart("player_frame/friendEmblem")->IsActive());
}

TEST_F(FriendsTest, WhoSignsInWithTheNetworkFindsHisFriendsFromThereAndIsPaidForSharing)
{
    client.Tap("bottom/loginWithFacebookButton");
    SocialPlayerBonusRequester::Instance()->RequestBonusList(MyUserData::Instance()->playerUid()); // as the menu does
    ASSERT_TRUE(client.WaitFor([] { return Client::IsOpen(PopupType::SocialPlayerBonus); }));
    client.Step(1);
    const Money before = MyUserData::Instance()->bankroll();
    // The cast to a reference throws if another network is in use, which ends the test here and
    // not somewhere later.
    auto& network = dynamic_cast<ScriptedSocialSdk&>(*SocialSdk::Current());
    network.AnswerSeconds = 2;
    // The network takes two seconds to answer, so the second tap falls into the wait. It must not
    // ask again.
    for (int i = 0; i < 2; ++i)
        client.TapIn(PopupType::SocialPlayerBonus, "view/startPos/0/body/main/share");
    EXPECT_EQ(std::ranges::count(network.Questions(), "share"), 1);
    network.AnswerSeconds = 0;
    client.Step(3);
    EXPECT_EQ(MyUserData::Instance()->bankroll(), before + 3000);
    client.TapIn(PopupType::SocialPlayerBonus, "view/startPos/0/body/main/share");
    client.Step(1);
    EXPECT_FALSE(client.IsOpen(PopupType::SocialPlayerBonus)) << "all are shared";
    // The first bonus brought 3000 and the second 1500, both counted from before the first.
    EXPECT_EQ(MyUserData::Instance()->bankroll(), before + 4500);

    client.Tap("top/friend");
    client.TapIn(PopupType::Friend, "common/menu/addfriends");
    client.Step(1);
    const std::string rows = "addfriends/facebookFriends/facebookfriendslist/startPos/";
    EXPECT_EQ(Part(rows + "0/name").GetComponent<Label>()->Text(), "Amara");
    EXPECT_EQ(Part(rows + "0/facebookname").GetComponent<Label>()->Text(), "(Mina Park)");
    // The network's name follows the player's name at a distance of 20, so it depends on the
    // printed width and not on the size of the label.
    EXPECT_EQ(Part(rows + "0/facebookname").LocalPosition().X,
        Part(rows + "0/name").LocalPosition().X + Part(rows + "0/name").GetComponent<Label>()->PrintedSize().X + 20);
    EXPECT_TRUE(Part(rows + "2").IsActive());
    EXPECT_FALSE(Part(rows + "3").IsActive());
}

TEST_F(FriendsTest, AQuestionAnswersItselfWhenBothHaveAsked)
{
    const uint64_t noor = Bot::UidOf(1);
    client.Servers.ForEachPlayer([noor](Player& player) {
        const Struct::InviteFriendMailInfo invitation { 7, noor, "Noor" };
        player.Account.Friends.Invitations.Add(invitation);
        player.Send(Notify::NewInviteFriendMailInfo { invitation });
    });
    client.Step(0.5);
    client.Tap("top/friend");
    ASSERT_TRUE(client.IsOpen(PopupType::FriendYesNo));
    client.Servers.TakeReceived();
    // The servers report the friendship while the question is still open, so the player has
    // nothing left to decide.
    client.Servers.ForEachPlayer([noor](Player& player) { player.Send(Notify::AddFriend { { { noor } } }); });
    client.Step(1);
    EXPECT_FALSE(client.IsOpen(PopupType::FriendYesNo));
    // The question closes with a yes to its own invitation, number 7, so that this doesn't stay
    // behind unanswered.
    EXPECT_THAT(client.Servers.TakeReceived(),
        testing::Contains("Request::ReplyInviteFriendMail {MailBoxIndex: 7, ReplyFlag: true}"));
}

TEST_F(FriendsTest, ChatsThatDidNotComeAreAskedForAgain)
{
    // Replaces the servers' handler by one that does nothing: the request arrives, but no list of
    // chats comes back.
    client.Servers.On<Request::LoadMessageMailUserList>([](Player&, const Request::LoadMessageMailUserList&) {});
    GameClient::Instance()->Login();
    client.Step(15);
    client.CloseNotes();
    // Drops the requests from signing in, so that the one found below must come from opening the
    // page.
    client.Servers.TakeReceived();
    client.Tap("top/friend");
    client.TapIn(PopupType::Friend, "common/menu/message");
    client.Step(0.5);
    EXPECT_THAT(client.Servers.TakeReceived(), testing::Contains("Request::LoadMessageMailUserList {}"));
}
