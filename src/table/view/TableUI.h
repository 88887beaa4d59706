#pragma once
#include <map>
#include <vector>

#include "table/model/ITableUI.h"
#include "table/view/TableHints.h"
#include "table/view/TablePlayLog.h"
#include "table/view/TableSeats.h"
#include "ui/SoundId.h"

class ITableActionControl;
class Label;
class TableCommunityCardUI;
class TableDealerBtnUI;
class TableDealerUI;
class TableHandResult;
class TablePotUI;
class TableResultNotifier;

// The view of one joined table. Events tell it what has changed; it reads the model and moves its widgets.
class TableUI : public ITableUI {
public:
    static void Describe(ComponentInfo& info);

    // --- for the controller and the strip of tables
    void Init(TablePtr table, HoldemMultiTableParam multiTable) override;
    Routine CreateTableUI() override;
    void HandleHoldemUIEvent(HoldemUIEvent eventType, const AnyValue& param) override;
    void OnBettingRefused() override;
    TablePtr GetTableData() const override { return _game; }
    bool IsChatControlUIOpen() const override { return _chatControlUI && _chatControlUI->IsWindowOpen(); }
    void OnShow() override;
    void OnHide() override;

    // --- for its widgets
    const TablePtr& game() const { return _game; }
    const std::string& tableUIID() const; // the layout's name in the game data
    Vector3 worldPotPos() const { return _table->ToWorld(_localPotPos); }
    Vector3 worldDealerPos() const { return _table->ToWorld(_localDealerPos); }
    PlayerUI* GetPlayerUI(int32_t seatNumber) const { return _seats.Seat(seatNumber); } // none outside the table
    void PlaySound(SoundId sound, float delay = 0);
    void OpenPlayerPopText(int32_t seatNumber, Colour colour, const std::string& text, float duration)
    {
        _seats.OpenPopText(seatNumber, colour, text, duration);
    }

    // --- for whoever follows the table, such as the range guide
    Event<TableUI*, GameRound, GameBettingRound> OnChangeRoundState;
    Event<TableUI*, int32_t, PlayerState, PlayerPlayState> OnUpdatePlayerState; // the seat's
    Event<TableUI*, int32_t, PocketCards> OnOpenCard; // a seat's cards can be seen
    Event<TableUI*, int32_t> OnJoinPlayer, OnLeavePlayer;
    Event<std::string>& OnChangeHand() { return _hints.OnChangeHand; }

private:
    void Dispatch(HoldemUIEvent eventType, const AnyValue& param);
    void MakeControls();
    void PlaceTable();

    // --- everything at once
    void SyncTableData();
    void ForgetPast();
    void UpdateMultiTableUI();

    // --- seats
    void JoinPlayer(int32_t seatNumber, bool justJoined);
    void LeavePlayer(int32_t seatNumber, bool justLeft);
    void UpdatePlayerState(int32_t seatNumber);

    // --- the course of a hand
    void UpdateRoundState();
    void UpdatePosition(bool justChange);
    void UpdateBlindMoney();
    void UpdateTableInfo();
    Routine OpenBlindMoneyPopup();
    void BeginBetting();
    void Betting(const BettingData& data);
    void PlayExcitement(const BettingData& data);
    void CloseBettingState();
    void DistributePlayerPocketCard();
    int32_t GetUnderTheGunForDistribution() const;
    void ShowdownPlayerPocketCard();
    void UpdatePot();
    void UpdatePlayerPocketCard();
    void UpdateTableActionControlUI();

    // --- results
    void NotifyTableResult(const std::vector<PlayerResultData>& results);
    void FinishDistWinningAmount(int32_t seatNumber);

    // --- items, words, guides
    void UpdateBuyTableItem(const BuyTableItemData& data);
    void UpdateGiftTableItemByDealer(const BuyTableItemData& data);
    void OnExchangeMoney(const ExchangeMoneyData& data);
    void ChatMessage(const ChatMessageData& message);
    void OpenChat(bool isOpen);
    Routine OpenWaitGuide(PlayerPtr player);
    void OnOpenHandTree();

    bool IsWaitingInHand() const; // the player is in the hand and may act later
    IHoldemMultiTableEventReceiver& Switchers() const { return *_multiTable.eventReceiver; }

    TablePtr _game;
    HoldemMultiTableParam _multiTable {};
    Ref<SceneObject> _table; // all but pop-ups and controls
    Vector3 _localPotPos, _localDealerPos;
    TableSeats _seats;
    TableHints _hints;
    Ref<ITableActionControl> _actionControlUI;
    Ref<ITableChat> _chatControlUI; // may be missing
    TablePlayLog _playLog;
    Ref<TablePotUI> _potUI;
    Ref<TableCommunityCardUI> _commCardUI;
    Ref<TableDealerUI> _tableDealer;
    Ref<TableDealerBtnUI> _dealerBtnUI;
    Ref<TableHandResult> _tableHandResult;
    Ref<TableResultNotifier> _resultNotifier;
    Ref<Label> _layerInfoUI;
    Money _lastSmallBlind;
    int32_t _myPlayerSeatNumber = -1; // -1: he watches
    bool _isLockUpdateUI = false;
    std::map<SoundId, uint32_t> _lastPlayed; // frames
};
