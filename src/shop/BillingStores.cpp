/*
 * Turns what the native billing side reports, an event name with named strings, into the callbacks
 * of IBillingStore. Google and Apple differ in their events, in what a purchase brings along and
 * in how the product list is written, so each has its own dispatch and parser. An event name that
 * matches no branch is dropped without a sound.
 */
#include "shop/BillingStores.h"

#include "engine/basics/Text.h"
#include "engine/codec/JsonValue.h"

// --- Google

std::vector<std::string> BillingGoogle::ParseProductList(const std::string& text)
{
    std::vector<std::string> ids;
    const auto products = JsonValue::Parse(text);
    // Text that doesn't parse and JSON that isn't a list both give an empty result, which the
    // caller can't tell from a list without products.
    if (!products || !products->AsList())
        return ids;
    for (const JsonValue& product : *products->AsList()) {
        if (const JsonValue& id = product["productId"]; !id.IsNull())
            ids.push_back(id.Text());
    }
    return ids;
}

void BillingGoogle::OnNativeBillingResponse(const std::string& type, const NativePluginData& data)
{
    // Only onActivityResult may come without its value, which is passed on as nullopt; the other
    // branches count on their keys being there.
    if (type == "inAppBillingBuySuccess")
        OnBuySuccess({ data.at("productId"), data.at("payLoad"), data.at("signature"), data.at("purchaseData") });
    else if (type == "inAppBillingCanceled")
        OnCanceled();
    else if (type == "inAppBillingFailure")
        OnFailure(data.at("errMsg"));
    else if (type == "inAppBillingProductList")
        OnProductList(ParseProductList(data.at("products")));
    else if (type == "onActivityResult")
        OnActivityResult(data.contains("data") ? std::optional(data.at("data")) : std::nullopt);
    else if (type == "inAppBillingItemAlreadyOwned")
        OnItemAlreadyOwned(data.at("productId"));
    else if (type == "inAppBillingConsumeSuccess")
        OnConsumeSuccess(data.at("productId"));
    else if (type == "inAppBillingItemNotOwned")
        OnItemNotOwned(data.at("productId"));
}

// --- Apple

std::vector<std::string> BillingApple::ParseProductList(const std::string& text)
{
    // Empty pieces are dropped, so "a||b|" gives "a" and "b".
    const auto ids = SplitDroppingEmpty(text, "|");
    return { ids.begin(), ids.end() };
}

void BillingApple::OnNativeBillingResponse(const std::string& type, const NativePluginData& data)
{
    // The failure with SKErrorPaymentCancelled has to be tested before the general one, or a
    // player's own cancel would be reported as an error.
    if (type == "inAppBillingBuySuccess")
        OnBuySuccess({ data.at("productId"), "", "", data.at("purchaseData") });
    else if (type == "inAppBillingCanceled")
        OnCanceled();
    else if (type == "inAppBillingFailure" && data.at("errMsg") == "SKErrorPaymentCancelled")
        OnCanceled();
    else if (type == "inAppBillingFailure")
        OnFailure(data.at("errMsg"));
    else if (type == "inAppBillingProductList")
        OnProductList(ParseProductList(data.at("products")));
    else if (type == "inAppBillingDeferred")
        OnDeferred({ data.at("productId"), data.at("errMsg") });
}
