#pragma once
#include "engine/core/Component.h"
#include "shop/ShopProductManager.h"

// A thing that is sold for chips. Its object has any of these parts: icon, iconBack, name, desc, price, badge1 on the
// right, badge2 on the left.
class ShopTableProductSlot : public Component {
public:
    static void Describe(ComponentInfo& info);

    void SetProductData(int16_t group, int16_t subGroup, const GameProductData& product, uint64_t fromPlayerUid);
    void OnClickSlot();

private:
    void ShowText(const char* part, const std::string& text);

    int16_t _group = 0, _subGroup = 0;
    uint32_t _productIdx = 0;
    uint64_t _fromPlayerUid = 0; // who gets it
};
