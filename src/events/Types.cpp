/*
 * Adds the component classes of the events, widgets and pop-ups alike, to the registry the caller
 * passes in. No object is made here; the time bonus and Valentine's widgets, for instance, come
 * into being through their own Create methods.
 */
#include "events/Types.h"

#include "engine/core/ComponentType.h"
#include "events/DailyBonusPopup.h"
#include "events/DoOverAgainEventUI.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "events/EventValentinesDayUI.h"
#include "events/ValentinesDayPopup.h"
#include "events/ValentinesNotiPopup.h"
#include "events/ValentinesResultPopup.h"
#include "events/eventDooveragainSetPopup.h"

void RegisterEvents(Types& types)
{
    types.Add<DailyBonusPopup>();
    types.Add<DailyBonusSlot>();
    types.Add<EventTimeWinLoseBonusUI>();

    types.Add<DoOverAgainEventUI>();
    types.Add<eventDooveragainSetPopup>();

    types.Add<EventValentinesDayUI>();
    types.Add<ValentinesDayPopup>();
    types.Add<ValentinesResultPopup>();
    types.Add<ValentinesNotiPopup>();
}
