/*
 * Puts the free-chips template into the page and connects its buttons to the methods of ShopPopup
 * that do the work. Everything is built in Init, so there is nothing to wait for when the page is
 * loaded.
 */
#include "shop/ShopPageFreeChips.h"

#include "base/resource/ResourceLoader.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Button.h"
#include "shop/ShopPopup.h"

void ShopPageFreeChips::Init(ShopPopup& shopPopup, ShopGroup group)
{
    IShopPage::Init(shopPopup, group);
    const auto file = ResourceLoader::Instance()->Load<ObjectTemplate>("base/object/ui/popup/shop", "freechips");
    const SceneObject& content = shopPopup.AddChild(*FindPart("view/startPos"), file);
    // Both buttons are optional, a template without one of them still works.
    if (Button* const achievement = content.Find<Button>("achievement"))
        achievement->AddClick({ &shopPopup, &ShopPopup::OnOpenAchievement });
    if (Button* const video = content.Find<Button>("playVideo"))
        video->AddClick({ &shopPopup, [shop = &shopPopup](SceneObject& button) { shop->OnPlayVideo(&button); } });
}
