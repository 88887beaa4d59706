/*
 * Keeps what the server last said about the first purchase reward. The handler is registered only
 * while the event is on, and the state falls back to NONE when it ends.
 */
#include "events/EventFirstPurchaseBonus.h"

#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/Command.h"
#include "protocol/ResultCode.h"

void EventFirstPurchaseBonus::OnTurnOn(EventCode)
{
    GameClient* const client = GameClient::Instance();
    // Registered before the request goes out, so that the answer finds its handler.
    client->gameNetworkManager()->packetHandler->RegisterDispatcher(
        this, &EventFirstPurchaseBonus::EventFirstPurchaseBonusInfo);
    whileOn.Add(client->gameLogin()->onLogin, this, &EventFirstPurchaseBonus::RequestState);
    RequestState();
}

void EventFirstPurchaseBonus::OnTurnOff(EventCode)
{
    GameClient* const client = GameClient::Instance();
    // The object outlives the event in EventManager, so the handler has to be taken out by hand.
    client->gameNetworkManager()->packetHandler->UnregisterDispatch(Command::EVENT_FIRST_PURCHASE_BONUS_INFO);
    // Without this a restart for another player would show the previous one's state until the new
    // answer.
    _isRewarded = RewardState::NONE;
}

void EventFirstPurchaseBonus::RequestState()
{
    GameClient::Instance()->SendPacket(Request::EventFirstPurchaseBonusInfo {});
}

// It also comes unasked, with the first purchase, and may come without a result: only a refusal says nothing.
void EventFirstPurchaseBonus::EventFirstPurchaseBonusInfo(const Response::EventFirstPurchaseBonusInfo& message)
{
    const auto result = ResultCode(message.Result);
    // Any other result keeps the state as it was, so a refusal does not turn a known answer back
    // into NONE.
    if (result == ResultCode::Success || result == ResultCode::Default)
        _isRewarded = message.IsRewarded ? RewardState::REWARDED : RewardState::NOT_REWARDED;
}
