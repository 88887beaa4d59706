#pragma once
#include "engine/core/Component.h"
#include "shop/ShopProductManager.h"

class Picture;

// A pack of chips in the shop. A tap buys it.
class BuyChipSlot : public Component {
public:
    static void Describe(ComponentInfo& info);

    void SetProductData(const ShopProductManager::CashProductData& data);
    void OnClickSlot();

private:
    void OnFrame() override;
    // The plain part or, with an old value to be struck through, that of a sale.
    void ShowValue(const char* part, const std::string& value, const std::string& oldValue);

    std::string _storeProductIndex;
    Ref<Picture> _highlightTex;
    float _highlightPosFactor = 0; // how far its light has run
};
