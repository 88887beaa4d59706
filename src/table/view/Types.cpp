/*
 * Makes the component classes of the table's view known to the type registry that the caller hands
 * in. It keeps no state and does nothing but add one class after another. The headers are needed
 * because each class is a template argument of Add, and a header such as TableUI.h only
 * forward-declares many of them.
 */
#include "table/view/Types.h"

#include "table/view/BettingGaugeUI.h"
#include "table/view/PlayerBettingUI.h"
#include "table/view/PlayerHandUI.h"
#include "table/view/PlayerItemUI.h"
#include "table/view/PlayerPopText.h"
#include "table/view/PlayerUI.h"
#include "table/view/SeatEffect.h"
#include "table/view/TableChairExportable.h"
#include "table/view/TableCommunityCardUI.h"
#include "table/view/TableDealerUI.h"
#include "table/view/TableHandResult.h"
#include "table/view/TableItemIcon.h"
#include "table/view/TablePotUI.h"
#include "table/view/TableUI.h"
#include "table/view/TweenPhotoPlace.h"
#include "table/view/playerChatTooltipUI.h"
#include "table/view/playerEmblemUI.h"

void RegisterTableView(Types& types)
{
    types.Add<TableUI>();
    types.Add<TableCommunityCardUI>();
    types.Add<TablePotUI>();
    types.Add<TablePotToPlayer>();
    types.Add<TableDealerUI>();
    types.Add<TableDealerBtnUI>();
    types.Add<TableHandResult>();
    types.Add<TableGlow>();
    types.Add<TableChairExportable>();

    // From here on come the parts of a single seat, and the card; the group above serves the table
    // as a whole.
    types.Add<PlayerUI>();
    types.Add<PlayerFrameUI>();
    types.Add<MyPlayerFrameUI>();
    types.Add<PlayerBettingUI>();
    types.Add<TweenPhotoPlace>();
    types.Add<PlayerHandUI>();
    types.Add<PlayerItemUI>();
    types.Add<PlayerPopText>();
    types.Add<TableItemIcon>();
    types.Add<BettingGaugeUI>();
    types.Add<BeginBettingEffect>();
    types.Add<WinEffect>();
    types.Add<LevelUpEffect>();
    types.Add<playerChatTooltipUI>();
    types.Add<playerEmblemUI>();
    types.Add<CardUI>();
}
