#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/ShopPopupData.h"

struct UntilAnswered;

// Buys a thing for chips, for one player or for everybody at the table.
class ShopBuyConfirmPopup : public PopupOf<ShopBuyConfirmPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnOpen(const ShopBuyConfirmPopupData& data) override;

    uint32_t productIdx() const { return _data.productIdx; }

    void OnBuy();
    void OnBuyTableItem();
    void OnBuyTableItemForAll();

private:
    UntilAnswered UntilSold();
    void BuyTableItem(std::vector<uint64_t> receivers);

    ShopBuyConfirmPopupData _data;
};
