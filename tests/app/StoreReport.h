/*
 * Plays the store's part towards the running client: a payment becomes a small JSON receipt, which
 * travels with the transaction's ID in one billing event raised on the desktop host.
 */
#pragma once
#include "engine/codec/JsonValue.h"
#include "engine/host/DesktopHost.h"

// What the store tells the running client.
inline void RaiseStoreEvent(const DesktopHost::Members& data)
{
    // Casting to a reference throws std::bad_cast if the current host is of another kind.
    dynamic_cast<DesktopHost&>(*NativeHost::Current()).RaiseEvent("billing_in_app_billing_response", data);
}

inline void ReportPayment(const std::string& transactionID, const std::string& product)
{
    JsonValue receipt(JsonValue::Object {});
    receipt.Set("productId", product);
    RaiseStoreEvent({ { "type", "inAppBillingBuySuccess" }, { "productId", product }, { "payLoad", transactionID },
        { "signature", "s" }, { "purchaseData", receipt.Write() } });
}
