/*
 * Fills one slot of the shop with a cash product and buys it on a tap. SetProductData draws the
 * picture, badges, amount and price and keeps the store's id of the product, which OnClickSlot
 * hands to ShopProductManager, so it has to run before a tap can buy anything. OnFrame drives the
 * light on products limited to one purchase.
 */
#include "shop/BuyChipSlot.h"

#include "data/GameScript.h"
#include "data/tables/ItemSaleBadgeScript.h"
#include "data/tables/ProductScript.h"
#include "data/texts/TextId.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Picture.h"
#include "engine/view/Sprite.h"
#include "engine/view/TouchMute.h"
#include "shop/ProductPicture.h"
#include "shop/ShopPopup.h"

static constexpr float kHighlightSpeed = 3;

void BuyChipSlot::Describe(ComponentInfo& info) { info.Handler("OnClickSlot", &BuyChipSlot::OnClickSlot); }

static std::string PrintChips(Money chips)
{
    return FillPlaceholders(Text(TextId::ChipsAmount), { chips.ToShortString() });
}
static std::string PrintPrice(float price) { return "$" + PrintNumber(price); }
static std::string StrikeThrough(const std::string& text) { return "[s]" + text + "[/s]"; }

void BuyChipSlot::SetProductData(const ShopProductManager::CashProductData& data)
{
    _storeProductIndex = data.storeProductIndex;
    _highlightPosFactor = 0;
    // What can be bought once stands out.
    if (GameScript::productData->GetSaleTerm(data.index) == "AccountLimit") {
        // Looked up for these products alone; while the reference is empty, OnFrame has no light
        // to move.
        _highlightTex = FindPart<Picture>("highlight");
        _highlightTex->Object().SetActive(true);
        Object().GetComponent<Sprite>()->SetSprite("chips_box_bgrookie");
        FindPart<Sprite>("plate")->SetSprite("pack_price_once");
    }
    ShowItemPicture(*FindPart<Sprite>("icon"), PictureOfProduct(data.index));
    const ItemSaleBadgeScript& badges = *GameScript::itemSaleBadgeData;
    ShowBadge(Object(), "badge2", badges.GetIdxToString(int32_t(data.badge1)), int32_t(data.badge1Value));
    ShowBadge(Object(), "badge1", badges.GetIdxToString(int32_t(data.badge2)), int32_t(data.badge2Value));
    // An old value of 0 or less becomes an empty string, which ShowValue takes to mean no sale.
    ShowValue("quantity", PrintChips(data.quantity), data.dummyQuantity > 0 ? PrintChips(data.dummyQuantity) : "");
    ShowValue("price", PrintPrice(data.price), data.dummyPrice > 0 ? PrintPrice(data.dummyPrice) : "");
}

void BuyChipSlot::ShowValue(const char* part, const std::string& value, const std::string& oldValue)
{
    const std::string name = part;
    // For "price" these are price_normal and price_event. Each holds a label "price", and the sale
    // part also holds "price_dummy" for the old value.
    SceneObject* const normal = FindPart(name + "_normal");
    SceneObject* const sale = FindPart(name + "_event");
    normal->SetActive(oldValue.empty());
    sale->SetActive(!oldValue.empty());
    (oldValue.empty() ? normal : sale)->FindPart<Label>(name)->SetText(value);
    // Written without a sale too, as "[s][/s]", but then its part is inactive and nothing of it
    // shows.
    sale->FindPart<Label>(name + "_dummy")->SetText(StrikeThrough(oldValue));
}

void BuyChipSlot::OnClickSlot()
{
    TouchMute::Briefly(Object()); // a double tap buys one
    ShopProductManager::Instance()->BuyCashProduct(_storeProductIndex, &ShopPopup::OnCashBuyCallback);
}

void BuyChipSlot::OnFrame()
{
    // Grows by 3 for each second of game time: a frame of 0.02 seconds adds 0.06, so the light
    // runs equally fast at any frame rate.
    _highlightPosFactor += kHighlightSpeed * Clock::GameDelta();
    if (_highlightTex)
        _highlightTex->SetParameter("_AccTime", _highlightPosFactor);
}
