/*
 * Fills one slot of the shop with a product's picture, texts, price and badges, and opens the
 * confirmation popup on a click. SetProductData must run first, as the click uses the product and
 * the shop that it stores. A product that the app's game data doesn't know keeps its slot, but a
 * click on it asks for an update.
 */
#include "shop/ShopTableProductSlot.h"

#include "client/device/AppUpdate.h"
#include "data/GameScript.h"
#include "data/tables/ProductScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "shop/ProductPicture.h"
#include "shop/ShopPopup.h"
#include "ui/UIManager.h"
#include "ui/popup/data/ShopPopupData.h"

void ShopTableProductSlot::Describe(ComponentInfo& info)
{
    info.Handler("OnClickSlot", &ShopTableProductSlot::OnClickSlot);
}

void ShopTableProductSlot::ShowText(const char* part, const std::string& text)
{
    if (Label* const label = Object().Find<Label>(part)) {
        // An empty text hides the whole label, and a slot without that part is left as it is.
        label->Object().SetActive(!text.empty());
        label->SetText(text);
    }
}

void ShopTableProductSlot::SetProductData(
    int16_t group, int16_t subGroup, const GameProductData& product, ShopPopup& shop)
{
    _group = group;
    _subGroup = subGroup;
    _productIdx = product.index;
    _shop = &shop;

    const ProductScript& products = *GameScript::productData;
    if (Sprite* const icon = Object().Find<Sprite>("icon"))
        ShowProductPicture(*icon, _productIdx, subGroup);
    if (Sprite* const back = Object().Find<Sprite>("iconBack"))
        ShowPictureBack(*back, subGroup);
    const ItemStringScript& texts = *LanguageManager::Instance()->itemTable();
    // An unknown product is named as a new item; its description and price are empty, which hides
    // them.
    const bool isKnown = products.Exists(_productIdx);
    ShowText("name", isKnown ? texts.GetName(products.GetNameIdx(_productIdx)) : Text(TextId::NewItem));
    ShowText("desc", isKnown ? texts.GetDesc(products.GetDescIdx(_productIdx)) : "");
    ShowText("price", isKnown ? "$" + Money(uint64_t(products.GetPrice(_productIdx))).ToShortString() : "");
    // The numbers cross over: the first badge in the data goes to the part badge2 on the left, the
    // second to badge1 on the right.
    ShowBadge(Object(), "badge2", products.GetBadge1(_productIdx), products.GetBadge1Value(_productIdx));
    ShowBadge(Object(), "badge1", products.GetBadge2(_productIdx), products.GetBadge2Value(_productIdx));
}

void ShopTableProductSlot::OnClickSlot()
{
    // The receiver is read from the shop at the click, not when the slot was filled.
    if (GameScript::productData->Exists(_productIdx))
        UIManager::Instance()->OpenPopupCurrentTable(
            ShopBuyConfirmPopupData { _group, _subGroup, _productIdx, _shop->fromPlayerUid(), _shop->receiverName() });
    else
        AskForUpdate();
}
