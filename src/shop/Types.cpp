/*
 * Adds the shop's component classes to the registry that the caller passes in, one call for each
 * class. Each call names its class as a template argument, so a new component needs both its
 * header here and a line below.
 */
#include "shop/Types.h"

#include "engine/core/ComponentType.h"
#include "shop/BuyChipSlot.h"
#include "shop/BuyChipsGuidePopup.h"
#include "shop/FirstPurchaseGuidePopup.h"
#include "shop/FreeChipsConfirmPopup.h"
#include "shop/InputPromotionCodePopup.h"
#include "shop/RewardPromotionCodePopup.h"
#include "shop/ShopBuyConfirmPopup.h"
#include "shop/ShopPageCash.h"
#include "shop/ShopPageFreeChips.h"
#include "shop/ShopPageTable.h"
#include "shop/ShopPopup.h"
#include "shop/ShopSubGroupButton.h"
#include "shop/ShopTableProductSlot.h"
#include "shop/TapjoyPlacementLoader.h"

void RegisterShop(Types& types)
{
    types.Add<ShopPopup>();
    types.Add<ShopPageTable>();
    // This class has no header of its own name above; its declaration comes in through one of the
    // others.
    types.Add<ShopPageProperty>();
    types.Add<ShopSubGroupButton>();
    types.Add<ShopTableProductSlot>();
    types.Add<ShopPageCash>();
    types.Add<BuyChipSlot>();
    types.Add<ShopPageFreeChips>();
    types.Add<TapjoyPlacementLoader>();

    types.Add<ShopBuyConfirmPopup>();
    types.Add<BuyChipsGuidePopup>();
    types.Add<FirstPurchaseGuidePopup>();
    types.Add<FreeChipsConfirmPopup>();
    types.Add<InputPromotionCodePopup>();
    types.Add<RewardPromotionCodePopup>();
}
