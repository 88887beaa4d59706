/*
 * Taps the buttons of popups and tables once, then several times in quick succession on the same
 * spot, and compares what came of it. An outcome is made of the requests that reached the servers
 * and the popups that are open two seconds later; the quick taps may bring about less than the
 * single one, but nothing more. Before each attempt the screen is cleared and the popup opened
 * anew, so that both start from the same state. The second fixture adds tables and uses the test
 * parameter for the time between taps.
 */
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "engine/view/Button.h"
#include "engine/view/Toggle.h"
#include "engine/view/TouchBox.h"
#include "engine/view/TouchEvents.h"
#include "protocol/MailMessages.h"
#include "protocol/TableMessages.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/Bot.h"
#include "table/hud/TableHudUI.h"
#include "table/model/HoldemGameManager.h"
#include "tests/app/PlayTest.h"
#include "tests/ui/PopupRecords.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"

namespace {
// More quick taps on the same spot do nothing that the first hasn't done.
class DoubleTapTest : public PlayTest, public testing::WithParamInterface<size_t> {
protected:
    explicit DoubleTapTest(bool hasTables = false)
        : client(folder, 1280, 720, hasTables)
    {
    }
    using Names = std::vector<std::string>;
    // Both lists are sorted when Tap returns them, which Compare relies on. A name stands in them
    // as often as it occurred.
    struct Outcome {
        Names Sent, Open; // requests without what they say
    };

    void Clear()
    {
        UIManager::Instance()->CloseAllPopups(true, true);
        client.Step(1);
        client.CloseNotes();
    }
    // On top of another one of its kind: none when it closes by itself.
    IPopup* Open(const PopupRecord& record)
    {
        for (int i = 0; i < 2; ++i) {
            UIManager::Instance()->OpenPopupCommon(record);
            client.Step(1);
        }
        // The type is checked because after a second the popup may have closed by itself, or
        // another kind may lie on top.
        IPopup* const top = PopupManager::Instance()->GetTopPopup(true);
        return top && top->popupType() == record.Popup ? top : nullptr;
    }
    static Names Buttons(const SceneObject& above)
    {
        Names paths;
        // Paths are cut to what follows the parent and its slash: below "a/b" the length is 4, and
        // "a/b/close" becomes "close". They must be relative because the popup is closed and
        // opened again before they are used.
        const size_t length = above.Path().size() + 1;
        for (const TouchBox* const box : above.GetComponentsBelow<TouchBox>()) {
            const SceneObject& object = box->Object();
            if ((object.GetComponent<Button>() || object.GetComponent<TouchEvents>() || object.GetComponent<Toggle>())
                && ScriptedFinger::WouldTouch(ScriptedFinger::PlaceOf(object)) == &object)
                paths.push_back(object.Path().substr(length));
        }
        return paths;
    }
    // Asking once more for what is shown changes nothing.
    static bool IsQuestion(const std::string& message)
    {
        // These are compared as beginnings, so "Request::Load" also covers
        // "Request::LoadMessageMailUserList {}". A new request that only reads belongs in here, or
        // a repeated one will count as a difference.
        static constexpr const char* kQuestions[] = { "Request::Load", "Request::UserProfile", "Request::InventoryInfo",
            "Request::HoldemTable", "Request::ShopItemListInfo", "Request::ADInfo", "Request::Event",
            "Request::FindFriend", "Response::Echo", "Request::Echo" };
        return std::ranges::any_of(kQuestions, [&](const char* question) { return message.starts_with(question); });
    }
    // Of one tap, or of three so many seconds apart. The third on an X means what has come to light.
    Outcome Tap(const SceneObject& button, double apart)
    {
        // Place and name are read before the first tap, because the button may have moved or gone
        // by the second. The later taps go to the same spot, whatever lies there by then.
        const Vector2 place = ScriptedFinger::PlaceOf(button);
        // With 0 there is one tap; otherwise two on a button named "close" and three on the
        // others.
        const int more = apart == 0 ? 0 : button.Name() == "close" ? 1 : 2;
        // Throws away what arrived earlier, so that the outcome holds this button's requests and
        // no others.
        client.Servers.TakeReceived();
        client.Finger().Tap(place);
        for (int i = 0; i < more; ++i) {
            // Two frames are left for the tap itself, so that the taps begin the given time apart.
            // The difference must not be negative, which holds for the 0.2 and 0.4 seconds in use.
            client.Step(apart - 2 * App::kFrame);
            client.Finger().Tap(place);
        }
        client.Step(2);
        Outcome outcome { client.Servers.TakeReceived(), {} };
        std::erase_if(outcome.Sent, &IsQuestion);
        // Keeps the text up to the first space: "Request::ReplyInviteFriendMail {MailBoxIndex: 7,
        // ReplyFlag: true}" becomes "Request::ReplyInviteFriendMail". Messages without fields end
        // in " {}", so they have that space too.
        for (std::string& message : outcome.Sent)
            message.resize(message.find(' '));
        std::ranges::sort(outcome.Sent);
        for (int type = 0; type < int(PopupType::Max); ++type) {
            // Two open popups of one type put its name in twice, so a popup that was opened doubly
            // shows up in the comparison.
            const int count = PopupManager::Instance()->GetOpenedCountAllTargets(PopupType(type), false);
            outcome.Open.insert(outcome.Open.end(), size_t(count), PopupType_CONVERTER::toType(PopupType(type)));
        }
        std::ranges::sort(outcome.Open);
        return outcome;
    }

    static void Compare(const Outcome& once, const Outcome& often, const std::string& button)
    {
        // This counts repetitions: if one tap sent {A}, then {A, A} fails, while {A} and {} pass.
        // Fewer is allowed, because a later tap may close what the first one opened.
        EXPECT_TRUE(std::ranges::includes(once.Sent, often.Sent)) << button << testing::PrintToString(often.Sent);
        EXPECT_TRUE(std::ranges::includes(once.Open, often.Open)) << button << testing::PrintToString(often.Open);
    }

    Client client;
};

// The popups are dealt out in turn: share 1 takes records 1, 5, 9 and so on. Each share is a test
// of its own and can run beside the others.
constexpr size_t kShares = 4;

std::vector<PopupRecord> AllPages(uint64_t me, uint64_t friendUid)
{
    std::vector<PopupRecord> records = PopupRecords();
    std::erase_if(records, [](const PopupRecord& record) {
        return record.Popup == PopupType::DebugConsole || record.Popup == PopupType::DebugLogin
            || record.Popup == PopupType::EditPhoto // the system's picker covers it
            || record.Popup == PopupType::SocialPlayerBonus // and this one the network's dialog
            || record.Popup == PopupType::TournamentBlind; // comes and goes by itself
    });
    // Popups with several pages show other buttons on each, so each page gets a record of its own.
    for (const friendPage page : { friendPage::message, friendPage::present, friendPage::addFriend })
        records.push_back(FriendPopupData { page });
    for (const ProfilePage page : { ProfilePage::Profile, ProfilePage::Property, ProfilePage::Achievement })
        records.push_back(ProfilePopupData { page, me });
    records.push_back(ProfilePopupData { ProfilePage::Profile, friendUid, {}, {}, "Noor" });
    for (const ShopGroup page : { ShopGroup::Cash, ShopGroup::Property })
        records.push_back(ShopPopupData { page, me });
    return records;
}
} // namespace

TEST_P(DoubleTapTest, OnAnyButtonOfAPopupDoesWhatOneTapDoes)
{
    ASSERT_TRUE(client.WaitForMenu());
    const uint64_t me = MyUserData::Instance()->playerUid(), noor = Bot::UidOf(1);
    // Fills the account on the servers' side, so that the pages for friends, presents and
    // achievements have rows with buttons.
    client.Servers.ForEachPlayer([&](Player& player) {
        player.Account.Achievements[Feat::Chat] = 5;
        player.Account.Friends.Uids.Add(noor);
        for (uint64_t i = 2; i < 5; ++i)
            player.Account.Friends.Presents.Add(
                { .MailBoxIndex = i, .MailItemIndex = i, .SenderUniqueID = noor, .ItemIndex = 1, .ItemCount = 5 });
    });
    client.Servers.GiveItem(me, 101);
    // The client knows nothing yet of what was put into the account; signing in again makes it
    // load that.
    GameClient::Instance()->Login();
    client.Step(5);
    GameClient::Instance()->SendPacket(Request::SendMessageMail { noor, "Hello" });
    client.Step(5);

    const std::vector<PopupRecord> records = AllPages(me, noor);
    size_t tapped = 0;
    for (size_t i = GetParam(); i < records.size(); i += kShares) {
        Clear();
        const IPopup* const popup = Open(records[i]);
        const std::string name = PopupType_CONVERTER::toType(records[i].Popup);
        for (const std::string& path : popup ? Buttons(popup->Object()) : Names()) {
            std::optional<Outcome> once;
            // The first round, with 0.0, is the single tap that the other two are measured
            // against. Each round has a freshly opened popup.
            for (const double apart : { 0.0, 0.2, 0.4 }) {
                Clear();
                const IPopup* const again = Open(records[i]);
                const SceneObject* const button = again ? again->Object().Find(path) : nullptr;
                if (!button || !button->IsActiveInScene())
                    break; // the last tap has used it up
                const Outcome outcome = Tap(*button, apart);
                if (!once) {
                    once = outcome;
                    continue;
                }
                // Counts comparisons and not buttons: one that survives all three rounds adds 2.
                ++tapped;
                Compare(*once, outcome, name + "/" + path);
            }
        }
    }
    EXPECT_GT(tapped, 40u);
}

INSTANTIATE_TEST_SUITE_P(Share, DoubleTapTest, testing::Range<size_t>(0, kShares));

namespace {
struct OneDoubleTapTest : DoubleTapTest {
    OneDoubleTapTest()
        : DoubleTapTest(true)
    {
    }
};
} // namespace

TEST_P(OneDoubleTapTest, AnswersOneInvitationAndTakesOneSeat)
{
    ASSERT_TRUE(client.WaitForMenu());
    for (const char* const answer : { "yes", "no" }) {
        client.Servers.ForEachPlayer([](Player& player) {
            auto& invitations = player.Account.Friends.Invitations;
            // Each answer starts with the same three invitations. There must be more than one, so
            // that the next question can come up under the finger while it is still tapping.
            invitations = {};
            for (int i = 3; i < 6; ++i)
                invitations.Add({ uint64_t(i), Bot::UidOf(i), "Somebody" });
            player.Send(Notify::MailBoxInfo { .NewInviteFriendMailCount = 3 });
        });
        client.Step(0.5);
        client.Tap("top/friend");
        ASSERT_TRUE(client.IsOpen(PopupType::FriendYesNo));
        const IPopup& question = *PopupManager::Instance()->GetOpenedFirstPopup(PopupType::FriendYesNo);
        const Names sent = Tap(*question.FindPart(answer), 0.1 * double(GetParam())).Sent;
        EXPECT_EQ(std::ranges::count_if(
                      sent, [](const std::string& one) { return one.starts_with("Request::ReplyInviteFriendMail"); }),
            1)
            << answer;
        Clear();
    }

    client.Tap("bottom/play");
    const HoldemGameManager& tables = *HoldemGameManager::Instance();
    // The table's data may not have arrived yet, so a missing table counts as not seated.
    const auto isSeated = [&] {
        const TablePtr table = tables.GetTableData(tables.currentTableNumber);
        return table && table->myPlayer();
    };
    ASSERT_TRUE(client.WaitFor(isSeated));
    GameClient::Instance()->SendPacket(Request::StandUpGame { .TableNumber = tables.currentTableNumber });
    ASSERT_TRUE(client.WaitFor([] { return Client::FindText("Sit") != nullptr; }));
    client.Step(1);
    // ElementsAre wants exactly one entry: a second popup for the same seat would fail as well.
    EXPECT_THAT(Tap(*Client::FindText("Sit"), 0.1 * double(GetParam())).Open, testing::ElementsAre("Buyin"));
}

TEST_P(OneDoubleTapTest, OnAnyButtonAtATableDoesWhatOneTapDoes)
{
    ASSERT_TRUE(client.WaitForMenu());
    client.Servers.Play().StopThinking();
    client.Tap("bottom/play");
    const HoldemGameManager& tables = *HoldemGameManager::Instance();
    ASSERT_TRUE(client.WaitFor([&] { return tables.GetTableData(tables.currentTableNumber) != nullptr; }));
    GameClient::Instance()->SendPacket(Request::StandUpGame { .TableNumber = tables.currentTableNumber });
    ASSERT_TRUE(client.WaitFor([] { return Client::FindText("Sit") != nullptr; })); // who doesn't play loses his seat
    client.Step(1);
    size_t tapped = 0;
    // A fault may make him leave, and the table goes.
    for (const Ref all : { Ref(&UIManager::Instance()->tableHudUI->Object()),
             Ref(&tables.GetCurrentTableCtrler()->tableUI()->Object()) }) {
        for (const std::string& path : Buttons(*all)) {
            if (path.starts_with("table/players"))
                continue; // they come and go
            // The outcome is taken first and the screen put in order afterwards, so the cleaning
            // up doesn't count. The part is looked up again for each tap.
            const auto tap = [&](double apart) {
                const Outcome outcome = Tap(*all->FindPart(path), apart);
                if (Client::FindText("Resume"))
                    client.TapText("Resume"); // closes the menu
                client.PressBack(); // from the chat or the slot machine
                client.PressBack();
                Clear();
                return outcome;
            };
            const Outcome once = tap(0);
            Compare(once, tap(0.1 * double(GetParam())), path);
            ++tapped;
        }
    }
    EXPECT_GT(tapped, 5u);
}

TEST_P(OneDoubleTapTest, PopupsCloseOneAfterTheOther)
{
    ASSERT_TRUE(client.WaitForMenu());
    UIManager::Instance()->OpenPopupCommon(
        ProfilePopupData { ProfilePage::Profile, MyUserData::Instance()->playerUid() });
    client.Step(1);
    UIManager::Instance()->OpenPopupCommon(RangeGuidePopupData {});
    client.Step(1);
    UIManager::Instance()->OpenPopupCommon(FriendPopupData {});
    client.Step(1);
    // The place of the topmost X serves for all three taps. The slow ones close the popups below
    // from there too.
    const Vector2 place = ScriptedFinger::PlaceOf(*Client::Opened(PopupType::Friend).FindPart("close"));
    for (int i = 0; i < 3; ++i) {
        client.Finger().Tap(place);
        client.Step(0.1 * double(GetParam()) - 2 * App::kFrame);
    }
    // At 0.2 seconds the profile, the lowest of the three, must survive the three taps; at 0.4
    // each tap closes one popup and it is gone as well.
    EXPECT_EQ(Client::IsOpen(PopupType::Profile), GetParam() == 2) << "by single taps, and not by double taps";
}

INSTANTIATE_TEST_SUITE_P(Tenths, OneDoubleTapTest, testing::Values(2, 4));
