#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/ShopPopupData.h"

struct UntilAnswered;

// Buys a thing for chips, for one player or for everybody at the table.
class ShopBuyConfirmPopup : public PopupOf<ShopBuyConfirmPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnOpen(const ShopBuyConfirmPopupData& data) override;

    void OnBuy();
    void OnBuyTableItem();
    void OnBuyTableItemForAll();

private:
    UntilAnswered UntilSold(size_t receivers);
    void End();
    void BuyTableItem(std::vector<uint64_t> receivers);

    ShopBuyConfirmPopupData _data;
    uint32_t _tableNumber = 0; // where it has opened
};
