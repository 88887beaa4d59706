/*
 * Asks the player whether to buy one product for chips and sends the purchase. OnOpen keeps the
 * data and the number of the current table, then fills in picture, name and price and shows the
 * buttons that suit the product's group. A tap leads to TapRequests::Send, together with what
 * UntilSold has prepared for the answer: End on success, and on failure End with an explanation
 * unless the time ran out. OnOpen has to come before any tap, because the request is built from
 * _data and _tableNumber.
 */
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
#include "shop/ProductPicture.h"
#include "table/model/HoldemGameManager.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/BonusPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"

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
    // Remembered at opening, so that the purchase goes to this table even if another one is the
    // current one at the time of the tap.
    _tableNumber = HoldemGameManager::Instance()->currentTableNumber;
    const ProductScript& products = *GameScript::productData;
    ShowPictureBack(*FindPart<Sprite>("frame"), data.subGroup);
    ShowProductPicture(*FindPart<Sprite>("frame/item"), data.productIdx, data.subGroup);
    // The server may sell a product that the local table doesn't know. It gets a general name, and
    // its price is hidden further down, as there is none to show.
    const bool isKnown = products.Exists(data.productIdx);
    const uint32_t name = products.GetNameIdx(data.productIdx);
    FindPart<Label>("name")->SetText(
        isKnown ? LanguageManager::Instance()->itemTable()->GetName(name) : Text(TextId::NewItem));
    FindPart<Label>("price")->SetText("$" + Money(uint64_t(products.GetPrice(data.productIdx))).ToShortString());
    FindPart("price")->SetActive(isKnown);

    const bool isProperty = data.group == int16_t(ItemGroup::Property);
    // Property shows "buy" and hides the other two, any other group does the reverse. Comparing
    // the pointers is enough, since both come from the same array.
    for (const char* const button : kButtons)
        FindPart(button)->SetActive((button == kButtons[0]) == isProperty);
    FindPart("present")->SetActive(isProperty && !MyUserData::IsMe(data.fromPlayerUid));
    // Without a receiver's name the labels speak of the player himself, otherwise they name the
    // receiver. "buyTableItemForAll" is left out because its text doesn't depend on one receiver.
    for (const auto& [button, forHimself] : { std::pair("buy", TextId::Buy), { "buyTableItem", TextId::BuyOne } }) {
        const std::string& name = data.receiverName;
        FindPart<Label>(std::string(button) + "/face/text")
            ->SetText(name.empty() ? Text(forHimself) : FillPlaceholders(Text(TextId::BuyForPlayer), { name }));
    }
}

// --- buying

static PopupRecord ExplainRefusal(ResultCode result, const ShopBuyConfirmPopupData& asked, size_t receivers)
{
    // Everybody's share counts: at a price of 500 for 6 receivers it is 3000, and with a bankroll
    // of 1200 the guide offers to fill a gap of 1800.
    const Money price = Money(uint64_t(GameScript::productData->GetPrice(asked.productIdx))) * receivers;
    const Money bankroll = MyUserData::Instance()->bankroll();
    // The bankroll is compared again because the gap must be positive. If the chips suffice by
    // now, the general message is shown instead.
    if (result == ResultCode::ShortMoney && bankroll < price)
        return BuyChipsGuidePopupData { price - bankroll,
            { ShopGroup::Cash, asked.fromPlayerUid, {}, asked.receiverName } };
    // With several receivers the result doesn't tell who is gone, so that text is kept for a
    // single one.
    const bool hasLeft = result == ResultCode::NotExistPlayer && receivers == 1;
    return MsgOkPopupData { Text(hasLeft ? TextId::PlayerHasLeft : TextId::SomethingWentWrong) };
}

// A late answer doesn't close the next question. Nobody knows whether a request without an answer was granted: what may
// be paid already is not offered again.
UntilAnswered ShopBuyConfirmPopup::UntilSold(size_t receivers)
{
    const Callback end = whileOpen.Bind(Callback(this, &ShopBuyConfirmPopup::End));
    // He reads why also when he has closed the question, and at the table where he has asked, if it is still there.
    const auto fail = [end, asked = _data, receivers, where = popupTarget](ResultCode result) {
        end();
        if (result == ResultCode::ExpiredTime)
            return;
        // The asked data was copied at the tap, because _data may describe another product by the
        // time the answer comes.
        PopupManager::Instance()->OpenPopupTarget(where ? where : UIManager::Instance()->GetCurrentTablePopupTarget(),
            ExplainRefusal(result, asked, receivers));
    };
    UntilAnswered until { .OnAccepted = end, .OnFailed = fail, .MayCost = true };
    // Hidden buttons are handed over too, so one request covers whichever way of buying was
    // tapped.
    for (const char* const button : kButtons)
        until.Buttons.push_back(FindPart<Button>(button));
    return until;
}

// What stands on the table is seen there.
void ShopBuyConfirmPopup::End()
{
    Close();
    if (_data.group == int16_t(ItemGroup::Table))
        PopupManager::Instance()->CloseAllPopupsTarget(popupTarget, PopupType::Shop, false, false);
}

void ShopBuyConfirmPopup::OnBuy()
{
    TapRequests::Send(
        Request::BuyPropertyItem { .ProdIndex = _data.productIdx, .RecvUniqueID = _data.fromPlayerUid }, UntilSold(1));
    UIManager::Instance()->PlayClickSFX();
}

void ShopBuyConfirmPopup::OnBuyTableItem() { BuyTableItem({ _data.fromPlayerUid }); }

void ShopBuyConfirmPopup::OnBuyTableItemForAll()
{
    // The table is looked up at the tap and may be gone by then. In that case nothing is sent.
    const TablePtr table = HoldemGameManager::Instance()->GetTableData(_tableNumber);
    if (!table)
        return;
    std::vector<uint64_t> receivers;
    for (const PlayerPtr& player : table->players())
        receivers.push_back(player->info().playerUid);
    BuyTableItem(std::move(receivers));
}

void ShopBuyConfirmPopup::BuyTableItem(std::vector<uint64_t> receivers)
{
    // The number of receivers is needed for the price in a refusal and has to be read before the
    // list is moved into the request.
    UntilAnswered until = UntilSold(receivers.size());
    Request::BuyTableItem request { .ProdIndex = _data.productIdx, .TableNumber = _tableNumber };
    request.ReceiverList = std::move(receivers);
    TapRequests::Send(std::move(request), std::move(until));
    UIManager::Instance()->PlayClickSFX();
}
