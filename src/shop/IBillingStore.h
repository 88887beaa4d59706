#pragma once
#include <string>
#include <vector>

#include "base/plugin/INativePluginEventHandler.h"
#include "engine/core/Component.h"

// Turns what the device's store says, through the host, into events: one class for each kind of store. It asks nothing
// itself.
class IBillingStore : public Component, public INativePluginEventHandler {
public:
    // The receipt of a purchase. All but the product are secrets between the store and the game server.
    struct BuySuccessData {
        std::string productID;
        std::string payLoad; // the transaction id that went to the store; some stores don't hand it back
        std::string signature, purchaseData;
    };
    struct DeferredData {
        std::string productId, errMsg;
    };

    Event<BuySuccessData> OnBuySuccess;
    Event<> OnCanceled;
    Event<std::string> OnFailure; // with an error text
    Event<std::vector<std::string>> OnProductList; // ids
    Event<std::optional<std::string>> OnActivityResult;
    Event<std::string> OnItemAlreadyOwned, OnConsumeSuccess, OnItemNotOwned; // with the product's id
    Event<DeferredData> OnDeferred; // somebody else has to agree first

    void OnNativePluginEvent(const std::string& eventType, const NativePluginData& data) final;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

    // An event without a member that it needs throws, and is dropped.
    virtual void OnNativeBillingResponse(const std::string& type, const NativePluginData& data) = 0;
};
