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

// What a refusal is logged as: an error, or information where it is nothing unusual.
enum class Refusal { Error, Usual };

// Logs a refusal: LogRefusal("an error occurred in JoinGame", code) as "[Game] an error occurred in JoinGame:
// ShortMoney", and by its number where the words end in "ResultCode".
void LogRefusal(const std::string& what, ResultCode code, Refusal kind = Refusal::Error);
// The same for an answer's member, unless it is a success.
bool IsSuccess(int16_t result, const std::string& what, Refusal kind = Refusal::Error);
