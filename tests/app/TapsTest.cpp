/*
 * Taps one button after another while the game server refuses, ignores or cuts off the request,
 * and checks that the player is told and can go on. Each test first prepares accounts, events or a
 * table, then hands Check a list of rows. A row's Go leads to the button and its Do makes the
 * final tap; Check runs both once for each trouble and looks at the requests received, the text
 * kept in the field, the notice and the login. The rows run in order on one client, so what one
 * leaves behind meets the next.
 */
#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "client/player/MyProfile.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/host/DesktopHost.h"
#include "engine/view/Button.h"
#include "engine/view/TextField.h"
#include "events/DoOverAgainEventUI.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "minigames/MiniGameManager.h"
#include "minigames/SlotMachineManager.h"
#include "protocol/GameTypes.h"
#include "protocol/TableMessages.h"
#include "shop/BuyChipSlot.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/table/Bot.h"
#include "table/hud/TableHudUI.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableUI.h"
#include "table/space/GameSpaceManager.h"
#include "tests/app/PlayTest.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/EventPopupData.h"
#include "ui/popup/data/FriendPopupData.h"
#include "ui/popup/data/PhotoPopupData.h"
#include "ui/popup/data/PlainPopupData.h"
#include "ui/popup/data/ProfilePopupData.h"
#include "ui/popup/data/PromotionPopupData.h"
#include "ui/popup/data/ShopPopupData.h"
#include "ui/popup/data/TablePopupData.h"

using testing::Contains;
using testing::StartsWith;

namespace {
// What a button sends for the player is refused, never answered or cut off. Each time he reads so, unless he gets what
// he wanted all the same; he finds what he has typed, and can tap again.
class TapsTest : public PlayTest {
protected:
    using Step = std::function<void()>;
    // A row may stop after Do and take the defaults: nothing typed, and a message box as the
    // notice. The fields are filled in order, so a row with its own IsTold has to give Typed as
    // well, even if that is only an empty text.
    struct Tap {
        const char* Request;
        Step Go; // until the button can be seen
        Step Do; // the last tap
        std::function<std::string()> Typed = [] { return ""; }; // what stands in the screen's field after Go
        std::function<bool()> IsTold = [] { return Client::IsOpen(PopupType::MsgOk); };
    };

    // Dereferences what it finds, so the popup must be open and the path must exist in it.
    static SceneObject& Part(PopupType popup, const std::string& path) { return *Client::Opened(popup).FindPart(path); }
    static std::string ValueIn(PopupType popup, const std::string& path)
    {
        return Part(popup, path).GetComponent<TextField>()->Value();
    }
    // Leaves a field alone that already holds the text. Otherwise it taps the field first, as a
    // player would, and then sets the value directly.
    void Type(PopupType popup, const std::string& path, const char* text)
    {
        if (ValueIn(popup, path) == text)
            return;
        client.TapIn(popup, path);
        Part(popup, path).GetComponent<TextField>()->SetValue(text);
    }
    // Builds a step to be run later. It keeps the pointer and no copy of the text, so path has to
    // outlive the step, as string literals do.
    Step In(PopupType popup, const char* path)
    {
        return [this, popup, path] { client.TapIn(popup, path); };
    }
    template <class Record> void Open(Record record)
    {
        UIManager::Instance()->OpenPopupCurrentTable(std::move(record));
        client.Step(1);
    }
    // Gives every round the same start, with no popup or note left from the one before.
    void Clear()
    {
        UIManager::Instance()->CloseAllPopups(true, true);
        client.Step(1);
        client.CloseNotes();
    }

    // Runs each row four times, once for each trouble. The order within a round matters: Go
    // reaches the button first, and only then is the trouble set, so that it hits the last tap and
    // not the way to it.
    void Check(const std::vector<Tap>& taps)
    {
        // The refusal comes twice: the last round shows that the button works again after the
        // connection was cut, and that the typed text has survived this.
        const std::pair<const char*, Step> troubles[] = {
            { "refused", [this] { client.Servers.Game().Refuse(ResultCode::Fail); } },
            { "never answered", [this] { client.Servers.Game().Silence(); } },
            { "cut off", [this] { client.Servers.Game().Cut(); } },
            { "refused again", [this] { client.Servers.Game().Refuse(ResultCode::Fail); } },
        };
        for (const Tap& tap : taps) {
            std::string typed;
            for (const auto& [name, happens] : troubles) {
                SCOPED_TRACE(std::string(tap.Request) + ", " + name);
                Clear();
                tap.Go();
                // Comparing pointers is enough here, as name is the entry's own pointer. The first
                // round has no earlier text to compare with; from the second on, Go must find what
                // stood there the round before.
                if (name != troubles[0].first)
                    EXPECT_EQ(tap.Typed(), typed);
                typed = tap.Typed();
                // Go may have sent requests of its own, which mustn't count for the tap.
                client.Servers.TakeReceived();
                happens();
                tap.Do();
                // The space after the name keeps a longer name with the same beginning from
                // matching.
                EXPECT_THAT(
                    client.Servers.TakeReceived(), Contains(StartsWith(std::string("Request::") + tap.Request + " ")));
                EXPECT_TRUE(client.WaitFor(tap.IsTold));
                // After a cut the client has to get back in by itself, or the next round would
                // start without a login.
                ASSERT_TRUE(client.WaitFor([] { return GameClient::Instance()->gameLogin()->IsLoggedIn(); }));
                client.Step(1);
            }
        }
        // Leaves no popup behind for a test that goes on after its list.
        Clear();
    }

    Client client { folder, 1280, 720, true };
};
} // namespace

TEST_F(TapsTest, InTheMenuEachEnds)
{
    client.Advertise("labor");
    ASSERT_TRUE(client.WaitForMenu());
    // noor is made a friend below, stranger is not, and the invitation comes from a third bot, so
    // each question about friends has somebody it fits.
    const uint64_t noor = Bot::UidOf(1), stranger = Bot::UidOf(2);
    client.Servers.ForEachPlayer([&](Player& player) {
        FriendsAccount& account = player.Account.Friends;
        player.Account.Events.PlayBonus = 777;
        player.Account.Achievements[Feat::Chat] = 5;
        account.Uids.Add(noor);
        account.Invitations.Add({ 1, Bot::UidOf(3), "Somebody" });
        account.Presents.Add(
            { .MailBoxIndex = 2, .MailItemIndex = 2, .SenderUniqueID = noor, .ItemIndex = 1, .ItemCount = 5 });
    });
    client.Servers.GiveItem(MyUserData::Instance()->playerUid(), 101);
    // Logged in anew after the accounts were changed, so that the client works with what they hold
    // now.
    GameClient::Instance()->Login();
    client.Step(5);

    // The steps returned here run later, inside Check, when the parameters are gone, so page and
    // uid are captured by value.
    const auto friends = [this](friendPage page, uint64_t uid = 0) {
        return [this, page, uid] { Open(FriendPopupData { page, uid }); };
    };
    const auto ask = [this](FriendYesNoPopupType question, uint64_t uid) {
        return [this, question, uid] { Open(FriendYesNoPopupData { question, "Somebody", uid, 1 }); };
    };
    // Linking may go through in spite of the trouble, and its row accepts that. The next round
    // needs a guest again, so he signs out first; for one who still is a guest nothing is done.
    const auto becomeGuest = [this] {
        if (MyUserData::Instance()->loginUserType() == LoginUserType::Guest)
            return;
        GameClient::Instance()->gameLogin()->SignOut();
        GameClient::Instance()->Login();
        client.Step(1);
        ASSERT_TRUE(client.WaitForMenu());
    };
    const char kSearch[] = "addfriends/pelnarFriends/input/Label", kMessage[] = "message/input/Label";
    Check({
        { "LoadInviteFriendMail", [] {}, [this] { client.Tap("top/friend"); }, [] { return ""; },
            [] { return Client::IsOpen(PopupType::Friend) || Client::IsOpen(PopupType::MsgOk); } },
        { "ReplyInviteFriendMail", ask(FriendYesNoPopupType::AddFriendRequest, Bot::UidOf(3)),
            In(PopupType::FriendYesNo, "yes") },
        { "SendInviteFriendMail", ask(FriendYesNoPopupType::AddFriendYesOrNo, stranger),
            In(PopupType::FriendYesNo, "yes") },
        { "DeleteFriend", ask(FriendYesNoPopupType::DeleteFriendYesOrNo, noor), In(PopupType::FriendYesNo, "yes") },
        { "FindFriend",
            [=, this] {
                friends(friendPage::addFriend)();
                Type(PopupType::Friend, kSearch, "noor");
            },
            In(PopupType::Friend, "addfriends/pelnarFriends/search"),
            [=] { return ValueIn(PopupType::Friend, kSearch); },
            [] {
                // The search may tell him in the popup itself instead of in a message box.
                return Client::IsOpen(PopupType::MsgOk)
                    || Client::FindText("Something went wrong. Please try again later.");
            } },
        { "SendMessageMail",
            [=, this, isFirst = true]() mutable {
                // Only the first round types. isFirst lives in the stored step, which Check calls
                // again and again without copying it, so later rounds type nothing and find the
                // text only if it was kept when the popup closed.
                friends(friendPage::message, noor)();
                if (std::exchange(isFirst, false))
                    Type(PopupType::Friend, kMessage, "Are you there?");
            },
            In(PopupType::Friend, "message/send"), [=] { return ValueIn(PopupType::Friend, kMessage); } },
        { "DeleteMessageMail", friends(friendPage::message, noor), In(PopupType::Friend, "message/delete") },
        { "ActionPostalMail",
            [=, this] {
                // The tap on the present only brings up a question; the request goes out with its
                // "yes".
                friends(friendPage::present)();
                client.TapIn(PopupType::Friend, "present/presentlist/startPos/0/getFreeChips");
            },
            In(PopupType::MsgYesNo, "yes") },
        { "SendFreeChip",
            [=, this] {
                Open(ProfilePopupData { ProfilePage::Profile, noor });
            },
            In(PopupType::Profile, "contents/menu/chipgift") },
        { "ChangeName",
            [=, this, isFirst = true]() mutable {
                // As with the message, only the first round types, so the name has to survive the
                // closing of the popup.
                Open(ChangeNamePopupData());
                if (std::exchange(isFirst, false))
                    Type(PopupType::ChangeName, "input/Label", "Ada");
            },
            In(PopupType::ChangeName, "yes"), [] { return ValueIn(PopupType::ChangeName, "input/Label"); } },
        { "ResalePropertyItem",
            [=, this] {
                // The item is chosen first, then "sell" is tapped, and a question has to be
                // answered before the request goes out.
                Open(MyProfile(ProfilePage::Property));
                client.TapIn(PopupType::Profile, "contents/detail/pages/tp_Property/toggle/view/startPos/0/0");
                client.TapIn(PopupType::Profile, "contents/detail/pages/tp_Property/toggle/sell");
            },
            In(PopupType::MsgYesNo, "yes") },
        { "SaveHandRange", [=, this] { Open(RangeGuidePopupData {}); }, In(PopupType::RangeGuide, "save") },
        { "BuyPropertyItem",
            [=, this] { Open(ShopBuyConfirmPopupData { .group = int16_t(ItemGroup::Property), .productIdx = 1 }); },
            In(PopupType::ShopBuyConfirm, "buy") },
        { "EventTimeWinLoseBonusGetReward", [] {},
            [this] {
                client.Tap(*UIManager::Instance()->eventTimeWinLoseBonusUI->FindPart("timewinlosebonus/reward_button"));
            } },
        { "DoOverAgainSetType", [=, this] { Open(DoOverAgainPopupData {}); }, In(PopupType::EventDoOverAgain, "A") },
        { "CouponReward",
            [=, this, opened = 0]() mutable {
                // Rounds 1 and 2 type the code, the second because round 1 ended in a refusal.
                // Round 3 follows the missing answer and round 4 the cut; there opened is 3 and 4,
                // nothing is typed, and the code must still be in the field.
                Open(PromotionInputPopupData {});
                if (++opened <= 2) // a refused code is of no use
                    Type(PopupType::PromotionInput, "input/Label", "NIGHTOWL");
            },
            In(PopupType::PromotionInput, "yes"), [] { return ValueIn(PopupType::PromotionInput, "input/Label"); } },
        { "CouponReward", [] {},
            [this] {
                // Check looks at the received requests right after Do, so the step that lets this
                // one go out belongs in here.
                client.TapBanner();
                client.Step(1);
            } },
        { "GetAchievementReward", [=, this] { Open(MyProfile(ProfilePage::Achievement)); },
            [this] {
                // More than one button may be named "claim", so the first enabled one is sought.
                // If there is none, the assertion ends this step before the iterator is
                // dereferenced.
                const auto buttons =
                    Part(PopupType::Profile, "contents/detail/pages/tp_Achievement").GetComponentsBelow<Button>();
                const auto claim = std::ranges::find_if(
                    buttons, [](Button* button) { return button->Object().Name() == "claim" && button->IsEnabled(); });
                ASSERT_NE(claim, buttons.end());
                client.Tap((*claim)->Object());
            } },
        { "SaveProfilePhotoType",
            [=, this] {
                // The picture is laid ready before "library" is tapped, so that the host has one
                // to hand over.
                dynamic_cast<DesktopHost&>(*NativeHost::Current()).Script.Photos = { "standin/content/banner.png" };
                Open(EditPhotoPopupData {});
            },
            In(PopupType::EditPhoto, "library") },
        { "PreparingPurchase",
            [=, this] {
                Open(ShopPopupData { ShopGroup::Cash });
                client.PressBack(); // the offer for the first purchase
            },
            [this] { client.Tap(Part(PopupType::Shop, "contents/cash").GetComponentBelow<BuyChipSlot>()->Object()); } },
        { "HoldemTableSummaryList", [] {}, [this] { client.Tap("tiles/tables"); }, [] { return ""; },
            [] { return Client::IsOpen(PopupType::MsgOk) || Client::FindText(Text(TextId::ListNotLoaded)); } },
        { "LinkFacebook", becomeGuest, [this] { client.Tap("bottom/loginWithFacebookButton"); }, [] { return ""; },
            [] {
                return Client::IsOpen(PopupType::MsgOk)
                    || MyUserData::Instance()->loginUserType() == LoginUserType::Facebook;
            } },
    });
}

TEST_F(TapsTest, OfEventsEachEnds)
{
    ASSERT_TRUE(client.WaitForMenu());
    // The accounts are filled before the events start: chocolates for the gift box, and a type
    // already chosen for the reward that is claimed.
    client.Servers.ForEachPlayer([](Player& player) {
        player.Account.Events.Chocolates = 10;
        player.Account.Events.AgainType = int32_t(Request::DoOverAgainSetType::Types::OneHour); // which is over
    });
    client.Servers.StartEvent(EventCode::DoOverAgain);
    client.Servers.StartEvent(EventCode::ValentinesDay);
    client.Step(1);
    Check({
        { "DoOverAgainGetReward", [] {},
            [this] {
                client.Tap(*UIManager::Instance()->doOverAgainEventUI->FindPart("plate/dooveragain_reward/claim"));
            } },
        { "EventValentinesDayUse", [this] { Open(ValentinesDayPopupData {}); },
            [this] {
                // The waiting is part of Do, because the box takes time to open and Check takes
                // the received requests as soon as Do returns.
                client.TapIn(PopupType::ValentinesDay, "giftbox/open_button_on");
                App::Get().StepFrame(1); // a slow frame
                client.Step(3); // the box opens
            } },
    });
}

TEST_F(TapsTest, InVideoPokerEachEnds)
{
    ASSERT_TRUE(client.WaitForMenu());
    const auto screen = [] { return App::Get().FindObject("/holdemgame/game/jacksorbetter"); };
    // Opens the game only if it isn't on the screen, so a later round stays in it when the trouble
    // has left it there.
    const auto play = [&] {
        if (screen())
            return;
        MiniGameManager::Instance()->OpenMinigame(MinigameType::JacksOrBetter);
        // Both screens may exist for a while during the change, so the menu has to be gone as
        // well.
        ASSERT_TRUE(client.WaitFor([&] { return screen() && !App::Get().FindObject("/mainmenu"); }));
        client.Step(3);
    };
    Check({ { "DealJacksOrBetter", play, [&] { client.Tap(*screen()->FindPart("bottom/deal")); } } });
}

TEST_F(TapsTest, AtATableEachEnds)
{
    ASSERT_TRUE(client.WaitForMenu());
    HoldemGameManager& tables = *HoldemGameManager::Instance();
    // Looked up on each call, because leaving and sitting down again can change the table, and
    // there is none in between.
    const auto table = [&] { return tables.GetTableData(tables.currentTableNumber); };
    // Does nothing without a table. It therefore also serves as Go for JoinGame, whose tap may
    // have got him a table in spite of the trouble.
    const auto leave = [&] {
        if (table()) {
            GameClient::Instance()->SendPacket(Request::LeaveGame { table()->tableNumber() });
            ASSERT_TRUE(client.WaitForMenu());
        }
    };
    // Anew each time: who doesn't play loses his seat.
    const auto sitDown = [&] {
        leave();
        client.Tap("bottom/play");
        ASSERT_TRUE(client.WaitFor([&] { return table() && table()->myPlayer(); }));
        client.Step(2);
    };
    // Takes a seat and gives it up again, which leaves him at the table as an observer. The wait
    // ends when he has no player there any more.
    const auto watch = [&] {
        sitDown();
        GameClient::Instance()->SendPacket(Request::StandUpGame { table()->tableNumber() });
        ASSERT_TRUE(client.WaitFor([&] { return !table()->myPlayer(); }));
    };
    // Returns a step, so path is captured by value; the parameter is gone when the step runs.
    const auto tapHud = [this](const char* path) {
        return [this, path] { client.Tap(*UIManager::Instance()->tableHudUI->FindPart(path)); };
    };
    const auto openMenu = [&] {
        sitDown();
        // The second pair of brackets runs the step at once instead of returning it.
        tapHud("upper_left/menu/button")();
    };
    // The return type is written out because the lambda would otherwise deduce a plain SceneObject
    // and try to copy it. There must be a current table when this is called.
    const auto chat = [&](const char* part) -> SceneObject& {
        return *tables.GetCurrentTableCtrler()->tableUI()->Object().FindPart(
            std::string("chat/clippingArea/chatwindow/") + part);
    };
    const auto written = [&] { return chat("inputButton/Label").GetComponent<TextField>()->Value(); };
    Check({
        { "JoinGame", leave, [&] { client.Tap("bottom/play"); }, [] { return ""; },
            [&] { return Client::IsOpen(PopupType::MsgOk) || table(); } },
        { "SendChat",
            [&, isFirst = true]() mutable {
                // Unlike the other rows, this one sits down only once: the text stands in the chat
                // of the current table, and a new table in each round would prove nothing about
                // its being kept. The flag is only read here; the exchange below resets it after
                // the chat has been opened.
                if (isFirst)
                    sitDown();
                tapHud("lower_left/bottom/chat")();
                if (std::exchange(isFirst, false))
                    chat("inputButton/Label").GetComponent<TextField>()->SetValue("Nice hand");
            },
            [&] { client.Tap(chat("send")); }, written },
        { "ExchangeStack",
            [&] {
                // The popup is given the number of his seat, so he must sit before it is made.
                sitDown();
                Open(ExchangePopupData { table()->tableNumber(), table()->myPlayer()->info().seatNumber });
            },
            In(PopupType::Exchange, "play") },
        { "StandUpGame", openMenu, tapHud("upper_left/menu/detail/menu/standup") },
        { "LeaveGame", openMenu, tapHud("upper_left/menu/detail/menu/lobby") },
        { "BuyinGame",
            [&] {
                // This offer is made to an observer, so he has to be without a seat first.
                watch();
                Open(BuyinPopupData { BuyinType::BuyinFromObserver, table()->tableNumber(), 0 });
            },
            In(PopupType::Buyin, "play") },
        { "BuyTableItem",
            [&] {
                sitDown();
                Open(ShopBuyConfirmPopupData { .group = int16_t(ItemGroup::Table), .productIdx = 1011 });
            },
            In(PopupType::ShopBuyConfirm, "buyTableItem") },
        { "PlaySlotMachine",
            [&] {
                watch();
                GameSpaceManager::Instance()->Move(HoldemGameSpaceLayer::IngameSlotMachine, 0, true);
                // Gives the move to the slot machine time to end before its button is tapped.
                client.Step(2);
            },
            [&] {
                client.Tap(
                    *SlotMachineManager::Instance()->slotMachine_Full_UI()->FindPart("mainUI/mainButtons/slotButton"));
            } },
    });

    // Only a seat that is gone takes its offer away.
    watch();
    // Both refusals have to be told in a message box. After NotExistTable the offer stays open, so
    // he can try again; after InvalidSeat it is closed. One call of watch serves both rounds, as a
    // refused request gets him no seat.
    for (const ResultCode result : { ResultCode::NotExistTable, ResultCode::InvalidSeat }) {
        Open(BuyinPopupData { BuyinType::BuyinFromObserver, table()->tableNumber(), 0 });
        client.Servers.Game().Refuse(result);
        client.TapIn(PopupType::Buyin, "play");
        EXPECT_TRUE(client.IsOpen(PopupType::MsgOk));
        EXPECT_EQ(client.IsOpen(PopupType::Buyin), result != ResultCode::InvalidSeat);
        Clear();
    }
}
