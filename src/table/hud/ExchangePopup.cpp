/*
 * Lets a seated player set a new stack size between the table's limits. The slider starts at the
 * present stack, and each move or change of the user data recomputes _lastBuyinAmount from the
 * limits and from bankroll plus stack. OnPlay compares that amount with the same funds and either
 * requests the exchange or shows how much is missing.
 */
#include "table/hud/ExchangePopup.h"

#include <algorithm>

#include "client/TapRequests.h"
#include "client/device/AppUpdate.h"
#include "client/player/MyUserData.h"
#include "engine/core/ComponentInfo.h"
#include "protocol/TableMessages.h"
#include "table/model/HoldemGameManager.h"
#include "ui/UIManager.h"
#include "ui/popup/data/BonusPopupData.h"

void ExchangePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnChangeBettingSlider", &ExchangePopup::OnChangeBettingSlider);
    info.Handler("OnPrevGauge", &ExchangePopup::OnPrevGauge);
    info.Handler("OnNextGauge", &ExchangePopup::OnNextGauge);
    info.Handler("OnPlay", &ExchangePopup::OnPlay);
}

void ExchangePopup::OnInit() { _slider = StackSlider(*this); }

void ExchangePopup::OnOpen(const ExchangePopupData& data)
{
    _data = data;
    whileOpen.Add(MyUserData::Instance()->onUpdateUserData, this, &ExchangePopup::OnUpdateUserData);
    // _data has to be set before this, as both Table and Stack look the table up by its number.
    if (const TablePtr table = Table())
        _slider.SetPosition(Limits(*table).PositionOf(Stack()));
    OnChangeBettingSlider();
}

TablePtr ExchangePopup::Table() const { return HoldemGameManager::Instance()->GetTableData(_data.tableNumber); }

Money ExchangePopup::Stack() const
{
    const TablePtr table = Table();
    const PlayerPtr me = table ? table->myPlayer() : nullptr;
    return me ? me->money().stackMoney : Money::Zero;
}

// With 500 in the bankroll and 200 on the table he can choose a stack of up to 700.
Money ExchangePopup::Funds() const { return MyUserData::Instance()->bankroll() + Stack(); }

// Who has won more than the stake allows may keep it.
StackLimits ExchangePopup::Limits(const IHoldemTableData& table) const
{
    StackLimits limits(table);
    // With a maximum of 1000 and a stack of 1500 the slider reaches 1500; a smaller stack leaves
    // the maximum alone.
    limits.Max = std::max(limits.Max, Stack());
    return limits;
}

void ExchangePopup::OnChangeBettingSlider()
{
    const TablePtr table = Table();
    if (table && table->rule() == GameRule::RingGame)
        _lastBuyinAmount = _slider.Choose(Limits(*table), Funds());
}

// A hand that he has won or lost may have moved the limits, but not what he has chosen.
void ExchangePopup::OnUpdateUserData()
{
    // The same position may mean another amount under new limits, so the slider moves to the old
    // amount before the choice is read again.
    if (const TablePtr table = Table())
        _slider.SetPosition(Limits(*table).PositionOf(_lastBuyinAmount));
    OnChangeBettingSlider();
}

void ExchangePopup::OnPlay()
{
    if (const TablePtr table = Table(); table && !StackLimits(*table).AreKnown())
        return AskForUpdate();
    UIManager* const ui = UIManager::Instance();
    if (const Money funds = Funds(); funds >= _lastBuyinAmount) {
        // Closes only when Send reports success; otherwise the choice stays on screen.
        if (TapRequests::Send(
                Request::ExchangeStack { .TableNumber = _data.tableNumber, .RequestStack = _lastBuyinAmount.Value }))
            Close();
    } else {
        ui->OpenPopupCurrentTable(BuyChipsGuidePopupData { _lastBuyinAmount - funds });
    }
    ui->PlayClickSFX();
}
