#include "client/Types.h"

#include "client/ButtonLockerByLevel.h"
#include "client/MyUserData.h"
#include "client/UserPhotoLoader.h"
#include "engine/core/ComponentType.h"

void RegisterClient(Types& types)
{
    types.Add<MyUserData>();
    types.Add<UserPhotoLoader>();
    types.Add<ButtonLockerByLevel>();
}
