/*
 * Items are sold for chips here, either to be served at a table or to be owned. AddShop reads the
 * stock and shares it, unchanging, with the lists, the purchases and both buying handlers.
 * BuyForTable and BuyProperty check product, receiver and price first, then hand over the item and
 * take the chips after that, so that a refusal costs nothing.
 */
#include <algorithm>
#include <set>

#include "standin/game/Features.h"
#include "standin/game/StandIn.h"
#include "standin/game/account/PlayerAccount.h"
#include "standin/game/shop/ShopStock.h"
#include "standin/game/social/Friends.h"
#include "standin/game/table/CardRoom.h"

namespace {
// Chips are sold for money alone.
void AddLists(StandIn& servers, const std::shared_ptr<const ShopStock>& stock)
{
    servers.On<Request::ShopItemSubGroupList>([stock](Player&, const Request::ShopItemSubGroupList& request) {
        // A set, because several products can share a subgroup: each is listed once, in ascending
        // order.
        std::set<int16_t> subGroups;
        for (const auto& product : stock->Products) {
            if (product.Group == request.Group)
                subGroups.insert(product.SubGroup);
        }
        Response::ShopItemSubGroupList answer { .Result = int16_t(ResultCode::Success), .Group = request.Group };
        for (const int16_t subGroup : subGroups)
            answer.SubGroupList.Add(subGroup);
        return answer;
    });
    servers.On<Request::ShopItemListInfo>([stock](Player&, const Request::ShopItemListInfo& request) {
        Response::ShopItemListInfo answer {
            .Result = int16_t(ResultCode::Success), .Group = request.Group, .SubGroup = request.SubGroup
        };
        for (const auto& [pack, group, subGroup, isSoldOnce] : stock->Products) {
            if (group == request.Group && subGroup == request.SubGroup)
                answer.ShopItems.Add({ pack.Index, pack.ViewOrder });
        }
        return answer;
    });
}

ResultCode BuyForTable(
    StandIn& servers, Player& player, const ShopStock::Product* product, const Request::BuyTableItem& request)
{
    const auto table = servers.Tables().Find(request.TableNumber);
    // Products of another group are refused, so property can't be served at a table.
    if (!product || product->Group != int16_t(ItemGroup::Table))
        return ResultCode::InvalidProduct;
    if (!table || !table->Has(player.Account.Uid()))
        return ResultCode::NotExistTable;
    // Each entry of the list is paid for: a price of 300 for four receivers makes 1200.
    const auto price = uint64_t(product->Pack.Price) * request.ReceiverList.size();
    // Zero comes from an empty list or a free product. Past this check the list has an entry, so
    // it can be dereferenced below.
    if (price == 0)
        return ResultCode::NotExistPlayer;
    if (price > player.Account.Profile.Bankroll)
        return ResultCode::ShortMoney;
    // Serve can still refuse, so the chips go only after it has agreed.
    if (!table->Serve(player.Account.Uid(), product->Pack.ItemIndex, *request.ReceiverList))
        return ResultCode::NotExistPlayer;
    player.ChangeBankroll(-int64_t(price));
    for (const uint64_t uid : *request.ReceiverList)
        CountPresent(servers, player, uid);
    return ResultCode::Success;
}

ResultCode BuyProperty(StandIn& servers, Player& player, const ShopStock::Product* product, uint64_t receiver)
{
    if (!product || product->Group != int16_t(ItemGroup::Property))
        return ResultCode::InvalidProduct;
    const auto price = int64_t(product->Pack.Price);
    if (uint64_t(price) > player.Account.Profile.Bankroll)
        return ResultCode::ShortMoney;
    if (!servers.FindAccount(receiver))
        return ResultCode::NotExistUser;
    const uint64_t buyer = player.Account.Uid();
    // A gift goes through SendPresent, a purchase for himself straight to his items, where a
    // failed GiveItem ends it before he pays.
    if (receiver != buyer)
        SendPresent(servers, buyer, receiver, product->Pack.ItemIndex);
    else if (!servers.GiveItem(buyer, product->Pack.ItemIndex))
        return ResultCode::AlreadyFulled;
    player.ChangeBankroll(-price);
    // Also reached when he buys for himself, with his own uid as the receiver.
    CountPresent(servers, player, receiver);
    return ResultCode::Success;
}
} // namespace

void AddShop(StandIn& servers)
{
    // Read once, so changed content shows only at the next start. The handlers share ownership and
    // keep the stock alive after this function returns.
    const auto stock = std::make_shared<const ShopStock>(ShopStock::Read(servers.Content()));
    AddLists(servers, stock);
    AddPurchases(servers, stock);
    servers.On<Request::BuyTableItem>([&, stock](Player& player, const Request::BuyTableItem& request) {
        const ResultCode result = BuyForTable(servers, player, stock->Find(request.ProdIndex), request);
        return Response::BuyTableItem { int16_t(result), request.ProdIndex, request.TableNumber, request.ReceiverList };
    });
    servers.On<Request::BuyPropertyItem>([&, stock](Player& player, const Request::BuyPropertyItem& request) {
        const ResultCode result = BuyProperty(servers, player, stock->Find(request.ProdIndex), request.RecvUniqueID);
        return Response::BuyPropertyItem { int16_t(result), request.ProdIndex, request.RecvUniqueID };
    });
}
