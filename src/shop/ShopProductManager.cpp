/*
 * Fetches the lists of subgroups, products and chip packs, keeps them for the pages, and sets up
 * the billing store. Ask sends a request and starts WaitForList, the server's answer enters
 * through one of the On... methods and Take, and WaitForList then wakes and calls everybody who
 * waits. The State of a list connects the two sides: an answer is accepted only while it is
 * RequestProductList. SendListsAgain repeats what is still open after a new connection, without
 * losing those who wait.
 */
#include "shop/ShopProductManager.h"

#include <algorithm>

#include "base/time/TimerOld.h"
#include "client/GameClient.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/basics/EnumNames.h"
#include "protocol/ShopMessages.h"
#include "shop/BillingStores.h"

void ShopProductManager::Init(CashStoreType storeType)
{
    _storeType = storeType;
    switch (storeType) {
    case CashStoreType::None:
        _billingStore = &Object().AddComponent<BillingFake>();
        break;
    case CashStoreType::Google:
        _billingStore = &Object().AddComponent<BillingGoogle>();
        break;
    case CashStoreType::Apple:
        _billingStore = &Object().AddComponent<BillingApple>();
        break;
    }
    // Comes last, when _billingStore has been set for the chosen type.
    InitPurchases();
}

// --- lists

template <class T> void ShopProductManager::Ask(ListRequest& list, std::string name, T request, ListCallback onResult)
{
    list.Waiting.push_back(std::move(onResult));
    // Whoever asks while others wait joins them, and one request serves all. Waiting decides this
    // and not State, so somebody who comes between the answer and the callbacks is still served by
    // that answer.
    if (list.Waiting.size() > 1) {
        LogWriter::WriteInfoAll("[Shop] Already request to {}", name);
        return;
    }
    // Kept in the list so that SendListsAgain can repeat the same request. It holds a reference to
    // the list, which must therefore stay at its place in memory.
    list.Send = [this, &list, name = std::move(name), request = std::move(request)] {
        list.State = ProductListState::RequestProductList;
        LogWriter::WriteInfoAll("[Shop] Request {}", name);
        GameClient::Instance()->SendPacket(request);
        // Started after State is set, because WaitForList would otherwise see a finished request
        // and end at once.
        list.Wait = StartRoutine(WaitForList(&list, name));
    };
    list.Send();
}

// Nobody answers what the last connection has asked for.
void ShopProductManager::SendListsAgain()
{
    const auto sendAgain = [this](const ListRequest& list) {
        if (list.State != ProductListState::RequestProductList)
            return;
        // The old wait would run into its timeout and fail the repeated request too early. Send
        // starts a new one with the full time, while Waiting stays as it is.
        StopRoutine(list.Wait);
        list.Send();
    };
    for (const auto& [group, list] : _subGroups)
        sendAgain(list);
    for (const auto& [groups, list] : _gameProducts)
        sendAgain(list);
    sendAgain(_cashProducts);
}

Routine ShopProductManager::WaitForList(ListRequest* list, std::string name)
{
    co_await TimerOld::WaitForFinish([list] { return list->State != ProductListState::RequestProductList; },
        TimeFuncType::RealTime, GameScript::globalData->GetFloat("SHOP_ITEM_LIST_PK_TIMEOUT"));
    // Three ways lead here: Take has stored the items, Take has noted a refusal, or the time ran
    // out with State unchanged. The first alone counts as success.
    const bool hasCome = list->State == ProductListState::RequestProductListFinish;
    LogWriter::WriteInfoAll((hasCome ? "[Shop] Completed " : "[Shop] Failed request ") + name);
    list->State = hasCome ? ProductListState::Succeeded : ProductListState::Failed;
    // Waiting is emptied before the calls, so a callback that asks again is the first in line and
    // sends a new request, and the loop doesn't run over a list that grows.
    for (const ListCallback& onResult : std::exchange(list->Waiting, {}))
        onResult(list->State);
}

// False when nobody waits for it.
template <class T> bool ShopProductManager::Take(ProductList<T>& list, std::optional<std::vector<T>> items)
{
    // An answer after the timeout is turned away here and leaves State and Items untouched.
    if (list.State != ProductListState::RequestProductList)
        return false;
    list.State = items ? ProductListState::RequestProductListFinish : ProductListState::Failed;
    // A refusal empties the list, older items don't survive it.
    list.Items = std::move(items).value_or(std::vector<T>());
    return true;
}

// A refusal need not say of what: then it is that of the list that is waited for.
template <class Lists, class Key> auto& ShopProductManager::FindRefused(Lists& lists, Key key)
{
    const auto isAsked = [](const auto& entry) { return entry.second.State == ProductListState::RequestProductList; };
    const auto asked = std::ranges::find_if(lists, isAsked);
    // The named key wins if it is waited for, or if nothing is. Otherwise the first list that is
    // waited for gets the refusal: one for group 0 goes to group 2 when only 2 has been asked for.
    return asked == lists.end() || lists[key].State == ProductListState::RequestProductList ? lists[key]
                                                                                            : asked->second;
}

static std::string NameOfSubGroups(int16_t group) { return "sub group list. group=" + std::to_string(group); }
static std::string NameOfProducts(int16_t group, int16_t subGroup)
{
    return "game product list. group=" + std::to_string(group) + " subGroup=" + std::to_string(subGroup);
}
static const std::string kNameOfPacks = "cash product list";

void ShopProductManager::RequestAvailableSubGroupList(int16_t group, ListCallback onResult)
{
    Ask(_subGroups[group], NameOfSubGroups(group), Request::ShopItemSubGroupList { .Group = group },
        std::move(onResult));
}

void ShopProductManager::OnAvailableSubGroupList(int16_t group, std::optional<std::vector<int16_t>> subGroups)
{
    if (subGroups)
        std::ranges::sort(*subGroups);
    // A list with content goes strictly to its own group. Only a refusal is looked up by what is
    // waited for.
    auto& list = subGroups ? _subGroups[group] : FindRefused(_subGroups, group);
    if (!Take(list, std::move(subGroups)))
        LogWriter::WriteErrorAll(
            "[Shop] Invalid ProductListState in OnAvailableSubGroupList: {}, group={}", EnumName(list.State), group);
}

uint32_t ShopProductManager::MakeGroupsKey(int16_t group, int16_t subGroup)
{
    // Group in the upper 16 bits, subgroup in the lower: 1 and 2 give 65538. The casts to uint16_t
    // keep a negative subgroup in its half: 1 and -1 give 131071, where a sign carried upwards
    // would wipe out the group.
    return uint32_t(uint16_t(group)) << 16 | uint16_t(subGroup);
}

void ShopProductManager::RequestGameProductList(int16_t group, int16_t subGroup, ListCallback onResult)
{
    Ask(_gameProducts[MakeGroupsKey(group, subGroup)], NameOfProducts(group, subGroup),
        Request::ShopItemListInfo { .Group = group, .SubGroup = subGroup }, std::move(onResult));
}

void ShopProductManager::OnGameProductData(
    int16_t group, int16_t subGroup, std::optional<std::vector<GameProductData>> products)
{
    if (products)
        std::ranges::stable_sort(*products, {}, &GameProductData::viewOrder);
    const uint32_t key = MakeGroupsKey(group, subGroup);
    auto& list = products ? _gameProducts[key] : FindRefused(_gameProducts, key);
    if (Take(list, std::move(products)))
        return;
    // Take has refused the answer. None means that this list was never requested, any other state
    // that the answer came too late or twice.
    if (list.State == ProductListState::None)
        LogWriter::WriteErrorAll(
            "[Shop] Invalid groups. Request game product first. group={} subGroup={}", group, subGroup);
    else
        LogWriter::WriteErrorAll("[Shop] Invalid ProductListState in OnGameProductData: {}, group={}, subGroup={}",
            EnumName(list.State), group, subGroup);
}

const std::vector<GameProductData>& ShopProductManager::GetGameProductDatas(int16_t group, int16_t subGroup)
{
    // A list that was never requested is created here and is empty. The reference shows other
    // items after the next answer, so whoever needs them longer has to copy them.
    return _gameProducts[MakeGroupsKey(group, subGroup)].Items;
}

ShopProductManager::ProductListState ShopProductManager::GetProductListState(int16_t group, int16_t subGroup)
{
    return _gameProducts[MakeGroupsKey(group, subGroup)].State;
}

void ShopProductManager::RequestCashProductList(ListCallback onResult)
{
    Ask(_cashProducts, kNameOfPacks, Request::CashProductInfoList {}, std::move(onResult));
}

void ShopProductManager::OnCashProductData(std::optional<std::vector<CashProductData>> products)
{
    if (products)
        std::ranges::stable_sort(*products, {}, &CashProductData::viewOrder);
    // There is a single list of packs, so a refusal needs no search for its owner.
    if (!Take(_cashProducts, std::move(products)))
        LogWriter::WriteErrorAll(
            "[Shop] Invalid ProductListState in OnCashProductData: {}", EnumName(_cashProducts.State));
}

static auto* FindPack(const auto& packs, const auto& index, auto member)
{
    const auto pack = std::ranges::find(packs, index, member);
    // Null when no pack matches. The pointer leads into the list itself and must not be kept
    // beyond the next answer, which replaces the items.
    return pack == packs.end() ? nullptr : &*pack;
}

const ShopProductManager::CashProductData* ShopProductManager::GetCashProductDatas(uint32_t productIdx) const
{
    return FindPack(_cashProducts.Items, productIdx, &CashProductData::index);
}

const ShopProductManager::CashProductData* ShopProductManager::GetCashProductDatas(
    const std::string& storeProductIdx) const
{
    // Searches by the store's identifier, the form in which a purchase reports its product, and
    // not by the game's own index.
    return FindPack(_cashProducts.Items, storeProductIdx, &CashProductData::storeProductIndex);
}
