/*
 * Lets several players log in one after the other at a single client and checks that the screens
 * show only what belongs to whoever is logged in. The fixture changes players by rewriting the
 * saved guest login and logging in again, and reads a screen by opening its pop-up afresh and
 * taking the text of one part. One test runs a table of screens for a first player, a stranger and
 * the first player again; the other follows a reward notice that still waits when the login
 * changes.
 */
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/UserData.h"
#include "data/user/LastLoginData.h"
#include "engine/view/Label.h"
#include "engine/view/TextField.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "protocol/EventMessages.h"
#include "social/FriendListData.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/Bot.h"
#include "table/guide/RangeGuide.h"
#include "tests/app/PlayTest.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/AwardPopupData.h"
#include "ui/popup/data/FriendPopupData.h"
#include "ui/popup/data/PlainPopupData.h"

using testing::ElementsAre;

namespace {
// Several players log in at one device, one after the other.
class PlayersTest : public PlayTest {
protected:
    using Login = LastLoginData::Login;
    // Without one he is a new guest.
    Login LogIn(const std::optional<Login>& saved = std::nullopt)
    {
        UserData::lastLogin->DeleteData("Guest");
        if (saved)
            UserData::lastLogin->SetLastLogin("Guest", saved->UniqueId, saved->AccessKey);
        LogInAgain();
        // Login has to have written an entry by now, as this is dereferenced unchecked. Callers
        // can keep the copy and pass it back later to return as the same player.
        return *UserData::lastLogin->GetData("Guest");
    }
    void LogInAgain()
    {
        GameClient::Instance()->Login();
        // The answers to the login arrive while the client steps, so callers may read the player's
        // data straight afterwards.
        client.Step(5);
    }
    // What a field or label of a pop-up shows when it is opened.
    template <class Record> std::string In(Record record, const std::string& path)
    {
        // Whatever is open is closed first, so the text comes from a fresh opening and not from an
        // earlier call.
        UIManager::Instance()->CloseAllPopups(true, true);
        client.Step(1);
        UIManager::Instance()->OpenPopupCommon(std::move(record));
        client.Step(1);
        const SceneObject* const part = Part(PopupTypeOf<Record>(), path);
        // A hidden part counts as showing nothing, whatever text it still carries.
        if (!part->IsActiveInScene())
            return "";
        const auto* const field = part->GetComponent<TextField>();
        return field ? field->Value() : part->GetComponent<Label>()->Text();
    }
    static SceneObject* Part(PopupType popup, const std::string& path) { return Client::Opened(popup).FindPart(path); }
    static void Type(PopupType popup, const char* path, const char* text)
    {
        Part(popup, path)->GetComponent<TextField>()->SetValue(text);
    }

    // As a member of the derived class it starts after the base has created the folder and is gone
    // before the base deletes it.
    Client client { folder, 1280, 720, true };
};
} // namespace

TEST_F(PlayersTest, NobodySeesWhatIsAnothers)
{
    ASSERT_TRUE(client.WaitForMenu());
    const uint64_t noor = Bot::UidOf(1);
    client.Servers.ForEachPlayer([&](Player& player) {
        player.Account.Profile.AccountName = "Ada";
        player.Account.Friends.Uids.Add(noor);
        player.Account.Events.PlayBonus = 777;
        player.Account.HandRanges.Add({ 0, "AA" });
        player.ChangeBankroll(1234);
    });
    // The changes above were made on the servers' side; the new login brings them to the client,
    // from which the chips and the friend's name below are read.
    LogInAgain();
    const Login ada = *UserData::lastLogin->GetData("Guest");
    const std::string adasChips = "$" + MyUserData::Instance()->bankroll().ToString(",");
    const std::string noorsName = *FriendListData::Instance()->friends().at(0).AccountName;

    const char kSearch[] = "addfriends/pelnarFriends/input/Label", kMessage[] = "message/input/Label";
    const FriendPopupData search { friendPage::addFriend }, write { friendPage::message, noor };
    struct Screen {
        const char* What;
        std::function<std::string()> Shown;
        std::string Adas, Others, AdasAgain;
    };
    // Each row reads its screen anew when called and holds what it must show in three phases: Ada
    // after a reconnection, the stranger, and Ada come back. The draft message returns with Ada;
    // the search and its result outlive a reconnection, but not a change of player.
    const std::vector<Screen> screens {
        { "name", [] { return Client::Text("top/profile/name"); }, "Ada", "", "Ada" },
        { "chips", [] { return Client::Text("top/chip/bankroll"); }, adasChips, "$30,000", adasChips },
        { "bonus that he may claim",
            [] {
                return UIManager::Instance()
                    ->eventTimeWinLoseBonusUI->FindPart<Label>("timewinlosebonus/chips/text")
                    ->Text();
            },
            "$777", "$0", "$777" },
        { "friends", [&] { return In(FriendPopupData(), "friends/count"); }, "1 / 100", "0 / 100", "1 / 100" },
        { "whom he writes to", [&] { return In(write, "message/userlist/startPos/0/name"); }, noorsName, "Poker Team",
            noorsName },
        { "what he is writing", [&] { return In(write, kMessage); }, "Are you there?", "", "Are you there?" },
        { "whom he looks for", [&] { return In(search, kSearch); }, noorsName, "", "" },
        { "whom he has found", [&] { return In(search, "addfriends/pelnarFriends/friendlist/startPos/0/name"); },
            noorsName, "", "" },
        { "the name that he wants", [&] { return In(ChangeNamePopupData(), "input/Label"); }, "Ada", "", "Ada" },
        { "his starting hands",
            [] {
                const auto* const range = UIManager::Instance()->rangeGuide->GetHandRangeList(HandRangeType::Ring);
                return range && !range->empty() ? range->front() : "";
            },
            "AA", "", "AA" },
    };

    // In closes the open pop-up before it opens the next, so the draft typed here must also
    // outlive the opening of the search.
    In(write, kMessage);
    Type(PopupType::Friend, kMessage, "Are you there?");
    In(search, kSearch);
    Type(PopupType::Friend, kSearch, noorsName.c_str());
    client.TapIn(PopupType::Friend, "addfriends/pelnarFriends/search");
    LogInAgain(); // what is his outlives a reconnection
    for (const Screen& screen : screens)
        EXPECT_EQ(screen.Shown(), screen.Adas) << screen.What;

    // The server tells the next one nothing of his own.
    client.Servers.On<Request::EventTimeWinLoseBonusInfo>([](Player&, const Request::EventTimeWinLoseBonusInfo&) {
        return Response::EventTimeWinLoseBonusInfo { .Result = int16_t(ResultCode::Fail) };
    });
    LogIn();
    // The new guest's own name cannot be known beforehand, so each row may show either its Others
    // value or this name.
    const std::string other = MyUserData::Instance()->accountName();
    for (const Screen& screen : screens)
        EXPECT_THAT(screen.Shown(), testing::AnyOf(screen.Others, other)) << screen.What;

    // The bonus is put back before Ada returns, so that the $777 in the last phase comes from the
    // server again.
    client.Servers.On<Request::EventTimeWinLoseBonusInfo>([](Player&, const Request::EventTimeWinLoseBonusInfo&) {
        return Response::EventTimeWinLoseBonusInfo { int16_t(ResultCode::Success), true, 0, 777 };
    });
    LogIn(ada);
    for (const Screen& screen : screens)
        EXPECT_EQ(screen.Shown(), screen.AdasAgain) << screen.What;
}

TEST_F(PlayersTest, ANoticeWaitsForWhomItIsMeant)
{
    ASSERT_TRUE(client.WaitForMenu());
    const auto notice = [this] {
        UIManager::Instance()->OpenPopupCommon(SettingPopupData()); // it has to wait
        client.Step(1);
        UIManager::Instance()->eventPopupQueue()->Reserve(LevelUpRewardPopupData { { { 7, 4321 } } });
    };
    notice();
    LogInAgain();
    client.Step(2);
    EXPECT_TRUE(client.IsOpen(PopupType::LevelUpReward));
    client.CloseNotes();
    notice();
    LogIn();
    // The second notice was meant for the player who left. The new guest must find it neither
    // waiting nor already on the screen, so both are checked.
    EXPECT_FALSE(UIManager::Instance()->eventPopupQueue()->IsInQueue(PopupType::LevelUpReward));
    EXPECT_FALSE(client.IsOpen(PopupType::LevelUpReward));
}
