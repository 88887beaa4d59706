/*
 * Hands ready-made server messages straight to the static handlers of the dispatcher classes, with
 * no connection involved, and checks what the player would notice: message boxes, log entries,
 * queued popups and the numbers kept by the singletons. The fixture logs in player 17; each test
 * then builds a message, calls its handler and, where a popup or a fade is concerned, lets time
 * pass with Step before it looks. Log entries pile up between looks, so tests empty the log before
 * the call whose entries they compare.
 */
#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "client/player/PlayerAnswers.h"
#include "data/GameScript.h"
#include "data/tables/GameBuyinScript.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/TextId.h"
#include "dispatch/GamePacketDispatcher.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "lobby/HoldemTablePopup.h"
#include "lobby/TableListAnswers.h"
#include "net/CommandTable.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/Command.h"
#include "protocol/GameTypes.h"
#include "protocol/MessageTypes.h"
#include "social/MailBoxManager.h"
#include "social/SocialAnswers.h"
#include "table/guide/RangeAnswers.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/TableAnswers.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/SceneLoadingUI.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {
// What the game server says, handed straight to the handlers, for player 17 with 1,500 chips.
class DispatchTest : public PopupTest {
protected:
    DispatchTest()
    {
        // English, because the maintenance test compares with literal English sentences.
        LanguageManager::Instance()->Init("en");
        me->UpdateLoginData({ .PlayerUid = 17, .Bankroll = 1500 });
        // Added after the login data is set, so that the login itself is not counted.
        me->onUpdateUserData.Add([this] { ++updates; });
    }
    // The text that the message box shows now.
    std::string Message()
    {
        // Popups need time to change, so every look at the box costs half a second. With no popup
        // on top the result is an empty string instead of a step through a null pointer.
        Step(0.5f);
        const IPopup* const box = manager->GetTopPopup(true);
        return box ? box->Object().FindPart<Label>("msg")->Text() : "";
    }
    // Going by the index keeps the tests right when a text is reworded.
    static std::string Text(int index) { return LanguageManager::Instance()->stringTable()->GetString(index); }

    MyUserData* const me = MyUserData::Instance();
    // How often the player's data was announced as changed since the fixture was built.
    int updates = 0;
};

TEST_F(DispatchTest, RefusedSeatIsExplainedAndTheScreenGetsLightAgain)
{
    // Two results share text 304. The cast of 999 checks a code outside the listed ones: it still
    // needs a text, and the log line must carry whatever NameOf makes of it.
    const std::pair<ResultCode, int> kCases[] = {
        { ResultCode::NotExistEmptyTable, 182 },
        { ResultCode::MaxMultiTable, 181 },
        { ResultCode::InvalidBuyin, 304 },
        { ResultCode::NotExistTable, 304 },
        { ResultCode::AlreadyFulled, 309 },
        { ResultCode::InvalidSeat, 329 },
        { ResultCode(999), 117 },
    };
    const Panel& dark = *ui->commonLayer()->FindPart<Panel>("sceneloading");
    // Plays the way to a refusal: the loading screen for joining a table starts, gets a second to
    // turn dark, and the log is emptied so that what is found later comes from the handler alone.
    const auto join = [&](Response::JoinGame message) {
        ui->sceneLoadingUI()->StartRoutine(ui->sceneLoadingUI()->BeginLoad(SceneLoadingUI::kTableJoin));
        Step(1);
        log.Take();
        GamePacketDispatcher_Response::JoinGame(message);
    };
    for (const auto& [result, text] : kCases) {
        join({ .Result = int16_t(result) });
        EXPECT_EQ(Message(), Text(text));
        EXPECT_THAT(log.Take(), Contains("[Error] [Game] an error occurred in JoinGame: " + NameOf(result)));
    }
    // One more second lets the loading screen fade out. Alpha 0 is light, 1 is dark.
    Step(1);
    EXPECT_EQ(dark.Alpha(), 0);

    // The table is on its way, so it stays dark.
    join({ .Result = int16_t(ResultCode::NotExistEmptySeat) });
    // This refusal is told to the player too, but it ends neither the loading nor counts as an
    // error: the log holds no error line and a second later Alpha is still 1.
    EXPECT_EQ(Message(), Text(306));
    EXPECT_THAT(log.Take(), Not(Contains(HasSubstr("error occurred"))));
    Step(1);
    EXPECT_EQ(dark.Alpha(), 1);
}

TEST_F(DispatchTest, WhoIsShortOfChipsIsOfferedWhatIsMissing)
{
    const GameBuyinScript& levels = *GameScript::gameBuyinData;
    // Starts at the greatest amount so that the first ring level replaces it. Taking the minimum
    // from the tables keeps the test valid when the levels change.
    Money cheapest = Money::MaxValue;
    for (const int32_t index : levels.GetRingBuyinIndexes())
        cheapest = std::min(cheapest, levels.GetRingMinBuyin(index));
    // Returns what this one answer logged. The offer to buy chips is recognised by its popup's
    // name in there, while the other outcomes are read from the message box.
    const auto join = [&](GameRule rule, int buyinIdx) {
        log.Take();
        GamePacketDispatcher_Response::JoinGame(
            { .Result = int16_t(ResultCode::ShortMoney), .Rule = int16_t(rule), .BuyinIdx = int16_t(buyinIdx) });
        Step(0.5f);
        return log.Take();
    };
    const auto isOffered = Contains(HasSubstr("BuyChipsGuide"));
    // With -1 for the level, the cheapest ring buy-in decides. One chip less brings the offer;
    // exactly that amount does not, and the general text 117 appears instead.
    me->UpdateBankroll(cheapest - 1);
    EXPECT_THAT(join(GameRule::RingGame, -1), isOffered);
    me->UpdateBankroll(cheapest);
    EXPECT_THAT(join(GameRule::RingGame, -1), Not(isOffered));
    EXPECT_EQ(Message(), Text(117)) << "the server counts otherwise";
    me->UpdateBankroll(0);
    // A tournament is looked up among its own levels, here the first one, which an empty bankroll
    // can't pay.
    EXPECT_THAT(join(GameRule::Tournament, levels.GetTournamentBuyinIndexes().front()), isOffered);
    // GameRule::Max brings no offer even with an empty bankroll, and with -1 the box shows 304, as
    // it does for an invalid buy-in.
    EXPECT_THAT(join(GameRule::Max, 3), Not(isOffered));
    join(GameRule::Max, -1);
    EXPECT_EQ(Message(), Text(304));
}

TEST_F(DispatchTest, WhatIsSaidOfATableStaysThere)
{
    // Makes the fixture's table the current one, so that a box can belong either to it or to no
    // table.
    ui->findCurrentTableTarget = [this] { return table; };
    // Exactly one box must be open over all targets; the result tells how many of them are common
    // ones. So 0 means that the box belongs to the table and 1 that it belongs to none. Everything
    // is closed afterwards, or the next call would count two.
    const auto countCommon = [this] {
        Step(0.5f);
        EXPECT_EQ(manager->GetOpenedCountAllTargets(PopupType::MsgOk, true), 1);
        const int count = manager->GetOpenedCount(PopupType::MsgOk, true);
        ui->CloseAllPopups(true, true);
        Step(0.5f);
        return count;
    };
    GamePacketDispatcher_Response::SaveHandRange({ .Result = int16_t(ResultCode::Success) });
    EXPECT_EQ(countCommon(), 0);
    HoldemGameManager::Instance()->OpenNotice(TextId::WereAway); // from a table that is gone
    EXPECT_EQ(countCommon(), 1);
}

TEST_F(DispatchTest, TablesGoToTheListThatIsOpen)
{
    Response::HoldemTableSummaryList tables;
    // The reference points into the list, so setting the players afterwards changes the message
    // itself. Nine players here and seat 4 below match "nine/4" in the path that is read at the
    // end.
    Struct::TableSummary& table = tables.TableSummaryList.Add({ .TableNumber = 31, .CurrPlayers = 1 });
    table.Condition.Players = 9;
    Response::HoldemTablePlayInfo players { .TableNumber = 31 };
    players.PlayerDatas.Add({ .PlayerUid = 18, .SeatNumber = 4, .StackMoney = 1000 });
    // Both messages get the same result and go out in a fixed order, the summary before the
    // players of table 31. The log is emptied first, so the returned entries belong to these two
    // calls.
    const auto answer = [&](ResultCode result) {
        log.Take();
        tables.Result = players.Result = int16_t(result);
        GamePacketDispatcher_Response::HoldemTableSummaryList(tables);
        GamePacketDispatcher_Response::HoldemTablePlayInfo(players);
        return log.Take();
    };
    TapRequests::Instance(); // notes in the log that there is a network
    // With no list open there is nobody to take the tables, and that must pass without a word in
    // the log.
    EXPECT_THAT(answer(ResultCode::Success), IsEmpty());
    const SceneObject& list = Open(PopupType::HoldemTable)->Object();
    TapRequests::Send(list.GetComponent<HoldemTablePopup>()->Choice());
    // ElementsAre allows nothing besides these two entries and asks for them in the order of the
    // calls.
    EXPECT_THAT(answer(ResultCode::Fail),
        ElementsAre(
            "[Error] [Game] info HoldemTableSummaryList: Fail", "[Error] [Game] info HoldemTablePlayInfo: Fail"));
    // The failed answers leave the view hidden. The same messages with Success then fill it, down
    // to the 1000 chips of the player in seat 4.
    EXPECT_FALSE(list.FindPart("bottom/view")->IsActive());
    answer(ResultCode::Success);
    EXPECT_EQ(list.FindPart<Label>("bottom/view/startPos/0/table/nine/4/player_frame/chip")->Text(), "$1000");
}

TEST_F(DispatchTest, AMaintenanceIsAnnounced)
{
    // The seconds come as text. 125 gives two whole minutes and the five seconds left over are
    // dropped; below 60 the seconds are named, and one minute and one second have wordings of
    // their own. From 3600 on no number is given.
    const std::pair<const char*, const char*> kCases[] = {
        { "172800", "Maintenance begins soon.\nThe game will close for a while." },
        { "3600", "Maintenance begins soon.\nThe game will close for a while." },
        { "125", "Maintenance begins in 2 minutes." },
        { "60", "Maintenance begins in one minute." },
        { "45", "Maintenance begins in 45 seconds." },
        { "1", "Maintenance begins in one second." },
        { "0", "Maintenance begins now." },
    };
    for (const auto& [seconds, text] : kCases) {
        GamePacketDispatcher_Notify::NotificationInfo({ .Type = 0, .Param = seconds });
        EXPECT_EQ(Message(), text) << seconds;
    }
    // Type 1 carries the announcement itself, which is shown as it came.
    GamePacketDispatcher_Notify::NotificationInfo({ .Type = 1, .Param = "The lamp is lit again." });
    EXPECT_EQ(Message(), "The lamp is lit again.");
    // Neither a time that is no number nor an announcement without text may open a box, so the one
    // from before is still on top.
    GamePacketDispatcher_Notify::NotificationInfo({ .Type = 0, .Param = "soon" });
    GamePacketDispatcher_Notify::NotificationInfo({ .Type = 1 });
    EXPECT_EQ(Message(), "The lamp is lit again.");
}

TEST_F(DispatchTest, BankrollOfThisPlayerAlone)
{
    // The amount of change stays at 100 throughout; the tests look at the new bankroll, which the
    // message states in full.
    const auto change = [](uint64_t player, uint64_t bankroll, bool isIncrease = false, int16_t reason = 0) {
        GamePacketDispatcher_Notify::UserChangeMoney({ .PlayerUid = player,
            .Bankroll = bankroll,
            .ChangeAmount = 100,
            .IsIncrease = isIncrease,
            .Reason = reason });
    };
    // Player 0 is taken for this player as well: the two messages lead from 1500 over 1400 to
    // 1300. The third is for player 18 and changes nothing, so the updates stay at 2.
    change(17, 1400);
    change(0, 1300);
    EXPECT_EQ(me->bankroll(), Money(1300));
    change(18, 99, true, 27);
    EXPECT_EQ(me->bankroll(), Money(1300));
    EXPECT_EQ(updates, 2);
    // The popup needs both an increase and reason 27. An increase for reason 5 and a decrease for
    // reason 27 queue nothing, and neither did the increase of player 18 above.
    change(17, 1400, true, 5);
    change(17, 1300, false, 27);
    EXPECT_FALSE(ui->eventPopupQueue()->IsInQueue(PopupType::FreeChipsConfirm));
    change(17, 1400, true, 27);
    EXPECT_TRUE(ui->eventPopupQueue()->IsInQueue(PopupType::FreeChipsConfirm));
}

TEST_F(DispatchTest, StatisticsAndTheirRefusalShareANumber)
{
    // Builds the raw command, since two message types arrive under one command number and only the
    // category in the header tells them apart. The body length can be set only after the message
    // is written, as it is taken from the size of the result.
    const auto receive = [](Category category, const auto& message) {
        Kuv::Net::NetCommand command;
        command.Header = { uint8_t(category), uint16_t(Command::HOLDEM_PLAY_STATS) };
        WriteMessage(message, command.Param);
        command.Header.BodyLength = uint16_t(command.Param.size());
        GamePacketDispatcher_Notify::HoldemPlayStats(command);
    };
    receive(Category::NOTIFY, Notify::HoldemPlayStats { .HandCnt = 12, .WSD = 50 });
    EXPECT_EQ(me->playStat().handCnt, 12u);
    EXPECT_EQ(me->playStat().WSD, 50);
    log.Take();
    // A response that reports success carries no statistics and must stay silent.
    receive(Category::RESPONSE, Response::HoldemPlayStats { .Result = int16_t(ResultCode::Success) });
    EXPECT_THAT(log.Take(), IsEmpty());
    receive(Category::RESPONSE, Response::HoldemPlayStats { .Result = int16_t(ResultCode::Fail) });
    EXPECT_THAT(log.Take(), ElementsAre("[Error] [Game] an error occurred in HoldemPlayStats: Fail"));
    // The refusal must not overwrite the 12 hands that came with the notification.
    EXPECT_EQ(me->playStat().handCnt, 12u);
}

TEST_F(DispatchTest, NewMailIsCounted)
{
    int raised = 0;
    MailBoxManager* const mail = MailBoxManager::Instance();
    mail->onUpdateMailBoxInfo.Add([&] { ++raised; });
    GamePacketDispatcher_Notify::MailBoxInfo({ .NewMessageMailCount = 2,
        .NewPostalMailCount = 3,
        .NewInviteFriendMailCount = 4,
        .NewInviteFriendReplyMailCount = 5 });
    // One message with four counts raises the event once, not once for each count.
    EXPECT_EQ(raised, 1);
    // The total is worked out by this call, so it comes before the look. It is not the sum of all
    // four counts, which would be 14.
    mail->SetMailInfoCount();
    EXPECT_EQ(mail->_mailBoxInfo.TotalNewCount, 9);
}

// One without a handler would be dropped for ever.
TEST_F(DispatchTest, EverythingThatServersSendHasAHandler)
{
    // Names left out of the check on purpose. A message type that servers send and that is neither
    // here nor in the table makes the test fail.
    const std::set<std::string_view> others { // the login's and an event's own
        "Response::ServerInfo", "Response::CreateAccount", "Response::LoginAccount", "Response::LinkAccount",
        "Response::LoginHoldemGame", "Notify::HoldemPlayTableList", "Response::EventFirstPurchaseBonusInfo",
        // video poker's, while it is open
        "Response::LoadJacksOrBetter", "Response::DealJacksOrBetter", "Response::DrawJacksOrBetter",
        "Response::PlayDoubleUpJacksOrBetter", "Response::SelectDoubleUpJacksOrBetter",
        // of requests that the client doesn't send, and what it doesn't show
        "Response::CreatePelnarAccount", "Response::GameServerList", "Response::CheckDailyLoginInARowEvent",
        "Response::SaveProfileMemo", "Response::SendChipMail", "Notify::InviteFriendMailCountInfo",
        "Response::ChangeChannel", "Response::ChangeChannelToFriend"
    };
    // Init fills the command table that is searched below, so it has to run first. An empty object
    // is enough to carry the component.
    GamePacketDispatcher::Init(Make("<object/>").AddComponent<NetworkPacketDispatcherHandler>());
    const auto& handlers = Kuv::Net::CommandTable::CommandTable_();
    for (const MessageType& type : AllMessageTypes()) {
        // Types without a wire number and the client's own requests need no handler. The lookup
        // goes by number alone, so a notification and a response with the same number share one.
        if (type.Wire && type.Wire->Kind != Category::REQUEST && !others.contains(type.Name))
            EXPECT_TRUE(handlers.TryGetValue(Kuv::Net::CmdCategory::DEFAULT, uint32_t(type.Wire->Number))) << type.Name;
    }
}
} // namespace
