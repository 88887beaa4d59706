/*
 * Asks the server about the daily login bonus after each login for as long as the event is on.
 */
#include "events/DailyBonusEvent.h"

#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "protocol/EventMessages.h"

void DailyBonusEvent::OnTurnOn(EventCode)
{
    whileOn.Add(GameClient::Instance()->gameLogin()->onLogin, this, &DailyBonusEvent::OnLogin);
}

void DailyBonusEvent::OnLogin() { GameClient::Instance()->SendPacket(Request::CheckDailyLoginEvent {}); }
