/*
 * Fills the cash page with one slot for each chip pack and lays them out in rows. Load waits for
 * the list, and AddSlots then reads the packs from ShopProductManager, so the slots can't be built
 * before the wait has succeeded.
 */
#include "shop/ShopPageCash.h"

#include "base/resource/ResourceLoader.h"
#include "base/text/Util.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"
#include "shop/BuyChipSlot.h"
#include "shop/FirstPurchase.h"
#include "ui/popup/data/BonusPopupData.h"

void ShopPageCash::Init(ShopPopup& shopPopup, ShopGroup group)
{
    IShopPage::Init(shopPopup, group);
    _scrollView = FindPart<ScrollArea>("view");
    _scrollViewPanel = FindPart<Panel>("view");
    _startPos = FindPart("view/startPos");
}

RoutineOf<bool> ShopPageCash::Load()
{
    ShopProductManager* const shop = ShopProductManager::Instance();
    if (!co_await WaitForList([=](ListCallback onResult) { shop->RequestCashProductList(onResult); }))
        co_return false;
    // Slots of an earlier load would otherwise stay beneath the new ones. It happens after the
    // wait, so a failed request leaves the old slots standing.
    Empty();
    AddSlots();
    _scrollView->StopSpring();
    _scrollView->GoToStart();
    if (HasFirstPurchaseBonus())
        OpenAbove(FirstPurchaseGuidePopupData {});
    co_return true;
}

void ShopPageCash::Empty() { Util::DestroyAllChildren(*_startPos); }

void ShopPageCash::AddSlots()
{
    const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/ui/popup/shop", "shop_cash_slot");
    const float gapX = GameScript::globalData->GetFloat("SHOP_CASH_SLOT_GAP_X");
    const float gapY = GameScript::globalData->GetFloat("SHOP_CASH_SLOT_GAP_Y");
    const float width = _scrollViewPanel->BaseClipRegion().Z;
    // The start position is measured from the middle of the view, this is the same from its left
    // edge. With a width of 600, a start at -250 and a gap of 200 it is 50: after the third slot x
    // is 600, and 650 exceeds the width, so the fourth begins a new row.
    const float startX = width / 2 + _startPos->LocalPosition().X;
    float x = 0, y = 0;
    for (const auto& pack : ShopProductManager::Instance()->GetCashProductDatas()) {
        SceneObject& slot = file->Instantiate(_startPos.Get());
        slot.SetLocalPosition({ x, -y });
        slot.GetComponent<BuyChipSlot>()->SetProductData(pack);
        x += gapX;
        if (x + startX > width) {
            x = 0;
            y += gapY;
        }
    }
}
