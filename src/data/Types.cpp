#include "data/Types.h"

#include "data/experience/AppExperienceHandleManager.h"
#include "engine/core/ComponentType.h"

void RegisterData(Types& types) { types.Add<AppExperienceHandleManager>(); }
