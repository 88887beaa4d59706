#include "events/DailyBonusEvent.h"

#include "client/GameClient.h"
#include "client/GameLogin.h"
#include "protocol/EventMessages.h"

void DailyBonusEvent::OnTurnOn(EventCode)
{
    GameClient::Instance()->gameLogin()->onLogin.Add(this, &DailyBonusEvent::OnLogin);
}

void DailyBonusEvent::OnTurnOff(EventCode)
{
    if (GameClient* const client = GameClient::Instance())
        client->gameLogin()->onLogin.Remove(this, &DailyBonusEvent::OnLogin);
}

void DailyBonusEvent::OnLogin() { GameClient::Instance()->SendPacket(Request::CheckDailyLoginEvent {}); }
