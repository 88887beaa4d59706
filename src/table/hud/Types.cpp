#include "table/hud/Types.h"

#include "engine/core/ComponentType.h"
#include "table/hud/BuyinPopup.h"
#include "table/hud/DealerGuidePopup.h"

void RegisterHud(Types& types)
{
    types.Add<BuyinPopup>();
    types.Add<DealerGuidePopup>();
}
