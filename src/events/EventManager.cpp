/*
 * Keeps the list of running events and one object per code. An object is made at the first start
 * and reused at later ones, so each event has to reset its own state in OnTurnOff. Starts and ends
 * from the server, singly or as a whole list, all pass through TurnOnEvent and TurnOffEvent, which
 * ignore a code already in the wanted state.
 */
#include "events/EventManager.h"

#include <algorithm>

#include "base/log/LogWriter.h"
#include "engine/basics/EnumNames.h"
#include "events/EventFactory.h"

bool EventManager::IsEventOn(EventCode code) const
{
    return std::find(_eventOnList.begin(), _eventOnList.end(), code) != _eventOnList.end();
}

IEvent* EventManager::GetEvent(EventCode code) const
{
    const auto found = _eventsRegistered.find(code);
    return found == _eventsRegistered.end() ? nullptr : found->second.get();
}

void EventManager::TurnOnEvent(EventCode code)
{
    if (IsEventOn(code))
        return;
    // Tests for the entry, not for an object: a stored null also counts, so the creators are not
    // asked again. A custom creator takes effect only if it is registered before the first start.
    if (!_eventsRegistered.contains(code)) {
        const auto custom = _customCreator.find(code);
        if (custom == _customCreator.end())
            _eventsRegistered[code] = EventFactory::Create(code);
        else
            _eventsRegistered[code] = custom->second ? custom->second() : nullptr;
    }
    if (IEvent* const event = GetEvent(code))
        event->OnTurnOn(code);
    LogWriter::WriteInfoAll("[Event] Turn on Event: {}", EnumName(code));
    // Added after OnTurnOn, so IsEventOn is still false for this code while the event starts.
    _eventOnList.push_back(code);
}

void EventManager::TurnOffEvent(EventCode code)
{
    if (!IsEventOn(code))
        return;
    if (IEvent* const event = GetEvent(code)) {
        // Subscriptions go first, so no signal reaches the event while it cleans up or afterwards.
        event->whileOn.Clear();
        event->OnTurnOff(code);
    }
    LogWriter::WriteInfoAll("[Event] Turn off Event: {}", EnumName(code));
    std::erase(_eventOnList, code);
}

// What has ended goes first, the last one before the others; without any that run, in the order of their starts.
void EventManager::OnEventList(const std::vector<int32_t>& codes)
{
    // Gathered first, because TurnOffEvent erases from the list being walked here.
    std::vector<EventCode> ended;
    for (const EventCode code : _eventOnList) {
        if (std::find(codes.begin(), codes.end(), int32_t(code)) == codes.end())
            ended.push_back(code);
    }
    // With 5, 7 and 9 running, the list {7} ends 9 and then 5, while an empty list ends 5, 7 and
    // 9.
    if (!codes.empty())
        std::reverse(ended.begin(), ended.end());
    for (const EventCode code : ended)
        TurnOffEvent(code);
    for (const int32_t code : codes)
        TurnOnEvent(EventCode(code));
}

void EventManager::Restart()
{
    // A copy, since the empty list on the next line turns everything off and clears the member;
    // the events then start again in their old order.
    const std::vector<EventCode> codes = _eventOnList;
    OnEventList({});
    for (const EventCode code : codes)
        TurnOnEvent(code);
}

void EventManager::RegisterCustomListenerCreator(EventCode code, Creator creator)
{
    if (!_customCreator.emplace(code, std::move(creator)).second)
        LogWriter::WriteErrorAll("[Event] Already added custom listener creator: {}", EnumName(code));
}
