/*
 * Receives the game server's answers about the shop and passes them on. Product lists, transaction
 * ids and verdicts on receipts go to ShopProductManager, results that the player should see open a
 * pop-up, and advert info goes to the open shops that wait for it. Each handler first puts the
 * result through LogIfRefused, which returns true for a refusal. In the lists for the manager, an
 * empty optional means a refusal and an empty list a success with nothing in it.
 */
#include "shop/ShopAnswers.h"

#include <algorithm>

#include "data/texts/TextId.h"
#include "protocol/ResultCode.h"
#include "shop/ProductPicture.h"
#include "shop/ShopPopup.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/PromotionPopupData.h"

// --- what is sold

void GamePacketDispatcher_Response::CashProductInfoList(const Response::CashProductInfoList& message)
{
    ShopProductManager* const shop = ShopProductManager::Instance();
    // The refusal is passed on too, or whoever waits for the list would hear nothing.
    if (LogIfRefused(message.Result, "error CashProductInfoList"))
        return shop->OnCashProductData(std::nullopt);
    std::vector<ShopProductManager::CashProductData> packs;
    for (const Struct::CashProductInfo& pack : message.ProductList) {
        packs.push_back({ .index = pack.Index,
            .itemIndex = pack.ItemIndex,
            .price = pack.Price,
            .quantity = pack.Quantity,
            .storeProductIndex = pack.StoreProductIndex.value_or(""),
            .viewOrder = pack.ViewOrder,
            .badge1 = pack.Badge1,
            .badge1Value = pack.Badge1Value,
            .badge2 = pack.Badge2,
            .badge2Value = pack.Badge2Value,
            .dummyQuantity = pack.DumyQuantity,
            .dummyPrice = pack.DumyPrice });
    }
    shop->OnCashProductData(std::move(packs));
}

// An empty list doesn't travel, and is a success all the same.
void GamePacketDispatcher_Response::ShopItemSubGroupList(const Response::ShopItemSubGroupList& message)
{
    const bool isRefused = LogIfRefused(message.Result, "error ShopItemSubGroupList");
    // Keeps three cases apart: a refusal gives no list, a success without a list an empty one, and
    // otherwise the list goes on as it came.
    ShopProductManager::Instance()->OnAvailableSubGroupList(
        message.Group, isRefused ? std::nullopt : std::optional(message.SubGroupList.value_or(std::vector<int16_t>())));
}

void GamePacketDispatcher_Response::ShopItemListInfo(const Response::ShopItemListInfo& message)
{
    std::optional<std::vector<GameProductData>> products;
    if (!LogIfRefused(message.Result, "error ShopItemListInfo")) {
        // Makes the list before the loop, so that a success without products still differs from a
        // refusal.
        products.emplace();
        for (const Struct::ProductOrderIndexInfo& product : message.ShopItems)
            products->push_back({ product.Index, product.ViewOrder });
    }
    ShopProductManager::Instance()->OnGameProductData(message.Group, message.SubGroup, std::move(products));
}

// --- chip packs

void GamePacketDispatcher_Response::PreparingPurchase(const Response::PreparingPurchase& message)
{
    // A refusal goes to the manager as false. Ids that the message lacks become empty texts.
    ShopProductManager::Instance()->OnCashProductTransactionID(!LogIfRefused(message.Result, "error PreparingPurchase"),
        message.StoreProductIndex.value_or(""), message.TransactionID.value_or(""));
}

using Verdict = PurchaseReceipts::Verdict;

// Only these speak of the purchase itself. Whatever else keeps the server from giving the chips may pass.
static Verdict ReadVerdict(ResultCode result)
{
    // For a known buyer a refusal makes Settle erase the signature and the purchase data, and the
    // receipt can't be sent again from this list. So a code belongs here only if a later try
    // couldn't end otherwise.
    static constexpr ResultCode kRefusals[] = { ResultCode::InvalidParam, ResultCode::InvalidParameter,
        ResultCode::InvalidData, ResultCode::InvalidItem, ResultCode::InvalidProduct, ResultCode::NotExistData };
    if (result == ResultCode::Success)
        return Verdict::Granted;
    // Not the same as Granted: for Known, Settle leaves the purchase Paid and keeps its receipt.
    if (result == ResultCode::AlreadyProcess || result == ResultCode::AlreadyExists)
        return Verdict::Known;
    // A code that isn't listed gives None, ExpiredTime for example, and the receipt waits for
    // another answer.
    return std::ranges::find(kRefusals, result) != std::end(kRefusals) ? Verdict::Refused : Verdict::None;
}

void GamePacketDispatcher_Response::CheckPurchaseReceipt(const Response::CheckPurchaseReceipt& message)
{
    // Its return value isn't needed: the manager gets refusals as well, as a verdict.
    LogIfRefused(message.Result, "error CheckPurchaseReceipt");
    ShopProductManager::Instance()->OnCheckPurchaseReceipt(
        message.TransactionID.value_or(""), ReadVerdict(ResultCode(message.Result)));
}

// --- things for chips

// The question that has asked for it explains a refusal.
void GamePacketDispatcher_Response::BuyTableItem(const Response::BuyTableItem& message)
{
    LogIfRefused(message.Result, "info BuyTableItem");
}

void GamePacketDispatcher_Response::BuyPropertyItem(const Response::BuyPropertyItem& message)
{
    if (LogIfRefused(message.Result, "info BuyPropertyItem"))
        return;
    // It may come late, above the question for another thing.
    UIManager::Instance()->OpenPopupCurrentTable(
        MsgOkPopupData { .Text = Text(TextId::DealDone), .Arrived = PictureOfProduct(message.ProdIndex) });
    LogWriter::WriteDebugAll("ProdIndex: {}", message.ProdIndex);
    LogWriter::WriteDebugAll("RecvUniqueID: {}", message.RecvUniqueID);
}

// --- free chips: those that were granted come as a change of the bankroll

void GamePacketDispatcher_Response::TakeDailyFreeChip(const Response::TakeDailyFreeChip& message)
{
    // Asked for at every login, so a refusal is usual.
    LogIfRefused(message.Result, "info TakeDailyFreeChip", Refusal::Usual);
}

void GamePacketDispatcher_Response::TakeAlmostLostFreeChip(const Response::TakeAlmostLostFreeChip& message)
{
    LogIfRefused(message.Result, "error TakeAlmostLostFreeChip");
}

void GamePacketDispatcher_Response::GetCouponReward(const Response::CouponReward& message)
{
    UIManager* const ui = UIManager::Instance();
    // A success opens the picture of the reward, with an empty address if none came. Of the
    // refusals only AlreadyExists has a text of its own, for a coupon that was used; the others
    // all read as an invalid code.
    if (!LogIfRefused(message.Result, "info CouponReward"))
        ui->OpenPopupCurrentTable(PromotionRewardPopupData { message.RewardURL.value_or("") });
    else if (ResultCode(message.Result) == ResultCode::AlreadyExists)
        ui->OpenPopupCommon(MsgOkPopupData { Text(TextId::CouponUsed) });
    else
        ui->OpenPopupCommon(MsgOkPopupData { Text(TextId::CouponInvalid) });
}

// For the shop that has asked: there may be one at a table and one in common.
void GamePacketDispatcher_Response::LoadADInfo(const Response::ADInfo& message)
{
    const bool isRefused = LogIfRefused(message.Result, "LoadADInfo", Refusal::Numbered);
    if (!isRefused && ADChannel(message.ADChannel) == ADChannel::Videos)
        LogWriter::WriteInfoAll("[Game] Daily View Count: {}", message.DailyViewCount);
    // A refused answer is handed on as well, so that a waiting shop learns of it. Shops that
    // haven't asked are left alone.
    for (ShopPopup* const shop : OpenPopups<ShopPopup>()) {
        if (shop->IsWaitingForADInfo())
            shop->OnLoadADInfo(message);
    }
}
