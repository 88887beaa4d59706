#pragma once
#include "standin/game/account/GameLevels.h"
#include "standin/game/table/PlayTable.h"

// Where players buy in for chips, and come and go as they like.
class RingTable : public PlayTable {
public:
    RingTable(
        StandIn& servers, uint32_t number, Struct::TableConditionData condition, GameLevels::Ring level, int bots);

    // Without chips he brings as many as he can up to the middle of the level.
    ResultCode Sit(Player& player, int seat, uint64_t chips) override;
    ResultCode BuyIn(Player& player, const Request::BuyinGame& request) override;
    ResultCode ExchangeStack(Player& player, uint64_t stack) override;

private:
    Struct::TableBlindMoneyData Blinds() const override { return { _level.SmallBlind, _level.SmallBlind * 2 }; }
    bool PrepareHand() override;
    void SettleHand(const HoldemHand& hand) override;
    void CashOut(const Sitter& sitter, bool isLeaving) override;
    uint64_t Worth(const Sitter& sitter) const override { return sitter.Data.StackMoney + PaidInHand(sitter); }
    int MostMissedTurns() const override { return 2; }

    void SetStack(Sitter& sitter, uint64_t stack);
    void BuyAgain(Sitter& sitter);
    uint64_t RandomStack();

    const GameLevels::Ring _level;
    const int _bots;
};
