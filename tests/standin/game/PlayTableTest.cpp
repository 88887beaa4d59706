/*
 * Plays at poker tables as a logged-in client, with bots in the other seats and the servers in the
 * same process. The fixture registers a handler for each message of interest before it logs in;
 * the handlers keep the last message, and some also add a word to a story that shows the order of
 * arrival. Tests sit down, script cards and bots, let the app step until a message comes, and then
 * compare messages and bankroll. They cover whole hands, buy-ins, lost connections, restarts,
 * tournaments and a long run of random requests.
 */
#include <array>
#include <filesystem>
#include <set>

#include "engine/basics/Log.h"
#include "protocol/ChatMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableMessages.h"
#include "protocol/TableNotifications.h"
#include "standin/game/account/PlayerAccount.h"
#include "tests/standin/game/StandInTest.h"

using testing::ElementsAre;

namespace {
constexpr uint64_t kBuyin = 500; // of the cheapest level, whose blinds are 5 and 10

// A client that has logged in, and sits down at tables with bots.
class PlayTableTest : public StandInTest {
protected:
    // The handlers come first so that nothing sent during the login is missed. The bankroll is
    // read last, as the login brings the profile.
    PlayTableTest()
    {
        Keep(game, joined);
        Keep(game, joinedDirect);
        Keep(game, opened);
        Keep(game, playData);
        Keep(game, list);
        Keep(game, needRebuyin);
        Keep(game, exchanged);
        Keep(game, stoodUp);
        Keep(game, left);
        Keep(game, gone);
        Keep(game, acted);
        Keep(game, stats);
        Keep(game, exp);
        Keep(game, prize);
        Keep(game, chat);
        Tell(position, "button");
        Tell(turn, "bets");
        Tell(finished, "bets");
        Tell(closed, "gathered");
        Tell(pockets, "cards");
        Tell(board, "board");
        Tell(result, "result");
        Tell(newStack, "stack");
        Tell(boughtIn, "bought in");
        Tell(round, "");
        servers.Play().StopThinking();
        LogIn(servers);
        chips = profile->Bankroll;
    }

    // Keeps the last message of a type, and its word in the story of the hand.
    template <class T> void Tell(std::optional<T>& last, const std::string& word)
    {
        // The handler writes into the optional it was given, so that has to live as long as
        // messages can arrive.
        game.packetHandler->RegisterDispatcher(
            uint32_t(T::Wire.Number), [this, word, &last](const Kuv::Net::NetCommand& command) {
                last = HoldemRecvPacket<T>::Parse(command);
                std::string told = word;
                // A message with a round state makes its own word, so the empty one given for it
                // is never told. State 4 in betting round 1 becomes "Betting 1", and state 2
                // without a betting round "StartRound". A state above 7 throws.
                if constexpr (requires { last->TableRoundState; })
                    told =
                        std::array { "", "Wait", "StartRound", "Open", "Betting", "Showdown", "Decision", "EndRound" }
                            .at(size_t(last->TableRoundState))
                        + (last->TableBettingRoundState ? " " + std::to_string(last->TableBettingRoundState) : "");
                // Equal words in a row are told once. Turns and finished bets share a word, so a
                // whole street of betting is a single "bets", however many players act.
                if (story.empty() || story.back() != told)
                    story.push_back(told);
            });
    }
    // A table of five with this many bots.
    uint32_t FindTable(int players)
    {
        // The list is asked for anew at each call, because the number of players at a table
        // changes.
        Send(game, Request::HoldemTableSummaryList { .Players = 5, .Speed = 10 });
        for (const Struct::TableSummary& table : list->TableSummaryList) {
            if (table.CurrPlayers == players)
                return table.TableNumber;
        }
        // Stands for no such table.
        return 0;
    }
    // Leaves the choice of the seat to the servers and then looks for it in the play data by the
    // player's own id. A failed ASSERT ends just this method and not the test that called it.
    void Sit(int bots, uint64_t money = kBuyin)
    {
        Send(game, Request::JoinGameDirect { .TableNumber = FindTable(bots), .BuyinMoney = money, .SeatNumber = -1 });
        // Both messages have to be there before the table and the seat can be read from them.
        ASSERT_TRUE(opened && playData);
        table = opened->TableNumber;
        for (const Struct::PlayerData& player : playData->PlayersData) {
            if (player.PlayerUid == profile->PlayerUid)
                seat = player.SeatNumber;
        }
    }
    // In the order of the seats at a full table.
    void DealMe(const std::string& mine, const std::string& board)
    {
        // With these hands for the others, a test must not give the same cards to the player or
        // the board.
        static constexpr const char* others[] = { "2c 7d", "3c 8d", "2h 7h", "3h 8h" };
        std::string deck;
        int other = 0;
        // The seat must be known by now: if no i equals it, a fifth hand would be read from an
        // array of four. For seat 2 the deck begins "2c 7d 3c 8d", then come his own cards, then
        // "2h 7h 3h 8h" and the board.
        for (int i = 0; i < 5; ++i)
            deck += (i == seat ? mine : others[other++]) + std::string(" ");
        servers.Play().Deal(deck + board);
    }
    // Until a hand is over, he does the same at each of his turns: calls, or checks when there is nothing to call.
    void PlayHand(GameAction action)
    {
        // The result of an earlier hand would end the wait at once.
        result.reset();
        ASSERT_TRUE(app.StepUntil(
            [&] {
                // The turn is cleared before he acts, so that it is answered once and a new turn
                // that arrives during the action is kept. Turns of other seats stay untouched.
                if (turn && turn->CurrentBettingSeatNumber == seat && std::exchange(turn, std::nullopt))
                    Act(action);
                return result.has_value();
            },
            200));
    }
    void Act(GameAction action)
    {
        Send(game, Request::CommandBetting { .TableNumber = table, .BetAction = uint16_t(action) });
        // A call is refused when there is nothing to call, and then he checks. This holds for
        // whatever action is refused.
        if (acted->Result != Code(ResultCode::Success))
            Send(game, Request::CommandBetting { .TableNumber = table, .BetAction = uint16_t(GameAction::Check) });
    }
    // The last change that was announced counts; before the first one it is the bankroll of the
    // login.
    uint64_t Bankroll() const { return bankroll ? bankroll->Bankroll : profile->Bankroll; }

    StandIn servers { { .Content = "content" } };
    uint32_t table = 0;
    // Stays -1 until Sit or a test has found out the seat.
    int seat = -1;
    // The bankroll right after the login. The tests never change it and count gains and losses
    // from it.
    uint64_t chips = 0;

    std::optional<Response::JoinGame> joined;
    std::optional<Response::JoinGameDirect> joinedDirect;
    std::optional<Notify::JoinTable> opened;
    std::optional<Notify::HoldemTablePlayData> playData;
    std::optional<Response::HoldemTableSummaryList> list;
    std::optional<Notify::GameChangeTablePosition> position;
    // Holds just his own cards after the deal, and those of all five at a showdown that everybody
    // reaches.
    std::optional<Notify::GamePlayerPocketCard> pockets;
    std::optional<Notify::GameRoundResult> result;
    std::optional<Notify::GameCloseBettingRound> closed;
    std::optional<Response::BuyinGame> boughtIn;
    std::optional<Notify::NeedRebuyin> needRebuyin;
    std::optional<Response::ExchangeStack> exchanged;
    std::optional<Notify::GameExchangeStackPlayer> newStack;
    std::optional<Notify::GameStandUpPlayer> stoodUp;
    std::optional<Response::LeaveGame> left;
    std::optional<Notify::GameLeavePlayer> gone;
    std::optional<Response::CommandBetting> acted;
    std::optional<Notify::GameFinishBettingPlayer> finished;
    std::optional<Notify::GameStartBettingPlayer> turn;
    std::optional<Notify::HoldemPlayStats> stats;
    std::optional<Notify::UserChangeLevelExp> exp;
    std::optional<Notify::RewardTournamentPrize> prize;
    std::optional<Notify::ChatMessage> chat;
    std::optional<Notify::GameChangeRoundState> round;
    std::optional<Notify::GameCommunityCard> board;
    // The words since the last clear, in the order in which the messages came.
    std::vector<std::string> story;
};

// What the table's view relies on: cards lie before anybody bets, bets are gathered before the next street clears them.
TEST_F(PlayTableTest, AHandIsToldInTheOrderThatTheTableNeeds)
{
    // Four bots and he fill the table, as DealMe needs it.
    Sit(4);
    EXPECT_EQ(Bankroll(), chips - kBuyin);
    DealMe("As Ad", "Ah 9c 9s Td 4c");
    // One action for each of four bots on each of four streets.
    for (int i = 0; i < 16; ++i)
        servers.Play().BotDoes(GameAction::Call);
    // What was told while he sat down is not part of this hand.
    story.clear();
    PlayHand(GameAction::Call);
    EXPECT_THAT(story,
        ElementsAre("button", "StartRound", "bets", "Open 1", "cards", "Betting 1", "bets", "gathered", "Betting 2",
            "board", "bets", "gathered", "Betting 3", "board", "bets", "gathered", "Betting 4", "board", "bets",
            "gathered", "Showdown 4", "cards", "Decision 4", "result"));
    // Five players with 10 chips each.
    EXPECT_EQ(closed->TablePot, 50u);
    EXPECT_EQ(pockets->PocketCards.size(), 5u);
    ASSERT_EQ(result->RoundResult.size(), 1u);
    const Notify::RoundResultData& win = *result->RoundResult.begin();
    EXPECT_EQ(win.SeatNumber, seat);
    EXPECT_EQ(win.PotMoney, 50u);
    // His two aces and the one on the board go with the pair of nines.
    EXPECT_EQ(win.HandType, int(HandType::FullHouse));
    EXPECT_EQ(win.Ranking, 1);
    // Five cards of two letters and the four spaces between them.
    EXPECT_EQ(win.Combinations->size(), 14u);

    EXPECT_EQ(stats->HandCnt, 1u);
    EXPECT_EQ(stats->BestHand, win.Combinations);
    EXPECT_GT(exp->AfterExp, exp->BeforeExp);
    Send(game, Request::LeaveGame { .TableNumber = table });
    EXPECT_EQ(left->Result, Code(ResultCode::Success));
    // He put 10 into the pot of 50 that he won. Leaving brings his whole stack of 540 back to the
    // bankroll.
    EXPECT_EQ(Bankroll(), chips + 40);
}

TEST_F(PlayTableTest, NobodySeesTheOthersCards)
{
    Sit(4);
    ASSERT_TRUE(app.StepUntil([&] { return pockets.has_value(); }));
    // The message of the deal has one entry, his own, and leaves out the bots instead of sending
    // them with hidden cards.
    ASSERT_EQ(pockets->PocketCards.size(), 1u);
    EXPECT_EQ(pockets->PocketCards.begin()->PlayerUid, profile->PlayerUid);
}

TEST_F(PlayTableTest, WhoIsAwayLosesHisSeatAndKeepsHisChips)
{
    Sit(4);
    // He never answers his turns, so it is the servers that make him stand up. His stack goes back
    // to the bankroll, less the blinds he paid.
    ASSERT_TRUE(app.StepUntil([&] { return stoodUp.has_value(); }, 600));
    EXPECT_EQ(stoodUp->PlayerUid, profile->PlayerUid);
    EXPECT_EQ(stoodUp->Reason, 9);
    EXPECT_GE(Bankroll(), chips - 20); // two blinds at most
    // He may watch on, and sit down again.
    Send(game,
        Request::BuyinGame { .TableNumber = table,
            .SeatNumber = stoodUp->SeatNumber,
            .BuyinMoney = kBuyin,
            .BuyinType = int16_t(BuyinType::BuyinFromObserver) });
    EXPECT_EQ(boughtIn->Result, Code(ResultCode::Success));
}

TEST_F(PlayTableTest, AfterALostConnectionHeComesBackToHisHand)
{
    Sit(4);
    ASSERT_TRUE(app.StepUntil([&] { return pockets.has_value(); }));
    // Kept apart, as a later message would replace the one it comes from.
    const Struct::Text cards = pockets->PocketCards.begin()->PocketCards;
    servers.GoAway();
    app.Step(0.5);
    servers.ComeBack();
    // Without this the messages from when he first sat down would pass for those of his return.
    opened.reset();
    playData.reset();
    LogIn(servers, std::string(*loggedIn->AccessKey));
    EXPECT_THAT(*tables->TableNumberList, ElementsAre(table));
    ASSERT_TRUE(opened && playData);
    EXPECT_TRUE(opened->IsRejoin);
    // He gets his own cards again, while those of the others stay empty as before.
    for (const Struct::PlayerData& player : playData->PlayersData)
        EXPECT_EQ(player.PocketCards, player.SeatNumber == seat ? cards : Struct::Text());
}

TEST_F(PlayTableTest, AtAFullTableHeWatches)
{
    Send(game, Request::JoinGameDirect { .TableNumber = FindTable(5), .SeatNumber = 2 });
    // The seat is refused, and yet the table opens and he may watch.
    EXPECT_EQ(joinedDirect->Result, Code(ResultCode::NotExistEmptySeat));
    ASSERT_TRUE(opened && playData);
    EXPECT_EQ(playData->PlayersData.size(), 5u);
    EXPECT_EQ(playData->TableBlindMoney.BigBlindMoney, 10u);
    // No seat is to act when he arrives. A hand must still come to its result while he looks on.
    EXPECT_EQ(playData->CurrentBettingSeatNumber, -1);
    ASSERT_TRUE(app.StepUntil([&] { return result.has_value(); }, 200));

    // The dealer brings what he buys for a player, as he has no seat himself.
    std::optional<Notify::GiftTableItemByDealer> served;
    Keep(game, served);
    const uint64_t guest = playData->PlayersData.begin()->PlayerUid;
    Send(game,
        Request::BuyTableItem {
            .ProdIndex = 1011, .TableNumber = opened->TableNumber, .ReceiverList = std::vector { guest } });
    ASSERT_TRUE(served);
    EXPECT_THAT(*served->ReceiverList, ElementsAre(guest));
}

TEST_F(PlayTableTest, BuyinsKeepToTheLevelAndTheBankroll)
{
    // One number serves for all requests, as after he has sat down the table no longer counts four
    // players.
    const uint32_t number = FindTable(4);
    const auto join = [&](uint64_t money) {
        Send(game, Request::JoinGameDirect { .TableNumber = number, .BuyinMoney = money, .SeatNumber = -1 });
        return ResultCode(joinedDirect->Result);
    };
    // Here 90 is too little and 1010 too much, while the 1000 below are taken. A refused buy-in
    // opens no table either.
    EXPECT_EQ(join(90), ResultCode::InvalidBuyin);
    EXPECT_EQ(join(1010), ResultCode::InvalidBuyin);
    EXPECT_FALSE(opened);
    EXPECT_EQ(join(1000), ResultCode::Success);
    EXPECT_EQ(join(1000), ResultCode::AlreadyJoined);

    Send(game, Request::ExchangeStack { .TableNumber = number, .RequestStack = 300 });
    EXPECT_EQ(exchanged->Result, Code(ResultCode::Success));
    EXPECT_EQ(newStack->StackMoney, 300u);
    // The request names the stack he wants and not the difference: of the 1000 he brought, 700 go
    // back.
    EXPECT_EQ(Bankroll(), chips - 300);

    // Sets the bankroll to 50. The stack of 400 asked for next would take 100 more than the 300 on
    // the table.
    servers.ForEachPlayer([](Player& player) { player.ChangeBankroll(50 - int64_t(player.Account.Profile.Bankroll)); });
    Send(game, Request::ExchangeStack { .TableNumber = number, .RequestStack = 400 });
    EXPECT_EQ(exchanged->Result, Code(ResultCode::ShortMoney));
    Send(game, Request::JoinGame { .Players = 9, .Speed = 20, .BuyinIdx = -1, .SeatNumber = -1 });
    EXPECT_EQ(joined->Result, Code(ResultCode::ShortMoney));
    // With an index of -1 he names no buy-in himself, and the answer has none either, as 50 chips
    // pay for nothing here.
    EXPECT_EQ(joined->BuyinIdx, -1);
}

// The stack changes while the hand goes on without him. When the street closes after that, the
// chips he had in the hand must not replace the new stack, which is why the test waits for it
// before he leaves.
TEST_F(PlayTableTest, AStackExchangedAfterAFoldCounts)
{
    Sit(4);
    ASSERT_TRUE(app.StepUntil([&] { return turn && turn->CurrentBettingSeatNumber == seat; }, 200));
    Act(GameAction::Fold);
    Send(game, Request::ExchangeStack { .TableNumber = table, .RequestStack = 300 });
    EXPECT_EQ(newStack->StackMoney, 300u);
    const uint64_t rest = Bankroll();
    // A street that was closed earlier would end the wait too soon.
    closed.reset();
    ASSERT_TRUE(app.StepUntil([&] { return closed.has_value(); }, 200));
    Send(game, Request::LeaveGame { .TableNumber = table });
    EXPECT_EQ(Bankroll(), rest + 300);
}

TEST_F(PlayTableTest, WhoHasLostAllMayBuyInAgain)
{
    Sit(4, 100); // no bot has less
    // All play the nines of the board with its ace and ten. His fifth card is a seven, and two of
    // the bots have an eight, so he loses for certain.
    DealMe("2s 7c", "Ah 9c 9s Td 4c");
    // One action for each bot, as after going all in there is nothing left to decide.
    for (int i = 0; i < 4; ++i)
        servers.Play().BotDoes(GameAction::Allin);
    PlayHand(GameAction::Allin);
    ASSERT_TRUE(app.StepUntil([&] { return needRebuyin.has_value(); }, 60));
    story.clear();
    Send(game, Request::BuyinGame { .TableNumber = table, .SeatNumber = seat, .BuyinMoney = kBuyin });
    EXPECT_EQ(boughtIn->Result, Code(ResultCode::Success));
    // The client gives up a seat whose stack is still empty when the answer comes.
    EXPECT_THAT(story, ElementsAre("stack", "bought in"));
    EXPECT_EQ(Bankroll(), chips - 100 - kBuyin);
}

// Each call of playAndEnd sits down with chips on the table and lets the servers end. It returns
// the bankroll found at its login, so it is the next call that shows whether the chips came back.
// For this reason one more call follows the loop.
TEST_F(StandInTest, ChipsAtTablesAreThePlayersWhenTheServersEnd)
{
    const std::string file = testing::TempDir() + "standin-chips.db", copy = file + ".copy";
    std::filesystem::remove(file);
    const auto playAndEnd = [&](const std::string& key, int16_t rule, bool isKilled) {
        // A shared_ptr runs its deleter even for a null pointer. As it is declared before the
        // servers, it is destroyed after them, and the copy replaces the file once they have
        // written their last. What remains is the state in the middle of play, as if the process
        // had been killed.
        const std::shared_ptr<void> afterwards(nullptr, [&](void*) {
            if (isKilled)
                std::filesystem::rename(copy, file);
        });
        StandIn servers({ .File = file, .Content = "content" });
        LogIn(servers, key);
        const uint64_t chips = profile->Bankroll;
        Send(game, Request::JoinGame { .Rule = rule, .Players = 5, .Speed = 20, .BuyinIdx = 0, .SeatNumber = -1 });
        // Makes sure that chips really are on the table when the servers end.
        EXPECT_LT(bankroll->Bankroll, chips);
        app.Step(1);
        if (isKilled)
            std::filesystem::copy_file(file, copy);
        return chips;
    };
    // The empty key gives a new account, and the later calls come back to it with its access key.
    const uint64_t chips = playAndEnd("", 0, false);
    const std::string key = *loggedIn->AccessKey;
    // Rule 1 is a tournament and 0 an ordinary table. Fees and stacks both come back in full,
    // whether the servers end in order or not.
    for (const bool isKilled : { true, false }) {
        EXPECT_EQ(playAndEnd(key, 1, isKilled), chips);
        EXPECT_EQ(playAndEnd(key, 0, isKilled), chips);
    }
    EXPECT_EQ(playAndEnd(key, 0, false), chips);
}

TEST_F(PlayTableTest, FourTablesAreTheMost)
{
    // In a set a table that was given to him twice would count once, and the size would fall short
    // of four.
    std::set<uint32_t> numbers;
    for (int i = 0; i < 4; ++i) {
        Send(game, Request::JoinGame { .Players = 10, .Speed = 21, .BuyinIdx = 0, .SeatNumber = -1 });
        EXPECT_EQ(joined->Result, Code(ResultCode::Success));
        numbers.insert(joined->TableNumber);
    }
    EXPECT_EQ(numbers.size(), 4u);
    // Another kind of table is asked for, and the limit still holds.
    Send(game, Request::JoinGame { .Players = 9, .Speed = 20, .BuyinIdx = 0, .SeatNumber = -1 });
    EXPECT_EQ(joined->Result, Code(ResultCode::MaxMultiTable));
}

TEST_F(PlayTableTest, ChatComesBackToAllWhoAreThere)
{
    Sit(4);
    // The table number travels as text, and the sender hears himself under his own name.
    Send(game, Request::SendChat { .Param = std::to_string(table), .Message = "Good luck!" });
    ASSERT_TRUE(chat);
    EXPECT_EQ(chat->Message, "Good luck!");
    EXPECT_EQ(chat->AccountName, profile->AccountName);
    EXPECT_EQ(chat->Param, std::to_string(table));
}

TEST_F(PlayTableTest, TheLastOfATournamentGetsThePrizeAndAllGoHome)
{
    Send(game, Request::JoinGame { .Rule = 1, .Players = 5, .Speed = 20, .BuyinIdx = 0, .SeatNumber = -1 });
    ASSERT_EQ(joined->Result, Code(ResultCode::Success));
    table = opened->TableNumber;
    // Sit is not used here, so table and seat are set by hand for DealMe and PlayHand. He is the
    // first in the list of players when the table opens.
    seat = playData->PlayersData.begin()->SeatNumber;
    EXPECT_EQ(Bankroll(), chips - 1000);
    DealMe("As Ad", "Ah 9c 9s Td 4c");
    // Everybody goes all in and his aces win, so a single hand decides the tournament.
    for (int i = 0; i < 4; ++i)
        servers.Play().BotDoes(GameAction::Allin);
    PlayHand(GameAction::Allin);
    ASSERT_TRUE(app.StepUntil([&] { return prize.has_value(); }, 60));
    EXPECT_EQ(prize->Ranking, 1);
    // The fees are 5 x 1000 = 5000, of which 65 % are 3250; the tax takes 325.
    EXPECT_EQ(prize->Prize, 2925u); // 65 % of five fees less the tax of 10 %
    EXPECT_EQ(Bankroll(), chips - 1000 + 2925);
    // Whoever left before the prize does not matter. The next to go must be himself.
    gone.reset();
    ASSERT_TRUE(app.StepUntil([&] { return gone.has_value(); }, 60));
    EXPECT_EQ(gone->PlayerUid, profile->PlayerUid);
}

TEST_F(PlayTableTest, WhoGivesUpATournamentHasThePlaceBehindTheOthers)
{
    Send(game, Request::JoinGame { .Rule = 1, .Players = 5, .Speed = 20, .BuyinIdx = 0, .SeatNumber = -1 });
    // The cards show that the tournament has begun.
    ASSERT_TRUE(app.StepUntil([&] { return pockets.has_value(); }, 60));
    Send(game, Request::LeaveGame { .TableNumber = opened->TableNumber });
    ASSERT_TRUE(prize && left);
    // Four others are still in, so he is fifth, wins nothing and does not get his fee back.
    EXPECT_EQ(prize->Ranking, 5);
    EXPECT_EQ(prize->Prize, 0u);
    EXPECT_TRUE(prize->IsOnLeave);
    EXPECT_EQ(Bankroll(), chips - 1000);
}

// Somebody who does anything at any time at four tables, for minutes: hands go on, and nothing goes wrong within.
TEST_F(PlayTableTest, PlayGoesOnWhateverAPlayerDoes)
{
    std::mutex mutex;
    std::vector<std::string> errors;
    // The listener refers to variables of this test and has to be removed before they are gone. An
    // ASSERT before that would leave the test too early. The mutex is there for messages from
    // other threads.
    const int listener = EngineLog::AddListener([&](const std::string& message, const std::string&, LogKind kind) {
        const std::lock_guard lock(mutex);
        if (kind != LogKind::Message)
            errors.push_back(message);
    });
    Random random(5);
    std::set<uint32_t> numbers;
    int hands = 0;
    // At least 150 rounds. If five hands or fewer have come to a result by then, up to 1500.
    for (int i = 0; i < 150 || (hands <= 5 && i < 1500); ++i) { // chance may keep him out of most hands
        const uint32_t any = numbers.empty() ? 0 : *std::next(numbers.begin(), random.Range(0, int(numbers.size())));
        const int32_t anySeat = random.Range(0, 5);
        // Of the 40 numbers 33 lead to the default, so he mostly plays on; the rest leave, stand
        // up, buy in, change the stack or join.
        switch (numbers.empty() ? 5 : random.Range(0, 40)) { // without a table he sits down
        case 0:
            Send(game, Request::LeaveGame { .TableNumber = any });
            numbers.erase(any);
            break;
        case 1:
            Send(game, Request::StandUpGame { .TableNumber = any });
            break;
        case 2:
        case 3:
            // The amounts run from 100 to 990. Seats 3 and 4 set the first flag, and seat 4 the
            // second as well, so a buy-in comes in three forms.
            Send(game,
                Request::BuyinGame { any, anySeat, uint64_t(random.Range(10, 100)) * 10, 0, anySeat > 2, anySeat > 3 });
            break;
        case 4:
            Send(game, Request::ExchangeStack { any, uint64_t(random.Range(10, 100)) * 10 });
            break;
        case 5:
        case 6:
            // One join in five is for a tournament. At four tables it is refused, and then no
            // number is added.
            Send(game, Request::JoinGame { 0, int16_t(anySeat == 0), 5, 20, 0, 0, -1 });
            if (joined->Result == Code(ResultCode::Success))
                numbers.insert(joined->TableNumber);
            break;
        default:
            // Each turn gets one try with any action and up to 499 chips. A refused one is not
            // repeated, so some turns pass without a valid answer.
            if (const auto mine = std::exchange(turn, std::nullopt))
                Send(game,
                    Request::CommandBetting {
                        mine->TableNumber, uint16_t(random.Range(0, 10)), uint64_t(random.Range(0, 500)) });
        }
        // A frame of two seconds makes the 150 rounds cover five minutes or more.
        app.StepFrame(2);
        app.Step(App::kFrame);
        // Counts at most one hand a round, even if several tables finish together.
        hands += std::exchange(result, std::nullopt).has_value();
    }
    EngineLog::RemoveListener(listener);
    EXPECT_GT(hands, 5);
    EXPECT_THAT(errors, testing::IsEmpty());
}
} // namespace
