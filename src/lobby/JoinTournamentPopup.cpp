/*
 * Lets the player choose a fee, speed and number of players for a tournament, and asks for a seat.
 * OnChangeBettingSlider snaps the slider and stores both the position and its fee; OnPlay works
 * from these stored values, not from the slider. Nothing is sent before OnPlay. A changed bankroll
 * runs the slider's handler again, so that the display of whether the fee is covered stays right.
 */
#include "lobby/JoinTournamentPopup.h"

#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GameBuyinScript.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Slider.h"
#include "engine/view/Toggle.h"
#include "protocol/TableMessages.h"
#include "table/hud/BankGauge.h"
#include "table/model/SeatRequest.h"
#include "ui/UIManager.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/ShopPopupData.h"

void JoinTournamentPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnChangeBettingSlider", &JoinTournamentPopup::OnChangeBettingSlider);
    info.Handler("OnPrevGauge", &JoinTournamentPopup::OnPrevGauge);
    info.Handler("OnNextGauge", &JoinTournamentPopup::OnNextGauge);
    info.Handler("OnChangeSpeed", &JoinTournamentPopup::OnChangeSpeed);
    info.Handler("OnChangePlayers", &JoinTournamentPopup::OnChangePlayers);
    info.Handler("OnPlay", &JoinTournamentPopup::OnPlay);
    info.Handler("OnBuyChips", &JoinTournamentPopup::OnBuyChips);
}

void JoinTournamentPopup::OnInit()
{
    _slider = FindPart<Slider>("slider");
    _amount = FindPart<Label>("amount/amount");
    _buyinIndexes = GameScript::gameBuyinData->GetTournamentBuyinIndexes();
    _levels = LevelSlider(_slider, _buyinIndexes.size());
}

void JoinTournamentPopup::OnOpen(const JoinTournamentPopupData&)
{
    // Each opening starts at the first fee. The slider moves first, because the handler called
    // next reads its position and stores the fee that OnPlay needs.
    _levels.GoTo(0);
    OnChangeBettingSlider();
    whileOpen.Add(MyUserData::Instance()->onUpdateUserData, this, &JoinTournamentPopup::OnUpdateUserData);
    for (const char* const all : { "speed/all", "players/all" })
        FindPart<Toggle>(all)->SetValue(true);
}

void JoinTournamentPopup::OnChangeBettingSlider()
{
    // Without fees the stored position points at nothing, which is why OnPlay has the same check.
    if (_buyinIndexes.empty())
        return;
    _lastBuyinTableIndex = _levels.Snap();
    _lastBuyinAmount = GameScript::gameBuyinData->GetTournamentBuyinMoney(_buyinIndexes[size_t(_lastBuyinTableIndex)]);
    _amount->SetText("$" + _lastBuyinAmount.ToShortString());
    // A bankroll equal to the fee is enough, here as in OnPlay; the two tests have to agree.
    ShowIsCovered(*_slider, MyUserData::Instance()->bankroll() >= _lastBuyinAmount);
}

void JoinTournamentPopup::OnPlay()
{
    if (_buyinIndexes.empty())
        return;
    UIManager* const ui = UIManager::Instance();
    // The bankroll is read once and also serves the else branch, so the shortfall fits the test: a
    // fee of 500 and a bankroll of 200 give 300.
    if (const Money bankroll = MyUserData::Instance()->bankroll(); bankroll >= _lastBuyinAmount) {
        // The request carries the value from the list, not the position: if the list held 7 and 9,
        // position 1 would send 9.
        RequestSeat(Request::JoinGame { .Type = int16_t(Poker::Holdem),
            .Rule = int16_t(GameRule::Tournament),
            .Players = int16_t(_filter.Players),
            .Speed = int16_t(_filter.Speed),
            .BuyinIdx = int16_t(_buyinIndexes[size_t(_lastBuyinTableIndex)]),
            .SeatNumber = -1 });
        Close();
    } else {
        ui->OpenPopupCurrentTable(BuyChipsGuidePopupData { _lastBuyinAmount - bankroll });
    }
    ui->PlayClickSFX();
}

void JoinTournamentPopup::OnBuyChips()
{
    UIManager* const ui = UIManager::Instance();
    ui->OpenPopupCurrentTable(ShopPopupData { ShopGroup::Cash, MyUserData::Instance()->playerUid() });
    ui->PlayClickSFX();
}
