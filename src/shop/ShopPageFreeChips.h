#pragma once
#include "shop/IShopPage.h"

// Ways to chips that cost nothing.
class ShopPageFreeChips : public IShopPage {
public:
    void Init(ShopPopup& shopPopup, ShopGroup group) override;

private:
    RoutineOf<bool> Load() override { co_return true; }
};
