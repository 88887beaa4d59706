/*
 * A purchase takes two steps. Prepare stores a transaction id with the product's name in the
 * account; Check later finds that entry by the receipt's id, compares the products and lets Grant
 * give the chips. The entry's IsGranted keeps a repeated receipt from paying twice. Receipts from
 * Apple, Google and the test store take the same path through AddCheck.
 */
#include <algorithm>

#include "engine/codec/JsonValue.h"
#include "protocol/EventMessages.h"
#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/shop/ShopStock.h"

// Packs of chips, which the test store sells.

namespace {
using Stock = std::shared_ptr<const ShopStock>;

Response::PreparingPurchase Prepare(Player& player, const ShopStock::Product* pack, const Struct::Text& name)
{
    ShopAccount& account = player.Account.Shop;
    // The name is dereferenced only after a pack was found. A pack sold once is refused here too,
    // since the client may still show a list from before he bought it.
    if (!pack || (pack->IsSoldOnce && account.HasBought(*name)))
        return { .Result = int16_t(ResultCode::InvalidProduct), .StoreProductIndex = name };
    // Player 7 with two entries gets 7-3. This stays unique as long as entries are never removed
    // from Purchases.
    const std::string id = std::to_string(player.Account.Uid()) + "-" + std::to_string(account.Purchases.size() + 1);
    account.Purchases.Add({ .TransactionID = id, .Product = name });
    return { int16_t(ResultCode::Success), name, id };
}

// The first pack is doubled.
void Grant(Player& player, const ShopStock::Product& pack)
{
    // Asked before Check marks this purchase as granted. A pack of 10000 chips gives 20000 the
    // first time and 10000 later.
    const bool isFirst = !player.Account.Shop.HasBought();
    player.ChangeBankroll(int64_t(pack.Pack.Quantity) * (isFirst ? 2 : 1));
    if (isFirst)
        player.Send(Response::EventFirstPurchaseBonusInfo { int16_t(ResultCode::Success), true });
}

// However often a receipt comes, its chips are given once.
ResultCode Check(Player& player, const ShopStock& stock, const Request::CheckPurchaseReceipt& receipt)
{
    auto& purchases = player.Account.Shop.Purchases;
    if (!purchases)
        return ResultCode::NotExistData;
    const auto purchase = std::ranges::find_if(
        *purchases, [&](auto& one) { return one.TransactionID.value_or("") == receipt.TransactionID; });
    if (purchase == purchases->end())
        return ResultCode::NotExistData;
    const auto data = JsonValue::Parse(receipt.PurchaseData.value_or(""));
    const auto* const pack = stock.FindPack(purchase->Product.value_or(""));
    // The receipt must name the product that was prepared under this id, and the stock must still
    // have it. Otherwise the entry stays as it was, and a matching receipt can still follow.
    if (!data || (*data)["productId"].Text() != purchase->Product || !pack)
        return ResultCode::InvalidProduct;
    // A receipt that comes again skips this and still gets Success.
    if (!purchase->IsGranted) {
        Grant(player, *pack);
        purchase->IsGranted = true;
    }
    return ResultCode::Success;
}

template <class T> void AddCheck(StandIn& servers, const Stock& stock)
{
    servers.On<T>([stock](Player& player, const T& request) {
        const auto receipt = request.PurchaseReceipt.value_or(Request::CheckPurchaseReceipt {});
        const ResultCode result = Check(player, *stock, receipt);
        player.Save(); // the client forgets its receipt when it has the answer
        return Response::CheckPurchaseReceipt { int16_t(result), receipt.TransactionID };
    });
}
} // namespace

void AddPurchases(StandIn& servers, const Stock& stock)
{
    servers.On<Request::CashProductInfoList>([stock](Player& player, const Request::CashProductInfoList&) {
        Response::CashProductInfoList answer { .Result = int16_t(ResultCode::Success) };
        for (const auto& [pack, group, subGroup, isSoldOnce] : stock->Products) {
            const std::string name = pack.StoreProductIndex.value_or("");
            // Left out are packs without a store name, and packs sold once that he has bought.
            if (!name.empty() && !(isSoldOnce && player.Account.Shop.HasBought(name)))
                answer.ProductList.Add(pack);
        }
        return answer;
    });
    servers.On<Request::PreparingPurchase>([stock](Player& player, const Request::PreparingPurchase& request) {
        const std::string name = request.StoreProductIndex.value_or("");
        return Prepare(player, stock->FindPack(name), name);
    });
    AddCheck<Request::CheckPurchaseReceiptApple>(servers, stock);
    AddCheck<Request::CheckPurchaseReceiptGoogle>(servers, stock);
    AddCheck<Request::CheckPurchaseReceiptDevTest>(servers, stock);
    servers.On<Request::EventFirstPurchaseBonusInfo>([](Player& player, const Request::EventFirstPurchaseBonusInfo&) {
        return Response::EventFirstPurchaseBonusInfo { int16_t(ResultCode::Success), player.Account.Shop.HasBought() };
    });
}
