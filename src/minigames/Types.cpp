/*
 * Adds the component classes of the slot machine and of JacksOrBetter to the registry it is given.
 * An object file can name one of them only after this has run, so a new component needs a line
 * here.
 */
#include "minigames/Types.h"

#include "engine/core/ComponentType.h"
#include "minigames/JacksOrBetterCardUI.h"
#include "minigames/JacksOrBetterUI.h"
#include "minigames/Reel.h"
#include "minigames/SlotMachineSpaceItem.h"
#include "minigames/mainButtons.h"
#include "minigames/minBetUI.h"
#include "minigames/scoreBoardEffect.h"
#include "minigames/slotEffect.h"
#include "minigames/slotmachineGame.h"

void RegisterMinigames(Types& types)
{
    types.Add<SlotMachineSpaceItem>();
    types.Add<slotmachineGame>();
    types.Add<Reel>();
    types.Add<mainButtons>();
    types.Add<minBetUI>();
    types.Add<scoreBoardEffect>();
    types.Add<slotEffect>();

    types.Add<JacksOrBetterUI>();
    types.Add<JacksOrBetterCardUI>();
}
