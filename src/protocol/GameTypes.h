#pragma once
#include <cstdint>

// Values that client and game server share. Messages carry them as plain numbers, and a number without a name here
// stays a plain number. Max is one past the last real value unless something else is said.

enum class LoginUserType : int32_t { None, Guest, Pelnar, Facebook, Max };

enum class Poker : int32_t { Holdem, Seven, Omaha, Max };
enum class GameRule : int32_t { RingGame, Tournament, Max };
// Max stands for any speed, and for any number of seats.
enum class GameSpeed : int32_t { None = 0, Normal = 10, Fast = 20, Max = 21 };
enum class GamePlayers : int32_t { None = 0, Five = 5, Nine = 9, Max = 10 };

// A seated player's state at the table, and in the current hand.
enum class PlayerState : int32_t { None, Wait, Play, Standby };
enum class PlayerPlayState : int32_t { None, Play, Allin, Fold };

// The phase of a hand, and the street that is bet on.
enum class GameRound : int32_t { None, Wait, StartRound, Open, Betting, Showdown, Decision, EndRound };
enum class GameBettingRound : int32_t { None, Preflop, Flop, Turn, River, Max };
enum class GameAction : int32_t { None, Allin, SmallBlindBet, BigBlindBet, Ante, Bet, Call, Check, Fold, Raise };

// Weakest first.
enum class HandType : int32_t {
    HighCard,
    Pair,
    TwoPair,
    ThreeOfAKind,
    Straight,
    Flush,
    FullHouse,
    FourOfAKind,
    StraightFlush
};
enum class HandRangeType : uint16_t { Ring, Tournament };

enum class BuyinType : int16_t { Rebuyin, BuyinFromObserver };
enum class AvatarType : int32_t { Default, Custom, Facebook };
enum class ImgNotificationType : int16_t { None, Reward, Warning, Fanfare };
enum class NotificationType : int16_t { Maintenance, PlainText, Prize };
enum class AchievementStates : int32_t { Progress, Claim, Complete };

enum class EventCode : int32_t {
    None,
    DailyLogin,
    DoOverAgain,
    Halloween,
    TimeWinLoseBonus,
    PropertyPurchase,
    DailyLoginInARow,
    ValentinesDay,
    FirstPurchaseBonus,
    Max
};
enum class EventTimeWinLoseBonusRewardType : int32_t { PlayTime, GameWin, GameLose };

// The first and last group are the same numbers as their names, not one past.
enum class ItemGroup : int32_t {
    None = -1,
    Chip = 0,
    Table = 1,
    Property = 2,
    MinItemGroup = Chip,
    MaxItemGroup = Property
};
enum class ItemSubGroup : int32_t {
    Chip,
    Drink,
    Cigarette,
    Flower,
    Pet,
    Cloth,
    Charm,
    Jewelry,
    Vehicle,
    House,
    Treasure,
    Toy,
    Event,
    MinItemSubGroup = Chip,
    MaxItemSubGroup = Event
};

// Why a connection was given up; the client itself uses Reconnect and Unused.
enum class HoldemDisconnectReason : int32_t {
    Accept,
    Approve,
    PrepareStop,
    RegisterServer,
    RegisterServerUserList,
    RegisterUser,
    KickOut,
    ManageEcho,
    ManageAcceptedSessions,
    LoadGameInfo,
    LoadEtc,
    Reconnect,
    Unused,
    SwitchAccount
};

// Why the server gave the player chips for nothing: for each of these he reads a note. What else changes his chips has
// numbers without a name.
enum class ChipsReason : int16_t {
    None = 0,
    Video = 2,
    Offer = 3,
    Invitation = 4,
    Daily = 13,
    Welcome = 14,
    Bonus = 27,
    OtherBonus = 28
};
// Why a player left his seat or table; the server has more of them.
enum class LeaveReason : int16_t { ByHimself = 0, Away = 9 };
// The adverts that the player is rewarded for.
enum class ADChannel : uint16_t { None, Videos };

// The push service that a registration token belongs to. Messages carry it as it is, and no other number.
enum class PushNotiType : int32_t { NONE, GCM, APNS, MAX };

// Limits and markers for "none" that client and server share.
struct HoldemConst {
    static constexpr int32_t PELNAR_ID_LENGTH = 20;
    static constexpr int32_t PELNAR_PW_LENGTH = 20;
    static constexpr int32_t FACEBOOK_ID_LENGTH = 50;
    static constexpr int32_t ACCOUNT_NAME_LENGTH = 50;
    static constexpr int32_t PUSH_NOTIFICATION_KEY_LENGTH = 1024;
    static constexpr int16_t INVALID_BUYIN_IDX = 0x7FFF;
    static constexpr uint32_t INVALID_TABLE_NUMBER = 0;
    static constexpr int32_t ITEM_IDX_CHIP = 1;
};
