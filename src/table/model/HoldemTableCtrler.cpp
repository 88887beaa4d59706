/*
 * Applies the server's messages about one table to its HoldemTable and raises events for the view,
 * which reads the details back from the model. So a change is normally written first and told
 * afterwards; leaving is the exception. CreateTable has to run before the rest, since the methods
 * use _holdemTable unchecked, then CreateTableUI and InitTableUI bring the view in. Until a view
 * is attached the model is kept up to date just the same. UpdateTablePlayData replaces the state
 * as a whole, the other messages change parts of it.
 */
#include "table/model/HoldemTableCtrler.h"

#include "base/resource/ResourceLoader.h"
#include "base/text/CleanText.h"
#include "base/text/StringToValue.h"
#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/ObjectTemplate.h"
#include "protocol/ChatMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableMessages.h"
#include "table/hand/Hand.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/TablePopupData.h"

// --- building

void HoldemTableCtrler::CreateTable(TableInfo info)
{
    _holdemTable = std::make_shared<HoldemTable>(std::move(info));
    // Comes after the model is made, because TakeOwnName uses it unchecked.
    MyUserData::Instance()->onUpdateUserData.Add(this, &HoldemTableCtrler::TakeOwnName);
}

void HoldemTableCtrler::TakeOwnName()
{
    const MyUserData& me = *MyUserData::Instance();
    if (const auto player = _holdemTable->GetPlayer(me.playerUid())) {
        // A copy of the whole record with one field changed, so the seat and everything else stay
        // as they were. Nothing happens while the player has no seat here.
        PlayerInfoData info = player->info();
        info.accountName = NameAtTable(me.accountName());
        player->UpdateInfoData(std::move(info));
    }
}

Routine HoldemTableCtrler::CreateTableUI(HoldemMultiTableParam multiTable, Ref<SceneObject> holdemTableLayer)
{
    const auto made = co_await ResourceLoader::Instance()->Await<ObjectTemplate>("base/object/game/table", "table");
    // The layer is tested only after the wait, as it may have gone while the template was loading.
    // On this way out _tableUI stays empty and the model works on without a view.
    if (!made || !made->Prototype<ITableUI>() || !holdemTableLayer) {
        LogWriter::WriteErrorAll("[Game] a table's view can't be made: {}", tableNumber());
        co_return;
    }
    SceneObject& object = made->Instantiate(holdemTableLayer.Get());
    _tableUI = object.GetComponent<ITableUI>(); // so that it goes if anything below fails
    if (const auto place = GameScript::globalData->GetData("HOLDEM_TABLE_READY_POS"))
        object.SetLocalPosition(StringToValue::StringToVector3(*place));
    object.SetName("table_" + std::to_string(tableNumber()));
    _tableUI->Init(_holdemTable, multiTable);
    co_await _tableUI->CreateTableUI();
}

void HoldemTableCtrler::InitTableUI()
{
    // Attaching raises SYNC_TABLE_DATA at once, so the view has been told to draw the model before
    // it hears that the table stands in its place.
    _uiEventNotifier.Attach(_tableUI);
    Tell(HoldemUIEvent::INTER_INIT_TABLE_POS);
}

void HoldemTableCtrler::DestroyTableUI()
{
    if (_tableUI)
        _tableUI->Object().Destroy();
    // Cleared at once, so that tableUI() and the checks in this class no longer find the view.
    _tableUI = nullptr;
}

void HoldemTableCtrler::OnDestroyed()
{
    // From here on nothing that is told reaches the view.
    _uiEventNotifier.Detach();
    Component::OnDestroyed();
}

// --- seats

void HoldemTableCtrler::JoinPlayer(const Notify::GameJoinPlayer& message)
{
    JoinPlayer(PlayerInfoData(message.JoinPlayer), PlayerMoneyData(message.JoinPlayer));
}

bool HoldemTableCtrler::IsSeat(const PlayerInfoData& info) const
{
    // Seats count from 0: a table for nine takes 0 to 8 and refuses 9 and -1.
    if (info.seatNumber >= 0 && info.seatNumber < _holdemTable->maxPlayers())
        return true;
    LogWriter::WriteErrorAll("[Game] table {} has no seat {} for {}", tableNumber(), info.seatNumber, info.playerUid);
    return false;
}

void HoldemTableCtrler::JoinPlayer(const PlayerInfoData& info, const PlayerMoneyData& money)
{
    // Both checks come before LeavePlayer, so a join that is refused doesn't cost the player the
    // seat he has. A taken seat is passed over silently, even when he is the one who sits there,
    // so a repeated message changes nothing.
    if (!IsSeat(info) || _holdemTable->GetPlayerBySeatNumber(info.seatNumber))
        return;
    LeavePlayer(info.playerUid); // another seat, of which the server hasn't told
    _holdemTable->JoinPlayer(info, money, MyUserData::IsMe(info.playerUid));
    Tell(HoldemUIEvent::NET_JOIN_PLAYER, info.seatNumber);
}

// The view reads the player once more, then he goes.
void HoldemTableCtrler::LeavePlayer(uint64_t playerUid)
{
    const auto player = _holdemTable->GetPlayer(playerUid);
    // JoinPlayer relies on this: it calls here without knowing whether the player sits anywhere.
    if (!player)
        return;
    Tell(HoldemUIEvent::NET_LEAVE_PLAYER, player->info().seatNumber);
    _holdemTable->LeavePlayer(playerUid);
}

void HoldemTableCtrler::ChangePlayerState(const Notify::GameChangePlayerState& message)
{
    for (const auto& state : message.PlayersState) {
        const auto player = _holdemTable->GetPlayer(state.PlayerUid);
        // Skips only this entry, so the other players in the message still get their state.
        if (!player)
            continue;
        player->UpdatePlayerState(PlayerState(state.PlayerState), PlayerPlayState(state.PlayState));
        Tell(HoldemUIEvent::NET_CHANGE_PLAYER_STATE, player->info().seatNumber);
    }
}

// --- money

void HoldemTableCtrler::CloseBuyinPopups()
{
    UIManager::Instance()->CloseAllPopupsTable(_tableUI.Get(), PopupType::Buyin, false, false);
}

void HoldemTableCtrler::ExchangeStackPlayer(const Notify::GameExchangeStackPlayer& message)
{
    const auto player = _holdemTable->GetPlayer(message.PlayerUid);
    // Player and seat must both fit; a message about a seat he no longer has is dropped.
    if (!player || player->info().seatNumber != message.SeatNumber)
        return;
    // Has to be read before the update, as the event carries both amounts: a stack of 500 that
    // becomes 2000 is told as 500 and 2000.
    const Money before = player->money().stackMoney;
    player->UpdateMoneyData({ message.StackMoney, 0 });
    if (player->isMyPlayer())
        CloseBuyinPopups();
    Tell(HoldemUIEvent::NET_EXCHANGE_MONEY, ExchangeMoneyData { message.SeatNumber, before, message.StackMoney });
    Tell(HoldemUIEvent::NET_SYNC_MONEY);
}

void HoldemTableCtrler::NeedRebuyin(const Notify::NeedRebuyin& message)
{
    const auto player = _holdemTable->GetPlayer(message.PlayerUid);
    UIManager* const ui = UIManager::Instance();
    // A repeated notice doesn't open a second popup over the first.
    if (!player || ui->IsOpenedPopupTable(_tableUI.Get(), PopupType::Buyin, true))
        return;
    ui->OpenPopupTable(
        _tableUI.Get(), BuyinPopupData { BuyinType::Rebuyin, message.TableNumber, player->info().seatNumber });
}

bool HoldemTableCtrler::IsWaitingForChips() const
{
    // Null for somebody who only watches, so the answer is then false.
    const PlayerPtr me = _holdemTable->myPlayer();
    return me && _holdemTable->rule() == GameRule::RingGame && me->info().playerState == PlayerState::Standby
        && me->money().stackMoney == Money::Zero;
}

void HoldemTableCtrler::SetBoughtStack(uint64_t playerUid, Money stack)
{
    const auto player = _holdemTable->GetPlayer(playerUid);
    if (!player)
        return;
    // The amount replaces the stack and isn't added to it: with 300 left and 1000 in the answer,
    // the stack is 1000. The bet goes to 0.
    player->UpdateMoneyData({ stack, 0 });
    CloseBuyinPopups();
    Tell(HoldemUIEvent::NET_SYNC_MONEY);
}

void HoldemTableCtrler::JoinGameInObserver(const Response::JoinGameInObserver& message)
{
    SetBoughtStack(message.PlayerUid, message.BuyinMoney);
}

void HoldemTableCtrler::RebuyinGame(const Response::RebuyinGame& message)
{
    SetBoughtStack(message.PlayerUid, message.BuyinMoney);
}

void HoldemTableCtrler::UpdatePlayersMoney(const Struct::List<Struct::PlayerMoney>& money)
{
    // Matches by seat and skips empty ones. Nothing is told here; the callers raise their own
    // event once the pot is written too.
    for (const Struct::PlayerMoney& one : money) {
        if (const auto player = _holdemTable->GetPlayerBySeatNumber(one.SeatNumber))
            player->UpdateMoneyData({ one.StackMoney, one.BetMoney });
    }
}

void HoldemTableCtrler::SyncMoney(const Notify::GameSyncMoney& message)
{
    // Pot and stacks are both written before the one event, so the view doesn't read new money
    // beside old.
    _holdemTable->UpdatePot(message.TablePot);
    UpdatePlayersMoney(message.PlayersMoney);
    Tell(HoldemUIEvent::NET_SYNC_MONEY);
}

void HoldemTableCtrler::UpdateHighestBetMoney(Money amount)
{
    // Raises its event itself, so callers needn't. The larger updates that use it still raise
    // their own event afterwards.
    _holdemTable->UpdateHighestBetMoney(amount);
    Tell(HoldemUIEvent::NET_UPDATE_HIGHEST_BET_AMOUNT);
}

// --- the hand

static TablePositionData Positions(const Struct::TablePositionData& data)
{
    return { data.Dealer, data.SmallBlind, data.BigBlind, data.UnderTheGun };
}

static TableBlindMoneyData Blinds(const Struct::TableBlindMoneyData& data)
{
    return { data.SmallBlindMoney, data.BigBlindMoney };
}

// Who is said to sit where nobody can, or where somebody sits already, is left out, and so is who sits twice.
std::vector<const Struct::PlayerData*> HoldemTableCtrler::PlayersOf(const Notify::HoldemTablePlayData& message) const
{
    // The pointers lead into the message, so the result may not be used longer than the message
    // lives.
    std::vector<const Struct::PlayerData*> players;
    for (const Struct::PlayerData& data : message.PlayersData) {
        // Compares with accepted entries only. Of seat 2 with A, seat 2 with B and seat 5 with A,
        // just the first is kept; but an entry refused for an impossible seat doesn't block a
        // later, valid one for the same player.
        const bool isNamed = std::any_of(players.begin(), players.end(), [&](const Struct::PlayerData* other) {
            return other->SeatNumber == data.SeatNumber || other->PlayerUid == data.PlayerUid;
        });
        if (isNamed)
            LogWriter::WriteErrorAll(
                "[Game] named twice at table {}: seat {}, player {}", tableNumber(), data.SeatNumber, data.PlayerUid);
        else if (IsSeat(PlayerInfoData(data)))
            players.push_back(&data);
    }
    return players;
}

// The whole table as the server sees it: seats that it doesn't name are empty.
void HoldemTableCtrler::UpdateTablePlayData(const Notify::HoldemTablePlayData& message)
{
    // The round goes first, because changing it can clear bets and cards; what is written below
    // would be lost if it came earlier. The pocket cards further down also depend on the new
    // round.
    _holdemTable->UpdateTableRoundState(
        GameRound(message.TableRoundState), GameBettingRound(message.TableBettingRoundState));
    _holdemTable->UpdateTablePosition(Positions(message.TablePosition));
    _holdemTable->UpdateTableBlindMoney(Blinds(message.TableBlindMoney));
    _holdemTable->UpdatePot(message.TablePotAmountMoney);
    _holdemTable->UpdateCommunityCard(message.TableCommunityCards.value_or(""));

    // Whoever isn't where he sat goes first, so that he may sit down elsewhere.
    const std::vector<const Struct::PlayerData*> seated = PlayersOf(message);
    // Once this loop is through, an occupied seat holds the very player whom the message names
    // there, and the next loop relies on that. If A moves from seat 3 to 5 and B takes 3, A leaves
    // first and both then join anew. players() is a copy, so leaving doesn't disturb the loop.
    for (const PlayerPtr& player : _holdemTable->players()) {
        const bool stays = std::any_of(seated.begin(), seated.end(), [&](const Struct::PlayerData* data) {
            return data->SeatNumber == player->info().seatNumber && data->PlayerUid == player->info().playerUid;
        });
        if (!stays)
            LeavePlayer(player->info().playerUid);
    }
    std::vector<PlayerCardData> cards;
    for (const Struct::PlayerData* const data : seated) {
        const PlayerInfoData info(*data);
        const PlayerMoneyData money(*data);
        // Goes straight to the model, so no join is told for somebody who was already there. A
        // newcomer takes the controller's own JoinPlayer, which raises the event.
        if (_holdemTable->GetPlayerBySeatNumber(info.seatNumber))
            _holdemTable->JoinPlayer(info, money, MyUserData::IsMe(info.playerUid)); // brings him up to date
        else
            JoinPlayer(info, money);
        // What others showed in an earlier hand is over; the player keeps his own until the hand ends.
        const std::string dealt = data->PocketCards.value_or("");
        // Another player without cards gets an empty entry. The player himself gets none while a
        // hand is played, so his cards stay, but an empty one when no hand is on. Cards that are
        // named are passed on for anybody.
        if (!dealt.empty() || !MyUserData::IsMe(data->PlayerUid) || !IsHandPlayed(_holdemTable->tableRoundState()))
            cards.push_back({ data->PlayerUid, dealt });
    }

    _holdemTable->UpdatePlayerPocketCard(cards);
    // Turns the remaining time into the time gone: a limit of 15000 with 9000 remaining gives
    // 6000. It follows the seating, since the turn is given by seat number and needs its player to
    // be there.
    _holdemTable->UpdateBeginBetting(message.CurrentBettingSeatNumber,
        message.BettingLimitMillisec - message.CurrentBettingRemainingMillisec, message.BettingLimitMillisec);
    UpdateHighestBetMoney(message.HighestBetMoney);
    // SYNC_TABLE_DATA below makes the view take events again, so the wait for an unlock has no
    // more purpose.
    StopRoutine(_unlocking);
    _isLeaving = false; // he still sits
    Tell(HoldemUIEvent::SYNC_TABLE_DATA);
    const PlayerPtr me = _holdemTable->myPlayer();
    // With an empty stack the popup stays open, as he still has to buy in. The view is checked
    // because this message can come before there is one.
    if (_tableUI && me && me->money().stackMoney > Money::Zero)
        CloseBuyinPopups(); // the answer that does so may have gone with the last connection
}

void HoldemTableCtrler::ChangeTableRoundState(const Notify::GameChangeRoundState& message)
{
    _holdemTable->UpdateTableRoundState(
        GameRound(message.TableRoundState), GameBettingRound(message.TableBettingRoundState));
    Tell(HoldemUIEvent::NET_CHANGE_ROUND_STATE);
}

void HoldemTableCtrler::ChangeTablePosition(const Notify::GameChangeTablePosition& message)
{
    _holdemTable->UpdateTablePosition(Positions(message.TablePosition));
    Tell(HoldemUIEvent::NET_CHANGE_POSITION);
}

void HoldemTableCtrler::ChangeTableBlindMoney(const Notify::GameChangeTableBlindMoney& message)
{
    _holdemTable->UpdateTableBlindMoney(Blinds(message.TableBlindMoney));
    Tell(HoldemUIEvent::NET_CHANGE_BLIND_MONEY);
}

void HoldemTableCtrler::BeginBetting(const Notify::GameStartBettingPlayer& message)
{
    // Written before the turn, so that on NET_BEGIN_BETTING the view finds both the new turn and
    // the amount to be matched.
    UpdateHighestBetMoney(message.HighestBetMoney);
    _holdemTable->UpdateBeginBetting(message.CurrentBettingSeatNumber,
        message.BettingLimitMillisec - message.CurrentBettingRemainingMillisec, message.BettingLimitMillisec);
    Tell(HoldemUIEvent::NET_BEGIN_BETTING);
}

void HoldemTableCtrler::Betting(const Notify::GameFinishBettingPlayer& message)
{
    const auto player = _holdemTable->GetPlayer(message.PlayerUid);
    if (!player)
        return;
    BettingData data;
    data.player = player;
    data.action = GameAction(message.BetAction);
    // This and the bet below must be taken before the updates further down, which overwrite both.
    data.prevHighestBetMoney = _holdemTable->highestBetMoney();
    const Money betBefore = player->money().betMoney;
    // BetMoney is the player's whole bet, not the step: from 100 to 300 this action added 200. If
    // it isn't above the earlier bet the result is 0, so the subtraction can't go below zero.
    data.betMoneyThisTime = message.BetMoney > betBefore.Value ? message.BetMoney - betBefore.Value : 0;
    data.round = GameRound(message.HoldemRound);
    data.money = { message.RemainStackMoney, message.BetMoney };

    UpdateHighestBetMoney(message.HighestBetMoney);
    _holdemTable->UpdatePlayerBetting(message.PlayerUid, data);
    Tell(HoldemUIEvent::NET_BETTING, data);
}

void HoldemTableCtrler::RefuseBetting()
{
    // Called directly and not as an event, since nothing in the model has changed.
    if (_tableUI)
        _tableUI->OnBettingRefused();
}

void HoldemTableCtrler::CloseBettingRound(const Notify::GameCloseBettingRound& message)
{
    // The turn ends first, then pot and bets are taken from the message as they are; nothing is
    // added up here.
    _holdemTable->UpdateCloseBettingRound();
    _holdemTable->UpdatePot(message.TablePot);
    UpdatePlayersMoney(message.PlayersMoney);
    Tell(HoldemUIEvent::NET_CLOSE_BETTING_ROUND);
}

void HoldemTableCtrler::DistributePlayerPocketCard(const Notify::GamePlayerPocketCard& message)
{
    std::vector<PlayerCardData> cards;
    // A player whose cards are missing keeps his entry, with an empty string.
    for (const Struct::PocketCardData& data : message.PocketCards)
        cards.push_back({ data.PlayerUid, data.PocketCards.value_or("") });
    _holdemTable->UpdatePlayerPocketCard(cards);
    // The model is updated the same way in both cases; only the event tells a showdown from a
    // deal.
    Tell(message.IsShowdown ? HoldemUIEvent::NET_SHOWDOWN_PLAYER_POCKET_CARD
                            : HoldemUIEvent::NET_DIST_PLAYER_POCKET_CARD);
}

void HoldemTableCtrler::DistributeCommunityCard(const Notify::GameCommunityCard& message)
{
    const std::string cards = message.CommunityCards.value_or("");
    _holdemTable->UpdateCommunityCard(cards);
    // The cards of this message go along, so the view can tell what has just come from what the
    // model holds.
    Tell(HoldemUIEvent::NET_DIST_COMMUNITY_CARD, cards);
}

void HoldemTableCtrler::NotifyRoundResult(const Notify::GameRoundResult& message)
{
    std::vector<PlayerResultData> results;
    for (const auto& result : message.RoundResult) {
        const auto player = _holdemTable->GetPlayerBySeatNumber(result.SeatNumber);
        // A result for an empty seat is neither paid out nor told.
        if (!player)
            continue;
        const std::string cards = result.Combinations.value_or("");
        // Servers know no royal flush.
        const auto type = HandType(result.HandType);
        // The cards are looked at only for a straight flush. If they make a royal flush, the
        // higher type wins in std::max; if they give anything lower, the server's type stands.
        // This needs the enum to run from weak to strong.
        const auto combination =
            type == HandType::StraightFlush ? std::max(type, HandType(pelnarpoker_hand::Hand(cards).HandType())) : type;
        results.push_back({ result.SeatNumber, int16_t(result.Ranking), combination, cards, result.PotMoney, false });
        // Adds to the stack as it is now, so a seat named for two pots gets both: 1500 with 600
        // and then 200 becomes 2100 and then 2300.
        player->UpdateMoneyData({ player->money().stackMoney + result.PotMoney, 0 });
    }
    // The winnings are in the stacks by now, so the pot must not count them again.
    _holdemTable->UpdatePot(0);
    Tell(HoldemUIEvent::NET_ROUND_RESULT, results);
}

// --- things on the table

static std::vector<uint64_t> Uids(const Struct::List<uint64_t>& list) { return { list.begin(), list.end() }; }

void HoldemTableCtrler::GiveItem(HoldemUIEvent eventType, const BuyTableItemData& data)
{
    for (const uint64_t uid : data.receiverPlayerUids) {
        // Receivers who don't sit here are skipped in the model, yet the event still carries the
        // full list.
        if (const auto player = _holdemTable->GetPlayer(uid))
            player->UpdateTableItem(data.itemIndex);
    }
    Tell(eventType, data);
}

void HoldemTableCtrler::BuyTableItem(const Notify::BuyTableItemInfo& message)
{
    GiveItem(
        HoldemUIEvent::NET_BUY_TABLE_ITEM, { false, message.ItemIndex, message.SenderID, Uids(message.ReceiverList) });
}

void HoldemTableCtrler::SetTableItem(const Notify::TableItemInfo& message)
{
    // The owner is both sender and receiver, and the flag marks the item as his own.
    GiveItem(HoldemUIEvent::NET_BUY_TABLE_ITEM,
        { true, message.ItemIndex, message.PlayerUniqueID, { message.PlayerUniqueID } });
}

void HoldemTableCtrler::GiftTableItemByDealer(const Notify::GiftTableItemByDealer& message)
{
    GiveItem(HoldemUIEvent::NET_GIFT_TABLE_ITEM_BY_DEALER, { false, message.ItemIndex, 0, Uids(message.ReceiverList) });
}

// --- the view alone

void HoldemTableCtrler::ChatMessage(const Notify::ChatMessage& message)
{
    constexpr size_t kMostLetters = 100; // as many as the field takes
    Tell(HoldemUIEvent::NET_CHAT_MESSAGE,
        ChatMessageData { NameAtTable(message.AccountName.value_or("")),
            CleanText(message.Message.value_or(""), kMostLetters), message.UniqueID });
}

void HoldemTableCtrler::ChangeLevel(const Notify::ChangeLevel& message)
{
    // Only the seat is told; the new level isn't stored in the model here.
    if (const auto player = _holdemTable->GetPlayer(message.PlayerUniqueID))
        Tell(HoldemUIEvent::NET_LEVEL_UP, player->info().seatNumber);
}

// --- requests and the other tables

void HoldemTableCtrler::RequestUnlockUpdateUI()
{
    GameClient::Instance()->SendPacket(Request::UnlockUpdateUI { .TableNumber = tableNumber() });
    // A new request starts the wait afresh: asked at 0 and again at 3 seconds, the view is
    // unlocked at 8 if no answer comes.
    StopRoutine(_unlocking);
    _unlocking = StartRoutine(UnlockUnanswered());
}

// The model has gone on meanwhile, and the player may be in his turn.
Routine HoldemTableCtrler::UnlockUnanswered()
{
    co_await Seconds { 5 };
    // The same event as a real answer raises, so the view doesn't stay locked when the answer is
    // lost.
    Tell(HoldemUIEvent::NET_UNLOCK_UPDATE_UI);
}

void HoldemTableCtrler::UnlockUpdateUI()
{
    // Without this the wait would run out later and redraw everything a second time.
    StopRoutine(_unlocking);
    Tell(HoldemUIEvent::NET_UNLOCK_UPDATE_UI);
}

void HoldemTableCtrler::RequestLeave()
{
    // Set before sending, so that IsMeantToStay is false while the answer is on its way.
    _isLeaving = true;
    const auto onFailed = [this](ResultCode result) {
        // Any other failure means that he still sits and counts as staying. After a timeout the
        // flag stays set until UpdateTablePlayData shows him seated and clears it.
        _isLeaving = result == ResultCode::ExpiredTime; // then it may have worked
    };
    TapRequests::Send(Request::LeaveGame { .TableNumber = tableNumber() }, { .OnFailed = { this, onFailed } });
}

bool HoldemTableCtrler::IsMeantToStay() const
{
    // The seat is looked up by the player's own id, so somebody who only watches isn't meant to
    // stay.
    return !_isLeaving && _holdemTable->rule() == GameRule::RingGame
        && _holdemTable->GetPlayer(MyUserData::Instance()->playerUid());
}

void HoldemTableCtrler::UpdateMultiTablePocketCards(MultiTablePocketCards cards)
{
    Tell(HoldemUIEvent::NET_UPDATE_MULTI_TABLE_POCKET_CARDS, cards);
}

void HoldemTableCtrler::UpdateMultiTableBetting(uint32_t tableNumber)
{
    // The parameter hides the method of the same name: what is sent is the caller's number, not
    // this table's.
    Tell(HoldemUIEvent::NET_UPDATE_MULTI_TABLE_BETTING, tableNumber);
}
