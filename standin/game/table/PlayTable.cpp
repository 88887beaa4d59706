/*
 * Plays hands at one table as a chain of timed steps, where each step does its part, tells the
 * clients and plans the next one. A hand runs from the blinds and pocket cards through turns and
 * streets to the winnings and a pause, then starts again while the table has guests. _hand keeps
 * the bets and whose turn it is; the sitters hold what clients are shown, so stacks are copied to
 * them from the hand. Requests arrive between steps, and _round with _hand decides what they may
 * do. Seats' prices and what follows a hand are left to the derived table.
 */
#include "standin/game/table/PlayTable.h"

#include "protocol/ChatMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/account/PlayerRecord.h"
#include "table/hand/Hand.h"

using pelnarpoker_hand::Hand;

namespace {
// Seconds, as long as the client's effects take.
constexpr double kBetweenHands = 2, kForBlinds = 1, kForDealing = 1, kForEachDealt = 0.32, kForBets = 1,
                 kForBoard = 1.5, kForShowdown = 2, kForLateCards = 3, kForWinnings = 4, kForEachSidePot = 3;
constexpr double kTurn = 20, kFastTurn = 12;
constexpr int kHandsBetweenGifts = 12;
constexpr uint32_t kDrinks[] = { 11, 12, 13 }; // table items

// Ranking numbers the pots from 1 at a showdown, so the first pot gives 1. It is 0 when all others
// folded, and then no cards are given away either.
Notify::RoundResultData Describe(const HoldemHand& hand, const HoldemHand::Win& win)
{
    const bool isShown = !hand.IsWonUncontested();
    Notify::RoundResultData result {
        .SeatNumber = win.Seat, .Ranking = int16_t(isShown ? win.Pot + 1 : 0), .PotMoney = win.Chips, .Combinations = ""
    };
    if (isShown) {
        const Hand best(hand.At(win.Seat).Cards + " " + hand.Board());
        // Types above a straight flush are sent as a straight flush.
        result.HandType = int16_t(std::min(int(best.HandType()), int(HandType::StraightFlush)));
        result.Combinations = Hand::Parse(best.BestHandCardMask);
    }
    return result;
}
} // namespace

PlayTable::PlayTable(StandIn& servers, uint32_t number, Struct::TableConditionData condition)
    : TableCompany(servers, number, condition)
{
}

// Also serves somebody who is already a guest, without listing him twice. The client first opens
// the table, then gets its present state, and only then may a new hand be planned.
void PlayTable::Enter(Player& player, bool isRejoin)
{
    const uint64_t uid = player.Account.Uid();
    if (!Has(uid))
        _guests.push_back(uid);
    player.Send(Notify::JoinTable { .TableNumber = _number, .Condition = _condition, .IsRejoin = isRejoin });
    player.Send(PlayData(uid));
    if (isRejoin) { // a client that kept the table keeps what it knows of those who sat there
        Notify::GameChangePlayerState states { .TableNumber = _number };
        for (const auto& [seat, sitter] : _sitters)
            states.PlayersState.Add({ sitter.Data.PlayerUid, sitter.Data.PlayerState, sitter.Data.PlayState });
        player.Send(states);
        player.Send(Stacks());
    }
    Begin();
}

// Works in the middle of a hand too. What he has bet stays in the pot, unless he is the last one
// in it: then he gets his winnings at once and takes them along.
ResultCode PlayTable::StandUp(uint64_t uid, LeaveReason reason, bool isLeaving)
{
    Sitter* const sitter = Find(uid);
    if (!sitter)
        return ResultCode::InvalidPlayerState;
    const int seat = sitter->Data.SeatNumber;
    // Kept to see further down whether his fold has moved the turn.
    const HoldemHand::Player* const turn = _hand ? _hand->Turn() : nullptr;
    if (IsInHand(*sitter) && _hand->IsWonUncontested()) {
        // The street is closed and the stacks are copied before the winnings are added to them;
        // copying later would overwrite the winnings.
        _hand->CloseStreet();
        TakeStacks();
        ShareWinnings(); // he doesn't wait for them
    } else if (IsInHand(*sitter)) {
        _hand->Fold(seat);
        TakeStacks();
    }
    // The hand must be done with him by now, so that his stack is what he may take. The sitter is
    // gone after RemoveSitter.
    CashOut(*sitter, isLeaving);
    RemoveSitter(seat, reason);
    // When he leaves out of turn, the other's turn and its clock go on. Outside betting, the step
    // already planned carries the hand on.
    if (_round == GameRound::Betting && _hand->Turn() != turn)
        NextTurn();
    return ResultCode::Success;
}

// He is struck from the guests first, so that RemoveSitter tells of a player who left and not of
// one who stays to watch. The seat is read before StandUp erases it; for a mere watcher StandUp
// changes nothing and the result is -1.
int PlayTable::Leave(uint64_t uid)
{
    std::erase(_guests, uid);
    const Sitter* const sitter = Find(uid);
    const int seat = sitter ? sitter->Data.SeatNumber : -1;
    StandUp(uid, LeaveReason::ByHimself, true);
    return seat;
}

void PlayTable::Close()
{
    // Worth includes what a player has in a running hand, so an unfinished hand costs him nothing.
    // Bots get nothing back.
    for (const auto& [seat, sitter] : _sitters) {
        if (!sitter.Mind)
            _servers.MoveChips(sitter.Data.PlayerUid, int64_t(Worth(sitter)), Number(), 0);
    }
    _sitters.clear();
    _guests.clear();
    // A step still waiting in the clock finds another number and does nothing.
    ++_plan;
}

// --- the course of a hand

void PlayTable::Plan(double seconds, void (PlayTable::*step)())
{
    // Each plan takes a new number, and a step runs only if its number is still the latest. So a
    // player who acts in time cancels his MissTurn just by having the next step planned. The weak
    // pointer lets the table go while a step waits; it is empty in a constructor, so nothing can
    // be planned there.
    _servers.After(seconds, [weak = weak_from_this(), step, plan = ++_plan] {
        const auto table = weak.lock();
        if (table && table->_plan == plan)
            ((*table).*step)();
    });
}

// _isPlaying stays true through the pause and the hand, so repeated calls start one hand only.
void PlayTable::Begin()
{
    if (_isPlaying || _guests.empty())
        return;
    _isPlaying = true;
    Plan(kBetweenHands, &PlayTable::BeginHand);
}

void PlayTable::BeginHand()
{
    // Who has gone while he was only watching doesn't come back.
    std::erase_if(_guests, [&](uint64_t uid) { return !Find(uid) && !_servers.FindPlayer(uid); });
    // Cleared before the early returns below, or a later Begin could not wake the table.
    _isPlaying = false;
    if (_guests.empty() || !PrepareHand())
        return;
    std::vector<HoldemHand::Player> players;
    // Who has no chips keeps his seat but isn't dealt in.
    for (auto& [seat, sitter] : _sitters) {
        if (sitter.Data.StackMoney > 0)
            players.push_back({ .Seat = seat, .Stack = sitter.Data.StackMoney });
    }
    // No step is planned now; the table rests until Begin is called again, as when somebody
    // enters.
    if (players.size() < 2)
        return;

    _isPlaying = true;
    // The button goes to the next player's seat. With players listed at seats 1, 4 and 7, it goes
    // from 4 to 7, and from 7, where no higher seat is found, back to 1. The initial -1 gives the
    // first player.
    const auto next = std::find_if(players.begin(), players.end(), [&](auto& player) { return player.Seat > _dealer; });
    _dealer = next == players.end() ? players.front().Seat : next->Seat;
    const Struct::TableBlindMoneyData blinds = Blinds();
    _hand.emplace(players, _dealer, blinds, _servers.Play().NextDeck(_random));
    _position = _hand->Position();
    ++_handCount;

    // The dealer button slides only while the table waits.
    Tell(Notify::GameChangeTablePosition { .TablePosition = _position });
    // This state marks who belongs to the hand. Who sits down later is in Wait, and the hand must
    // not be asked about his seat.
    for (const HoldemHand::Player& player : _hand->Players())
        _sitters.at(player.Seat).Data.PlayerState = uint16_t(PlayerState::Play);
    ShareStates();
    ChangeRound(GameRound::StartRound, GameBettingRound::None);
    Tell(Notify::GameChangeTableBlindMoney { .TableBlindMoney = blinds });
    // Blinds are told one after the other, so the small one is the highest bet at its time: with
    // blinds of 50 and 100, clients hear 50 first, then 100.
    const HoldemHand::Player& small = _hand->At(_position.SmallBlind);
    ShareAction(small, GameAction::SmallBlindBet, small.Bet);
    ShareAction(_hand->At(_position.BigBlind), GameAction::BigBlindBet, _hand->HighestBet());
    Plan(kForBlinds, &PlayTable::DealPockets);
}

// Everybody gets a message of his own, with his own cards only. For watchers and those not in the
// hand it is empty, so the dealing is still seen.
void PlayTable::DealPockets()
{
    ChangeRound(GameRound::Open, GameBettingRound::Preflop);
    for (const auto& player : Audience()) {
        Notify::GamePlayerPocketCard message { .TableNumber = _number };
        const Sitter* const sitter = Find(player->Account.Uid());
        if (sitter && IsInHand(*sitter))
            message.PocketCards.Add({ player->Account.Uid(), _hand->At(sitter->Data.SeatNumber).Cards });
        player->Send(message);
    }
    // Grows with the players dealt in: 1 + 0.32 * 6 = 2.92 seconds for six.
    Plan(kForDealing + kForEachDealt * double(_hand->Players().size()), &PlayTable::OpenBetting);
}

void PlayTable::OpenBetting()
{
    ChangeRound(GameRound::Betting, _hand->Street());
    NextTurn();
}

// Without a turn left the street gets closed. Otherwise the clock starts for the player: a person
// has TurnTime until MissTurn, while a bot moves after its thinking time, or without delay when
// thinking is switched off.
void PlayTable::NextTurn()
{
    const HoldemHand::Player* const player = _hand->Turn();
    if (!player) {
        Plan(kForBets, &PlayTable::CloseStreet);
        return;
    }
    _turnBegan = _servers.Now();
    const int limit = int(TurnTime() * 1000);
    Tell(Notify::GameStartBettingPlayer { .CurrentBettingSeatNumber = player->Seat,
        .CurrentBettingRemainingMillisec = limit,
        .BettingLimitMillisec = limit,
        .HighestBetMoney = _hand->HighestBet() });
    // Whoever has the turn is still seated, because StandUp folds a leaving player's hand before
    // it removes him.
    const auto& bot = SitterOf(*player)->Mind;
    if (!bot)
        Plan(TurnTime(), &PlayTable::MissTurn);
    else
        Plan(_servers.Play().IsThinking() ? bot->ThinkingTime(*_hand) : 0, &PlayTable::MoveBot);
}

// A scripted move goes before the bot's own choice. If the hand refuses the move, the bot folds
// when there is something to call and checks otherwise, so the hand can't get stuck on it.
void PlayTable::MoveBot()
{
    const auto scripted = _servers.Play().NextMove();
    const Bot::Move move = scripted ? *scripted : SitterOf(*_hand->Turn())->Mind->Choose(*_hand);
    if (!Move(move.Action, move.Chips))
        Move(_hand->ToCall() ? GameAction::Fold : GameAction::Check, 0);
}

void PlayTable::MissTurn()
{
    Sitter& sitter = *SitterOf(*_hand->Turn());
    // With a limit of 2, the first missed turn checks or folds and the second costs the seat.
    // StandUp folds for him and passes the turn on.
    if (++sitter.MissedTurns == MostMissedTurns())
        StandUp(sitter.Data.PlayerUid, LeaveReason::Away);
    else
        Move(_hand->ToCall() ? GameAction::Fold : GameAction::Check, 0);
}

// The seat with the turn may act only in a betting round. Any try in turn clears the missed turns,
// even if the bet is then refused, as it shows that he is there.
ResultCode PlayTable::Act(const Player& player, GameAction action, uint64_t chips)
{
    Sitter* const sitter = Find(player.Account.Uid());
    if (!sitter)
        return ResultCode::InvalidPlayer;
    if (_round != GameRound::Betting || !_hand->Turn() || _hand->Turn()->Seat != sitter->Data.SeatNumber)
        return ResultCode::InvalidBettingState;
    sitter->MissedTurns = 0;
    return Move(action, chips) ? ResultCode::Success : ResultCode::InvalidBetMoney;
}

bool PlayTable::Move(GameAction action, uint64_t chips)
{
    // Taken before Act, which passes the turn on, since the one who acted is to be told.
    const HoldemHand::Player& player = *_hand->Turn();
    const auto done = _hand->Act(action, chips);
    if (!done)
        return false;
    // The action done is told, which the hand returns and which may differ from the one asked for.
    ShareAction(player, *done, _hand->HighestBet());
    ShareStates();
    // Its plan replaces the timeout of the turn just finished.
    NextTurn();
    return true;
}

// Leads to one of three ways: the winnings if only one player is left, the showdown if no more
// betting is possible, or else the next street.
void PlayTable::CloseStreet()
{
    _hand->CloseStreet();
    TakeStacks();
    Tell(Notify::GameCloseBettingRound { .TablePot = _hand->Pot(), .PlayersMoney = Stacks().PlayersMoney });
    Plan(kForBets,
        _hand->IsWonUncontested()    ? &PlayTable::ShareWinnings
            : _hand->IsBettingOver() ? &PlayTable::ShowCards
                                     : &PlayTable::DealBoard);
}

void PlayTable::DealBoard()
{
    _hand->OpenStreet();
    _turnBegan = _servers.Now(); // for who comes before the turn is told
    // Betting is open from here, though the turn is told only after the pause. Who acts earlier is
    // served, and the plan from his move replaces the one made below.
    ChangeRound(GameRound::Betting, _hand->Street());
    Tell(Notify::GameCommunityCard { .CommunityCards = _hand->Board() });
    Plan(kForBoard, &PlayTable::NextTurn);
}

// Shows the cards of those who haven't folded. When betting ended before the river, the rest of
// the board is dealt at once, and the clients get 2 + 3 = 5 seconds instead of 2.
void PlayTable::ShowCards()
{
    ChangeRound(GameRound::Showdown, _hand->Street());
    Notify::GamePlayerPocketCard cards { .IsShowdown = true };
    for (const HoldemHand::Player& player : _hand->Players()) {
        if (!player.HasFolded())
            cards.PocketCards.Add({ SitterOf(player)->Data.PlayerUid, player.Cards });
    }
    Tell(cards);
    const bool isBoardFull = _hand->Street() == GameBettingRound::River;
    if (!isBoardFull) {
        _hand->DealRest();
        Tell(Notify::GameCommunityCard { .CommunityCards = _hand->Board() });
    }
    Plan(kForShowdown + (isBoardFull ? 0 : kForLateCards), &PlayTable::ShareWinnings);
}

// Pays the pots into the sitters' stacks, then counts the hand and gives bonuses to players and
// bots who took part.
void PlayTable::ShareWinnings()
{
    // Comes first: from Decision on nobody counts as in the hand and the pot is told as 0, so
    // chips aren't counted both in the pot and in a stack.
    ChangeRound(GameRound::Decision, _hand->Street());
    Notify::GameRoundResult results;
    int pots = 1;
    // One player may win several pots, and each adds to his stack.
    for (const HoldemHand::Win& win : _hand->Wins()) {
        results.RoundResult.Add(Describe(*_hand, win));
        _sitters.at(win.Seat).Data.StackMoney += win.Chips;
        pots = std::max(pots, win.Pot + 1);
    }
    Tell(results);
    const auto hasWon = [&](int32_t seat) {
        return std::any_of(results.RoundResult.begin(), results.RoundResult.end(),
            [seat](const auto& result) { return result.SeatNumber == seat; });
    };
    for (const auto& player : Audience()) {
        const Sitter* const sitter = Find(player->Account.Uid());
        // Watchers and those who sat down during the hand have no part in it.
        if (!sitter || sitter->Data.PlayerState != uint16_t(PlayerState::Play))
            continue;
        if (CountHand(*player, *_hand, sitter->Data.SeatNumber, _servers.Levels()))
            Tell(Notify::ChangeLevel { player->Account.Uid(), player->Account.Profile.Level });
        GivePlayBonus(_servers, *player, hasWon(sitter->Data.SeatNumber));
        GiveChocolates(_servers, *player, hasWon(sitter->Data.SeatNumber));
    }
    for (const auto& [seat, sitter] : _sitters) {
        // Bots aren't reached through the audience, so their hands are counted in their accounts
        // here.
        if (sitter.Mind && sitter.Data.PlayerState == uint16_t(PlayerState::Play)) {
            _servers.ChangeAccount(sitter.Data.PlayerUid,
                [&, seat = seat](PlayerAccount& account) { CountBotsHand(account, *_hand, seat); });
        }
        if (!sitter.Mind || !_servers.Play().IsThinking())
            continue;
        if (const std::string comment = sitter.Mind->Comment(hasWon(seat)); !comment.empty())
            Chat(sitter.Data.PlayerUid, sitter.Data.AccountName, comment);
    }
    // One pot takes 4 seconds; with two side pots it is 4 + 3 * 2 = 10.
    Plan(kForWinnings + kForEachSidePot * (pots - 1), &PlayTable::EndHand);
}

void PlayTable::EndHand()
{
    for (auto& [seat, sitter] : _sitters)
        sitter.Data.PlayState = sitter.Data.BetAction = 0; // all look as if they played on until the next hand
    ChangeRound(GameRound::EndRound, GameBettingRound::None);
    // Emptied before settling, so that new stacks are set at once instead of being put off as
    // during a hand. The copy still lets SettleHand see how it went.
    const HoldemHand hand = *std::exchange(_hand, std::nullopt);
    SettleHand(hand);
    for (const auto& [seat, sitter] : _sitters) {
        // Moves nothing to the bankroll, but passes on what he has at the table after settling.
        if (!sitter.Mind)
            _servers.MoveChips(sitter.Data.PlayerUid, 0, Number(), Worth(sitter));
    }
    // Comes after hands 12, 24 and so on.
    if (_handCount % kHandsBetweenGifts == 0) {
        Notify::GiftTableItemByDealer gift { .ItemIndex = kDrinks[_random.Range(0, int(std::size(kDrinks)))] };
        for (auto& [seat, sitter] : _sitters) {
            sitter.Data.TableItemIndex = gift.ItemIndex;
            gift.ReceiverList.Add(sitter.Data.PlayerUid);
        }
        Tell(gift);
    }
    ChangeRound(GameRound::Wait, GameBettingRound::None);
    // _isPlaying is still true, so a Begin called while settling has planned nothing of its own.
    Plan(kBetweenHands, &PlayTable::BeginHand);
}

// --- what everybody sees of it

// Until the winnings are shared: afterwards nobody can fold.
bool PlayTable::IsInHand(const Sitter& sitter) const
{
    // The state is checked before the hand is asked, which knows only the seats dealt in.
    return _hand && _round < GameRound::Decision && sitter.Data.PlayerState == uint16_t(PlayerState::Play)
        && !_hand->At(sitter.Data.SeatNumber).HasFolded();
}

uint64_t PlayTable::PaidInHand(const Sitter& sitter) const
{
    return IsInHand(sitter) ? _hand->At(sitter.Data.SeatNumber).Paid : 0;
}

// None when he has left, though another may have his seat.
PlayTable::Sitter* PlayTable::SitterOf(const HoldemHand::Player& player)
{
    const auto found = _sitters.find(player.Seat);
    // A newcomer in a seat left during the hand is in Wait, so he isn't taken for the one who
    // played there.
    const bool isPlaying = found != _sitters.end() && found->second.Data.PlayerState == uint16_t(PlayerState::Play);
    return isPlaying ? &found->second : nullptr;
}

void PlayTable::ChangeRound(GameRound round, GameBettingRound street)
{
    _round = round;
    // A new street starts without actions, but preflop keeps the blinds, which were told before
    // it.
    if (round == GameRound::Betting && street > GameBettingRound::Preflop) {
        for (auto& [seat, sitter] : _sitters)
            sitter.Data.BetAction = 0;
    }
    Tell(Notify::GameChangeRoundState { .TableRoundState = int16_t(round), .TableBettingRoundState = int16_t(street) });
}

void PlayTable::TakeStacks()
{
    for (const HoldemHand::Player& player : _hand->Players()) {
        Sitter* const sitter = SitterOf(player);
        if (!sitter)
            continue;
        // A bet is copied even for one who has folded, as it still lies before him.
        sitter->Data.BetMoney = player.Bet;
        if (!player.HasFolded()) // who has may exchange his stack meanwhile
            sitter->Data.StackMoney = player.Stack;
    }
}

void PlayTable::ShareStates()
{
    Notify::GameChangePlayerState message;
    for (const HoldemHand::Player& player : _hand->Players()) {
        Sitter* const sitter = SitterOf(player);
        const auto state = player.HasFolded() ? PlayerPlayState::Fold
            : player.Stack == 0               ? PlayerPlayState::Allin
                                              : PlayerPlayState::Play;
        // Only changes are told, so a call after every action costs no needless messages.
        if (!sitter || sitter->Data.PlayState == uint16_t(state))
            continue;
        sitter->Data.PlayState = uint16_t(state);
        message.PlayersState.Add({ sitter->Data.PlayerUid, sitter->Data.PlayerState, sitter->Data.PlayState });
    }
    if (message.PlayersState.size() > 0)
        Tell(message);
}

void PlayTable::ShareAction(const HoldemHand::Player& player, GameAction action, uint64_t highestBet)
{
    // Must precede the message, so that stacks asked for from now on agree with it.
    TakeStacks();
    Sitter& sitter = *SitterOf(player);
    sitter.Data.BetAction = uint16_t(action);
    Tell(Notify::GameFinishBettingPlayer { .PlayerUid = sitter.Data.PlayerUid,
        .BetAction = uint16_t(action),
        .BetMoney = player.Bet,
        .RemainStackMoney = player.Stack,
        .HighestBetMoney = highestBet,
        .HoldemRound = int16_t(_round) });
}

Notify::GameSyncMoney PlayTable::Stacks() const
{
    // Once winnings are shared, the pot's chips are in the stacks.
    Notify::GameSyncMoney message { .TableNumber = _number,
        .TablePot = _hand && _round < GameRound::Decision ? _hand->Pot() : 0 };
    for (const auto& [seat, sitter] : _sitters)
        message.PlayersMoney.Add({ seat, sitter.Data.StackMoney, sitter.Data.BetMoney });
    return message;
}

// A picture of the table for one viewer at any moment of a hand. Without a hand it ends with the
// seats and blinds, and -1 says that nobody has the turn.
Notify::HoldemTablePlayData PlayTable::PlayData(uint64_t viewer) const
{
    Notify::HoldemTablePlayData data { .TableNumber = _number,
        .TableRoundState = int16_t(_round),
        .TablePosition = _position,
        .TableBlindMoney = Blinds(),
        .CurrentBettingSeatNumber = -1,
        .PlayersData = Sitters() };
    if (!_hand)
        return data;
    data.TablePotAmountMoney = _round < GameRound::Decision ? _hand->Pot() : 0;
    data.TableCommunityCards = _hand->Board();
    data.HighestBetMoney = _hand->HighestBet();
    data.TableBettingRoundState = int16_t(_hand->Street());
    if (const HoldemHand::Player* const player = _hand->Turn(); player && _round == GameRound::Betting) {
        data.CurrentBettingSeatNumber = player->Seat;
        data.BettingLimitMillisec = int32_t(TurnTime() * 1000);
        // With 20 seconds for a turn that began 5 seconds ago, 15000 is left.
        data.CurrentBettingRemainingMillisec = int32_t((TurnTime() - (_servers.Now() - _turnBegan)) * 1000);
    }
    for (Struct::PlayerData& player : *data.PlayersData) {
        const bool isPlaying = player.PlayerState == uint16_t(PlayerState::Play);
        // Others' cards are open from the showdown on, but not those of folded hands, nor any when
        // the pot was won without a showdown.
        const bool isOpen = _round >= GameRound::Showdown && player.PlayState != uint16_t(PlayerPlayState::Fold)
            && !_hand->IsWonUncontested();
        // One's own cards are sent from the dealing on, even after folding.
        if (isPlaying && _round >= GameRound::Open && (player.PlayerUid == viewer || isOpen))
            player.PocketCards = _hand->At(player.SeatNumber).Cards;
    }
    return data;
}

double PlayTable::TurnTime() const { return _condition.Speed == int16_t(GameSpeed::Fast) ? kFastTurn : kTurn; }
