/*
 * Takes the server's answers about hand ranges: loaded ranges go on to RangeGuide, while a save
 * ends in a message to the player. Both treat InvalidState apart from the other refusals.
 */
#include "table/guide/RangeAnswers.h"

#include "data/texts/TextId.h"
#include "protocol/ResultCode.h"
#include "table/guide/RangeGuide.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"

void GamePacketDispatcher_Response::LoadHandRange(const Response::LoadHandRange& message)
{
    const auto result = ResultCode(message.Result);
    if (result == ResultCode::Success)
        UIManager::Instance()->rangeGuide->OnLoadedHandRange(message.HandRangeList);
    else if (result != ResultCode::InvalidState) // it can come before the login is through
        LogRefusal("LoadHandRange", result, Refusal::Numbered);
}

void GamePacketDispatcher_Response::SaveHandRange(const Response::SaveHandRange& message)
{
    const bool isRefused = LogIfRefused(message.Result, "SaveHandRange", Refusal::Numbered);
    const bool isNotNow = ResultCode(message.Result) == ResultCode::InvalidState;
    UIManager* const ui = UIManager::Instance();
    // InvalidState is tested first, so that it gets its own text even when isRefused is true as
    // well.
    ui->OpenMessage(isNotNow ? TextId::RangeNotNow : isRefused ? TextId::RangeNotSaved : TextId::RangeSaved);
    if (isNotNow)
        ui->CloseAllPopups(PopupType::RangeGuide, false, false);
}
