#pragma once
#include <vector>

#include "table/model/TableData.h"

// A seated player, to be read. It stays whole after the player has left.
class IHoldemPlayerData {
public:
    virtual ~IHoldemPlayerData() = default;
    virtual bool isMyPlayer() const = 0;
    virtual const PlayerInfoData& info() const = 0;
    virtual const PlayerMoneyData& money() const = 0;
    virtual const PocketCards& pocketCards() const = 0;
};
using PlayerPtr = std::shared_ptr<const IHoldemPlayerData>;

// A joined table, to be read.
class IHoldemTableData {
public:
    virtual ~IHoldemTableData() = default;
    virtual uint32_t tableNumber() const = 0;
    virtual Poker pokerType() const = 0;
    virtual GameRule rule() const = 0;
    virtual int32_t buyinIdx() const = 0;
    virtual int32_t maxPlayers() const = 0; // seats
    virtual GameSpeed speed() const = 0;
    virtual const CommunityCards& commCards() const = 0;
    virtual GameRound tableRoundState() const = 0;
    virtual GameBettingRound tableBettingRoundState() const = 0;
    virtual const TablePositionData& tablePosition() const = 0;
    virtual const TableBlindMoneyData& tableBlindMoney() const = 0;
    virtual Money potMoney() const = 0;
    virtual PlayerPtr myPlayer() const = 0; // none while the player only watches
    virtual std::vector<PlayerPtr> players() const = 0; // in the order in which they sat down
    virtual PlayerPtr GetPlayerData(uint64_t playerUid) const = 0;
    virtual PlayerPtr GetPlayerDataBySeatNumber(int32_t seatNumber) const = 0;
    virtual Money highestBetMoney() const = 0;

    // Whose turn it is and how long it still lasts. isRunning is false when nobody's is, or his time is up.
    struct Turn {
        bool isRunning = false;
        PlayerPtr player;
        float remainingSec = 0, limitSec = 0;
    };
    virtual Turn TryGetCurrentBettingData() const = 0;

    // The first occupied seat from there on, going round the table; -1 when there is none.
    virtual int32_t GetClosestPlayerSeatNumber(int32_t startSeatNumber) const = 0;
};
using TablePtr = std::shared_ptr<const IHoldemTableData>;
