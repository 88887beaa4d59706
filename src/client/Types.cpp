#include "client/Types.h"

#include "client/UserPhotoLoader.h"
#include "engine/core/ComponentType.h"

void RegisterClient(Types& types) { types.Add<UserPhotoLoader>(); }
