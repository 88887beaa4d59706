#pragma once
#include "protocol/EventMessages.h"

// What the game server tells and answers about its events: bonuses for a time.

namespace GamePacketDispatcher_Event {
void EventList(const Notify::EventList& message);
void StartEvent(const Notify::StartEvent& message);
void EndEvent(const Notify::EndEvent& message);
void CheckDailyLoginEvent(const Response::CheckDailyLoginEvent& message);
void EvetnTimeWinLoseBonusInfo(const Response::EventTimeWinLoseBonusInfo& message);
void EventTimeWinLoseBonusAddReward(const Notify::EventTimeWinLoseBonusAddReward& message);
void EventTimeWinLoseBonus_GetReward(const Response::EventTimeWinLoseBonusGetReward& message);
} // namespace GamePacketDispatcher_Event
