/*
 * Joins the table's data to its view: it sets up the parts of the scene and passes each table
 * event on to the part that draws it. Events enter through HandleHoldemUIEvent, which drops them
 * while the view is locked, and go on to Dispatch. As dropped events aren't kept, SyncTableData
 * redraws the whole table from _game when the lock ends. Init has to come before CreateTableUI,
 * which builds the seats, and both before events can be drawn.
 */
#include "table/view/TableUI.h"

#include "base/resource/ResourceLoader.h"
#include "base/text/StringToValue.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/GameTableScript.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/ITableActionControl.h"
#include "table/view/PlayerUI.h"
#include "table/view/TableCommunityCardUI.h"
#include "table/view/TableDealerUI.h"
#include "table/view/TableHandResult.h"
#include "table/view/TablePotUI.h"
#include "table/view/TableResultNotifier.h"
#include "ui/screen/ScreenManager.h"

void TableUI::Describe(ComponentInfo& info) { info.Handler("OnOpenHandTree", &TableUI::OnOpenHandTree); }

static Vector3 Setting(const std::string& code, const char* otherwise)
{
    // The fallback is text as well, so both ways run through the same parser.
    return StringToValue::StringToVector3(GameScript::globalData->GetData(code).value_or(otherwise));
}

const std::string& TableUI::tableUIID() const
{
    // Static because a reference to it is returned.
    static const std::string kNormal = "normal";
    return kNormal;
}

// --- building

void TableUI::Init(TablePtr table, HoldemMultiTableParam multiTable)
{
    _game = std::move(table);
    _multiTable = multiTable;
    _table = FindPart("table");
    // Read before the parts are set up, since they get this object and may ask it for places at
    // once, as TablePotUI::Init does with worldPotPos().
    _localPotPos = GameScript::gameTableData->GetPotPos(tableUIID());
    _localDealerPos = GameScript::gameTableData->GetButtonStartPos(tableUIID());
    _dealerBtnUI = _table->FindPart<TableDealerBtnUI>("dealerbtn");
    _dealerBtnUI->Init(this);
    _layerInfoUI = _table->FindPart<Label>("layer_info");
    _layerInfoUI->SetText("");
    _commCardUI = _table->FindPart<TableCommunityCardUI>("commcards");
    _commCardUI->Init(this);
    _potUI = _table->FindPart<TablePotUI>("pot");
    _potUI->Init(this);
    _tableDealer = _table->FindPart<TableDealerUI>("table_dealer");
    _tableDealer->Init(this);
    _resultNotifier = &Object().GetOrAddComponent<TableResultNotifier>();
    _resultNotifier->Init(this);
    _tableHandResult = _table->FindPart<TableHandResult>("hand_result");
    // The seats aren't set up yet, but the hints just keep their address here.
    _hints.Init(_game, _seats, *_table);
    _chatControlUI = Object().Find<ITableChat>("chat");
    // The chat is optional; without it the play log below stays silent.
    if (_chatControlUI)
        _chatControlUI->Init(this);
    _playLog.Init(_game, _chatControlUI);
    _seats.Init(this, *_table);
    MakeControls();
}

void TableUI::MakeControls()
{
    const char* const name = ScreenManager::Instance()->IsTablet() ? "table_comp_tab_only" : "table_comp_mob_only";
    const auto strip = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/game/ui", name);
    // _actionControlUI then stays empty, which is why the other methods test it before use.
    if (!strip)
        return;
    SceneObject& object = strip->Instantiate(&Object());
    object.SetActive(true);
    _actionControlUI = object.FindPart<ITableActionControl>("control");
    _actionControlUI->Init(this);
    _actionControlUI->Show(false, false);
    if (SceneObject* const slot = object.Find("slot")) {
        slot->SetActive(HoldemGameManager::HasSlotMachine());
    }
}

Routine TableUI::CreateTableUI()
{
    ScreenManager::Instance()->AddScreenResizeEventObserver({ this, &TableUI::PlaceTable });
    // Hands on the seats' routine and isn't one itself, so the observer above is registered at the
    // call and doesn't wait for the routine to run.
    return _seats.Create();
}

void TableUI::PlaceTable()
{
    // Tablet and phone have their own settings, so both position and scale are set again when the
    // screen changes.
    const bool isTablet = ScreenManager::Instance()->IsTablet();
    _table->SetLocalPosition(Setting(isTablet ? "HOLDEM_TABLE_POS_TAB" : "HOLDEM_TABLE_POS", "0,0,0"));
    _table->SetLocalScale(Setting(isTablet ? "HOLDEM_TABLE_SCALE_TAB" : "HOLDEM_TABLE_SCALE", "1,1,1"));
}

// Several players may come or go at once; together they would be as loud as a bang.
void TableUI::PlaySound(SoundId sound, float delay)
{
    const uint32_t frame = App::Get().FrameNumber();
    // The exchange notes this frame and returns the one in which the sound was last played; if
    // they are equal, the sound is dropped. A delayed sound skips the test and isn't noted, so it
    // doesn't silence an undelayed one in the same frame.
    if (delay > 0 || std::exchange(_lastPlayed[sound], frame) != frame)
        UIManager::Instance()->PlaySound(sound, false, delay, this);
}

void TableUI::OnShow()
{
    Object().GetComponent<Panel>()->SetEnabled(true);
    // The turn may have passed on while the table was hidden, so all marks go before the current
    // player's starts again.
    _seats.ForEachFrame([](PlayerFrameUI& frame) { frame.StopCurrentMark(); });
    const IHoldemTableData::Turn turn = _game->TryGetCurrentBettingData();
    if (PlayerFrameUI* const frame = turn.player ? _seats.Frame(turn.player->info().seatNumber) : nullptr)
        frame->StartCurrentMark();
}

void TableUI::OnHide() { Object().GetComponent<Panel>()->SetEnabled(false); }

// --- events

void TableUI::HandleHoldemUIEvent(HoldemUIEvent eventType, const AnyValue& param)
{
    // Lifted before the test below, or these two events would be dropped themselves. Both lead to
    // SyncTableData, which makes up for what was missed.
    if (eventType == HoldemUIEvent::SYNC_TABLE_DATA || eventType == HoldemUIEvent::NET_UNLOCK_UPDATE_UI)
        _isLockUpdateUI = false;
    if (!_isLockUpdateUI)
        Dispatch(eventType, param);
}

void TableUI::Dispatch(HoldemUIEvent eventType, const AnyValue& param)
{
    using enum HoldemUIEvent;
    // An event without a seat number gives -1, for which no seat is found.
    const auto seat = [&] { return param.GetOr<int32_t>(-1); };
    switch (eventType) {
    case SYNC_TABLE_DATA:
    case NET_UNLOCK_UPDATE_UI:
        return SyncTableData();
    case LOCK_UPDATE_UI:
        if (_actionControlUI)
            _actionControlUI->Show(false, false); // what it offers may cost more by the time he is back
        // Set here, so the locking event still gets through and what follows it is dropped.
        _isLockUpdateUI = true;
        return;
    case NET_JOIN_PLAYER:
        return JoinPlayer(seat(), true);
    case NET_LEAVE_PLAYER:
        return LeavePlayer(seat(), true);
    case NET_CHANGE_ROUND_STATE:
        return UpdateRoundState();
    case NET_CHANGE_PLAYER_STATE:
        return UpdatePlayerState(seat());
    case NET_CHANGE_POSITION:
        return UpdatePosition(true);
    case NET_CHANGE_BLIND_MONEY:
        return UpdateBlindMoney();
    case NET_UPDATE_HIGHEST_BET_AMOUNT:
        return UpdateTableActionControlUI();
    case NET_BEGIN_BETTING:
        return BeginBetting();
    case NET_BETTING:
        return Betting(*param.Get<BettingData>());
    case NET_CLOSE_BETTING_ROUND:
        return CloseBettingState();
    case NET_DIST_PLAYER_POCKET_CARD:
        return DistributePlayerPocketCard();
    case NET_SHOWDOWN_PLAYER_POCKET_CARD:
        return ShowdownPlayerPocketCard();
    case NET_DIST_COMMUNITY_CARD:
        // The cards are dealt before the check starts, so that it can leave out those still
        // turning and look again when they lie open.
        _commCardUI->DistributeCommunityCard();
        _playLog.SetPlayLogCommCard(*param.Get<std::string>());
        StartRoutine(_hints.CheckHandMadeWhenSeen());
        return;
    case NET_ROUND_RESULT:
        // The notifier takes its own copy and spreads the pots over time, while the log below
        // tells the whole result at once.
        _resultNotifier->Notify(*param.Get<std::vector<PlayerResultData>>());
        return _playLog.SetPlayLogGameResult(*param.Get<std::vector<PlayerResultData>>());
    case NET_SYNC_MONEY:
        return _seats.ForEachFrame([](PlayerFrameUI& frame) { frame.UpdateMoney(); });
    case NET_EXCHANGE_MONEY:
        return OnExchangeMoney(*param.Get<ExchangeMoneyData>());
    case NET_BUY_TABLE_ITEM:
        return UpdateBuyTableItem(*param.Get<BuyTableItemData>());
    case NET_GIFT_TABLE_ITEM_BY_DEALER:
        return UpdateGiftTableItemByDealer(*param.Get<BuyTableItemData>());
    case NET_UPDATE_MULTI_TABLE_UI:
        return UpdateMultiTableUI();
    case NET_UPDATE_MULTI_TABLE_POCKET_CARDS:
        if (_actionControlUI) {
            const auto& cards = *param.Get<MultiTablePocketCards>();
            _actionControlUI->UpdatePocketCards(cards.tableNumber, cards.animate);
        }
        return;
    case NET_UPDATE_MULTI_TABLE_BETTING:
        if (_actionControlUI)
            _actionControlUI->UpdateBetting(*param.Get<uint32_t>());
        return;
    case NET_CHAT_MESSAGE:
        return ChatMessage(*param.Get<ChatMessageData>());
    case INTER_OPEN_CHAT:
        return OpenChat(param.GetOr(false));
    case NET_LEVEL_UP:
        if (PlayerFrameUI* const frame = _seats.Frame(seat()))
            frame->LevelUpEffectPlay();
        return;
    case INTER_INIT_TABLE_POS:
        return _tableDealer->OnInitTablePos();
    case INTER_ACTION_HINT:
        return _hints.UpdateActionHint(*param.Get<std::string>());
    case INTER_OPEN_ACTION_HINT:
        return _hints.OpenActionHint(param.GetOr(false));
    case INTER_FINISH_BET_TO_POT:
        return _potUI->UpdateAmount(_game->potMoney());
    case INTER_NOTIFY_TABLE_RESULT:
        return NotifyTableResult(*param.Get<std::vector<PlayerResultData>>());
    case INTER_FINISH_DIST_WINNING_AMOUNT:
        return FinishDistWinningAmount(seat());
    case NET_SET_POT:
    case NET_UPDATE_COMMUNITY_CARD:
        return;
    }
}

// The view has missed something, perhaps the hand's end. Whatever would outlast the redrawing ends here.
void TableUI::ForgetPast()
{
    _tableDealer->Stop();
    _resultNotifier->OnEndRoundState(); // the stacks have what was still to be shown
    _tableHandResult->Close();
    _layerInfoUI->Object().SetActive(true);
    if (_actionControlUI)
        _actionControlUI->ForgetChoice(); // its street may be over
}

void TableUI::SyncTableData()
{
    // Runs before anything is redrawn, so that a result still waiting or an open banner from the
    // past can't appear over the new state.
    ForgetPast();
    UpdateMultiTableUI();
    for (int32_t seat = 0; seat < _game->maxPlayers(); ++seat) {
        const PlayerUI* const drawn = GetPlayerUI(seat);
        const PlayerPtr player = _game->GetPlayerDataBySeatNumber(seat);
        // Compared by uid, since the seat may have changed hands meanwhile: if A is drawn where B
        // now sits, A leaves here and B joins in the next loop.
        if (drawn && drawn->IsOccupied() && !(player && player->info().playerUid == drawn->player()->info().playerUid))
            LeavePlayer(seat, false); // meanwhile, unseen
    }
    // Joins everybody again, also those already drawn; JoinPlayer writes no note for a player who
    // was there before.
    for (const PlayerPtr& player : _game->players())
        JoinPlayer(player->info().seatNumber, false);
    // Comes after the seats have been settled, as states, positions and cards are drawn on the
    // frames of those who sit there.
    UpdateRoundState();
    UpdatePosition(false);
    UpdateBlindMoney();
    _commCardUI->ShowCommunityCard();
    UpdatePot();
    UpdatePlayerPocketCard();
    UpdateTableActionControlUI();
    BeginBetting();
    // With no turn running, the controls are open just when the round is Betting and
    // IsWaitingInHand() holds.
    if (_actionControlUI && !_game->TryGetCurrentBettingData().isRunning)
        _actionControlUI->Show(_game->tableRoundState() == GameRound::Betting && IsWaitingInHand(), false);
}

void TableUI::UpdateMultiTableUI()
{
    if (!_actionControlUI)
        return;
    // The list of tables is renewed before cards and bets are filled in by table number.
    _actionControlUI->UpdateTableList();
    for (const MultiTableData& table : _multiTable.data->multiData()) {
        _actionControlUI->UpdatePocketCards(table.tableNumber, false);
        _actionControlUI->UpdateBetting(table.tableNumber);
    }
}

// --- seats

void TableUI::JoinPlayer(int32_t seatNumber, bool justJoined)
{
    const PlayerPtr player = _game->GetPlayerDataBySeatNumber(seatNumber);
    PlayerUI* const seat = GetPlayerUI(seatNumber);
    if (!player || !seat)
        return;
    // Asked before Join, which may replace the seat's player; afterwards the old and the new one
    // could no longer be told apart.
    const bool isSame = seat->IsOccupied() && seat->player()->info().playerUid == player->info().playerUid;
    seat->Join(player, justJoined);
    if (!isSame)
        _playLog.NotePlayer(*player, true);
    if (player->isMyPlayer()) {
        // His own seat is turned to the front, and the empty seats stop inviting him, since he now
        // has one.
        _myPlayerSeatNumber = seatNumber;
        _seats.Turn(seatNumber, *_dealerBtnUI);
        _seats.InviteToSit(false);
        StartRoutine(OpenWaitGuide(player));
    }
    // Raised after the seat has been filled, so that listeners find the player in his place.
    OnJoinPlayer(this, seatNumber);
}

void TableUI::LeavePlayer(int32_t seatNumber, bool justLeft)
{
    PlayerUI* const seat = GetPlayerUI(seatNumber);
    // A second leave for the same seat ends here, so neither the note nor the event is repeated.
    if (!seat || !seat->IsOccupied())
        return;
    if (seat->player()->isMyPlayer()) {
        _myPlayerSeatNumber = -1;
        _seats.InviteToSit(true);
        if (_actionControlUI)
            _actionControlUI->Show(false, false);
        _hints.ForgetHand(); // the controls close their hint in its place
        // Takes his cards and his bet off this table's entry in the multi-table view.
        Switchers().UpdateMultiTablePocketCards(_game->tableNumber(), {}, true);
        Switchers().UpdateMultiTableBetting(_game->tableNumber(), false, 0, 0);
    }
    _playLog.NotePlayer(*seat->player(), false);
    OnLeavePlayer(this, seatNumber);
    // Comes last, because the note above still reads the player from the seat and listeners of
    // OnLeavePlayer may do so too.
    seat->Leave(justLeft);
}

void TableUI::UpdatePlayerState(int32_t seatNumber)
{
    PlayerUI* const seat = GetPlayerUI(seatNumber);
    // The event may name an empty seat or one that isn't built yet; there is nothing to draw then.
    if (!seat || !seat->playerFrame())
        return;
    seat->playerFrame()->UpdatePlayerState();
    // His state decides whether a hand is shown at all: leaving play clears the hint, and a fold
    // darkens his cards.
    if (seat->player()->isMyPlayer())
        _hints.CheckHandMade();
    OnUpdatePlayerState(this, seatNumber, seat->player()->info().playerState, seat->player()->info().playState);
}
