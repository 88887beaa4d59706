#pragma once
#include <array>
#include <memory>
#include <string>

#include "engine/core/Entity.h"
#include "protocol/Money.h"
#include "protocol/TableCondition.h"
#include "protocol/TableRecords.h"

// The small records that a table's model, its controller and its views pass on by value.

class IGameSpaceItem;

// Cards are texts such as "Ah"; an unknown one is empty.
using PocketCards = std::array<std::string, 2>;
using CommunityCards = std::array<std::string, 5>;

// From the first card to the last chip: only then do cards lie before the players.
inline bool IsHandPlayed(GameRound round) { return round >= GameRound::Open && round <= GameRound::Decision; }

struct TableInfo {
    uint32_t tableNumber = 0;
    std::shared_ptr<const TableCondition> condition;
};

struct TablePositionData { // seats
    int32_t dealer = 0, smallBlind = 0, bigBlind = 0, underTheGun = 0;
};

struct TableBlindMoneyData {
    Money smallBlind, bigBlind;
};

struct PlayerInfoData {
    PlayerInfoData() = default;
    explicit PlayerInfoData(const Struct::PlayerData& data);

    uint64_t playerUid = 0;
    int32_t seatNumber = 0;
    std::string accountName;
    AvatarType avatarType = AvatarType::Default;
    std::string avatarUrl;
    PlayerState playerState = PlayerState::None;
    PlayerPlayState playState = PlayerPlayState::None;
    GameAction bettingAction = GameAction::None; // none yet in this betting round
    uint32_t tableItemIndex = 0;
};

struct PlayerMoneyData {
    PlayerMoneyData() = default;
    PlayerMoneyData(Money stack, Money bet)
        : stackMoney(stack)
        , betMoney(bet)
    {
    }
    explicit PlayerMoneyData(const Struct::PlayerData& data)
        : PlayerMoneyData(data.StackMoney, data.BetMoney)
    {
    }

    Money stackMoney;
    Money betMoney; // in the current betting round
};

struct PlayerCardData {
    uint64_t playerUid = 0;
    std::string cardStr; // "Ah Kd"
};

struct ExchangeMoneyData {
    int32_t seatNumber = 0;
    Money beforeStackMoney, afterAtackMoney;
};

// What the switcher shows of one joined table.
struct MultiTableData {
    uint32_t tableNumber = 0;
    PocketCards cards; // the player's own, empty when he holds none there
    bool isBetting = false; // it is his turn there
    bool needsChips = false;
    float startSec = 0; // of his turn, gone when it was reported
    double reportedAt = 0; // real time
    float totalWaitSec = 0; // 0: it isn't his turn
    Ref<IGameSpaceItem> tableUIGameSpaceItem;
};
