#pragma once
#include "shop/IShopPage.h"

class Panel;
class ScrollArea;

// The packs of chips that are sold for money, in as many columns as fit.
class ShopPageCash : public IShopPage {
public:
    void Init(ShopPopup& shopPopup, ShopGroup group) override;

private:
    RoutineOf<bool> Load() override;
    void Empty() override;
    void AddSlots();

    Ref<ScrollArea> _scrollView;
    Ref<Panel> _scrollViewPanel;
    Ref<SceneObject> _startPos; // where the first one stands
};
