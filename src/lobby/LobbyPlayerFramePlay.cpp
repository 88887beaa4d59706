/*
 * Decides what pressing play at a table leads to: a seat, a guide to buying chips, or an update of
 * the app. The choice rests on the player's bankroll and the least buy-in for the stake that
 * SetData stored.
 */
#include "lobby/LobbyPlayerFramePlay.h"

#include "client/device/AppUpdate.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/GameBuyinScript.h"
#include "engine/core/ComponentInfo.h"
#include "protocol/TableMessages.h"
#include "table/model/SeatRequest.h"
#include "ui/UIManager.h"
#include "ui/popup/data/BonusPopupData.h"

void LobbyPlayerFramePlay::Describe(ComponentInfo& info)
{
    info.Handler("OnRequestJoin", &LobbyPlayerFramePlay::OnRequestJoin);
}

void LobbyPlayerFramePlay::SetData(uint32_t tableNumber, int32_t buyinIdx)
{
    _tableNumber = tableNumber;
    _buyinIdx = buyinIdx;
}

void LobbyPlayerFramePlay::OnRequestJoin()
{
    UIManager* const ui = UIManager::Instance();
    const Money bankroll = MyUserData::Instance()->bankroll();
    const Money price = GameScript::gameBuyinData->GetRingMinBuyin(_buyinIdx);
    // Has to be tested first, as any bankroll would reach a price of zero. Otherwise a bankroll of
    // 300 against a price of 1000 opens the guide with the missing 700, and one of 1000 is just
    // enough. Seat -1 leaves the choice of the seat open.
    if (price == Money::Zero)
        AskForUpdate(); // a stake that only newer data has
    else if (bankroll >= price)
        RequestSeat(Request::JoinGameDirect { .TableNumber = _tableNumber, .SeatNumber = -1 });
    else
        ui->OpenPopupCommon(BuyChipsGuidePopupData { price - bankroll });
    ui->PlayClickSFX();
}
