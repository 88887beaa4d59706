#pragma once
#include "shop/ShopProductManager.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/BonusPopupData.h"

// The player lacks chips for something: offers him the smallest pack that is enough.
class BuyChipsGuidePopup : public PopupOf<BuyChipsGuidePopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const BuyChipsGuidePopupData& data) override;
    Routine BeginOpen() override;

    void OnBuyRecommend();
    void OnOpenCashshop();
    void OnOK();

private:
    Routine WaitForPacks();
    const ShopProductManager::CashProductData* Recommend() const;
    void Show(const ShopProductManager::CashProductData& pack);

    Money _lackMoney;
    ShopPopupData _packs;
    std::string _storeProductIdx; // of the pack; empty until it is shown
};
