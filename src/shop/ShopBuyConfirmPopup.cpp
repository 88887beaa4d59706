#include "shop/ShopBuyConfirmPopup.h"

#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/tables/ProductScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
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

// Whom a table's item is for, if it isn't for the player himself.
static std::string ReceiverName(uint64_t playerUid)
{
    const HoldemGameManager& tables = *HoldemGameManager::Instance();
    const TablePtr table = tables.GetTableData(tables.currentTableNumber);
    const PlayerPtr receiver = table ? table->GetPlayerData(playerUid) : nullptr;
    return receiver && !receiver->isMyPlayer() ? receiver->info().accountName : "";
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
    FindPart("present")->SetActive(isProperty && !MyUserData::IsMe(data.fromPlayerUid));
    const std::string receiver = ReceiverName(data.fromPlayerUid);
    FindPart<Label>("buyTableItem/face/text")
        ->SetText(receiver.empty() ? Text(TextId::BuyOne) : FillPlaceholders(Text(TextId::BuyForPlayer), { receiver }));
}

// Nobody knows whether a request without an answer was granted: what may be paid already is not offered again.
UntilAnswered ShopBuyConfirmPopup::UntilSold()
{
    UntilAnswered until { .OnFailed = { this, &ShopBuyConfirmPopup::Close }, .MayCost = true };
    for (const char* const button : kButtons)
        until.Buttons.push_back(FindPart<Button>(button));
    return until;
}

void ShopBuyConfirmPopup::OnBuy()
{
    TapRequests::Send(
        Request::BuyPropertyItem { .ProdIndex = _data.productIdx, .RecvUniqueID = _data.fromPlayerUid }, UntilSold());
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
    Request::BuyTableItem request { .ProdIndex = _data.productIdx,
        .TableNumber = HoldemGameManager::Instance()->currentTableNumber };
    request.ReceiverList = std::move(receivers);
    TapRequests::Send(std::move(request), UntilSold());
    UIManager::Instance()->PlayClickSFX();
}
