#include "client/Types.h"

#include "client/BugReportPopup.h"
#include "client/BugReporter.h"
#include "client/ButtonLockerByLevel.h"
#include "client/DebugConsolePopup.h"
#include "client/DebugControlHandler.h"
#include "client/DebugLoginPopup.h"
#include "client/GameClient.h"
#include "client/GameLogin.h"
#include "client/MyUserData.h"
#include "client/UserPhotoLoader.h"
#include "engine/core/ComponentType.h"

void RegisterClient(Types& types)
{
    types.Add<GameClient>();
    types.Add<GameLogin>();
    types.Add<MyUserData>();
    types.Add<UserPhotoLoader>();
    types.Add<ButtonLockerByLevel>();

    types.Add<BugReporter>();
    types.Add<BugReportPopup>();
    types.Add<DebugConsolePopup>();
    types.Add<DebugControlHandler>();
    types.Add<DebugLoginPopup>();
}
