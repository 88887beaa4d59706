#include "events/EventFirstPurchaseBonus.h"

#include "client/GameClient.h"
#include "net/NetworkPacketDispatcherHandler.h"

void EventFirstPurchaseBonus::OnTurnOn(EventCode)
{
    GameClient* const client = GameClient::Instance();
    client->gameNetworkManager()->packetHandler->RegisterDispatcher(
        this, &EventFirstPurchaseBonus::EventFirstPurchaseBonusInfo);
    client->SendPacket(Request::EventFirstPurchaseBonusInfo {});
}

void EventFirstPurchaseBonus::OnTurnOff(EventCode)
{
    GameClient::Instance()->gameNetworkManager()->packetHandler->UnregisterDispatch(
        Command::EVENT_FIRST_PURCHASE_BONUS_INFO);
}

void EventFirstPurchaseBonus::EventFirstPurchaseBonusInfo(const Response::EventFirstPurchaseBonusInfo& message)
{
    _isRewarded = message.IsRewarded ? RewardState::REWARDED : RewardState::NOT_REWARDED;
}
