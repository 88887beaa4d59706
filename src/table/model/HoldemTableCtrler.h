#pragma once
#include "engine/core/Component.h"
#include "protocol/TableNotifications.h"
#include "table/model/HoldemTable.h"
#include "table/model/ITableUI.h"

namespace Notify {
struct BuyTableItemInfo;
struct ChangeLevel;
struct ChatMessage;
struct GiftTableItemByDealer;
struct HoldemTablePlayData;
struct NeedRebuyin;
struct TableItemInfo;
} // namespace Notify
namespace Response {
struct JoinGameInObserver;
struct RebuyinGame;
} // namespace Response

// One joined table: applies what the server tells to the model, then tells the view. The messages' handlers have found
// this table by its number.
class HoldemTableCtrler : public Component {
public:
    void CreateTable(TableInfo info);
    // Far above the screen until the table is placed.
    Routine CreateTableUI(HoldemMultiTableParam multiTable, Ref<SceneObject> holdemTableLayer);
    void InitTableUI(); // the view is attached and draws the model
    void DestroyTableUI(); // if there is one

    ITableUI* tableUI() const { return _tableUI.Get(); }
    const std::shared_ptr<HoldemTable>& holdemTable() const { return _holdemTable; }
    TablePtr GetTableData() const { return _holdemTable; }
    uint32_t tableNumber() const { return _holdemTable ? _holdemTable->tableNumber() : 0; }

    // --- seats
    void JoinPlayer(const Notify::GameJoinPlayer& message);
    void LeavePlayer(const Notify::GameLeavePlayer& message) { LeavePlayer(message.PlayerUid); }
    void StandUpPlayer(const Notify::GameStandUpPlayer& message) { LeavePlayer(message.PlayerUid); }
    void ChangePlayerState(const Notify::GameChangePlayerState& message);

    // --- money
    void ExchangeStackPlayer(const Notify::GameExchangeStackPlayer& message);
    void NeedRebuyin(const Notify::NeedRebuyin& message);
    bool IsWaitingForChips() const; // the player's seat, at a ring table
    void JoinGameInObserver(const Response::JoinGameInObserver& message);
    void RebuyinGame(const Response::RebuyinGame& message);
    void SyncMoney(const Notify::GameSyncMoney& message);

    // --- the hand
    void UpdateTablePlayData(const Notify::HoldemTablePlayData& message);
    void ChangeTableRoundState(const Notify::GameChangeRoundState& message);
    void ChangeTablePosition(const Notify::GameChangeTablePosition& message);
    void ChangeTableBlindMoney(const Notify::GameChangeTableBlindMoney& message);
    void BeginBetting(const Notify::GameStartBettingPlayer& message);
    void RefuseBetting(); // the player's own action
    void Betting(const Notify::GameFinishBettingPlayer& message);
    void CloseBettingRound(const Notify::GameCloseBettingRound& message);
    void DistributePlayerPocketCard(const Notify::GamePlayerPocketCard& message);
    void DistributeCommunityCard(const Notify::GameCommunityCard& message);
    void NotifyRoundResult(const Notify::GameRoundResult& message);

    // --- the view alone
    void BuyTableItem(const Notify::BuyTableItemInfo& message);
    void SetTableItem(const Notify::TableItemInfo& message);
    void GiftTableItemByDealer(const Notify::GiftTableItemByDealer& message);
    void ChatMessage(const Notify::ChatMessage& message);
    void ChangeLevel(const Notify::ChangeLevel& message);
    void OpenChat(bool isOpen) { Tell(HoldemUIEvent::INTER_OPEN_CHAT, isOpen); }

    // --- pause: the view takes no events until the server has answered the unlock request
    void LockUpdateUI() { Tell(HoldemUIEvent::LOCK_UPDATE_UI); }
    void UnlockUpdateUI();
    void RequestUnlockUpdateUI();

    // The table goes when the server has answered.
    void RequestLeave();
    bool IsMeantToStay() const; // the player sits at a ring table, and hasn't asked to leave it

    // --- what goes on at the player's tables, for the switcher
    void OnUpdateMultiTableList() { Tell(HoldemUIEvent::NET_UPDATE_MULTI_TABLE_UI); }
    void UpdateMultiTablePocketCards(MultiTablePocketCards cards);
    void UpdateMultiTableBetting(uint32_t tableNumber);

protected:
    void OnDestroyed() override;

private:
    void TakeOwnName(); // which he may change while he sits
    void Tell(HoldemUIEvent event, const AnyValue& param = {}) { _uiEventNotifier.Notify(event, param); }
    bool IsSeat(const PlayerInfoData& info) const; // of this table; another one is logged
    std::vector<const Struct::PlayerData*> PlayersOf(const Notify::HoldemTablePlayData& message) const;
    void JoinPlayer(const PlayerInfoData& info, const PlayerMoneyData& money);
    void LeavePlayer(uint64_t playerUid);
    void UpdateHighestBetMoney(Money amount);
    void UpdatePlayersMoney(const Struct::List<Struct::PlayerMoney>& money);
    void GiveItem(HoldemUIEvent eventType, const BuyTableItemData& data);
    void SetBoughtStack(uint64_t playerUid, Money stack);
    void CloseBuyinPopups();
    Routine UnlockUnanswered();

    Ref<ITableUI> _tableUI;
    std::shared_ptr<HoldemTable> _holdemTable;
    HoldemUIEventNotifier _uiEventNotifier;
    bool _isLeaving = false;
    RoutineHandle _unlocking;
};
