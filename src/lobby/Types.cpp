#include "lobby/Types.h"

#include "engine/core/ComponentType.h"
#include "lobby/MainMenuEventHandler.h"
#include "lobby/SettingPopup.h"

void RegisterLobby(Types& types)
{
    types.Add<MainMenuEventHandler>();
    types.Add<SettingPopup>();
}
