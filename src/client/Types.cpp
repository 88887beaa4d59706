/*
 * Registers component types of the client with the engine: first those for the connection, the
 * player and his screens, then those for bug reports and developers.
 */
#include "client/Types.h"

#include "client/GameClient.h"
#include "client/ListNote.h"
#include "client/developer/DebugConsolePopup.h"
#include "client/developer/DebugControlHandler.h"
#include "client/developer/DebugLoginPopup.h"
#include "client/login/GameLogin.h"
#include "client/photo/UserPhotoLoader.h"
#include "client/player/ButtonLockerByLevel.h"
#include "client/player/MyUserData.h"
#include "client/report/BugReportPopup.h"
#include "client/report/BugReporter.h"
#include "engine/core/ComponentType.h"

void RegisterClient(Types& types)
{
    types.Add<GameClient>();
    types.Add<GameLogin>();
    types.Add<MyUserData>();
    types.Add<UserPhotoLoader>();
    types.Add<ButtonLockerByLevel>();
    types.Add<ListNote>();

    types.Add<BugReporter>();
    types.Add<BugReportPopup>();
    // Registered without a condition; DeveloperTools decides at run time whether the developer's
    // buttons appear.
    types.Add<DebugConsolePopup>();
    types.Add<DebugControlHandler>();
    types.Add<DebugLoginPopup>();
}
