#pragma once
#include "protocol/ResultCode.h"
#include "protocol/TableMessages.h"
#include "protocol/TableNotifications.h"
#include "standin/game/Bot.h"
#include "standin/game/Player.h"
#include <algorithm>
#include <map>

class StandIn;

// A table with its seats, the clock of its hands and those who look on. Hands are dealt while a player is there. To be
// used on the servers' thread.
class PlayTable : public std::enable_shared_from_this<PlayTable> {
public:
    // Why a player lost his seat: for this one the client shows a note.
    static constexpr int16_t kByHimself = 0, kForBeingAway = 9;

    PlayTable(StandIn& servers, uint32_t number, Struct::TableConditionData condition);
    virtual ~PlayTable() = default;

    uint32_t Number() const { return _number; }
    const Struct::TableConditionData& Condition() const { return _condition; }
    std::vector<Struct::PlayerData> Sitters() const; // without their cards
    std::vector<int> FreeSeats() const;
    // Sitting or watching.
    bool Has(uint64_t uid) const { return std::find(_guests.begin(), _guests.end(), uid) != _guests.end(); }
    bool HasGuests() const { return !_guests.empty(); }

    // Opens the table at the player's client.
    void Enter(Player& player, bool isRejoin = false);
    // Takes any seat when the wanted one isn't free. What it costs is the table's matter.
    virtual ResultCode Sit(Player& player, int seat, uint64_t chips) = 0;
    virtual ResultCode BuyIn(Player&, const Request::BuyinGame&) { return ResultCode::InvalidGameRule; }
    virtual ResultCode ExchangeStack(Player&, uint64_t) { return ResultCode::InvalidGameRule; }
    ResultCode Act(const Player& player, GameAction action, uint64_t chips);
    ResultCode StandUp(uint64_t uid, int16_t reason = kByHimself, bool isLeaving = false);
    // Returns the seat that he had; -1 for none.
    int Leave(uint64_t uid);
    void Chat(uint64_t uid, const Struct::Text& name, const std::string& text);
    // Players get back what they have here.
    void Close();

protected:
    struct Sitter {
        Struct::PlayerData Data; // as all others see him
        std::shared_ptr<Bot> Mind; // none for a player
        int MissedTurns = 0;
        uint64_t Buyin = 0;
        bool IsBuyingAgain = false, IsToppingUp = false; // by themselves
        std::optional<uint64_t> NextStack; // asked for in a hand
    };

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

    Sitter& AddSitter(int seat, Struct::PlayerData data, std::shared_ptr<Bot> mind = {});
    // Somebody of the regulars who isn't here yet.
    Sitter& AddBot(int seat, uint64_t stack);
    void RemoveSitter(int seat, int16_t reason);
    Sitter* Find(uint64_t uid);
    bool IsInHand(const Sitter& sitter) const; // and has not folded
    // Begins the next hand soon, unless one runs.
    void Begin();
    void ChangeState(Sitter& sitter, PlayerState state);
    uint64_t PaidInHand(const Sitter& sitter) const;

    // To everybody here.
    template <class T> void Tell(T message)
    {
        if constexpr (requires { message.TableNumber; })
            message.TableNumber = _number;
        for (const auto& player : Audience())
            player->Send(message);
    }
    std::vector<std::shared_ptr<Player>> Audience() const;

    StandIn& _servers;
    const uint32_t _number;
    const Struct::TableConditionData _condition;
    std::map<int, Sitter> _sitters; // by their seats
    Random _random;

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
    Notify::HoldemTablePlayData PlayData(uint64_t viewer) const;
    double TurnTime() const; // seconds

    std::vector<uint64_t> _guests;
    std::optional<HoldemHand> _hand;
    Struct::TablePositionData _position;
    GameRound _round = GameRound::Wait;
    bool _isPlaying = false;
    int _dealer = -1;
    int _plan = 0;
    double _turnBegan = 0;
    int _handCount = 0;
};
