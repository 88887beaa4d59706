/*
 * Turns the server's answers to the player's table requests into messages, popups or calls on a
 * table's controller. Refusals of seats and chips share one path: ShortMoney is measured against
 * the bankroll and may end in an offer of chips, while other codes get a text from one list. A
 * successful join shows no table itself, because the screen that was darkened for the request
 * stays so until the table comes; a refused join has to end that darkness here. Answers about a
 * joined table find its controller through HoldemGameManager, and finding none is an ordinary case
 * that is passed over.
 */
#include "table/model/TableAnswers.h"

#include "base/time/CoroutineManager.h"
#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GameBuyinScript.h"
#include "data/texts/TextId.h"
#include "protocol/GameTypes.h"
#include "table/model/TableOfMessage.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/ToastPopupData.h"
#include "ui/screen/SceneLoadingUI.h"

// HandleBuyinError uses this list too, so a changed text also shows when a rebuy-in or an exchange
// of the stack is refused.
void GamePacketDispatcher_Response::HandleJoinGameError(ResultCode result)
{
    // The first match wins, so a code belongs here once. InvalidBuyin and NotExistTable share a
    // text; a code that isn't listed gets the general message.
    static constexpr std::pair<ResultCode, TextId> kTexts[] = {
        { ResultCode::InvalidTableState, TextId::CannotJoinNow },
        { ResultCode::InvalidPlayerState, TextId::NotNow },
        { ResultCode::InvalidSeat, TextId::SeatTaken },
        { ResultCode::InvalidBuyin, TextId::TableGone },
        { ResultCode::InvalidGameRule, TextId::OtherRules },
        { ResultCode::AlreadyJoined, TextId::AlreadyAtTable },
        { ResultCode::AlreadyFulled, TextId::TableFull },
        { ResultCode::AlreadyExists, TextId::AlreadySeated },
        { ResultCode::NotExistTable, TextId::TableGone },
        { ResultCode::MaxMultiTable, TextId::TooManyTables },
        { ResultCode::NotExistEmptyTable, TextId::AllTablesFull },
    };
    const auto text =
        std::find_if(std::begin(kTexts), std::end(kTexts), [&](const auto& entry) { return entry.first == result; });
    UIManager::Instance()->OpenMessage(text == std::end(kTexts) ? TextId::SomethingWentWrong : text->second);
}

// Offers chips when the player has fewer than he needs. The server may know of fewer than the client.
static void HandleShortMoney(Money needed)
{
    // Needing 500 with a bankroll of 300 offers the missing 200. With 500 or more nothing is
    // missing by the client's count, so there is no amount to offer and only the general message
    // is left.
    const Money bankroll = MyUserData::Instance()->bankroll();
    if (bankroll < needed)
        UIManager::Instance()->OpenPopupCurrentTable(BuyChipsGuidePopupData { needed - bankroll });
    else
        UIManager::Instance()->OpenMessage(TextId::SomethingWentWrong);
}

// The price of a seat at this level, or at the cheapest of all for -1. None when there is no such level.
static std::optional<Money> PriceOfSeat(GameRule rule, int32_t buyinIdx)
{
    const GameBuyinScript& levels = *GameScript::gameBuyinData;
    const bool isTournament = rule == GameRule::Tournament;
    const auto priceOf = [&](int32_t index) {
        return isTournament ? levels.GetTournamentBuyinMoney(index) : levels.GetRingMinBuyin(index);
    };
    // Only ring games and tournaments have levels to look up. Under another rule -1 gives none,
    // and the caller says that the table is gone; a definite level costs Zero, which no bankroll
    // of zero or more falls short of, so HandleShortMoney shows the general message.
    if (!isTournament && rule != GameRule::RingGame)
        return buyinIdx == -1 ? std::nullopt : std::optional(Money::Zero);
    if (buyinIdx != -1)
        return priceOf(buyinIdx);
    // Starts empty rather than at MaxValue, so that a rule without levels gives none and not a
    // huge price. Levels of 400, 200 and 1000 leave 400, then 200, then 200.
    std::optional<Money> cheapest;
    for (const int32_t index : isTournament ? levels.GetTournamentBuyinIndexes() : levels.GetRingBuyinIndexes())
        cheapest = std::min(cheapest.value_or(Money::MaxValue), priceOf(index));
    return cheapest;
}

// The two ways to a seat differ in nothing but their names.
template <class T> static void HandleJoin(const T& message, const std::string& handler)
{
    // NotExistEmptySeat goes the way of a success: it only adds a notice for that table and leaves
    // the screen dark.
    const auto result = ResultCode(message.Result);
    if (result == ResultCode::Success || result == ResultCode::NotExistEmptySeat) {
        // The screen stays dark until the table is there.
        LogWriter::WriteDebugAll("TableNumber: {}", message.TableNumber);
        if (result == ResultCode::NotExistEmptySeat)
            HoldemGameManager::Instance()->OpenNotice(TextId::EverySeatTaken, message.TableNumber);
        return;
    }
    // ShortMoney has no text in the list, so it must be caught before. The answer names no price;
    // it is worked out from the rule and the level that the answer carries.
    if (result != ResultCode::ShortMoney)
        GamePacketDispatcher_Response::HandleJoinGameError(result);
    else if (const auto price = PriceOfSeat(GameRule(message.Rule), message.BuyinIdx))
        HandleShortMoney(*price);
    else
        UIManager::Instance()->OpenMessage(TextId::TableGone);
    LogRefusal("an error occurred in " + handler, result);
    // Without this the screen would stay dark until Darken gives up, which then adds a message of
    // its own. BeginSeatRequest also refuses a new request as long as this load runs.
    CoroutineManager::Instance()->start(UIManager::Instance()->sceneLoadingUI()->EndLoad(SceneLoadingUI::kTableJoin));
}

void GamePacketDispatcher_Response::JoinGame(const Response::JoinGame& message) { HandleJoin(message, "JoinGame"); }

void GamePacketDispatcher_Response::JoinGameDirect(const Response::JoinGameDirect& message)
{
    HandleJoin(message, "JoinGameDirect");
}

// Says why chips didn't come to the table.
static void HandleBuyinError(ResultCode result, Money needed, const std::string& handler)
{
    // Here the needed amount comes from the caller, unlike in HandleJoin, which has to look up a
    // price.
    if (result == ResultCode::ShortMoney)
        HandleShortMoney(needed);
    else
        GamePacketDispatcher_Response::HandleJoinGameError(result);
    LogRefusal("an error occurred in " + handler, result);
}

void GamePacketDispatcher_Response::JoinGameInObserver(const Response::JoinGameInObserver& message)
{
    const auto result = ResultCode(message.Result);
    if (result != ResultCode::Success)
        HandleBuyinError(result, message.BuyinMoney, "JoinGameInObserver");
    else if (auto* const table = TableOf(message, "JoinGameInObserver"))
        table->JoinGameInObserver(message);
}

void GamePacketDispatcher_Response::RebuyinGame(const Response::RebuyinGame& message)
{
    if (ResultCode(message.Result) != ResultCode::Success)
        HandleBuyinError(ResultCode(message.Result), message.BuyinMoney, "RebuyinGame");
    else if (auto* const table = TableOf(message, "RebuyinGame"))
        table->RebuyinGame(message);
}

void GamePacketDispatcher_Response::BuyinGame(const Response::BuyinGame& message)
{
    const auto result = ResultCode(message.Result);
    const bool isBought = result == ResultCode::Success;
    if (!isBought)
        HandleBuyinError(result, message.BuyinMoney, "BuyinGame");
    // A refusal may come without its table.
    const auto asked = TapRequests::Answered<Request::BuyinGame>();
    // A refusal numbered 0 takes the table of the answered request: asked for table 7, it counts
    // for 7. Without such a request the number stays 0.
    const uint32_t number = asked && message.TableNumber == 0 ? asked->TableNumber : message.TableNumber;
    // A refusal is looked up by the number found above, since the message's own may be 0.
    const auto* const table =
        isBought ? TableOf(message, "BuyinGame") : HoldemGameManager::Instance()->GetTableCtrler(number);
    // Somebody else has taken the seat that it was for.
    const bool isSeatGone = result == ResultCode::InvalidSeat && table && !table->GetTableData()->myPlayer();
    // Other refusals leave the popup open, and so does InvalidSeat when the player has a seat at
    // this table after all.
    if (table && (isBought || isSeatGone))
        UIManager::Instance()->CloseAllPopupsTable(table->tableUI(), PopupType::Buyin, false, false);
}

void GamePacketDispatcher_Response::ExchangeStack(const Response::ExchangeStack& message)
{
    if (ResultCode(message.Result) != ResultCode::Success) {
        const TablePtr data = HoldemGameManager::Instance()->GetTableData(message.TableNumber);
        // Without the table or a seat of his own there, nothing counts as present and the whole
        // stack has to be paid.
        const PlayerPtr me = data ? data->myPlayer() : nullptr;
        const Money present = me ? me->money().stackMoney : Money::Zero; // pays for a part of it
        // Stack is the wanted total, so only the part above the present stack is needed. Wanting
        // 1000 with 400 at the table needs 600; wanting 300 gives 400 - 400 = 0, never a negative
        // amount.
        HandleBuyinError(
            ResultCode(message.Result), std::max(Money(message.Stack), present) - present, "ExchangeStack");
        return;
    }
    const auto* const table = TableOf(message, "ExchangeStack");
    if (!table)
        return;
    const TablePtr data = table->GetTableData();
    const PlayerPtr me = data->myPlayer();
    // Relies on the order of the GameRound values. Decision is left out, unlike in IsHandPlayed.
    const bool isHandRunning =
        data->tableRoundState() > GameRound::Wait && data->tableRoundState() < GameRound::Decision;
    // Only a player who is still in the hand is told that the new stack waits for the next one.
    if (isHandRunning && me && me->info().playerState == PlayerState::Play
        && me->info().playState != PlayerPlayState::Fold) {
        UIManager::Instance()->OpenPopupTable(table->tableUI(), ToastPopupData { "", Text(TextId::NewStackNextHand) });
    }
    UIManager::Instance()->CloseAllPopupsTable(table->tableUI(), PopupType::Exchange, false, false);
}

void GamePacketDispatcher_Response::LeaveGame(const Response::LeaveGame& message)
{
    // A refusal keeps the table. Unlike GameLeavePlayer, this doesn't check first that the table
    // is still there.
    if (!TellIfRefused(message.Result, "an error occurred in LeaveGame"))
        HoldemGameManager::Instance()->DestroyTable(message.TableNumber);
}

void GamePacketDispatcher_Response::StandUpGame(const Response::StandUpGame& message)
{
    // A success needs nothing here: the notification GameStandUpPlayer changes the table.
    TellIfRefused(message.Result, "an error occurred in StandUpGame");
}

void GamePacketDispatcher_Response::CommandBetting(const Response::CommandBetting& message)
{
    // An accepted action ends here, as the betting itself is reported by GameFinishBettingPlayer.
    if (!LogIfRefused(message.Result, "an error occurred in CommandBetting"))
        return;
    // It may come without its table, and he may look at another one: all that wait for an answer take it.
    for (const uint32_t number : HoldemGameManager::Instance()->GetTableNumberList()) {
        // With tables 3 and 5 joined, number 0 reaches both and number 5 only the second. The
        // numbers come from the manager's own list, so the controller isn't checked for null.
        if (message.TableNumber == 0 || message.TableNumber == number)
            HoldemGameManager::Instance()->GetTableCtrler(number)->RefuseBetting();
    }
}

// The line itself comes as a notification.
void GamePacketDispatcher_Response::SendChat(const Response::SendChat& message)
{
    TellIfRefused(message.Result, "an error occurred in SendChat");
}

void GamePacketDispatcher_Response::UnlockUpdateUI(const Response::UnlockUpdateUI& message)
{
    // An answer for a table that has been left meanwhile is dropped.
    if (auto* const table = HoldemGameManager::Instance()->GetTableCtrler(message.TableNumber))
        table->UnlockUpdateUI();
}
