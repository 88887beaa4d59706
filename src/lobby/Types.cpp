/*
 * Adds the lobby's component classes to the type table by which object files name them. A
 * component that such a file should name needs its own line here, with its header included for the
 * complete class.
 */
#include "lobby/Types.h"

#include "engine/core/ComponentType.h"
#include "lobby/HoldemTablePopup.h"
#include "lobby/JoinTournamentPopup.h"
#include "lobby/LobbyPlayerFrame.h"
#include "lobby/LobbyPlayerFrameContainer.h"
#include "lobby/LobbyPlayerFramePlay.h"
#include "lobby/LobbyTable.h"
#include "lobby/MainMenuEventHandler.h"
#include "lobby/SettingPopup.h"

void RegisterLobby(Types& types)
{
    types.Add<MainMenuEventHandler>();
    types.Add<SettingPopup>();

    types.Add<HoldemTablePopup>();
    types.Add<JoinTournamentPopup>();
    types.Add<LobbyTable>();
    types.Add<LobbyPlayerFrameContainer>();
    types.Add<LobbyPlayerFrame>();
    types.Add<LobbyPlayerFramePlay>();
}
