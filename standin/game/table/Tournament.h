#pragma once
#include "standin/game/account/GameLevels.h"
#include "standin/game/table/PlayTable.h"

// Begins when every seat is taken. The blinds rise, and who loses his chips is out; the last ones get prizes.
class Tournament : public PlayTable {
public:
    Tournament(StandIn& servers, uint32_t number, Struct::TableConditionData condition, GameLevels::Tournament level);

    bool HasBegun() const { return _began.has_value(); }
    // Pays the fee, whatever chips he names.
    ResultCode Sit(Player& player, int seat, uint64_t chips) override;

private:
    Struct::TableBlindMoneyData Blinds() const override;
    bool PrepareHand() override;
    void SettleHand(const HoldemHand& hand) override;
    void CashOut(const Sitter& sitter, bool isLeaving) override;
    uint64_t Worth(const Sitter&) const override { return _isOver ? 0 : _level.Buyin; }
    int MostMissedTurns() const override { return 0; } // his chips play on without him

    void Award(const Sitter& sitter, int place, bool isLeaving);
    void End();
    void SendHome();

    const GameLevels::Tournament _level;
    std::optional<double> _began;
    bool _isOver = false;
};
