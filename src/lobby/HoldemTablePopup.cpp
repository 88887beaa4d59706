/*
 * Lets the player choose a stake, speed and number of players, and lists the ring tables that fit.
 * A new choice goes to RequestTables, which restarts a delayed routine, so that a burst of changes
 * leads to one request. OnTableSummaryList sorts the answer and has the row list refilled, which
 * calls OnUpdateTableList for the rows. _load follows the request from asking to answer or
 * refusal, and OnFrame shows its state. Quick join uses the same stake and filter, but names no
 * table.
 */
#include "lobby/HoldemTablePopup.h"

#include <algorithm>

#include "base/log/LogWriter.h"
#include "client/TapRequests.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GameBuyinScript.h"
#include "engine/basics/EnumNames.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Slider.h"
#include "engine/view/Toggle.h"
#include "lobby/LobbyTable.h"
#include "protocol/TableMessages.h"
#include "table/hud/BankGauge.h"
#include "table/model/HoldemGameManager.h"
#include "table/model/SeatRequest.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/ShopPopupData.h"

static constexpr float kRequestDelay = 0.5f; // seconds; the last of several quick changes counts

void HoldemTablePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnChangeBettingSlider", &HoldemTablePopup::OnChangeBettingSlider);
    info.Handler("OnPrevGauge", &HoldemTablePopup::OnPrevGauge);
    info.Handler("OnNextGauge", &HoldemTablePopup::OnNextGauge);
    info.Handler("OnChangeSpeed", &HoldemTablePopup::OnChangeSpeed);
    info.Handler("OnChangePlayers", &HoldemTablePopup::OnChangePlayers);
    info.Handler("OnQuickJoin", &HoldemTablePopup::OnQuickJoin);
    info.Handler("OnBuyChips", &HoldemTablePopup::OnBuyChips);
}

void HoldemTablePopup::OnInit()
{
    _slider = FindPart<Slider>("top/slider");
    _bankroll = FindPart<Label>("header/bankroll/value");
    _buyin = FindPart<Label>("header/buyin");
    _blinds = FindPart<Label>("header/blinds");
    _tableLoading = FindPart("bottom/back/loading");
    _tableNote = FindPart<ListNote>("bottom/note");
    _tableView = FindPart<ScrollArea>("bottom/view");
    _tableWrapContent = FindPart<RowList>("bottom/view/startPos");
    _tableWrapContent->FillRow.Add(this, &HoldemTablePopup::OnUpdateTableList);
    // OnUpdateTableList picks from this vector by row number, so the rows must be gathered in the
    // order in which the row list numbers them.
    for (LobbyTable* row : _tableWrapContent->Object().GetComponentsBelow<LobbyTable>(true))
        _lobbyTableList.push_back(row);
    // The slider works with positions in this vector, the server with the values in it: if it held
    // 11, 14 and 20, position 1 would send 14.
    _buyinIndexes = GameScript::gameBuyinData->GetRingBuyinIndexes();
    _levels = LevelSlider(_slider, _buyinIndexes.size());
}

void HoldemTablePopup::OnOpen(const HoldemTablePopupData&)
{
    // Setting the slider and toggles below can run their handlers. While this is false
    // RequestTables returns at once, so that opening asks just once, at the end.
    _inited = false;
    MyUserData& me = *MyUserData::Instance();
    HoldemGameManager::FindSuitableBuyinIdxOfRing(me.bankroll(), _buyinIndexes, _lastBuyinTableIndex);
    // The slider must be moved before OnUpdateUserData, which snaps it and takes the stake from
    // where it stands.
    _levels.GoTo(_lastBuyinTableIndex);
    OnUpdateUserData();
    whileOpen.Add(me.onUpdateUserData, this, &HoldemTablePopup::OnUpdateUserData);
    for (const char* const all : { "top/style/speed/all", "top/style/players/all" })
        FindPart<Toggle>(all)->SetValue(true);
    _inited = true;
    RequestTables();
}

void HoldemTablePopup::OnUpdateUserData()
{
    _bankroll->SetText(MyUserData::Instance()->bankroll().ToShortString());
    // Whether the stake is covered depends on the bankroll, so the slider's display is renewed
    // too. The stake stays the same, so no tables are asked for.
    OnChangeBettingSlider();
}

// --- which tables

void HoldemTablePopup::OnChangeBettingSlider()
{
    if (_buyinIndexes.empty())
        return;
    // Remembered so that a move within the same step renews the labels but sends no request.
    const int before = _lastBuyinTableIndex;
    const int stake = _lastBuyinTableIndex = _levels.Snap();

    const GameBuyinScript& stakes = *GameScript::gameBuyinData;
    const int32_t index = _buyinIndexes[size_t(stake)];
    const auto print = [](Money a, Money b) { return "$" + a.ToShortString() + " / $" + b.ToShortString(); };
    // The big blind is taken as twice the small one: 50 is shown with 100.
    const Money smallBlind = stakes.GetRingSmallBlind(index), least = stakes.GetRingMinBuyin(index);
    _blinds->SetText(print(smallBlind, smallBlind * 2));
    _buyin->SetText(print(least, stakes.GetRingMaxBuyin(index)));
    ShowIsCovered(*_slider, MyUserData::Instance()->bankroll() >= least);
    if (stake != before)
        RequestTables();
}

void HoldemTablePopup::OnChangeSpeed(Ref<SceneObject> toggle)
{
    if (_filter.ChooseSpeed(*toggle))
        RequestTables();
}

void HoldemTablePopup::OnChangePlayers(Ref<SceneObject> toggle)
{
    if (_filter.ChoosePlayers(*toggle))
        RequestTables();
}

void HoldemTablePopup::RequestTables()
{
    if (!_inited || _buyinIndexes.empty())
        return;
    // A routine that is still waiting ends here without having sent anything. Three changes within
    // 0.4 seconds thus give one request, half a second after the last.
    StopRoutine(_request);
    _request = StartRoutine(RequestTableSummaryList());
}

Routine HoldemTablePopup::RequestTableSummaryList()
{
    // Reset before the wait, not after it, so that the old tables vanish and the loading sign
    // shows as soon as the choice changes.
    _load = {};
    _load.Ask();
    _tableView->Object().SetActive(false);
    co_await Seconds { kRequestDelay };
    // Checked after the wait, right before sending. Without a session the popup closes, and
    // nothing is sent.
    if (!GameClient::Instance()->gameLogin()->RequireSession()) {
        Close();
        co_return;
    }

    // Read only now, so that it holds the stake and filter as they are after the delay.
    const Request::HoldemTableSummaryList choice = Choice();
    TapRequests::Send(choice, { .IsSilenceTold = false, .MayRepeat = true });
    LogWriter::WriteDebugAll("[Lobby] RequestTableList. Players={} Speed={} BuyinIdx={}", EnumName(_filter.Players),
        EnumName(_filter.Speed), choice.BuyinIdx);
}

Request::HoldemTableSummaryList HoldemTablePopup::Choice() const
{
    // Without any stakes 0 is sent, as there is no element to read.
    const int32_t stake = _buyinIndexes.empty() ? 0 : _buyinIndexes[size_t(_lastBuyinTableIndex)];
    return { .Rule = int16_t(GameRule::RingGame),
        .Players = int16_t(_filter.Players),
        .Speed = int16_t(_filter.Speed),
        .BuyinIdx = int16_t(stake) };
}

void HoldemTablePopup::OnTablesRefused()
{
    _load.End(false);
    ShowLoad();
}

void HoldemTablePopup::ShowLoad()
{
    _tableLoading->SetActive(_load.IsAsked());
    // The note takes the place of the list whenever that is hidden, be it while waiting, after a
    // refusal or for an empty answer; _load tells it which.
    _tableNote->Show(!_tableView->Object().IsActive(), _load);
}

// --- the list

void HoldemTablePopup::OnTableSummaryList(const Response::HoldemTableSummaryList& message)
{
    _load.End(true);
    // Copied, since rows are filled from this list later, when the message may be gone.
    _tableSummaryList.assign(message.TableSummaryList.begin(), message.TableSummaryList.end());
    _tableView->Object().SetActive(!_tableSummaryList.empty());
    // Without this return the range below would end at -1.
    if (_tableSummaryList.empty())
        return;
    // Stable, so that equally full tables keep the server's order: 2, 5 and 2 players become 5, 2,
    // 2, with the first 2 still ahead of the other.
    std::ranges::stable_sort(_tableSummaryList, std::greater(), &Struct::TableSummary::CurrPlayers);
    // Set before Refill, as the indexes handed to OnUpdateTableList point into _tableSummaryList.
    // Three tables give 0 to 2.
    _tableWrapContent->SetRange(0, int(_tableSummaryList.size()) - 1);
    _tableView->StopSpring();
    _tableView->GoToStart();
    _tableWrapContent->Refill();
}

void HoldemTablePopup::OnUpdateTableList(SceneObject&, int number, int index)
{
    // The number says which row object is filled, the index which table it gets; the two need not
    // be equal.
    _lobbyTableList[size_t(number)]->SetData(_tableSummaryList[size_t(index)]);
}

void HoldemTablePopup::OnTablePlayInfo(const Response::HoldemTablePlayInfo& message)
{
    for (const auto& table : _lobbyTableList) {
        // An answer for a table that no row holds now is dropped without effect.
        if (table->tableNumber() == message.TableNumber)
            table->OnTablePlayInfo(message);
    }
}

void HoldemTablePopup::OnTablePlayInfoRefused(uint32_t tableNumber)
{
    for (const auto& table : _lobbyTableList) {
        // With 0 it is unknown which row had asked, so every row stops waiting.
        if (tableNumber == 0 || table->tableNumber() == tableNumber)
            table->StopWaiting();
    }
}

// --- what else the player does

void HoldemTablePopup::OnQuickJoin()
{
    if (_buyinIndexes.empty())
        return;
    UIManager* const ui = UIManager::Instance();
    const int32_t stake = _buyinIndexes[size_t(_lastBuyinTableIndex)];
    const Money price = GameScript::gameBuyinData->GetRingMinBuyin(stake);
    const Money bankroll = MyUserData::Instance()->bankroll();
    // The least buy-in is enough. With 300 chips and a least buy-in of 1000, the guide is given
    // the missing 700 and this popup stays open.
    if (bankroll >= price) {
        RequestSeat(Request::JoinGame { .Type = int16_t(Poker::Holdem),
            .Rule = int16_t(GameRule::RingGame),
            .Players = int16_t(_filter.Players),
            .Speed = int16_t(_filter.Speed),
            .BuyinIdx = int16_t(stake),
            .SeatNumber = -1 });
        Close();
    } else {
        ui->OpenPopupCurrentTable(BuyChipsGuidePopupData { price - bankroll });
    }
    ui->PlayClickSFX();
}

void HoldemTablePopup::OnBuyChips()
{
    UIManager* const ui = UIManager::Instance();
    ui->OpenPopupCommon(ShopPopupData { ShopGroup::Cash, MyUserData::Instance()->playerUid() });
    ui->PlayClickSFX();
}
