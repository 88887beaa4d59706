#include "events/Types.h"

#include "engine/core/ComponentType.h"
#include "events/DailyBonusPopup.h"
#include "events/EventTimeWinLoseBonusUI.h"

void RegisterEvents(Types& types)
{
    types.Add<DailyBonusPopup>();
    types.Add<DailyBonusSlot>();
    types.Add<EventTimeWinLoseBonusUI>();
}
