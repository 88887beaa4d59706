/*
 * Lets the player pick a buy-in amount and the automatic rebuy options, then sends them as one
 * request. OnOpen resets the controls and restores the last choice for this player and table;
 * slider moves and changes of the user data recompute _lastBuyinAmount, which OnPlay sends and
 * OnClose remembers. The table is looked up anew by its number each time, so every step has to
 * cope with its being gone. Closing can also give up the seat.
 */
#include "table/hud/BuyinPopup.h"

#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/device/AppUpdate.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/Toggle.h"
#include "engine/view/ToggleGroup.h"
#include "protocol/TableMessages.h"
#include "table/model/HoldemGameManager.h"
#include "ui/UIManager.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/ShopPopupData.h"
#include "ui/screen/LocalizingUILabel.h"

void BuyinPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnChangeBettingSlider", &BuyinPopup::OnChangeBettingSlider);
    info.Handler("OnPrevGauge", &BuyinPopup::OnPrevGauge);
    info.Handler("OnNextGauge", &BuyinPopup::OnNextGauge);
    info.Handler("OnClickToggle", &BuyinPopup::OnClickToggle);
    info.Handler("OnPlay", &BuyinPopup::OnPlay);
    info.Handler("OnBuyChips", &BuyinPopup::OnBuyChips);
}

void BuyinPopup::OnInit()
{
    _title = FindPart<LocalizingUILabel>("frame/title");
    _playText = FindPart<LocalizingUILabel>("play/face/text");
    _slider = StackSlider(*this);
    _autoRebuyinOnToggle = FindPart<Toggle>("autoRebuyin/toggleOn");
    _autoRebuyinOffToggle = FindPart<Toggle>("autoRebuyin/toggleOff");
    _autoToppingOnToggle = FindPart<Toggle>("autoTopping/toggleOn");
    _autoToppingOffToggle = FindPart<Toggle>("autoTopping/toggleOff");
}

void BuyinPopup::OnChangeBettingSlider()
{
    const TablePtr table = Table();
    if (!table || table->rule() != GameRule::RingGame)
        return;
    // Choose gets the bankroll as well as the limits, so a change of the user data has to run this
    // again even if the slider hasn't moved.
    _lastBuyinAmount = _slider.Choose(StackLimits(*table), MyUserData::Instance()->bankroll());
}

// --- opening and closing

TablePtr BuyinPopup::Table() const { return HoldemGameManager::Instance()->GetTableData(_data.tableNumber); }

// The remembered choices are static and outlive the pop-up, so the player's id is part of the key:
// another account in the same run gets its own.
BuyinPopup::TableOfPlayer BuyinPopup::Key() const { return { MyUserData::Instance()->playerUid(), _data.tableNumber }; }

void BuyinPopup::OnOpen(const BuyinPopupData& data)
{
    _data = data;
    const bool isSeated = data.reason == BuyinType::Rebuyin;
    _title->SetIdx(int32_t(isSeated ? TextId::Rebuy : TextId::BuyIn));
    _playText->SetIdx(int32_t(isSeated ? TextId::PlayOn : TextId::TakeSeat));
    // The controls may still show the previous opening. They go back to a neutral state first,
    // because Restore touches only what it has a remembered value for.
    _slider.SetPosition(0);
    _autoRebuyinOffToggle->SetValue(true);
    _autoToppingOnToggle->SetValue(false);
    _autoToppingOffToggle->SetValue(false);
    OnChangeBettingSlider();
    whileOpen.Add(MyUserData::Instance()->onUpdateUserData, this, &BuyinPopup::OnUpdateUserData);
    if (const TablePtr table = Table())
        Restore(*table);
    // Comes after Restore, which may have switched automatic rebuy on.
    EnableTopOff();
}

void BuyinPopup::Restore(const IHoldemTableData& table)
{
    const StackLimits limits(table);
    const auto found = lastBuyinData.find(Key());
    if (found == lastBuyinData.end()) {
        _slider.SetPosition(limits.PositionOf(limits.WholeBlinds(MyUserData::Instance()->bankroll())));
        return;
    }
    const LastBuyinData& last = found->second;
    if (last.rule != table.rule() || last.buyinIdx != table.buyinIdx()) { // another table has got the number
        // last refers into the map, so nothing may read it after this erase.
        lastBuyinData.erase(found);
        return;
    }
    _slider.SetPosition(limits.PositionOf(last.buyinAmount));
    // The top-off choice matters only together with automatic rebuy. Otherwise both of its toggles
    // stay off, as OnOpen left them.
    if (last.isAutoRebuyin) {
        _autoRebuyinOnToggle->SetValue(true);
        (last.isAutoTopOff ? _autoToppingOnToggle : _autoToppingOffToggle)->SetValue(true);
    }
}

void BuyinPopup::OnClose()
{
    const TablePtr table = Table();
    if (!table)
        return;
    // Remembered on every close while the table exists, whether or not the player bought in. The
    // rule and buy-in index go along so that Restore can recognize a different table under the
    // same number.
    lastBuyinData[Key()] = { table->rule(), table->buyinIdx(), _lastBuyinAmount, _autoRebuyinOnToggle->Value(),
        _autoToppingOnToggle->Value() };

    // Who has no chips and buys none gives up the seat. What he has bought may come later than he closes this.
    const PlayerPtr me = table->myPlayer();
    if (me && _data.reason == BuyinType::Rebuyin && !TapRequests::IsOpen<Request::BuyinGame>()
        && me->money().stackMoney == Money::Zero)
        GameClient::Instance()->SendPacket(Request::StandUpGame { _data.tableNumber });
}

// --- what the player does

void BuyinPopup::OnClickToggle(Ref<SceneObject> toggle)
{
    const Ref<Toggle> clicked = toggle->GetComponent<Toggle>();
    clicked->SetValue(true);
    // Switching automatic rebuy on starts with top-off declined; switching it off clears both
    // top-off toggles. A click on a top-off toggle while rebuy is on needs nothing more.
    if (clicked == _autoRebuyinOnToggle) {
        _autoToppingOffToggle->SetValue(true);
    } else if (_autoRebuyinOffToggle->Value()) {
        _autoToppingOnToggle->SetValue(false);
        _autoToppingOffToggle->SetValue(false);
    }
    EnableTopOff();
}

// Has to run after each change of the rebuy toggles, since it reads their present state.
void BuyinPopup::EnableTopOff() { _autoToppingOnToggle->Group()->SetEnabled(_autoRebuyinOnToggle->Value()); }

void BuyinPopup::OnPlay()
{
    const TablePtr table = Table();
    const bool isKnown = _data.reason == BuyinType::Rebuyin || _data.reason == BuyinType::BuyinFromObserver;
    if (!isKnown || !table)
        return;
    // Without known limits the chosen amount means nothing, so no request goes out.
    if (!StackLimits(*table).AreKnown())
        return AskForUpdate();
    UIManager* const ui = UIManager::Instance();
    const Money bankroll = MyUserData::Instance()->bankroll();
    if (bankroll >= _lastBuyinAmount) {
        // Whoever has lost the seat while a rebuy was open is no longer a player here, so the
        // request goes out as a buy-in from observer.
        const BuyinType type = table->myPlayer() ? _data.reason : BuyinType::BuyinFromObserver;
        TapRequests::Send(Request::BuyinGame { .TableNumber = _data.tableNumber,
                              .SeatNumber = _data.seatNumber,
                              .BuyinMoney = _lastBuyinAmount.Value,
                              .BuyinType = int16_t(type),
                              .AutoRebuyin = _autoRebuyinOnToggle->Value(),
                              .AutoTopOff = _autoToppingOnToggle->Value() },
            { .Buttons = { FindPart<Button>("play") } });
    } else {
        // The guide gets just the missing part: with a bankroll of 300 and a choice of 1000, that
        // is 700.
        ui->OpenPopupCurrentTable(BuyChipsGuidePopupData { _lastBuyinAmount - bankroll });
    }
    ui->PlayClickSFX();
}

void BuyinPopup::OnBuyChips()
{
    UIManager* const ui = UIManager::Instance();
    ui->OpenPopupCurrentTable(ShopPopupData { ShopGroup::Cash, MyUserData::Instance()->playerUid() });
    ui->PlayClickSFX();
}
