#pragma once
#include "protocol/TableMessages.h"
#include "standin/game/table/TableCompany.h"

// A table to play at, with the clock of its hands: they are dealt while a player is there. To be used on the servers'
// thread.
class PlayTable : public TableCompany, public std::enable_shared_from_this<PlayTable> {
public:
    PlayTable(StandIn& servers, uint32_t number, Struct::TableConditionData condition);
    virtual ~PlayTable() = default;

    // Opens the table at the player's client.
    void Enter(Player& player, bool isRejoin = false);
    // In any seat for -1. What it costs, and the chips he may bring, are the table's matter.
    virtual ResultCode Sit(Player& player, int seat, uint64_t chips) = 0;
    virtual ResultCode BuyIn(Player&, const Request::BuyinGame&) { return ResultCode::InvalidGameRule; }
    virtual ResultCode ExchangeStack(Player&, uint64_t) { return ResultCode::InvalidGameRule; }
    ResultCode Act(const Player& player, GameAction action, uint64_t chips);
    ResultCode StandUp(uint64_t uid, LeaveReason reason = LeaveReason::ByHimself, bool isLeaving = false);
    // Returns the seat that he had; -1 for none.
    int Leave(uint64_t uid);
    // Players get back what they have here.
    void Close();
    bool IsBetweenHands() const { return !_hand; }
    // All that this player may know of it.
    Notify::HoldemTablePlayData PlayData(uint64_t viewer) const;

protected:
    // --- what kinds of tables do in their own way
    virtual Struct::TableBlindMoneyData Blinds() const = 0;
    // False when there can't be a hand yet. It is called again when somebody comes.
    virtual bool PrepareHand() = 0;
    // After the winnings: who has lost everything has an empty stack.
    virtual void SettleHand(const HoldemHand& hand) = 0;
    // He gives up his seat.
    virtual void CashOut(const Sitter& sitter, bool isLeaving) = 0;
    // In chips of his bankroll.
    virtual uint64_t Worth(const Sitter& sitter) const = 0;
    // In a row, after which he loses his seat.
    virtual int MostMissedTurns() const = 0;

    bool IsInHand(const Sitter& sitter) const; // and has not folded
    // Begins the next hand soon, unless one runs.
    void Begin();
    uint64_t PaidInHand(const Sitter& sitter) const;

private:
    // Only one step is planned at a time: the next replaces it.
    void Plan(double seconds, void (PlayTable::*step)());

    // --- the steps of a hand, in their order
    void BeginHand();
    void DealPockets();
    void OpenBetting();
    void NextTurn();
    void MoveBot();
    void MissTurn();
    void CloseStreet();
    void DealBoard();
    void ShowCards();
    void ShareWinnings();
    void EndHand();

    bool Move(GameAction action, uint64_t chips);
    void ChangeRound(GameRound round, GameBettingRound street);
    void ShareStates();
    void ShareAction(const HoldemHand::Player& player, GameAction action, uint64_t highestBet);
    void TakeStacks(); // from the hand
    Sitter* SitterOf(const HoldemHand::Player& player);
    Notify::GameSyncMoney Stacks() const;
    double TurnTime() const; // seconds

    std::optional<HoldemHand> _hand;
    Struct::TablePositionData _position;
    GameRound _round = GameRound::Wait;
    bool _isPlaying = false;
    int _dealer = -1;
    int _plan = 0;
    double _turnBegan = 0;
    int _handCount = 0;
};
