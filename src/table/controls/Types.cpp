/*
 * Adds the table's control components to the given type registry, so that one call at start-up
 * covers the whole group.
 */
#include "table/controls/Types.h"

#include "engine/core/ComponentType.h"
#include "table/controls/RaiseCircleUI.h"
#include "table/controls/TableActionControlUI.h"
#include "table/controls/TableMultiSwitchSlotUI.h"
#include "table/controls/TableMultiSwitchUI.h"

void RegisterTableControls(Types& types)
{
    types.Add<TableActionControlUI>();
    types.Add<RaiseCircleUI>();
    types.Add<TableMultiSwitchUI>();
    types.Add<TableMultiSwitchSlotUI>();
}
