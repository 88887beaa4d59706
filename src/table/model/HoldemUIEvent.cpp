/*
 * Passes events within the same call to the one attached view, which first gets SYNC_TABLE_DATA on
 * attaching.
 */
#include "table/model/HoldemUIEvent.h"

void HoldemUIEventNotifier::Attach(Ref<IHoldemUIEventHandler> tableUI)
{
    _uiEventReceiver = tableUI;
    Notify(HoldemUIEvent::SYNC_TABLE_DATA);
}

void HoldemUIEventNotifier::Notify(HoldemUIEvent eventType, const AnyValue& param)
{
    if (_uiEventReceiver)
        _uiEventReceiver->HandleHoldemUIEvent(eventType, param);
}
