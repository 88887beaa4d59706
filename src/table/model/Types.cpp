/*
 * Registers the strip's two camera components with the given type registry.
 */
#include "table/model/Types.h"

#include "engine/core/ComponentType.h"
#include "table/space/GameSpaceCamera.h"

void RegisterTables(Types& types)
{
    types.Add<GameSpaceCamera>();
    types.Add<SyncGameSpaceCameraXPosition>();
}
