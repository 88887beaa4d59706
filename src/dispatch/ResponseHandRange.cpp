/*
 * Takes the server's answers about hand ranges and passes the outcome to the range guide. Loading
 * is silent towards the player: success delivers the ranges, and failure at most goes to the log.
 * Saving tells the player the outcome in a pop-up before the guide hears of it.
 */
#include "base/LogWriter.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"
#include "dispatch/GamePacketDispatcher_Response.h"
#include "table/guide/RangeGuide.h"
#include "ui/UIManager.h"
#include "ui/popup/data/MsgOkPopupData.h"

// Keys into the client's string table, one for each outcome of a save.
static constexpr int32_t kSaved = 257, kNotSaved = 258, kNotNow = 259;

void GamePacketDispatcher_Response::LoadHandRange(const Response::LoadHandRange& message)
{
    const auto result = ResultCode(message.Result);
    if (result == ResultCode::Success)
        UIManager::Instance()->rangeGuide->OnLoadedHandRange(message.HandRangeList);
    else if (result != ResultCode::InvalidState) // it can come before the login is through
        LogWriter::WriteErrorAll(
            "[Game] An error occurred in LoadHandRange. ResultCode: " + std::to_string(message.Result));
}

void GamePacketDispatcher_Response::SaveHandRange(const Response::SaveHandRange& message)
{
    const auto result = ResultCode(message.Result);
    const bool isSaved = result == ResultCode::Success, isNotNow = result == ResultCode::InvalidState;
    UIManager* const ui = UIManager::Instance();
    // InvalidState is picked out before the general failure: it gives text 259, any other failure
    // 258 and success 257.
    ui->OpenPopupCommon(MsgOkPopupData { LanguageManager::Instance()->stringTable()->GetString(isSaved ? kSaved
            : isNotNow                                                                                 ? kNotNow
                                                                                                       : kNotSaved) });
    ui->rangeGuide->OnSavedHandRange(isSaved);
    // InvalidState also closes the range guide's pop-ups, after the guide has been told that
    // nothing was saved.
    if (isNotNow)
        ui->CloseAllPopups(PopupType::RangeGuide, false, false);
    // Unlike in LoadHandRange, InvalidState is logged here as well.
    if (!isSaved)
        LogWriter::WriteErrorAll(
            "[Game] An error occurred in SaveHandRange. ResultCode: " + std::to_string(message.Result));
}
