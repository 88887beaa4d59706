/*
 * Plays hands and tournaments through the client's own screens and checks what the player sees and
 * what he owns. The tournament tests share a fixture that stops the bots' thinking and brings the
 * client from the menu to a seat; the tests on PlayTest build their own client. Both kinds work
 * alike: a tap or a packet sets something going, WaitFor or Step lets the client run on, and then
 * the table, the popup or the bankroll is read.
 */
#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/player/MyUserData.h"
#include "protocol/TableMessages.h"
#include "table/controls/TableActionControlUI.h"
#include "table/hud/TableHudUI.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/SeatRequest.h"
#include "tests/app/PlayTest.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/SceneLoadingUI.h"

namespace {
class TournamentPlayTest : public PlayTest {
protected:
    // Members are built before this body runs, so the client and its servers are there already.
    // Join comes later, so the bots are stopped before the first hand.
    TournamentPlayTest() { client.Servers.Play().StopThinking(); }

    // Looks the table up anew on each call, by the number that is current at that moment. It may
    // find none, so waits test the pointer first. It also follows the client to a second table, so
    // a test that still needs the first has to keep its number.
    static TablePtr Table()
    {
        const HoldemGameManager& tables = *HoldemGameManager::Instance();
        return tables.GetTableData(tables.currentTableNumber);
    }
    // From the menu to a seat at a table of five.
    void Join()
    {
        ASSERT_TRUE(client.WaitForMenu());
        client.Tap("tiles/sitngo");
        client.TapIn(PopupType::JoinTournament, "players/five");
        client.TapIn(PopupType::JoinTournament, "play");
        ASSERT_TRUE(client.WaitFor([] { return Table() && Table()->myPlayer(); }));
        EXPECT_EQ(Table()->rule(), GameRule::Tournament);
    }
    template <class T> static void Send(T message) { GameClient::Instance()->SendPacket(std::move(message)); }
    // Gives an empty text while no result is open, which is how the tests see that none has come
    // or that it has been closed.
    static std::string Result() { return Client::TextIn(PopupType::TournamentResult, "innerBackground/prize"); }

    Client client { folder, 1280, 720, true };
};
} // namespace

TEST_F(TournamentPlayTest, TheWinnersPrizeStaysUntilHeHasSeenIt)
{
    Join();
    // Read once he is seated, so that the fee for joining isn't part of the difference checked
    // below.
    const Money before = MyUserData::Instance()->bankroll();
    std::string cards;
    // The hands go in the order of the seats, then comes the board. He holds two aces and the
    // board has the other two, so his four aces win wherever he sits. The others' cards follow
    // from the seat, 2c 4d at seat 0 and 6c 8d at seat 4, so no card appears twice.
    for (int seat = 0; seat < 5; ++seat) {
        const bool isMine = seat == Table()->myPlayer()->info().seatNumber;
        cards += isMine ? "As Ad " : std::to_string(seat + 2) + "c " + std::to_string(seat + 4) + "d ";
    }
    client.Servers.Play().Deal(cards + "Ah Ac 9s Td 4h");
    for (int i = 0; i < 4; ++i)
        client.Servers.Play().BotDoes(GameAction::Allin);
    // His own bet is sent again on every pass until the result opens, so the test needn't know
    // when his turn comes.
    while (!client.IsOpen(PopupType::TournamentResult)) {
        Send(Request::CommandBetting {
            .TableNumber = Table()->tableNumber(), .BetAction = uint16_t(GameAction::Allin) });
        client.Step(1);
    }
    client.Step(1);
    EXPECT_EQ(Result(), "Place 1 / $2.9K");
    // The popup shortens the prize of 2925 to $2.9K; the bankroll has to show the exact sum.
    EXPECT_EQ(MyUserData::Instance()->bankroll(), before + 2925);

    // The table goes, and the menu comes back below it. Then the phone changes to another network.
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_EQ(Result(), "Place 1 / $2.9K");
    client.SetNetwork("mobile");
    client.Step(5);
    EXPECT_EQ(Result(), "Place 1 / $2.9K");
    client.TapIn(PopupType::TournamentResult, "ok");
    EXPECT_EQ(Result(), "");
}

TEST_F(TournamentPlayTest, BlindsRiseAndWhoLeavesSeesHisPlace)
{
    // Set before Join, so that it holds from the start of the tournament.
    client.Servers.Play().RaiseBlindsEvery(30);
    Join();
    // Waits for the model and the screen together: with a small blind of 20 the text has to be
    // "$20 / $40".
    ASSERT_TRUE(client.WaitFor([] {
        const Money small = Table()->tableBlindMoney().smallBlind;
        return small > 10 && Client::FindText("$" + small.ToString() + " / $" + (small * 2).ToString());
    }));
    client.Step(4.5);
    EXPECT_FALSE(client.IsOpen(PopupType::TournamentBlind));
    // Any player's number but his own will do: a prize for somebody else must not open a result
    // here.
    const uint64_t other = MyUserData::Instance()->playerUid() + 1;
    client.Servers.ForEachPlayer([&](Player& player) {
        player.Send(Notify::RewardTournamentPrize { Table()->tableNumber(), other, 1, 2925 });
    });
    client.Step(1);
    EXPECT_EQ(Result(), "");
    Send(Request::LeaveGame { .TableNumber = Table()->tableNumber() });
    ASSERT_TRUE(client.WaitForMenu());
    EXPECT_THAT(Result(), testing::StartsWith("Place "));
}

TEST_F(TournamentPlayTest, WithASecondTableOpenTheResultShowsAtItsOwn)
{
    Join();
    // Kept because Table() means the second table once that one has become current.
    const uint32_t tournament = Table()->tableNumber();
    Send(Request::JoinGame { .Players = 5, .Speed = 20, .BuyinIdx = 0, .SeatNumber = -1 });
    ASSERT_TRUE(client.WaitFor([&] { return Table() && Table()->tableNumber() != tournament; }));
    ASSERT_TRUE(client.WaitFor([&] {
        return HoldemGameManager::Instance()->GetTableData(tournament)->tableRoundState() > GameRound::Wait;
    })) << "until it begins the fee comes back, and nobody has a place";
    Send(Request::LeaveGame { .TableNumber = tournament });
    // The second table is the current one now, so a result held back until he looks at the first
    // again would be missing here.
    client.Step(0.3);
    EXPECT_THAT(Result(), testing::StartsWith("Place "));
    client.Step(3);
    EXPECT_THAT(Result(), testing::StartsWith("Place "));
}

TEST_F(PlayTest, AStackIsChangedBetweenHandsAndInOne)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    client.Servers.Play().StopThinking();
    client.Tap("bottom/play");
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    const auto table = [&] { return tables->GetTableData(tables->currentTableNumber); };
    ASSERT_TRUE(client.WaitFor([&] { return table() && table()->myPlayer(); }));
    const auto stack = [&] { return table()->myPlayer()->money().stackMoney; };
    // Bankroll and stack together. Moving chips between the two must leave this sum as it is.
    const auto all = [&] { return (MyUserData::Instance()->bankroll() + stack()).Value; };
    uint64_t before = 0;
    // Whoever misses two turns has to stand up.
    const auto foldUntil = [&](const std::function<bool()>& condition) {
        // The condition is tested first, so no fold is sent once the moment has come. A fold goes
        // out only while it is his turn.
        return client.WaitFor([&] {
            if (condition())
                return true;
            if (table()->TryGetCurrentBettingData().player == table()->myPlayer())
                GameClient::Instance()->SendPacket(Request::CommandBetting {
                    .TableNumber = table()->tableNumber(), .BetAction = uint16_t(GameAction::Fold) });
            return false;
        });
    };
    // Chosen by a tap on an arrow, and sent when the moment has come.
    const auto change = [&](const char* arrow, const std::function<bool()>& isTheMoment) {
        client.Tap(*UIManager::Instance()->tableHudUI->FindPart("upper_left/menu/button"));
        client.TapText("Change stack");
        client.TapIn(PopupType::Exchange, arrow);
        const std::string amount = client.TextIn(PopupType::Exchange, "amount/amount");
        EXPECT_TRUE(foldUntil(isTheMoment));
        // Taken only now, as blinds paid during the wait may have altered the sum.
        before = all();
        client.TapIn(PopupType::Exchange, "play");
        EXPECT_FALSE(client.IsOpen(PopupType::Exchange));
        return amount;
    };
    const auto print = [&] { return "$" + stack().ToString(","); };

    // Between hands the new stack holds at once, so no toast has to explain a delay.
    const std::string more = change("next", [&] { return table()->tableRoundState() == GameRound::Wait; });
    EXPECT_FALSE(client.IsOpen(PopupType::Toast));
    EXPECT_EQ(print(), more);
    EXPECT_EQ(all(), before);

    // His second card has been dealt, so a hand is running: a toast appears and the stack stays as
    // it is for now.
    const std::string less = change("prev", [&] { return table()->myPlayer()->pocketCards()[1].size() == 2; });
    EXPECT_TRUE(client.IsOpen(PopupType::Toast));
    EXPECT_NE(print(), less);
    // He may have to put in a blind at once.
    const auto withBlind = [&] { return "$" + (stack() + table()->myPlayer()->money().betMoney).ToString(","); };
    // If he asked for $1,000 and has put in a blind of 10, a stack of 990 and a bet of 10 together
    // match the amount.
    EXPECT_TRUE(foldUntil([&] { return withBlind() == less; })) << "it counts from the next hand on";
}

TEST_F(PlayTest, ARefusedBetCanBeMadeAgainWhereverHeLooks)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    const HoldemGameManager& tables = *HoldemGameManager::Instance();
    // Two tables are open after the second round, and the first is no longer the current one,
    // which the ASSERT_NE below makes sure of.
    for (size_t count = 1; count <= 2; ++count) {
        GameClient::Instance()->SendPacket(Request::JoinGame { .Players = 9, .Speed = 20, .SeatNumber = -1 });
        ASSERT_TRUE(client.WaitFor([&] { return tables.GetTableNumberList().size() == count; }));
        client.Step(3);
    }
    const HoldemTableCtrler& table = *tables.GetTableCtrler(tables.GetTableNumberList().front());
    ASSERT_NE(table.tableNumber(), tables.currentTableNumber);
    ASSERT_TRUE(client.WaitFor([&] {
        const IHoldemTableData::Turn turn = table.GetTableData()->TryGetCurrentBettingData();
        return turn.isRunning && turn.player->isMyPlayer();
    }));
    client.Step(1);
    // Taken and dropped, so that the count below starts with the two bets.
    client.Servers.TakeReceived();
    client.Servers.Game().Refuse(ResultCode::Fail); // without the table's number
    // The second command must reach the server like the first. Controls still locked after the
    // refusal would leave the count at 1.
    for (int i = 0; i < 2; ++i) {
        table.tableUI()->Object().GetComponentBelow<TableActionControlUI>()->Command(GameAction::Fold, 0);
        client.Step(1);
    }
    EXPECT_EQ(std::ranges::count_if(client.Servers.TakeReceived(),
                  [](const std::string& one) { return one.starts_with("Request::CommandBetting"); }),
        2);
}

TEST_F(PlayTest, ATableThatComesAsAnotherOneGoesIsntCovered)
{
    Client client(folder, 1280, 720, true);
    ASSERT_TRUE(client.WaitForMenu());
    const HoldemGameManager& tables = *HoldemGameManager::Instance();
    const auto join = [](GamePlayers players) {
        RequestSeat(Request::JoinGame { .Players = int16_t(players), .Speed = 20, .BuyinIdx = -1, .SeatNumber = -1 });
    };
    const auto isThere = [] { return !UIManager::Instance()->sceneLoadingUI()->IsLoading(SceneLoadingUI::kTableJoin); };
    for (const GamePlayers players : { GamePlayers::Nine, GamePlayers::Five }) {
        join(players);
        ASSERT_TRUE(client.WaitFor(isThere));
        client.Step(3);
    }
    const std::vector<uint32_t> before = tables.GetTableNumberList();
    // Leaving and joining are sent with no step between them, so with delayed answers the two
    // overlap.
    client.Servers.Game().Delay(2);
    GameClient::Instance()->SendPacket(Request::LeaveGame { .TableNumber = before[0] });
    join(GamePlayers::Nine);
    client.Step(8);
    // Two tables, less one, plus one, are two again, and no loading screen may be left over the
    // new one.
    EXPECT_EQ(tables.GetTableNumberList().size(), before.size());
    EXPECT_TRUE(isThere());
}

TEST_F(PlayTest, TheLobbyComesAndGoes)
{
    Client client(folder);
    ASSERT_TRUE(client.WaitForMenu());
    SceneManager::Instance()->ChangeScene(SceneType::Lobby);
    client.Step(2);
    EXPECT_TRUE(App::Get().FindObject("/lobby"));
    SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
    EXPECT_TRUE(client.WaitForMenu());
    EXPECT_FALSE(App::Get().FindObject("/lobby"));
}
