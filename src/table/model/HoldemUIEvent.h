#pragma once
#include <vector>

#include "engine/core/AnyValue.h"
#include "table/model/IHoldemTableData.h"

// What a table's controller tells its view, with the value that comes along. The view reads the rest in the model.
enum class HoldemUIEvent : int32_t {
    SYNC_TABLE_DATA, // redraw everything and take events again
    LOCK_UPDATE_UI, // take none until the one above or below
    NET_UNLOCK_UPDATE_UI, // redraw everything and take events again
    NET_JOIN_PLAYER, // int32_t seat
    NET_LEAVE_PLAYER, // int32_t seat; the player can still be read
    NET_CHANGE_ROUND_STATE,
    NET_CHANGE_PLAYER_STATE, // int32_t seat
    NET_CHANGE_POSITION,
    NET_CHANGE_BLIND_MONEY,
    NET_SET_POT, // never raised
    NET_UPDATE_HIGHEST_BET_AMOUNT,
    NET_BEGIN_BETTING,
    NET_BETTING, // BettingData
    NET_CLOSE_BETTING_ROUND,
    NET_DIST_PLAYER_POCKET_CARD,
    NET_SHOWDOWN_PLAYER_POCKET_CARD,
    NET_DIST_COMMUNITY_CARD, // std::string, the cards as received
    NET_UPDATE_COMMUNITY_CARD, // never raised
    NET_ROUND_RESULT, // std::vector<PlayerResultData>
    NET_SYNC_MONEY,
    NET_EXCHANGE_MONEY, // ExchangeMoneyData
    NET_BUY_TABLE_ITEM, // BuyTableItemData
    NET_UPDATE_MULTI_TABLE_UI,
    NET_UPDATE_MULTI_TABLE_POCKET_CARDS, // MultiTablePocketCards
    NET_UPDATE_MULTI_TABLE_BETTING, // uint32_t table number
    NET_CHAT_MESSAGE, // ChatMessageData
    NET_LEVEL_UP, // int32_t seat
    NET_GIFT_TABLE_ITEM_BY_DEALER, // BuyTableItemData
    INTER_INIT_TABLE_POS, // the table stands in its place
    // From here on the view's own widgets speak, except in the last one.
    INTER_ACTION_HINT, // std::string
    INTER_OPEN_ACTION_HINT, // bool
    INTER_FINISH_BET_TO_POT,
    INTER_NOTIFY_TABLE_RESULT, // std::vector<PlayerResultData>
    INTER_FINISH_DIST_WINNING_AMOUNT, // int32_t seat
    INTER_OPEN_CHAT // bool
};

// A finished action.
struct BettingData {
    PlayerPtr player;
    GameAction action = GameAction::None;
    Money prevHighestBetMoney;
    Money betMoneyThisTime; // what this action added
    GameRound round = GameRound::None;
    PlayerMoneyData money; // after the action
};

struct PlayerResultData {
    int32_t seatNumber = 0;
    int16_t ranking = 0;
    HandType combination = HandType::HighCard;
    std::string combinationCards; // of the made hand
    Money potAmountMoney;
    bool isFinalRank = false; // of the last pot that is shown
};

struct BuyTableItemData {
    bool fromInventory = false; // the player's own, not bought now
    uint32_t itemIndex = 0;
    uint64_t senderPlayerUid = 0; // 0: the dealer
    std::vector<uint64_t> receiverPlayerUids;
};

struct ChatMessageData {
    std::string SenderName, ChatMessage;
    uint64_t SenderUniqueID = 0;
};

struct MultiTablePocketCards {
    uint32_t tableNumber = 0;
    bool animate = false;
};

// A table's view, as far as events go.
class IHoldemUIEventHandler {
public:
    virtual void HandleHoldemUIEvent(HoldemUIEvent eventType, const AnyValue& param) = 0;

protected:
    ~IHoldemUIEventHandler() = default;
};

// Hands a controller's events on to the view that is attached. Without one they are lost: attaching redraws everything.
class HoldemUIEventNotifier {
public:
    void Attach(Ref<IHoldemUIEventHandler> tableUI);
    void Detach() { _uiEventReceiver = nullptr; }
    void Notify(HoldemUIEvent eventType, const AnyValue& param = {});

private:
    Ref<IHoldemUIEventHandler> _uiEventReceiver;
};
