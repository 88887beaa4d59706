#pragma once
#include <optional>

#include "protocol/GameTypes.h"
#include "protocol/TableRecords.h"

// One hand of no-limit hold'em, from the blinds to the winnings: the rules alone, without clock, network or chance.
//
//   HoldemHand hand({ { .Seat = 0, .Stack = 1000 }, { .Seat = 3, .Stack = 1000 } }, 3, { 5, 10 }, deck);
//   hand.Act(GameAction::Raise, 25);
class HoldemHand {
public:
    struct Player {
        int Seat = 0;
        uint64_t Stack = 0;
        uint64_t Bet = 0; // on this street
        uint64_t Paid = 0; // in the whole hand, the bet included
        std::string Cards;
        GameBettingRound FoldedOn = GameBettingRound::None;
        bool HasActed = false; // since the last raise

        bool HasFolded() const { return FoldedOn != GameBettingRound::None; }
        bool CanBet() const { return !HasFolded() && Stack > 0; }
    };
    struct Win {
        int Seat = 0;
        int Pot = 0; // 0 is the main one
        uint64_t Chips = 0;
    };

    // The players come in the order of their seats, and get two cards each in that order; then comes the board.
    HoldemHand(std::vector<Player> players, int dealer, Struct::TableBlindMoneyData blinds,
        const std::vector<std::string>& deck);

    const std::vector<Player>& Players() const { return _players; }
    const Player& At(int seat) const;
    const Struct::TablePositionData& Position() const { return _position; }
    GameBettingRound Street() const { return _street; }
    std::string Board() const;
    uint64_t BigBlind() const { return _bigBlind; }
    uint64_t HighestBet() const { return _highestBet; }
    uint64_t Pot() const; // without the bets of this street

    // Nobody's when the street is over.
    const Player* Turn() const { return _turn ? &_players[*_turn] : nullptr; }
    // What the player whose turn it is adds to call, and at least to raise; the most is what another can match.
    uint64_t ToCall() const;
    uint64_t LeastRaise() const;
    uint64_t MostRaise() const;
    // The chips are what he adds; an all-in needs none. Returns what it came to, or none when it is against the rules.
    std::optional<GameAction> Act(GameAction action, uint64_t chips = 0);
    // Whoever leaves folds, in turn or not.
    void Fold(int seat);

    // Gathers the bets. What nobody could call goes back.
    void CloseStreet();
    void OpenStreet();
    // All cards that are still to come, when no more can be bet.
    void DealRest();
    bool IsWonUncontested() const;
    bool IsBettingOver() const;

    // The main pot first. Of chips that can't be shared the first behind the dealer gets one more.
    std::vector<Win> Wins() const;

private:
    size_t IndexOf(int seat) const;
    void Pay(Player& player, uint64_t chips);
    uint64_t Owes(const Player& player) const;
    uint64_t MostOfOthers(const Player& player) const;
    void PassTurn(size_t first);

    std::vector<Player> _players;
    std::vector<std::string> _board;
    Struct::TablePositionData _position;
    uint64_t _bigBlind, _highestBet;
    GameBettingRound _street = GameBettingRound::Preflop;
    std::optional<size_t> _turn;
};
