/*
 * Declares the handlers for event messages as static functions, so they need no object and their
 * plain addresses can be entered in a dispatcher. Notices and answers are mixed: the namespace of
 * the parameter type, Notify or Response, tells which one a handler takes.
 */
#pragma once
#include "net/NetCommand.h"
#include "protocol/EventMessages.h"

class NetworkPacketDispatcherHandler;

// All that the game server says about its events: bonuses for a time.
struct GamePacketDispatcher_Event {
    static void Init(NetworkPacketDispatcherHandler& dispatcher);

    static void EventList(const Notify::EventList& message);
    static void StartEvent(const Notify::StartEvent& message);
    static void EndEvent(const Notify::EndEvent& message);
    static void CheckDailyLoginEvent(const Response::CheckDailyLoginEvent& message);
    static void EventDoOverAgainGetState(const Response::DoOverAgainGetState& message);
    static void EventDoOverAgainSetType(const Response::DoOverAgainSetType& message);
    // Takes the bare command instead of a typed message, so there are no decoded fields to read.
    static void EventDoOverTimesUp(const Kuv::Net::NetCommand& command);
    static void EventDoOverGetReward(const Response::DoOverAgainGetReward& message);
    // A notice, while the reward the player asks for arrives in the next handler as an answer.
    static void EventTimeWinLoseBonusAddReward(const Notify::EventTimeWinLoseBonusAddReward& message);
    static void EventTimeWinLoseBonus_GetReward(const Response::EventTimeWinLoseBonusGetReward& message);
    static void EvetnTimeWinLoseBonusInfo(const Response::EventTimeWinLoseBonusInfo& message);
    static void EvetnValentinesDayInfo(const Response::EventValentinesDayInfo& message);
    static void EventValentinesDayAdd(const Notify::EventValentinesDayAdd& message);
    static void EventValentinesDayUse(const Response::EventValentinesDayUse& message);
};
