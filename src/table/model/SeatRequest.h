#pragma once
#include "client/GameClient.h"

// Darkens the screen for a seat that is asked for now: until the table is shown, the answer refuses it, the session
// ends or no table comes in time. False when nothing may be asked: another request is under way, or there is no
// session, which begins a new login.
bool BeginSeatRequest();

template <class Message> void RequestSeat(Message message)
{
    if (BeginSeatRequest())
        GameClient::Instance()->SendPacket(std::move(message));
}

// At any fast table with nine seats whose stakes suit the player.
void RequestFastSeat();
