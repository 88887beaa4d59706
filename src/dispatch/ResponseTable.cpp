/*
 * Handles the answer to a request to join a table. JoinGame either leaves the loading screen up
 * for the table to come, or shows the reason for the refusal and ends the loading. Too little
 * money is treated apart from the other refusals: PriceOfSeat works out what was needed, and
 * HandleShortMoney offers the difference.
 */
#include "base/CoroutineManager.h"
#include "client/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GameBuyinScript.h"
#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"
#include "dispatch/GamePacketDispatcher_Response.h"
#include "protocol/GameTypes.h"
#include "ui/UIManager.h"
#include "ui/screen/SceneLoadingUI.h"

static void OpenMessage(int32_t text)
{
    UIManager::Instance()->OpenPopupCurrentTable(
        PopupType::MsgOk, LanguageManager::Instance()->stringTable()->GetString(text));
}

void GamePacketDispatcher_Response::HandleJoinGameError(ResultCode result)
{
    // Pairs of result and text key. InvalidBuyin and NotExistTable share text 304.
    static constexpr std::pair<ResultCode, int32_t> kTexts[] = {
        { ResultCode::InvalidTableState, 308 },
        { ResultCode::InvalidPlayerState, 310 },
        { ResultCode::InvalidBuyin, 304 },
        { ResultCode::InvalidGameRule, 307 },
        { ResultCode::AlreadyJoined, 179 },
        { ResultCode::AlreadyFulled, 309 },
        { ResultCode::AlreadyExists, 180 },
        { ResultCode::NotExistTable, 304 },
        { ResultCode::MaxMultiTable, 181 },
        { ResultCode::NotExistEmptyTable, 182 },
    };
    const auto text =
        std::find_if(std::begin(kTexts), std::end(kTexts), [&](const auto& entry) { return entry.first == result; });
    // A code without a row gets the general text 117, so a new code still shows something.
    OpenMessage(text == std::end(kTexts) ? 117 : text->second);
}

// Offers chips when the player has fewer than he needs.
static void HandleShortMoney(Money needed)
{
    // With 500 needed and 200 held, the pop-up is given 300. With 500 or more held, nothing opens.
    const Money bankroll = MyUserData::Instance()->bankroll();
    if (bankroll < needed)
        UIManager::Instance()->OpenPopupCurrentTable(PopupType::BuyChipsGuide, needed - bankroll);
}

// The price of a seat at this level, or at the cheapest of all for -1. None when there is no such level.
static std::optional<Money> PriceOfSeat(GameRule rule, int32_t buyinIdx)
{
    const GameBuyinScript& levels = *GameScript::gameBuyinData;
    const bool isTournament = rule == GameRule::Tournament;
    const auto priceOf = [&](int32_t index) {
        return isTournament ? levels.GetTournamentBuyinMoney(index) : levels.GetRingMinBuyin(index);
    };
    // Other rules have no buy-in list to read: a given index costs zero, and -1 has no price.
    if (!isTournament && rule != GameRule::RingGame)
        return buyinIdx == -1 ? std::nullopt : std::optional(Money::Zero);
    if (buyinIdx != -1)
        return priceOf(buyinIdx);
    // Prices of 200, 50 and 100 leave 50. An empty list leaves no value, so the caller can tell it
    // from a price.
    std::optional<Money> cheapest;
    for (const int32_t index : isTournament ? levels.GetTournamentBuyinIndexes() : levels.GetRingBuyinIndexes())
        cheapest = std::min(cheapest.value_or(Money::MaxValue), priceOf(index));
    return cheapest;
}

void GamePacketDispatcher_Response::JoinGame(const Response::JoinGame& message)
{
    const auto result = ResultCode(message.Result);
    // A missing empty seat is no failure here: the player gets text 306, and the loading goes on
    // as after a success.
    if (result == ResultCode::Success || result == ResultCode::NotExistEmptySeat) {
        // The screen stays dark until the table is there.
        LogWriter::WriteDebugAll("TableNumber: " + std::to_string(message.TableNumber));
        if (result == ResultCode::NotExistEmptySeat)
            OpenMessage(306);
        return;
    }
    // ShortMoney has no row in HandleJoinGameError and would get its general text, so it is priced
    // here. Where no price is found, text 304 is shown.
    if (result != ResultCode::ShortMoney)
        HandleJoinGameError(result);
    else if (const auto price = PriceOfSeat(GameRule(message.Rule), message.BuyinIdx))
        HandleShortMoney(*price);
    else
        OpenMessage(304);
    LogWriter::WriteErrorAll("[Game] an error occurred in JoinGame: " + NameOf(result));
    // Each refusal has to get this far, or the player would stay on the loading screen.
    CoroutineManager::Instance()->start(UIManager::Instance()->sceneLoadingUI()->EndLoad("play_holdem"));
}
