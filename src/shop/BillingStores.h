#pragma once
#include "shop/IBillingStore.h"

class BillingGoogle : public IBillingStore {
public:
    // From a JSON list of objects; those without an id are skipped.
    static std::vector<std::string> ParseProductList(const std::string& text);

private:
    void OnNativeBillingResponse(const std::string& type, const NativePluginData& data) override;
};

class BillingApple : public IBillingStore {
public:
    // Ids between bars.
    static std::vector<std::string> ParseProductList(const std::string& text);

private:
    void OnNativeBillingResponse(const std::string& type, const NativePluginData& data) override;
};

// No store at all: whatever the host says is not meant.
class BillingFake : public IBillingStore {
    void OnNativeBillingResponse(const std::string&, const NativePluginData&) override { }
};
