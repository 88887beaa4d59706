#include "shop/ShopAnswers.h"

#include "base/LogWriter.h"
#include "protocol/ResultCode.h"

// Chips that were granted come as a change of the bankroll.

void GamePacketDispatcher_Response::TakeDailyFreeChip(const Response::TakeDailyFreeChip& message)
{
    // Asked for at every login, so a refusal is usual.
    if (const auto result = ResultCode(message.Result); result != ResultCode::Success)
        LogWriter::WriteInfoAll("[Game] info TakeDailyFreeChip: " + NameOf(result));
}

void GamePacketDispatcher_Response::TakeAlmostLostFreeChip(const Response::TakeAlmostLostFreeChip& message)
{
    IsSuccess(message.Result, "error TakeAlmostLostFreeChip");
}
