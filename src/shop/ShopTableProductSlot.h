#pragma once
#include "engine/core/Component.h"
#include "shop/ShopProductManager.h"

class ShopPopup;

// A thing that is sold for chips. Its object has any of these parts: icon, iconBack, name, desc, price, badge1 on the
// right, badge2 on the left.
class ShopTableProductSlot : public Component {
public:
    static void Describe(ComponentInfo& info);

    void SetProductData(int16_t group, int16_t subGroup, const GameProductData& product, ShopPopup& shop);
    void OnClickSlot();

private:
    void ShowText(const char* part, const std::string& text);

    int16_t _group = 0, _subGroup = 0;
    uint32_t _productIdx = 0;
    Ref<ShopPopup> _shop; // which knows who gets it
};
