/*
 * Keeps the state of one hand and moves it only when the caller says so. The constructor deals,
 * takes the blinds and sets the first turn; Act and Fold then pass the turn on until nobody has
 * it. After that CloseStreet settles the bets, and either OpenStreet starts the next round or
 * DealRest shows the whole board for Wins. Bet counts chips for the street and Paid for the hand,
 * and both the pot and the side pots are worked out from these two.
 */
#include "standin/game/table/HoldemHand.h"

#include <algorithm>
#include <limits>
#include <set>

#include "table/hand/Hand.h"

using pelnarpoker_hand::Hand;

HoldemHand::HoldemHand(
    std::vector<Player> players, int dealer, Struct::TableBlindMoneyData blinds, const std::vector<std::string>& deck)
    : _players(std::move(players))
    , _bigBlind(blinds.BigBlindMoney)
    , _highestBet(blinds.BigBlindMoney)
{
    // The deck must hold two cards for each player and five for the board, 17 for six players.
    auto card = deck.begin();
    for (Player& player : _players) {
        player.Cards = card[0] + " " + card[1];
        card += 2;
    }
    _board.assign(card, card + 5);

    // Of two players the dealer has the small blind, and begins.
    const size_t count = _players.size(), small = (IndexOf(dealer) + (count > 2 ? 1 : 0)) % count;
    // With three players and the dealer at index 0, small is 1, big is 2 and the dealer acts
    // first. With two and the dealer at 1, small is 1, big is 0 and first is 1.
    const size_t big = (small + 1) % count, first = (big + 1) % count;
    _position = { dealer, _players[big].Seat, _players[small].Seat, _players[first].Seat };
    Pay(_players[small], blinds.SmallBlindMoney);
    // Pay takes no more than the stack, so a short player may post less, while _highestBet stays
    // at the full blind.
    Pay(_players[big], blinds.BigBlindMoney);
    PassTurn(first);
}

size_t HoldemHand::IndexOf(int seat) const
{
    const auto found =
        std::find_if(_players.begin(), _players.end(), [&](auto& player) { return player.Seat == seat; });
    if (found == _players.end())
        throw std::out_of_range("nobody in the hand has this seat");
    return size_t(found - _players.begin());
}

const HoldemHand::Player& HoldemHand::At(int seat) const { return _players[IndexOf(seat)]; }

std::string HoldemHand::Board() const
{
    // Indexed by the number of the street, so it depends on the order of GameBettingRound, as the
    // step in OpenStreet does.
    static constexpr size_t dealt[] = { 0, 0, 3, 4, 5 };
    std::string text;
    for (size_t i = 0; i < dealt[int(_street)]; ++i)
        text += (i ? " " : "") + _board[i];
    return text;
}

uint64_t HoldemHand::Pot() const
{
    uint64_t pot = 0;
    for (const Player& player : _players)
        pot += player.Paid - player.Bet;
    return pot;
}

void HoldemHand::Pay(Player& player, uint64_t chips)
{
    chips = std::min(chips, player.Stack);
    player.Stack -= chips;
    player.Bet += chips;
    player.Paid += chips;
}

uint64_t HoldemHand::MostOfOthers(const Player& player) const
{
    // Stack and Bet together are what a rival can have in on this street: with 300 left and 100
    // bet he can match 400.
    uint64_t most = 0;
    for (const Player& other : _players) {
        if (&other != &player && !other.HasFolded())
            most = std::max(most, other.Stack + other.Bet);
    }
    return most;
}

// Less than the highest bet where that is a blind that nobody left could pay in full.
uint64_t HoldemHand::Owes(const Player& player) const
{
    // With a blind of 100 and the only rival all-in for 40, a player who has bet 20 owes 20, not
    // 80.
    const uint64_t bet = std::min(_highestBet, MostOfOthers(player));
    return bet > player.Bet ? bet - player.Bet : 0;
}

uint64_t HoldemHand::ToCall() const { return _turn ? Owes(_players[*_turn]) : 0; }

uint64_t HoldemHand::MostRaise() const
{
    if (!_turn)
        return 0;
    const Player& player = _players[*_turn];
    const uint64_t most = MostOfOthers(player);
    return std::min(player.Stack, most > player.Bet ? most - player.Bet : 0);
}

// As much again as the call, as the client's controls have it.
uint64_t HoldemHand::LeastRaise() const { return std::min(ToCall() + std::max(ToCall(), _bigBlind), MostRaise()); }

void HoldemHand::PassTurn(size_t first)
{
    const auto canBet = std::count_if(_players.begin(), _players.end(), [](auto& player) { return player.CanBet(); });
    _turn.reset();
    for (size_t i = 0; i < _players.size() && !_turn; ++i) {
        const size_t next = (first + i) % _players.size();
        const Player& player = _players[next];
        // A player who owes nothing still gets a turn if he hasn't acted, which gives the big
        // blind his say after mere calls. If he alone has chips left, there is nobody to bet
        // against. When no one qualifies, _turn stays empty and the street is over.
        if (player.CanBet() && (Owes(player) > 0 || (!player.HasActed && canBet > 1)))
            _turn = next;
    }
}

std::optional<GameAction> HoldemHand::Act(GameAction action, uint64_t chips)
{
    if (!_turn)
        return std::nullopt;
    Player& player = _players[*_turn];
    const uint64_t toCall = ToCall();
    switch (action) {
    case GameAction::Fold:
        player.FoldedOn = _street;
        break;
    case GameAction::Check:
        if (toCall > 0)
            return std::nullopt;
        break;
    case GameAction::Call:
    case GameAction::Bet:
    case GameAction::Raise:
    case GameAction::Allin:
        if (action == GameAction::Call)
            chips = std::min(toCall, player.Stack);
        else if (action == GameAction::Allin)
            chips = player.Stack;
        // With nothing to call, a Call comes to 0 chips and is refused; it has to be a Check.
        // Refusals come before Pay, so they leave the hand unchanged.
        if (chips == 0 || chips > player.Stack)
            return std::nullopt;
        // Allowed are the exact call, the whole stack, or at least LeastRaise: with 100 to call
        // and a blind of 100, that is 200 if the stacks permit.
        if (chips != toCall && chips < player.Stack && chips < LeastRaise())
            return std::nullopt;
        Pay(player, chips);
        // The name follows from the amount, not from the request: a Raise that only matches the
        // highest bet is returned as a Call.
        action = player.Bet <= _highestBet ? GameAction::Call : _highestBet ? GameAction::Raise : GameAction::Bet;
        if (player.Stack == 0)
            action = GameAction::Allin;
        if (player.Bet > _highestBet) {
            // Everybody has to answer the new bet. The loop clears the raiser's own flag too, so
            // it must run before HasActed is set below.
            _highestBet = player.Bet;
            for (Player& other : _players)
                other.HasActed = false;
        }
        break;
    default:
        return std::nullopt;
    }
    player.HasActed = true;
    PassTurn(*_turn + 1);
    return action;
}

void HoldemHand::Fold(int seat)
{
    if (IsWonUncontested())
        return; // somebody has to win
    _players[IndexOf(seat)].FoldedOn = _street;
    // The search starts at the player whose turn it is, not behind him: if somebody else left he
    // normally keeps the turn, and if he folded himself he is skipped.
    if (_turn)
        PassTurn(*_turn);
}

void HoldemHand::CloseStreet()
{
    std::vector<Player*> players;
    for (Player& player : _players)
        players.push_back(&player);
    // Needs at least two players. With bets of 500 and 200 at the top, 300 go back, and Paid
    // shrinks as well so that Wins doesn't share them out. A folded player gets nothing back.
    std::partial_sort(
        players.begin(), players.begin() + 2, players.end(), [](auto* a, auto* b) { return a->Bet > b->Bet; });
    if (Player& highest = *players[0]; !highest.HasFolded()) {
        const uint64_t uncalled = highest.Bet - players[1]->Bet;
        highest.Stack += uncalled;
        highest.Paid -= uncalled;
    }
    for (Player& player : _players) {
        player.Bet = 0;
        player.HasActed = false;
    }
    _highestBet = 0;
    _turn.reset();
}

void HoldemHand::OpenStreet()
{
    // Must not be called on the river, where IsBettingOver is already true.
    _street = GameBettingRound(int(_street) + 1);
    PassTurn(IndexOf(_position.Dealer) + 1);
}

void HoldemHand::DealRest() { _street = GameBettingRound::River; }

bool HoldemHand::IsWonUncontested() const
{
    return std::count_if(_players.begin(), _players.end(), [](auto& player) { return !player.HasFolded(); }) < 2;
}

bool HoldemHand::IsBettingOver() const
{
    // A lone player with chips may still owe a call, so this tells that the betting is over only
    // once nobody has the turn.
    return _street == GameBettingRound::River
        || std::count_if(_players.begin(), _players.end(), [](auto& player) { return player.CanBet(); }) < 2;
}

std::vector<HoldemHand::Win> HoldemHand::Wins() const
{
    // Each sum that a player still in the hand has paid closes a pot, for which only those compete who paid as much.
    std::set<uint64_t> sums;
    for (const Player& player : _players) {
        if (!player.HasFolded())
            sums.insert(player.Paid);
    }
    std::vector<Win> wins;
    uint64_t below = 0;
    int number = 0;
    // If three players paid 100, 300 and 300, the first sum gives a main pot of 300 for all of
    // them and the second a side pot of 400 for the latter two.
    for (const uint64_t sum : sums) {
        // A player who left may have paid more than all who stayed.
        const uint64_t top = sum == *sums.rbegin() ? std::numeric_limits<uint64_t>::max() : sum;
        uint64_t pot = 0, best = 0;
        std::vector<int> winners;
        for (size_t i = 1; i <= _players.size(); ++i) {
            const Player& player = _players[(IndexOf(_position.Dealer) + i) % _players.size()];
            // Counted before the check for folded players, as their chips stay in the pot though
            // they can't win it.
            pot += std::min(player.Paid, top) - std::min(player.Paid, below);
            if (player.HasFolded() || player.Paid < sum)
                continue;
            const uint64_t value = Hand::Evaluate(Hand::Parse(player.Cards + " " + Board()));
            if (value > best) {
                winners.clear();
                best = value;
            }
            if (value == best)
                winners.push_back(player.Seat);
        }
        // Winners stand in order from behind the dealer, so 100 chips among three become 34, 33
        // and 33, and no chip is lost.
        for (size_t i = 0; i < winners.size(); ++i)
            wins.push_back({ winners[i], number, pot / winners.size() + (i < pot % winners.size() ? 1 : 0) });
        below = sum;
        ++number;
    }
    return wins;
}
