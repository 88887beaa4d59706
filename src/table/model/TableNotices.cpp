/*
 * Hands what the server reports about tables to the controllers of the joined ones. The usual path
 * is to find the controller by the message's table number, drop the message if there is none, log
 * some fields and call one method of the controller. JoinTable creates the controller, so it has
 * to come before the other messages for that table can take effect. What reaches beyond a single
 * table is done here as well: destroying tables, opening notices and prize popups, and moving the
 * player back to a table that needs him.
 */
#include "table/model/TableNotices.h"

#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/texts/TextId.h"
#include "engine/basics/EnumNames.h"
#include "engine/basics/Numbers.h"
#include "engine/view/Input.h"
#include "engine/view/TouchMute.h"
#include "table/model/TableOfMessage.h"
#include "table/space/GameSpaceManager.h"
#include "ui/popup/data/TablePopupData.h"

// For handlers that neither log nor do anything else. Both the message and the method depend on T,
// so a message can't be paired with a method that takes another type.
template <class T> static void ToTable(const T& message, const char* handler, void (HoldemTableCtrler::*take)(const T&))
{
    if (auto* const table = TableOf(message, handler))
        (table->*take)(message);
}

// The value goes straight into the format, so callers turn enums into names and missing texts into
// empty ones first.
template <class T> static void Debug(std::string_view name, const T& value)
{
    LogWriter::WriteDebugAll("[Game] {}: {}", name, value);
}

// Place("Players", 2, "SeatNumber") gives "Players[2].SeatNumber".
static std::string Place(const char* list, size_t index, const char* member)
{
    return std::string(list) + "[" + std::to_string(index) + "]." + member;
}

void GamePacketDispatcher_Notify::JoinTable(const Notify::JoinTable& message)
{
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    // A repeated notice leaves a joined table and its state alone instead of creating it a second
    // time.
    if (tables->GetTableCtrler(message.TableNumber))
        return;
    const Struct::TableConditionData& condition = message.Condition;
    // The condition is held by a shared pointer to const, so copies of the TableInfo share one
    // record that nobody changes through them.
    tables->CreateTable({ message.TableNumber,
                            std::make_shared<TableCondition>(Poker(condition.Game), GameRule(condition.Rule),
                                GameSpeed(condition.Speed), GamePlayers(condition.Players), condition.BuyinIdx) },
        message.IsRejoin);
}

void GamePacketDispatcher_Notify::GameJoinPlayer(const Notify::GameJoinPlayer& message)
{
    ToTable(message, "GameJoinPlayer", &HoldemTableCtrler::JoinPlayer);
}

void GamePacketDispatcher_Notify::GameLeavePlayer(const Notify::GameLeavePlayer& message)
{
    auto* const table = TableOf(message, "GameLeavePlayer");
    if (!table)
        return;
    // Another player's leaving only changes the table; the player's own ends it, and his
    // controller isn't told of the leaving first.
    if (!MyUserData::IsMe(message.PlayerUid)) {
        table->LeavePlayer(message);
        return;
    }
    // The pointer found above must not be used after this. The notice below therefore names no
    // table, unlike the one in GameStandUpPlayer.
    HoldemGameManager::Instance()->DestroyTable(message.TableNumber);
    if (LeaveReason(message.Reason) == LeaveReason::Away)
        HoldemGameManager::Instance()->OpenNotice(TextId::WereAway);
}

void GamePacketDispatcher_Notify::GameStandUpPlayer(const Notify::GameStandUpPlayer& message)
{
    auto* const table = TableOf(message, "GameStandUpPlayer");
    if (!table)
        return;
    // Runs for whoever stood up; what follows the check is for the player himself, whose table
    // stays joined.
    table->StandUpPlayer(message);
    if (!MyUserData::IsMe(message.PlayerUid))
        return;
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    tables->UpdateMultiTableBetting(message.TableNumber, false, 0, 0); // it waits for no chips of his either
    if (LeaveReason(message.Reason) == LeaveReason::Away)
        tables->OpenNotice(TextId::WereAway, message.TableNumber);
}

// The player returns from the slot machine.
static void CallBack(const HoldemTableCtrler& table)
{
    GameSpaceManager* const space = GameSpaceManager::Instance();
    const IGameSpaceItem* const current = space->currentSpaceItem();
    // Only a view outside the table layer counts as elsewhere. A player who looks at another of
    // his tables isn't pulled away, and without a current item nothing moves.
    const bool isElsewhere = current && current->spaceLayer() != HoldemGameSpaceLayer::HoldemTable;
    // A negative index means that the table's view isn't among the items of the space, so there is
    // nothing to move to.
    if (isElsewhere && space->GetIndex(table.tableUI()) >= 0) {
        space->Move(table.tableUI(), true);
        Input::Get().Select(nullptr); // a keyboard on the screen would cover his buttons
        // He may be tapping there.
        TouchMute::Briefly(table.tableUI()->Object(), GameScript::globalData->GetFloat("TABLE_CAMERA_MOVE_SEC"));
    }
}

void GamePacketDispatcher_Notify::NeedRebuyin(const Notify::NeedRebuyin& message)
{
    const auto* const table = TableOf(message, "NeedRebuyin");
    if (!table)
        return;
    // GameTablePlayData calls this handler too, with a message in which it sets only TableNumber
    // and PlayerUid. Whatever is read from the message here must make do with these two.
    HoldemGameManager::Instance()->OfferRebuyin(message);
    CallBack(*table);
}

void GamePacketDispatcher_Notify::GameExchangePlayer(const Notify::GameExchangeStackPlayer& message)
{
    ToTable(message, "GameExchangePlayer", &HoldemTableCtrler::ExchangeStackPlayer);
}

// For his turn, also when it has begun unseen.
static void CallBackInTurn(const HoldemTableCtrler& table)
{
    // The turn is read from the table's data, not from a message, so the controller must have
    // taken the message before this is called. The player is looked at only while a turn is
    // running.
    const IHoldemTableData::Turn turn = table.GetTableData()->TryGetCurrentBettingData();
    if (turn.isRunning && turn.player->isMyPlayer())
        CallBack(table);
}

void GamePacketDispatcher_Notify::GameTablePlayData(const Notify::HoldemTablePlayData& message)
{
    auto* const table = TableOf(message, "GameTablePlayData");
    if (!table)
        return;
    Debug("TableNumber", message.TableNumber);
    Debug("TableRoundState", EnumName(GameRound(message.TableRoundState)));
    Debug("HighestBetMoney", message.HighestBetMoney);
    size_t i = 0;
    for (const Struct::PlayerData& player : message.PlayersData) {
        Debug(Place("Players", i, "SeatNumber"), player.SeatNumber);
        Debug(Place("Players", i, "PlayerUid"), player.PlayerUid);
        // The index moves on in the last line of each record, so that all lines of a record show
        // the same one. A line added below this would log the next index. The other loops of this
        // kind here work alike.
        Debug(Place("Players", i++, "AccountName"), player.AccountName.value_or(""));
    }
    // Has to come before the two checks below, which ask the table for its turn and for missing
    // chips: with the old state they could miss a turn that began while the connection was gone.
    table->UpdateTablePlayData(message);
    CallBackInTurn(*table);
    // Goes through the ordinary handler, so the player gets the offer and is also called back to
    // the table.
    if (table->IsWaitingForChips()) // the offer may have gone with the last connection
        NeedRebuyin({ .TableNumber = message.TableNumber, .PlayerUid = MyUserData::Instance()->playerUid() });
}

void GamePacketDispatcher_Notify::GameSyncMoney(const Notify::GameSyncMoney& message)
{
    ToTable(message, "GameSyncMoney", &HoldemTableCtrler::SyncMoney);
}

void GamePacketDispatcher_Notify::GameChangePlayerState(const Notify::GameChangePlayerState& message)
{
    auto* const table = TableOf(message, "GameChangePlayerState");
    if (!table)
        return;
    size_t i = 0;
    for (const auto& state : message.PlayersState) {
        Debug(Place("PlayersState", i, "PlayerUid"), state.PlayerUid);
        Debug(Place("PlayersState", i++, "PlayerState"), EnumName(PlayerState(state.PlayerState)));
    }
    // The whole list goes to the controller in one call; the loop above serves the log alone.
    table->ChangePlayerState(message);
}

void GamePacketDispatcher_Notify::GameChangeRoundState(const Notify::GameChangeRoundState& message)
{
    auto* const table = TableOf(message, "GameChangeRoundState");
    if (!table)
        return;
    Debug("TableRoundState", EnumName(GameRound(message.TableRoundState)));
    table->ChangeTableRoundState(message);
}

void GamePacketDispatcher_Notify::GameChangeTablePosition(const Notify::GameChangeTablePosition& message)
{
    ToTable(message, "GameChangeTablePosition", &HoldemTableCtrler::ChangeTablePosition);
}

void GamePacketDispatcher_Notify::GameChangeTableBlindMoney(const Notify::GameChangeTableBlindMoney& message)
{
    auto* const table = TableOf(message, "GameChangeTableBlindMoney");
    if (!table)
        return;
    Debug("TableBlindMoney.SmallBlindMoney", message.TableBlindMoney.SmallBlindMoney);
    Debug("TableBlindMoney.BigBlindMoney", message.TableBlindMoney.BigBlindMoney);
    table->ChangeTableBlindMoney(message);
}

void GamePacketDispatcher_Notify::GameStartBettingPlayer(const Notify::GameStartBettingPlayer& message)
{
    auto* const table = TableOf(message, "GameStartBettingPlayer");
    if (!table)
        return;
    Debug("CurrentBettingSeatNumber", message.CurrentBettingSeatNumber);
    Debug("HighestBetMoney", message.HighestBetMoney);
    // Stores the new turn that CallBackInTurn reads next. In the reverse order the player would be
    // called back by the turn before, or not at all in his own.
    table->BeginBetting(message);
    CallBackInTurn(*table);
}

void GamePacketDispatcher_Notify::GameFinishBettingPlayer(const Notify::GameFinishBettingPlayer& message)
{
    auto* const table = TableOf(message, "GameFinishBettingPlayer");
    if (!table)
        return;
    Debug("BetAction", EnumName(GameAction(message.BetAction)));
    Debug("HighestBetMoney", message.HighestBetMoney);
    table->Betting(message);
}

void GamePacketDispatcher_Notify::GameCloseBettingRound(const Notify::GameCloseBettingRound& message)
{
    ToTable(message, "GameCloseBettingRound", &HoldemTableCtrler::CloseBettingRound);
}

void GamePacketDispatcher_Notify::GamePlayerPocketCard(const Notify::GamePlayerPocketCard& message)
{
    auto* const table = TableOf(message, "GamePlayerPocketCard");
    if (!table)
        return;
    size_t i = 0;
    for (const Struct::PocketCardData& cards : message.PocketCards) {
        Debug(Place("PocketCards", i, "PlayerUid"), cards.PlayerUid);
        // The empty text stands in for missing cards in the log only; the controller gets the
        // message as it came.
        Debug(Place("PocketCards", i++, "PocketCards"), cards.PocketCards.value_or(""));
    }
    table->DistributePlayerPocketCard(message);
}

void GamePacketDispatcher_Notify::GameCommunityCard(const Notify::GameCommunityCard& message)
{
    auto* const table = TableOf(message, "GameCommunityCard");
    if (!table)
        return;
    Debug("CommunityCards", message.CommunityCards.value_or(""));
    table->DistributeCommunityCard(message);
}

void GamePacketDispatcher_Notify::GameRoundResult(const Notify::GameRoundResult& message)
{
    auto* const table = TableOf(message, "GameRoundResult");
    if (!table)
        return;
    size_t i = 0;
    for (const auto& result : message.RoundResult) {
        Debug(Place("RoundResult", i, "SeatNumber"), result.SeatNumber);
        Debug(Place("RoundResult", i, "Ranking"), result.Ranking);
        Debug(Place("RoundResult", i, "PotMoney"), result.PotMoney);
        Debug(Place("RoundResult", i++, "HandType"), result.HandType);
    }
    table->NotifyRoundResult(message);
}

void GamePacketDispatcher_Notify::BuyTableItemInfo(const Notify::BuyTableItemInfo& message)
{
    ToTable(message, "BuyTableItemInfo", &HoldemTableCtrler::BuyTableItem);
}

void GamePacketDispatcher_Notify::GiftTableItemByDealer(const Notify::GiftTableItemByDealer& message)
{
    ToTable(message, "GiftTableItemByDealer", &HoldemTableCtrler::GiftTableItemByDealer);
}

void GamePacketDispatcher_Notify::TableItemInfo(const Notify::TableItemInfo& message)
{
    // No table number is read from the message, so it goes to each joined table. The numbers come
    // from the manager's list, which is why the controllers aren't checked for null.
    for (const uint32_t number : HoldemGameManager::Instance()->GetTableNumberList())
        HoldemGameManager::Instance()->GetTableCtrler(number)->SetTableItem(message);
}

void GamePacketDispatcher_Notify::ChangeLevel(const Notify::ChangeLevel& message)
{
    // As with the table items, it is left to each controller what the message means at its table.
    for (const uint32_t number : HoldemGameManager::Instance()->GetTableNumberList())
        HoldemGameManager::Instance()->GetTableCtrler(number)->ChangeLevel(message);
}

void GamePacketDispatcher_Notify::ChatMessage(const Notify::ChatMessage& message)
{
    // Only type 0 is taken as talk at a table; other types are dropped without a log line.
    if (message.Type != 0)
        return;
    const std::string param = message.Param.value_or("");
    // The table comes as text in Param, so it is looked up by hand: "12" leads to table 12. A
    // missing or unreadable number ends in the same error as a table that isn't joined.
    const auto number = ParseNumber<uint32_t>(param);
    auto* const table = number ? HoldemGameManager::Instance()->GetTableCtrler(*number) : nullptr;
    if (!table) {
        LogWriter::WriteErrorAll("[Game] invalid table tableNumber: {} in ChatMessage", param);
        return;
    }
    table->ChatMessage(message);
    LogWriter::WriteDebugAll(
        "ChatMessage:[{}]{}-tableNumber:{}", message.AccountName.value_or(""), message.Message.value_or(""), param);
}

void GamePacketDispatcher_Notify::RewardTournamentPrize(const Notify::RewardTournamentPrize& message)
{
    LogWriter::WriteDebugAll("[Game] packet.PlayerUid: {}", message.PlayerUid);
    LogWriter::WriteDebugAll("[Game] packet.Prize: {}", message.Prize);
    LogWriter::WriteDebugAll("[Game] packet.Ranking: {}", message.Ranking);
    LogWriter::WriteDebugAll("[Game] packet.TableNumber: {}", message.TableNumber);
    // A PlayerUid of 0 is taken as the player's own prize; only a different player's uid is turned
    // away.
    if (message.PlayerUid != 0 && !MyUserData::IsMe(message.PlayerUid)) {
        LogWriter::WriteErrorAll("[Game] the prize of another player: {}", message.PlayerUid);
        return;
    }
    HoldemGameManager* const tables = HoldemGameManager::Instance();
    const HoldemTableCtrler* const table = tables->GetTableCtrler(message.TableNumber);
    // Checked before either popup is chosen, so a prize for a table that isn't joined opens none.
    if (!table)
        return;
    const TournamentResultPopupData result { message.Prize, message.Ranking };
    // Keeps its own copy of the result, because the callback below may run after this handler has
    // returned.
    const auto openCommon = [result] { UIManager::Instance()->OpenPopupCommon(result); };
    // A popup bound to the last table would go with it when the player leaves, so it opens apart
    // from tables. With two tables joined, or without leaving, it belongs to its own table and
    // opens there.
    if (message.IsOnLeave && tables->multiData().size() <= 1)
        openCommon();
    else
        UIManager::Instance()->OpenPopupTable(table->tableUI(), result, [openCommon](const IPopup* popup) {
            if (!popup) // the table went while it was loaded
                openCommon();
        });
}
