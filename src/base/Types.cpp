#include "base/Types.h"
#include "base/ResourceLoader.h"
#include "base/TimerEvent.h"
#include "engine/core/ComponentType.h"

void RegisterBase(Types& types)
{
    types.Add<ResourceLoader>();
    types.Add<TimerEvent>();
}
