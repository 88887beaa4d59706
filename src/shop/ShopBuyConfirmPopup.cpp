#include "shop/ShopBuyConfirmPopup.h"

#include "client/GameClient.h"
#include "client/GameLogin.h"
#include "client/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/ProductScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "protocol/ShopMessages.h"
#include "shop/ItemPicture.h"
#include "table/model/HoldemGameManager.h"
#include "ui/UIManager.h"

void ShopBuyConfirmPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnBuy", &ShopBuyConfirmPopup::OnBuy);
    info.Handler("OnBuyTableItem", &ShopBuyConfirmPopup::OnBuyTableItem);
    info.Handler("OnBuyTableItemForAll", &ShopBuyConfirmPopup::OnBuyTableItemForAll);
}

static constexpr const char* kButtons[] = { "buy", "buyTableItem", "buyTableItemForAll" };

void ShopBuyConfirmPopup::OnOpen(const ShopBuyConfirmPopupData& data)
{
    _data = data;
    const ProductScript& products = *GameScript::productData;
    ShowPictureBack(*FindPart<Sprite>("frame"), data.subGroup);
    ShowProductPicture(*FindPart<Sprite>("frame/item"), data.productIdx, data.subGroup);
    const bool isKnown = products.Exists(data.productIdx);
    const uint32_t name = products.GetNameIdx(data.productIdx);
    FindPart<Label>("name")->SetText(
        isKnown ? LanguageManager::Instance()->itemTable()->GetName(name) : Text(TextId::NewItem));
    FindPart<Label>("price")->SetText("$" + Money(uint64_t(products.GetPrice(data.productIdx))).ToShortString());
    FindPart("price")->SetActive(isKnown);

    const bool isProperty = data.group == int16_t(ItemGroup::Property);
    for (const char* const button : kButtons)
        FindPart(button)->SetActive((button == kButtons[0]) == isProperty);
    FindPart("present")->SetActive(isProperty && data.fromPlayerUid != MyUserData::Instance()->playerUid());
    SetButtonsEnabled(true);
    whileOpen.Add(GameClient::Instance()->gameLogin()->onLogin, this, &ShopBuyConfirmPopup::OnLogin);
}

void ShopBuyConfirmPopup::SetButtonsEnabled(bool areEnabled)
{
    for (const char* const button : kButtons)
        FindPart<Button>(button)->SetEnabled(areEnabled);
}

void ShopBuyConfirmPopup::OnBuy()
{
    SetButtonsEnabled(false);
    GameClient::Instance()->SendPacket(
        Request::BuyPropertyItem { .ProdIndex = _data.productIdx, .RecvUniqueID = _data.fromPlayerUid });
    UIManager::Instance()->PlayClickSFX();
}

void ShopBuyConfirmPopup::OnBuyTableItem() { BuyTableItem({ _data.fromPlayerUid }); }

void ShopBuyConfirmPopup::OnBuyTableItemForAll()
{
    const TablePtr table =
        HoldemGameManager::Instance()->GetTableData(HoldemGameManager::Instance()->currentTableNumber);
    if (!table)
        return;
    std::vector<uint64_t> receivers;
    for (const PlayerPtr& player : table->players())
        receivers.push_back(player->info().playerUid);
    BuyTableItem(std::move(receivers));
}

void ShopBuyConfirmPopup::BuyTableItem(std::vector<uint64_t> receivers)
{
    SetButtonsEnabled(false);
    Request::BuyTableItem request { .ProdIndex = _data.productIdx,
        .TableNumber = HoldemGameManager::Instance()->currentTableNumber };
    request.ReceiverList = std::move(receivers);
    GameClient::Instance()->SendPacket(std::move(request));
    UIManager::Instance()->PlayClickSFX();
}
