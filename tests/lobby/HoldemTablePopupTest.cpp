/*
 * Checks the pop-up that lists the tables of a stake: what it asks the server for, which answers
 * it shows, and when a player may join. Some tests hand answers to the pop-up or the dispatcher
 * directly. Others let a local server send them over a real connection, where they can be delayed
 * or lost. Each test begins with OpenWith, since there is no pop-up before it. From then on Tap
 * changes the choice and Step lets time pass for requests, answers and timeouts.
 */
#include "lobby/HoldemTablePopup.h"

#include "base/time/CoroutineManager.h"
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "data/GameDB.h"
#include "data/tables/GameBuyinScript.h"
#include "data/texts/LanguageManager.h"
#include "engine/view/Label.h"
#include "lobby/LobbyPlayerFrame.h"
#include "lobby/LobbyTable.h"
#include "lobby/TableListAnswers.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ResultCode.h"
#include "protocol/TableMessages.h"
#include "standin/game/StandIn.h"
#include "tests/client/Settings.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/SceneLoadingUI.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {
// The list with three stakes, and a server that hears what is asked. What it answers is given to the pop-up by hand.
class HoldemTablePopupTest : public PopupTest {
protected:
    // Settings and stakes are in place before the client starts and connects, and the short step
    // gives the connection time to come about.
    HoldemTablePopupTest()
    {
        for (const char* const size : { "CLIENT_SEND_BUF_SIZE", "CLIENT_RECV_BUF_SIZE" })
            settings.Set(size, "65536");
        settings.Set("CLIENT_MAX_COMMAND_QUEUE_COUNT", "64");
        settings.Set("SERVER_CONN_LOGIN_WAIT_TIMEOUT", "15");
        stakes.Create(setup.Folders.Data + "/stakes.db");
        stakes.NonQuery("create table holdem_ring_buyin(idx, sblind_money, min_buyin_money, max_buyin_money)");
        stakes.NonQuery("create table holdem_tournament_buyin(idx, buyin_money, tax_rate)");
        // The stakes go in out of order, yet the pop-up steps through them from cheap to dear: 5,
        // 8, 9. Stake 8 has a small blind of 500, is shown as $500 / $1000 and takes 10000 to
        // 100000 chips.
        stakes.NonQuery("insert into holdem_ring_buyin values(8, 500, 10000, 100000), (5, 50, 1000, 10000),"
                        "(9, 5000, 100000, 1000000)");
        GameScript::gameBuyinData = std::make_unique<GameBuyinScript>(&stakes);
        LanguageManager::Instance()->Init("en");
        client->Init();
        client->gameNetworkManager()->Connect("127.0.0.1", servers.GamePort());
        Step(0.1f);
    }

    // The bankroll has to be known before the pop-up opens, as it decides the stake it begins
    // with. The half second is enough for the first list to be asked for.
    void OpenWith(uint64_t bankroll)
    {
        me->UpdateLoginData({ .PlayerUid = 17, .Bankroll = bankroll });
        popup = Open(PopupType::HoldemTable);
        Step(0.5f);
    }
    void Tap(const char* path)
    {
        finger.Tap(*popup->Object().FindPart(path));
        Step(0.1f);
    }
    const std::string& Text(const std::string& path) { return popup->Object().FindPart<Label>(path)->Text(); }
    HoldemTablePopup& List() { return static_cast<HoldemTablePopup&>(*popup); }
    // Its number is the stake's.
    void ServeATableOfEachStake()
    {
        // With the stake as the table number, FirstTable tells for which stake the shown list was
        // made.
        servers.On<Request::HoldemTableSummaryList>([](Player&, const Request::HoldemTableSummaryList& request) {
            Response::HoldemTableSummaryList answer { .Result = int16_t(ResultCode::Success) };
            Struct::TableSummary& table =
                answer.TableSummaryList.Add({ .TableNumber = uint32_t(request.BuyinIdx), .CurrPlayers = 1 });
            table.Condition.Players = 9;
            table.Condition.BuyinIdx = request.BuyinIdx;
            return answer;
        });
        // Leads answers that come over the connection to the same function that other tests call
        // by hand.
        client->gameNetworkManager()->packetHandler->RegisterDispatcher(
            &GamePacketDispatcher_Response::HoldemTableSummaryList);
    }
    // Gives 0 while the list is hidden, a number that none of the served tables has.
    uint32_t FirstTable() const
    {
        const SceneObject& list = *popup->Object().FindPart("bottom/view");
        return list.IsActive() ? list.FindPart<LobbyTable>("startPos/0/table")->tableNumber() : 0;
    }
    // Tables 1, 2 … with so many players each.
    void Answer(std::initializer_list<int16_t> players, int16_t seats = 9, int16_t stake = 8)
    {
        // This goes straight to the pop-up, past the dispatcher. The default stake is 8, so a test
        // that wants its tables to fit the choice has to be at that stake.
        Response::HoldemTableSummaryList answer;
        for (uint32_t number = 0; const int16_t count : players) {
            Struct::TableSummary& table = answer.TableSummaryList.Add();
            table.TableNumber = ++number;
            table.CurrPlayers = count;
            table.Condition.Speed = int16_t(GameSpeed::Fast);
            table.Condition.Players = seats;
            table.Condition.BuyinIdx = stake;
        }
        List().OnTableSummaryList(answer);
    }
    // Rows count from 0 at the top, while table numbers follow the order of the answer, so the two
    // differ once the list is sorted.
    static std::string Row(int row, const char* path)
    {
        return "bottom/view/startPos/" + std::to_string(row) + "/table/" + path;
    }

    Settings settings { setup.Folders.Data };
    kuvbase::GameDB stakes;
    StandIn servers;
    GameClient* const client = GameClient::Instance();
    MyUserData* const me = MyUserData::Instance();
    Ref<IPopup> popup;
};
} // namespace

TEST_F(HoldemTablePopupTest, BeginsWithTheStakeThatTheBankAffords)
{
    // A stake is taken from halfway between its least and its most buy-in. For stake 8 that is
    // (10000 + 100000) / 2 = 55000, so one chip less falls back to stake 5. Its own half is 5500,
    // but below that there is nothing cheaper, so 5499 stays there too.
    const std::pair<uint64_t, const char*> kCases[] = { { 55000, "$500 / $1000" }, { 54999, "$50 / $100" },
        { 5499, "$50 / $100" }, { 2000000, "$5K / $10K" } };
    for (const auto& [bankroll, blinds] : kCases) {
        OpenWith(bankroll);
        EXPECT_EQ(Text("header/blinds"), blinds) << bankroll;
        popup->Close();
        Step(0.5f);
    }
}

TEST_F(HoldemTablePopupTest, SaysSoWhenTheTablesDontLoad)
{
    const auto note = [this] {
        Step(0.1f);
        const SceneObject& object = *popup->Object().FindPart("bottom/note");
        return object.IsActive() ? object.GetComponent<Label>()->Text() : "";
    };
    constexpr char kFailed[] = "This list didn't load. Please try again later.";
    OpenWith(1000);
    EXPECT_EQ(note(), "");
    GamePacketDispatcher_Response::HoldemTableSummaryList({ .Result = int16_t(ResultCode::Fail) });
    EXPECT_EQ(note(), kFailed);
    // This moves from stake 5 to stake 8, the one that Answer gives its tables by default.
    Tap("top/next");
    EXPECT_EQ(note(), "") << "it is asked for again";
    // No list arrives in this time, so the wait ends with the same note as a refusal, and the
    // spinner stops.
    Step(11);
    EXPECT_EQ(note(), kFailed);
    EXPECT_FALSE(popup->Object().FindPart("bottom/back/loading")->IsActive());
    // An empty list that did load has a note of its own, and it is still taken after the wait was
    // given up.
    Answer({});
    EXPECT_EQ(note(), "No table is open at these stakes right now.");
    Answer({ 3 });
    EXPECT_EQ(note(), "");
}

TEST_F(HoldemTablePopupTest, AsksOnceForSeveralQuickChanges)
{
    OpenWith(1000);
    EXPECT_THAT(
        servers.TakeReceived(), ElementsAre("Request::HoldemTableSummaryList {Players: 10, Speed: 21, BuyinIdx: 5}"));
    // Four changes within less than half a second send nothing yet. The one request that follows
    // has the final choice: two stakes up from 5 is 9, with five seats and fast.
    Tap("top/next");
    Tap("top/next");
    Tap("top/style/players/five");
    Tap("top/style/speed/fast");
    EXPECT_THAT(servers.TakeReceived(), IsEmpty());
    Step(0.5f);
    EXPECT_THAT(
        servers.TakeReceived(), ElementsAre("Request::HoldemTableSummaryList {Players: 5, Speed: 20, BuyinIdx: 9}"));
    // Fast is already chosen and 9 is the dearest stake, so neither tap changes anything and
    // nothing is asked.
    Tap("top/style/speed/fast");
    Tap("top/next");
    Step(1);
    EXPECT_THAT(servers.TakeReceived(), IsEmpty());
}

TEST_F(HoldemTablePopupTest, NeverShowsTheTablesOfAnEarlierChoice)
{
    ServeATableOfEachStake();
    // The first answer takes two seconds and the second eleven, so the list of stake 5 arrives
    // when stake 8 has long been chosen.
    servers.Game().Delay(2);
    servers.Game().Delay(11);
    OpenWith(1000);
    Tap("top/next");
    Step(3);
    EXPECT_EQ(FirstTable(), 0u) << "it was for cheaper ones";
    Step(11);
    EXPECT_EQ(FirstTable(), 8u);
}

TEST_F(HoldemTablePopupTest, TheFastTablesArentAll)
{
    servers.On<Request::HoldemTableSummaryList>([](Player&, const Request::HoldemTableSummaryList& request) {
        Response::HoldemTableSummaryList answer { .Result = int16_t(ResultCode::Success) };
        // Asked for Max, the server lists one table of each speed, otherwise only the one of the
        // speed asked for.
        for (const GameSpeed speed : { GameSpeed::Fast, GameSpeed::Normal }) {
            if (request.Speed == int16_t(speed) || request.Speed == int16_t(GameSpeed::Max))
                answer.TableSummaryList.Add({ .TableNumber = uint32_t(speed) }).Condition = {
                    .Speed = int16_t(speed), .Players = 9, .BuyinIdx = request.BuyinIdx
                };
        }
        return answer;
    });
    client->gameNetworkManager()->packetHandler->RegisterDispatcher(
        &GamePacketDispatcher_Response::HoldemTableSummaryList);
    OpenWith(1000);
    Step(1);
    // The list of fast tables comes after two seconds, when all speeds are chosen again. Its table
    // would fit that choice too, but the list lacks the normal one.
    servers.Game().Delay(2);
    servers.Game().Delay(4);
    Tap("top/style/speed/fast");
    Step(1);
    Tap("top/style/speed/all");
    const SceneObject& list = *popup->Object().FindPart("bottom/view");
    // Waits up to six seconds for the list to appear. The first one shown must already have a
    // second row, so it can't be the one for fast tables.
    for (int i = 0; i < 60 && !list.IsActive(); ++i)
        Step(0.1f);
    EXPECT_TRUE(list.FindPart("startPos/1")->IsActive());
}

TEST_F(HoldemTablePopupTest, AnEmptyListOfAnEarlierChoiceSaysNothing)
{
    // This answer has no table and so no stake by which it could be told which choice it belongs
    // to.
    servers.On<Request::HoldemTableSummaryList>([](Player&, const Request::HoldemTableSummaryList&) {
        return Response::HoldemTableSummaryList { .Result = int16_t(ResultCode::Success) };
    });
    client->gameNetworkManager()->packetHandler->RegisterDispatcher(
        &GamePacketDispatcher_Response::HoldemTableSummaryList);
    servers.Game().Delay(2);
    servers.Game().Delay(4);
    OpenWith(1000);
    Tap("top/next");
    // By now the empty list of stake 5 has arrived, but the one of stake 8 has not, so it is too
    // early to say that no table is open.
    Step(3);
    const SceneObject& note = *popup->Object().FindPart("bottom/note");
    EXPECT_FALSE(note.IsActive());
    Step(3);
    EXPECT_TRUE(note.IsActive());
}

TEST_F(HoldemTablePopupTest, DoesNotWaitForAListThatNeverComes)
{
    // The request is taken and never answered.
    servers.On<Request::HoldemTableSummaryList>([](Player&, const Request::HoldemTableSummaryList&) {});
    OpenWith(1000);
    Tap("top/next");
    Step(1);
    // Back at the first stake, whose own request is unanswered as well. The wait must end here
    // too.
    Tap("top/prev");
    Step(12);
    EXPECT_FALSE(popup->Object().FindPart("bottom/back/loading")->IsActive());
    EXPECT_TRUE(popup->Object().FindPart("bottom/note")->IsActive());
}

TEST_F(HoldemTablePopupTest, ShowsTheBusiestTablesFirstAndWhoSitsThere)
{
    // This bankroll begins at stake 8, to which the tables of Answer belong.
    OpenWith(60000);
    // Drops the request for the list, so that only those for the single tables are left to
    // compare.
    servers.TakeReceived();
    // Sorted by players, 9, 5 and 3, the rows hold tables 2, 3 and 1. The requests for who sits
    // there go out in the same order.
    Answer({ 3, 9, 5 });
    Step(0.1f);
    EXPECT_FALSE(popup->Object().FindPart("bottom/back/loading")->IsActive()) << "each row tells that it loads";
    EXPECT_TRUE(popup->Object().FindPart(Row(0, "loading"))->IsActiveInScene());
    for (int row = 0; const char* const text : { "9/9  Fast", "5/9  Fast", "3/9  Fast" })
        EXPECT_EQ(Text(Row(row++, "nine/desc")), text);
    EXPECT_EQ(Text(Row(0, "nine/play/face/text")), "Watch") << "no seat is free";
    EXPECT_EQ(Text(Row(1, "nine/play/face/text")), "Join");
    Step(0.9f);
    EXPECT_THAT(servers.TakeReceived(),
        ElementsAre(HasSubstr("TableNumber: 2"), HasSubstr("TableNumber: 3"), HasSubstr("TableNumber: 1")));

    // Table 1 has the fewest players and so is in row 2.
    Response::HoldemTablePlayInfo players { .TableNumber = 1 };
    for (int32_t seat : { 0, 4, 8, 9 }) { // there is no tenth seat
        Struct::PlayerData& player = players.PlayerDatas.Add();
        player.PlayerUid = 100 + uint64_t(seat);
        player.SeatNumber = seat;
        player.AccountName = "Noor";
        player.StackMoney = 1500;
    }
    List().OnTablePlayInfo(players);
    // The stacks of all four players are summed, 4 * 1500 = 6000, even that of seat 9, for which
    // no frame is made.
    EXPECT_EQ(Text(Row(2, "nine/totalStack")), "In play: 6K");
    EXPECT_EQ(Text(Row(2, "nine/4/player_frame/chip")), "$1.5K");
    const SceneObject& seats = *popup->Object().FindPart(Row(2, "nine"));
    EXPECT_EQ(seats.GetComponentsBelow<LobbyPlayerFrame>().size(), 3u);
    // Only the row whose players have arrived stops loading.
    EXPECT_FALSE(popup->Object().FindPart(Row(2, "loading"))->IsActive());
    EXPECT_TRUE(popup->Object().FindPart(Row(1, "loading"))->IsActive());

    // Five seats have a layout of their own, and the one for nine has to be hidden in the same
    // row.
    Answer({ 2 }, 5);
    EXPECT_EQ(Text(Row(0, "five/desc")), "2/5  Fast");
    EXPECT_FALSE(popup->Object().FindPart(Row(0, "nine"))->IsActive());
    log.Take();
    // There is no layout for six seats, which is reported in the log.
    Answer({ 2 }, 6);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("not supported Players in Lobby")));
    Answer({});
    EXPECT_FALSE(popup->Object().FindPart("bottom/view")->IsActive());
}

TEST_F(HoldemTablePopupTest, JoinsWithExactlyTheLeastBuyin)
{
    OpenWith(60000);
    Answer({ 3 });
    // One chip less than the least buy-in of stake 8. Both ways to join have to lead to the offer
    // of chips instead.
    me->UpdateBankroll(9999);
    Step(1);
    for (const std::string& button : { Row(0, "nine/play"), std::string("top/play") }) {
        Tap(button.c_str());
        Step(1);
        EXPECT_THAT(log.Take(), Contains(HasSubstr("BuyChipsGuide is opened"))) << button;
        manager->CloseAllPopups(PopupType::MsgOk, true, false); // there are no packs
        Step(1);
    }
    Answer({ 3 }, 9, 77); // a stake that only newer data has
    Step(1);
    Tap(Row(0, "nine/play").c_str());
    Step(1);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("AppUpdate is opened")));
    manager->CloseAllPopups(PopupType::AppUpdate, true, false);
    Step(1);
    // None of the attempts so far may have sent a request to join.
    EXPECT_THAT(servers.TakeReceived(), Not(Contains(HasSubstr("JoinGame"))));

    Answer({ 3 });
    Step(1);
    // Exactly the least buy-in is enough. The button in a row asks for that very table, while
    // top/play asks for any table of the chosen stake.
    me->UpdateBankroll(10000);
    Tap(Row(0, "nine/play").c_str());
    EXPECT_THAT(servers.TakeReceived(), Contains("Request::JoinGameDirect {TableNumber: 1, SeatNumber: -1}"));
    // The first join has put up the loading screen. It is ended by hand so that top/play can be
    // tapped.
    CoroutineManager::Instance()->start(ui->sceneLoadingUI()->EndLoad(SceneLoadingUI::kTableJoin));
    Step(1);
    Tap("top/play");
    EXPECT_THAT(servers.TakeReceived(), Contains(AllOf(HasSubstr("Request::JoinGame {"), HasSubstr("BuyinIdx: 8"))));
    Step(0.5f);
    EXPECT_FALSE(IsOpen(popup));
}

TEST_F(HoldemTablePopupTest, NothingIsWaitedForThatTheServerRefuses)
{
    OpenWith(1000);
    const SceneObject& spinner = *popup->Object().FindPart("bottom/back/loading");
    EXPECT_TRUE(spinner.IsActive());
    GamePacketDispatcher_Response::HoldemTableSummaryList({ .Result = int16_t(ResultCode::InvalidParam) });
    EXPECT_FALSE(spinner.IsActive());

    // A refusal that names table 2 stops only its row, row 1. One that names table 0 can't be
    // matched to a row, so all of them stop. Answer makes the rows load anew for each case.
    for (const uint32_t named : { 2u, 0u }) {
        Answer({ 5, 4, 3 });
        GamePacketDispatcher_Response::HoldemTablePlayInfo(
            { .Result = int16_t(ResultCode::NotExistTable), .TableNumber = named });
        EXPECT_FALSE(popup->Object().FindPart(Row(1, "loading"))->IsActive());
        EXPECT_EQ(popup->Object().FindPart(Row(0, "loading"))->IsActive(), named != 0) << "nobody knows which";
    }
}

// One answer is lost on a line that stays, and the next one takes two seconds.
TEST_F(HoldemTablePopupTest, ALostAnswerSpoilsNoLaterOne)
{
    ServeATableOfEachStake();
    // Loses the answer to the first request. If answers were matched to requests just by counting,
    // each later one would be taken for the one before it.
    servers.Game().Silence();
    OpenWith(1000); // stake 5, $50 / $100
    Step(2);
    // Holds back the list of stake 8 until stake 5 is chosen again, where it must not be shown.
    servers.Game().Delay(2);
    Tap("top/next"); // stake 8, $500 / $1000
    Step(1);
    Tap("top/prev");
    Step(6);
    EXPECT_EQ(Text("header/blinds"), "$50 / $100");
    EXPECT_EQ(FirstTable(), 5u) << "he would sit down for ten times the stake";
    // Each further change has to load its own list within three seconds, so the lost answer leaves
    // nothing behind.
    for (const uint32_t stake : { 8u, 5u, 8u }) {
        Tap(stake == 8 ? "top/next" : "top/prev");
        Step(3);
        EXPECT_EQ(FirstTable(), stake) << "it never loads while he keeps trying";
    }
}
