#pragma once
#include <cstdint>
#include <string>

// How a request ended. Only Success is success: Default is what stands there when the server sent no result,
// and a newer server may send numbers without a name.
enum class ResultCode : int32_t {
    Default = 0,
    Success,
    ServerIsSynchronizing,
    InvalidVersion,
    GenerateAccessKeyFailed,
    DuplicatePacket,
    DuplicateID,
    InvalidAccessKey,
    InvalidParam,
    InvalidAuthParam,
    InvalidAccessServer = 10,
    InvalidUserPool,
    InvalidFacebookLength,
    InvalidUserType,
    AlreadyLogin,
    BlockChangeChannel,
    ExpiredTime,
    FacebookFail,
    QueryFail,
    Etc,
    NextState = 20,
    NextRound,
    Fail,
    FailCreate,
    FailException,
    FailPacketParse,
    ParamNull,
    ValueNull,
    PlayerNull,
    TableNull,
    StateNull = 30,
    ScriptNull,
    InvalidState,
    InvalidRoundState,
    InvalidGameState,
    InvalidBettingState,
    InvalidTableState,
    InvalidParameter,
    InvalidPlayer,
    InvalidPlayerState,
    InvalidSeat = 40,
    InvalidData,
    InvalidMoney,
    InvalidBuyin,
    InvalidBetMoney,
    InvalidAction,
    InvalidGameRule,
    InvalidType,
    InvalidViewOrder,
    InvalidItem,
    InvalidItemSlot = 50,
    InvalidItemGroup,
    InvalidLength,
    InvalidProduct,
    AlreadyJoined,
    AlreadyFulled,
    AlreadyExists,
    AlreadyProcess,
    NotExistEmptySeat,
    NotExistPlayer,
    NotExistTable = 60,
    NotExistData,
    TooManayPlayers,
    ShortMoney,
    AlreadyProcessing,
    Slang,
    MaxMultiTable,
    NotExistEmptyTable,
    InvalidEventTime,
    EventNull,
    NotExistUser = 70,
    OverTheLimit,
    NotYet,
};

std::string NameOf(ResultCode code);

// How a refusal is logged.
enum class Refusal {
    Error, // "error FindFriend" as "[Game] error FindFriend: ShortMoney"
    Usual, // the same as information, where it is nothing unusual
    Numbered, // "LoadADInfo" as "[Game] An error occurred in LoadADInfo. ResultCode: 63"
};

void LogRefusal(const std::string& what, ResultCode code, Refusal form = Refusal::Error);
// For an answer's member: false for a success, which logs nothing.
bool LogIfRefused(int16_t result, const std::string& what, Refusal form = Refusal::Error);
