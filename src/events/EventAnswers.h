/*
 * Declares one function per message, to be called with the message already decoded. The Response
 * ones carry a Result that is checked before their other fields are used; the Notify ones have no
 * such check and act at once.
 */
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
void EventDoOverAgainGetState(const Response::DoOverAgainGetState& message);
void EventDoOverAgainSetType(const Response::DoOverAgainSetType& message);
// Carries nothing that is used: it only prompts a new request for the state.
void EventDoOverTimesUp(const Notify::DoOverAgainTimesUp& message);
void EventDoOverGetReward(const Response::DoOverAgainGetReward& message);
void EvetnValentinesDayInfo(const Response::EventValentinesDayInfo& message);
void EventValentinesDayAdd(const Notify::EventValentinesDayAdd& message);
void EventValentinesDayUse(const Response::EventValentinesDayUse& message);
} // namespace GamePacketDispatcher_Event
