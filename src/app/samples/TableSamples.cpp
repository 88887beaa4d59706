/*
 * Shows a poker table in various states of a hand. Nearly every sample starts from the record that
 * Sample::AfterTheRiver builds, changes a few fields and passes it to Sit; changes made to the
 * record after that no longer reach the table. What happens later goes through the returned
 * controller or through taps on the UI. Many samples give the turn to seat 3, so that it isn't the
 * player's.
 */
#include "app/samples/Sample.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/ScriptedFinger.h"
#include "protocol/ChatMessages.h"
#include "table/hud/TableHudUI.h"
#include "table/model/ITableActionControl.h"

// Tables in the middle of a hand.

namespace {
void SayGoodLuck(HoldemTableCtrler& table)
{
    table.ChatMessage({ .UniqueID = Sample::Uid(1), .AccountName = "Marlow", .Message = "Good luck!" });
    table.ChatMessage({ .UniqueID = Sample::Uid(Sample::kMySeat), .AccountName = "Juniper", .Message = "Thanks!" });
}

void ShowTurn(Sample& sample)
{
    HoldemTableCtrler& table = sample.Sit();
    Sample::OfferBonus();
    SayGoodLuck(table);
}

void ShowRaise(Sample& sample)
{
    Notify::HoldemTablePlayData pot = Sample::AfterTheRiver();
    pot.TablePotAmountMoney = 64'800;
    const HoldemTableCtrler& table = sample.Sit(pot);
    const ITableActionControl& controls = *table.tableUI()->Object().GetComponentBelow<ITableActionControl>();
    Sample::Tap(controls, "active/raise");
    // The circle gets a second to open before one of its entries is tapped.
    sample.Wait(1);
    Sample::Tap(controls, "active/raiseCircle/circle/rank/2/name");
}

void ShowChat(Sample& sample)
{
    SayGoodLuck(sample.Sit());
    Sample::Tap(*UIManager::Instance()->tableHudUI, "lower_left/bottom/chat");
}

void ShowLadder(Sample& sample)
{
    const HoldemTableCtrler& table = sample.Sit();
    const ITableActionControl& controls = *table.tableUI()->Object().GetComponentBelow<ITableActionControl>();
    // The button isn't below the controls but beside them, so the search starts from their parent.
    ScriptedFinger().Tap(*controls.Object().Parent()->FindPart("hand_tree/button"));
}

void ShowMenu(Sample& sample)
{
    sample.Sit();
    Sample::Tap(*UIManager::Instance()->tableHudUI, "upper_left/menu/button");
}

// The player wins most of the pot, Marlow and Teodor share the rest.
void ShowShowdown(Sample& sample)
{
    // Follows the order of a real hand: the betting closes, the showdown begins, the cards are
    // opened, the decision begins and the result arrives.
    HoldemTableCtrler& table = sample.Sit();
    const auto change = [&](GameRound round) {
        table.ChangeTableRoundState({ .TableNumber = Sample::kTable, .TableRoundState = int16_t(round) });
    };
    // The pot of 21,500 and the bets of 53,100 from AfterTheRiver make 74,600. The stacks stay as
    // they were, as the bets had already left them.
    Notify::GameCloseBettingRound close { .TableNumber = Sample::kTable, .TablePot = 74'600 };
    for (int32_t seat = 0; seat < int32_t(std::size(Sample::People)); ++seat)
        close.PlayersMoney.Add({ .SeatNumber = seat, .StackMoney = Sample::People[seat].Stack });
    table.CloseBettingRound(close);
    change(GameRound::Showdown);
    Notify::GamePlayerPocketCard cards { .TableNumber = Sample::kTable, .IsShowdown = true };
    // By seat. The cards of seat 4 have to be those he already holds in AfterTheRiver.
    const std::pair<int32_t, const char*> kCards[] = { { 0, "Ah Kh" }, { 1, "Ks 8s" }, { 2, "7d 7h" }, { 3, "7s 4d" },
        { 4, "Qs As" }, { 5, "Td Jd" }, { 6, "Qc Qh" }, { 7, "5c 6c" }, { 8, "9d 9c" } };
    for (const auto& [seat, text] : kCards) {
        Struct::PocketCardData& one = cards.PocketCards.Add();
        one.PlayerUid = Sample::Uid(seat);
        one.PocketCards = text;
    }
    table.DistributePlayerPocketCard(cards);
    change(GameRound::Decision);
    Notify::GameRoundResult result { .TableNumber = Sample::kTable };
    const auto wins = [&](int32_t seat, int16_t ranking, uint64_t chips, HandType hand, const char* made) {
        Notify::RoundResultData& line = result.RoundResult.Add();
        line = { .SeatNumber = seat, .Ranking = ranking, .HandType = int16_t(hand), .PotMoney = chips };
        line.Combinations = made;
    };
    // With 9s 4s 2s on the board, two players have a flush in spades, and seat 6 makes three
    // queens with the Qd. The shares of 50,000 and twice 12,300 use up the pot of 74,600.
    wins(Sample::kMySeat, 1, 50'000, HandType::Flush, "As Qs 9s 4s 2s");
    wins(1, 1, 12'300, HandType::Flush, "Ks 9s 8s 4s 2s");
    wins(6, 1, 12'300, HandType::ThreeOfAKind, "Qc Qh Qd 9s 7c");
    table.NotifyRoundResult(result);
}

void ShowTournament(Sample& sample)
{
    Notify::HoldemTablePlayData table = Sample::AfterTheRiver();
    table.CurrentBettingSeatNumber = 3;
    table.TableBlindMoney = { .SmallBlindMoney = 2000, .BigBlindMoney = 4000 };
    sample.Sit(table, GameRule::Tournament);
}

// The player's turn at one of three tables, while he looks at another.
void ShowTurnElsewhere(Sample& sample)
{
    Notify::HoldemTablePlayData table = Sample::AfterTheRiver();
    const std::pair<const char*, int32_t> kTables[] = { { "7h 2c", 3 }, { "Kd Kh", Sample::kMySeat }, { "Qs As", 3 } };
    // One record serves all three tables, which get the numbers 7, 8 and 9. The player's turn is
    // at table 8, and table 9 is the last one he sits down at.
    for (const auto& [cards, turn] : kTables) {
        (*table.PlayersData)[Sample::kMySeat].PocketCards = cards;
        table.CurrentBettingSeatNumber = turn;
        sample.Sit(table);
        ++table.TableNumber;
    }
}

// On the way from one table to another.
void ShowSwipe(Sample& sample)
{
    Notify::HoldemTablePlayData table = Sample::AfterTheRiver();
    sample.Sit(table);
    table.TableNumber = Sample::kTable + 1;
    table.CurrentBettingSeatNumber = 3;
    sample.Sit(table);
    const Vector2 middle = ScreenInfo::Size() * 0.5f;
    ScriptedFinger finger;
    finger.Press(middle);
    // Each share is measured from the middle, not from the last position. The drag takes four
    // steps of 0.05 seconds and ends 45 % of the screen's width to the right.
    for (const float share : { 0.1f, 0.2f, 0.3f, 0.45f }) {
        sample.Wait(0.05);
        finger.MoveTo(middle + Vector2 { ScreenInfo::Size().X * share, 0 });
    }
}

// And the server has been silent for a while.
void ShowFolded(Sample& sample)
{
    Notify::HoldemTablePlayData table = Sample::AfterTheRiver();
    table.CurrentBettingSeatNumber = 3;
    for (const int32_t seat : { 0, Sample::kMySeat, 5, 7 }) {
        (*table.PlayersData)[size_t(seat)].PlayState = uint16_t(PlayerPlayState::Fold);
        (*table.PlayersData)[size_t(seat)].BetAction = uint16_t(GameAction::Fold);
    }
    sample.Sit(table);
    // Nothing more is told to the table during these 8 seconds.
    sample.Wait(8);
}

void ShowFiveSeats(Sample& sample)
{
    Notify::HoldemTablePlayData table = Sample::AfterTheRiver();
    // Seats 0 to 4 stay, so the player keeps his place. The dealer's seat 6 is gone, which is why
    // the dealer moves to seat 1.
    std::erase_if(
        *table.PlayersData, [](const Struct::PlayerData& player) { return player.SeatNumber > Sample::kMySeat; });
    table.TablePosition.Dealer = 1;
    sample.Sit(table, GameRule::RingGame, GamePlayers::Five);
}

void ShowAllin(Sample& sample)
{
    Notify::HoldemTablePlayData table = Sample::AfterTheRiver();
    table.CurrentBettingSeatNumber = 3;
    Struct::PlayerData& me = (*table.PlayersData)[Sample::kMySeat];
    me.PlayState = uint16_t(PlayerPlayState::Allin);
    me.BetAction = uint16_t(GameAction::Allin);
    // The stack has to be copied before it is set to 0. The bet becomes 86,400, which is above the
    // 14,200 so far and so is the highest as well.
    me.BetMoney = me.StackMoney;
    me.StackMoney = 0;
    table.HighestBetMoney = me.BetMoney;
    HoldemTableCtrler& controller = sample.Sit(table);
    controller.ChatMessage({ .UniqueID = Sample::Uid(0), .AccountName = "Amara", .Message = "You must have the ace!" });
    controller.ChatMessage({ .UniqueID = Sample::Uid(8), .AccountName = "Linnea", .Message = "Wow" });
}

// Somebody who has yet to choose one of the free seats; Amara sits in front of him.
void ShowWatching(Sample& sample)
{
    Notify::HoldemTablePlayData table = Sample::AfterTheRiver();
    auto& players = *table.PlayersData;
    // Amara moves to seat 4 before the others are removed, so for a moment two players have that
    // seat.
    players[0].SeatNumber = Sample::kMySeat;
    std::erase_if(players, [](const Struct::PlayerData& player) {
        // The player himself is found by his id, as his seat number would remove Amara, too. Seats
        // 0, 2 and 6 end up free.
        return player.PlayerUid == Sample::Uid(Sample::kMySeat) || player.SeatNumber == 2 || player.SeatNumber == 6;
    });
    // The dealer's seat 6 has just been emptied, so the dealer moves to Amara's new seat.
    table.TablePosition.Dealer = Sample::kMySeat;
    table.CurrentBettingSeatNumber = 3;
    sample.Sit(table);
}

// The player has sat down in the middle of a hand.
void ShowWaiting(Sample& sample)
{
    Notify::HoldemTablePlayData table = Sample::AfterTheRiver();
    Struct::PlayerData& me = (*table.PlayersData)[Sample::kMySeat];
    // The player keeps his seat and his stack but holds no cards and only waits, while seat 3 has
    // the turn.
    me.PlayerState = uint16_t(PlayerState::Wait);
    me.PocketCards = "";
    table.CurrentBettingSeatNumber = 3;
    sample.Sit(table);
    sample.Wait(4); // the dealer has welcomed him
}

constexpr SampleScreen kScreens[] = {
    { "table_turn", &ShowTurn },
    { "table_raise", &ShowRaise },
    { "table_showdown", &ShowShowdown },
    { "table_chat", &ShowChat },
    { "table_ladder", &ShowLadder },
    { "table_menu", &ShowMenu },
    { "table_tournament", &ShowTournament },
    { "table_turn_elsewhere", &ShowTurnElsewhere },
    { "table_swipe", &ShowSwipe },
    { "table_folded", &ShowFolded },
    { "table_five_seats", &ShowFiveSeats },
    { "table_allin", &ShowAllin },
    { "table_watching", &ShowWatching },
    { "table_waiting", &ShowWaiting },
};
} // namespace

std::span<const SampleScreen> TableSamples() { return kScreens; }
