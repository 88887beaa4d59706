/*
 * Adds the components of the table's HUD to the type registry it is given, one call for each
 * class.
 */
#include "table/hud/Types.h"

#include "engine/core/ComponentType.h"
#include "table/hud/BlinkEffect.h"
#include "table/hud/BuyinPopup.h"
#include "table/hud/ConnectionStatusUI.h"
#include "table/hud/DealerGuidePopup.h"
#include "table/hud/ExchangePopup.h"
#include "table/hud/TableChatControlUI.h"
#include "table/hud/TableHudUI.h"
#include "table/hud/TimeBar.h"
#include "table/hud/TournamentBlindPopup.h"
#include "table/hud/TournamentResultPopup.h"
#include "table/hud/playLogUI.h"

void RegisterHud(Types& types)
{
    types.Add<TableHudUI>();
    types.Add<TimeBar>();
    types.Add<BlinkEffect>();
    types.Add<ConnectionStatusUI>();
    types.Add<BuyinPopup>();
    types.Add<ExchangePopup>();
    types.Add<TournamentBlindPopup>();
    types.Add<TournamentResultPopup>();
    types.Add<DealerGuidePopup>();
    types.Add<TableChatControlUI>();
    // This class is known here through playLogUI.h, which includes it. The play log derives from
    // it but is a type of its own, and so has its own entry.
    types.Add<chatlistUI>();
    types.Add<playLogUI>();
}
