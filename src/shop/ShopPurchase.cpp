/*
 * A purchase runs here as one coroutine, Buy, whose steps share _cashProductBuyState. Each step
 * sets the state it waits in, asks the server or the store, and sleeps until a handler or the time
 * limit changes that state; the next step starts only from the Finish state of the one before. The
 * receipt lives apart from the coroutine: _receipts keeps it, SendReceipts sends it, and
 * OnCheckPurchaseReceipt settles it, be it for the purchase under way or for an older one.
 * InitPurchases has to run first, since it creates _receipts.
 */
#include <algorithm>

#include "base/plugin/NativePluginManager.h"
#include "base/time/TimerOld.h"
#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "engine/basics/EnumNames.h"
#include "engine/device/HostSetup.h"
#include "protocol/ShopMessages.h"
#include "shop/ShopProductManager.h"

// How the manager buys a chip pack. Answers, cancels and failures count only for the step that waits for them. A
// purchase that was paid counts always: its receipt is stored, and sent until the server has answered.

// The player is in the store, which tells how he ended. Should it not, he can buy again after this time, in seconds.
static constexpr float kStoreTimeout = 300;

// The receipts come before the handlers, because OnNativeBillingBuySuccess and SendReceipts use
// _receipts without asking whether it is there.
void ShopProductManager::InitPurchases()
{
    _receipts.emplace(HostSetup::Get().Folders.Data + "/purchases.json");
    _billingStore->OnProductList.Add(this, &ShopProductManager::OnNativeBillingProductList);
    _billingStore->OnFailure.Add(this, &ShopProductManager::OnNativeBillingFailure);
    _billingStore->OnBuySuccess.Add(this, &ShopProductManager::OnNativeBillingBuySuccess);
    _billingStore->OnCanceled.Add(this, &ShopProductManager::OnNativeBillingCanceled);
    _billingStore->OnItemAlreadyOwned.Add(this, &ShopProductManager::OnNativeBillingItemAlreadyOwned);
    _billingStore->OnDeferred.Add(this, &ShopProductManager::OnNativeBillingDeferred);
    GameClient::Instance()->gameLogin()->onLogin.Add(this, &ShopProductManager::OnLogin);
}

// The account can change while a purchase waits, so the buyer noted at its start is compared with
// the player of now.
bool ShopProductManager::IsBuyerHere() const { return MyUserData::IsMe(_buyer); }

// A second purchase is told InProgress at once, with its own product name, and the running one
// goes on untouched. Both arguments are moved into the coroutine, which must own them because it
// outlives this call.
void ShopProductManager::BuyCashProduct(std::string storeProductIdx, BuyCallback onResult)
{
    if (_purchase)
        onResult(storeProductIdx, BuyState::InProgress);
    else
        _purchase = StartRoutine(Buy(std::move(storeProductIdx), std::move(onResult)));
}

Routine ShopProductManager::Buy(std::string storeProductIdx, BuyCallback onResult)
{
    _buyer = MyUserData::Instance()->playerUid();
    _lastStoreProductIdx = std::move(storeProductIdx);
    // With the old id gone, a late answer to the purchase before can't match this one in
    // OnCheckPurchaseReceipt.
    _lastTransactionID.clear();
    co_await RequestTransactionID();
    // A step that fails leaves some other state, so the rest are passed over. After a timeout in
    // the first step, say, the state is RequestTransactionIDFailed, none of the three conditions
    // holds, and End reports just that.
    if (_cashProductBuyState == BuyState::RequestTransactionIDFinish)
        co_await RequestInitProductForBuy();
    if (_cashProductBuyState == BuyState::RequestInitProductForBuyFinish)
        co_await RequestBuy();
    if (_cashProductBuyState == BuyState::RequestBuyFinish)
        co_await CheckReceipt();
    End(onResult);
}

// No words for the ends that only a time limit brings: WaitWhile has logged it.
static const char* EndInWords(ShopProductManager::CashProductBuyState end)
{
    using enum ShopProductManager::CashProductBuyState;
    switch (end) {
    case Succeeded:
        return "Completed Buy product";
    case Canceled:
        return "User canceled";
    case RequestTransactionIDFailed:
        return "Failed transaction id issued";
    case RequestBuyFailed:
        return "Failed Buying productUser";
    case RequestCheckReceiptFailed:
        return "Failed Check Recript";
    default:
        return nullptr;
    }
}

void ShopProductManager::End(const BuyCallback& onResult) const
{
    if (const char* const end = EndInWords(_cashProductBuyState))
        LogWriter::WriteInfoAll("[Shop] {}. ProductID={}", end, _lastStoreProductIdx);
    // The state stays as it is after the callback: RecheckPurchaseReceipt needs to find
    // RequestCheckReceiptTimeout there later.
    onResult(_lastStoreProductIdx, _cashProductBuyState);
}

// However long the app was away.
Routine ShopProductManager::WaitWhile(BuyState step, float timeout, BuyState onTimeout)
{
    // Any change of state ends the wait, a cancel or a failure as well as the hoped-for answer.
    // The caller has to look at the state to learn which it was.
    const auto isOver = [this, step] { return _cashProductBuyState != step; };
    co_await TimerOld::WaitForFinish(isOver, TimeFuncType::RealTime, timeout);
    // Asked again, because the wait ends in the same way for a change and for the time limit. An
    // answer that came just in time is thus not overwritten with onTimeout.
    if (isOver())
        co_return;
    LogWriter::WriteInfoAll("[Shop] Timeout {}. ProductID={}", EnumName(step), _lastStoreProductIdx);
    _cashProductBuyState = onTimeout;
}

// --- the steps

Routine ShopProductManager::RequestTransactionID()
{
    // Set before the packet goes out: OnCashProductTransactionID drops an answer that finds any
    // other state.
    _cashProductBuyState = BuyState::RequestTransactionID;
    LogWriter::WriteInfoAll("[Shop] Request transaction id. ProductID={}", _lastStoreProductIdx);
    GameClient::Instance()->SendPacket(Request::PreparingPurchase { .StoreProductIndex = _lastStoreProductIdx });
    co_await WaitWhile(BuyState::RequestTransactionID,
        GameScript::globalData->GetFloat("SHOP_ITEM_TRANSACTION_ID_GEN_TIMEOUT"), BuyState::RequestTransactionIDFailed);
}

// A store that doesn't know the product counts as a purchase that couldn't be started.
Routine ShopProductManager::RequestInitProductForBuy()
{
    LogWriter::WriteInfoAll("[Shop] Issued transaction id. ProductID={}", _lastStoreProductIdx);
    // Without a store there is nobody to ask, so the step is finished at once.
    if (_storeType == CashStoreType::None) {
        _cashProductBuyState = BuyState::RequestInitProductForBuyFinish;
        co_return;
    }
    // The pack must be in the list that the server sent, so a purchase before that list has come
    // ends here. Upper and lower case don't matter, as in OnNativeBillingProductList.
    const bool isSold = std::ranges::any_of(_cashProducts.Items,
        [this](const auto& pack) { return EqualIgnoringCase(pack.storeProductIndex, _lastStoreProductIdx); });
    INativePlugin* const host = NativePluginManager::Instance()->plugin.Get();
    if (!isSold || !host) {
        _cashProductBuyState = BuyState::RequestTransactionIDFailed;
        co_return;
    }
    // This comes before the call, since the store's answer counts only in this state.
    _cashProductBuyState = BuyState::RequestInitProductForBuy;
    host->GetProductInfoList(_lastStoreProductIdx);
    co_await WaitWhile(BuyState::RequestInitProductForBuy,
        GameScript::globalData->GetFloat("SHOP_ITEM_LIST_APPROVE_TIMEOUT"), BuyState::RequestInitProductForBuyFailed);
}

Routine ShopProductManager::RequestBuy()
{
    // The transaction id, the product and the buyer are noted before any money is asked for. If
    // that can't be done, the store isn't opened and nobody pays.
    if (!_receipts->Begin(_lastTransactionID, _lastStoreProductIdx, _buyer)) {
        _cashProductBuyState = BuyState::RequestTransactionIDFailed;
        co_return;
    }
    _cashProductBuyState = BuyState::RequestBuy;
    if (_storeType == CashStoreType::None) {
        // A receipt that only a test server takes.
        JsonValue receipt(JsonValue::Object {});
        receipt.Set("productId", _lastStoreProductIdx);
        receipt.Set("developerPayload", _lastTransactionID);
        receipt.Set("purchaseState", "0");
        // The handler is called directly, as if a store had spoken, so the purchase takes the
        // usual way through Keep and there is nothing to wait for.
        OnNativeBillingBuySuccess({ _lastStoreProductIdx, _lastTransactionID, "", receipt.Write() });
    } else {
        NativePluginManager::Instance()->plugin->BuyProduct(_lastTransactionID, _lastStoreProductIdx);
        co_await WaitWhile(BuyState::RequestBuy, kStoreTimeout, BuyState::RequestBuyFailed);
    }
    // His receipt waits until he is back.
    if (!IsBuyerHere())
        _cashProductBuyState = BuyState::Canceled;
}

// Sends all receipts the player has paid for, not just this one; the transaction id in the answer
// tells them apart. If the connection is down, nothing is sent now, but OnLogin sends them within
// the same wait, and the answer still ends this step.
Routine ShopProductManager::CheckReceipt()
{
    _cashProductBuyState = BuyState::RequestCheckReceipt;
    SendReceipts();
    co_await WaitWhile(BuyState::RequestCheckReceipt,
        GameScript::globalData->GetFloat("SHOP_ITEM_LIST_CHECK_RECEIPT_TIMEOUT"), BuyState::RequestCheckReceiptTimeout);
}

void ShopProductManager::RecheckPurchaseReceipt(BuyCallback onResult)
{
    // The recheck works with the product and the transaction id of the last purchase, so it may
    // start only while the state still says that this one timed out. Otherwise onResult isn't
    // called.
    if (!_purchase && _cashProductBuyState == BuyState::RequestCheckReceiptTimeout)
        _purchase = StartRoutine(Recheck(std::move(onResult)));
    else
        SendReceipts(); // another purchase was begun since: onLateReceipt tells what becomes of this one
}

// Only the last step is repeated. The money is paid already, so neither a new transaction id nor
// the store is needed.
Routine ShopProductManager::Recheck(BuyCallback onResult)
{
    co_await CheckReceipt();
    End(onResult);
}

// --- the server

void ShopProductManager::OnCashProductTransactionID(
    bool isSuccess, const std::string& storeProductIdx, const std::string& transactionID)
{
    // A refusal need not say of what.
    const bool isThisOne = storeProductIdx == _lastStoreProductIdx || (!isSuccess && storeProductIdx.empty());
    // While "pack_a" is awaited, a refusal without a name ends the step, but a success without a
    // name or for "pack_b" is dropped. An answer after the time limit is dropped too, as the state
    // has moved on by then.
    if (_cashProductBuyState != BuyState::RequestTransactionID || !isThisOne) {
        LogWriter::WriteWarningAll(
            "[Shop] A transaction id that nobody waits for. State={}", EnumName(_cashProductBuyState));
        return;
    }
    _lastTransactionID = transactionID;
    // Without an id its receipt would be worth nothing.
    const bool canBePaid = isSuccess && !transactionID.empty();
    _cashProductBuyState = canBePaid ? BuyState::RequestTransactionIDFinish : BuyState::RequestTransactionIDFailed;
}

// After the login: the server takes no receipt before.
void ShopProductManager::SendReceipts()
{
    // Nothing is lost by returning: the receipts stay in _receipts, and OnLogin calls this again.
    if (GameClient::Instance()->gameLogin()->state() != GameLogin::State::Succeeded)
        return;
    for (const auto& purchase : _receipts->PaidBy(MyUserData::Instance()->playerUid())) {
        // Noted before the packet leaves, for WasSentBefore: it decides how a Known verdict is
        // read.
        _receipts->NoteSending(purchase.TransactionID);
        SendCheckPurchaseReceipt(purchase);
        // One entry for each sending, so a receipt that is sent again before its answer stands
        // here twice.
        _unanswered.push_back(purchase.TransactionID);
    }
}

// The request types differ by store but carry the same receipt, so T alone decides which one goes
// out.
template <class T> static void SendReceipt(const Request::CheckPurchaseReceipt& receipt)
{
    HoldemPacket<T> packet({ .PurchaseReceipt = receipt });
    packet.FinalizeMark(Kuv::Net::KuvCommonHead::Compress);
    GameClient::Instance()->SendPacket(packet);
}

void ShopProductManager::SendCheckPurchaseReceipt(const PurchaseReceipts::Purchase& purchase)
{
    LogWriter::WriteInfoAll(
        "[Shop] bought product event from native. Request check receipt. ProductID={}", purchase.StoreProductIdx);
    const Request::CheckPurchaseReceipt receipt { purchase.TransactionID, purchase.Signature, purchase.PurchaseData };
    // A new store type needs its case here. Without one, SendReceipts would note the receipt as
    // sent though no packet went out.
    switch (_storeType) {
    case CashStoreType::None:
        return SendReceipt<Request::CheckPurchaseReceiptDevTest>(receipt);
    case CashStoreType::Google:
        return SendReceipt<Request::CheckPurchaseReceiptGoogle>(receipt);
    case CashStoreType::Apple:
        return SendReceipt<Request::CheckPurchaseReceiptApple>(receipt);
    }
}

// An answer need not say which receipt it means: that is clear when no other was sent.
std::string ShopProductManager::TakeAnswered(const std::string& transactionID)
{
    const auto isFirst = [this](const std::string& sent) { return sent == _unanswered.front(); };
    // Several sendings of one receipt still count as one. With "T1", "T1" an answer without an id
    // means T1; with "T1", "T2" it stays without an id.
    const bool isTheOnlyOne = !_unanswered.empty() && std::ranges::all_of(_unanswered, isFirst);
    // A copy, as the entry it may come from is erased next.
    const std::string answered = transactionID.empty() && isTheOnlyOne ? _unanswered.front() : transactionID;
    // One answer takes away one sending: of "T1", "T1" a single "T1" is left.
    if (const auto sent = std::ranges::find(_unanswered, answered); sent != _unanswered.end())
        _unanswered.erase(sent);
    return answered;
}

using Verdict = PurchaseReceipts::Verdict;
void ShopProductManager::OnCheckPurchaseReceipt(const std::string& transactionID, Verdict verdict)
{
    const std::string answered = TakeAnswered(transactionID);
    // It has given the chips after an earlier sending, whose answer was lost.
    if (verdict == Verdict::Known)
        verdict = _receipts->WasSentBefore(answered) ? Verdict::Granted : Verdict::None;
    const auto purchase = _receipts->Settle(answered, verdict, MyUserData::Instance()->playerUid());
    const bool isChecking = _cashProductBuyState == BuyState::RequestCheckReceipt;
    // Whether the running purchase waits for this answer. Without an id it must be in the checking
    // step. With its own id RequestBuyFinish will do too: a login can send the receipt before Buy
    // wakes up. The state then becomes Succeeded or failed, and Buy skips CheckReceipt.
    const bool isInHand = answered.empty()
        ? isChecking
        : answered == _lastTransactionID && (isChecking || _cashProductBuyState == BuyState::RequestBuyFinish);
    if (!purchase && !isInHand) {
        LogWriter::WriteWarningAll("[Shop] An answer to a receipt that waits for none");
        return;
    }
    const std::string product = purchase ? purchase->StoreProductIdx : _lastStoreProductIdx;
    const bool isSuccess = verdict == Verdict::Granted;
    if (isSuccess)
        LogWriter::WriteInfoAll("[Shop] Check purchase receipt succeeded: {}", product);
    else
        LogWriter::WriteErrorAll("[Shop] Check purchase receipt failed: {}", product);
    ForgetPacks(); // one that is sold once has gone
    const BuyState end = isSuccess ? BuyState::Succeeded : BuyState::RequestCheckReceiptFailed;
    if (isInHand) {
        // The waiting step sees the change, and End tells the callback. That is why onLateReceipt
        // stays silent here.
        _cashProductBuyState = end;
        return;
    }
    if (answered == _lastTransactionID && _cashProductBuyState == BuyState::RequestCheckReceiptTimeout)
        _cashProductBuyState = BuyState::None; // nothing is left to check again
    // The purchase is set at this point, since the case of neither purchase nor step has returned
    // above.
    if (isSuccess || !purchase->IsFailureTold)
        onLateReceipt(product, end);
}

void ShopProductManager::OnLogin()
{
    // The store ends its part by itself.
    if (!IsBuyerHere() && _cashProductBuyState != BuyState::RequestBuy)
        _cashProductBuyState = _purchase ? BuyState::Canceled : BuyState::None;
    ForgetPacks();
    SendListsAgain();
    // Before SendReceipts, which fills the list anew. Older entries would keep TakeAnswered from
    // telling which receipt an answer without an id means.
    _unanswered.clear();
    SendReceipts();
}

// Each player has his own.
void ShopProductManager::ForgetPacks()
{
    // Only the state goes back. The items stay, so a purchase under way can still find its pack,
    // and a list that is being asked for is left alone.
    if (_cashProducts.State == ProductListState::Succeeded)
        _cashProducts.State = ProductListState::None;
}

// --- the store

void ShopProductManager::OnNativeBillingProductList(const std::vector<std::string>& products)
{
    // The store may name several products, and may write them in other case than the server does.
    const bool isThisOne = std::ranges::any_of(
        products, [this](const std::string& product) { return EqualIgnoringCase(product, _lastStoreProductIdx); });
    if (_cashProductBuyState == BuyState::RequestInitProductForBuy && isThisOne)
        _cashProductBuyState = BuyState::RequestInitProductForBuyFinish;
    else
        LogWriter::WriteErrorAll(
            "[Shop] Invalid _cashProductBuyState in OnNativeBillingProductList: {}", EnumName(_cashProductBuyState));
}

void ShopProductManager::OnNativeBillingBuySuccess(const IBillingStore::BuySuccessData& receipt)
{
    // Stored before anything else, whatever the state. If T2 is being bought and the store tells
    // of T1, or if it tells of T2 after the time limit, the receipt is sent at once and the
    // running purchase isn't touched.
    const auto purchase = _receipts->Keep(receipt);
    if (!purchase) {
        LogWriter::WriteInfoAll("[Shop] The store tells again of a purchase that is complete");
    } else if (_cashProductBuyState == BuyState::RequestBuy && purchase->TransactionID == _lastTransactionID) {
        // Not sent from here: Buy goes on to CheckReceipt, which does it.
        _cashProductBuyState = BuyState::RequestBuyFinish;
    } else {
        LogWriter::WriteInfoAll(
            "[Shop] Current buy state is not RequestBuy for ProductID={}", purchase->StoreProductIdx);
        SendReceipts();
    }
}

void ShopProductManager::OnNativeBillingCanceled()
{
    // A cancel that comes after the payment finds RequestBuyFinish or later, and so can't undo it.
    if (_cashProductBuyState == BuyState::RequestBuy)
        _cashProductBuyState = BuyState::Canceled;
}

// Shared by all that the store can say against a payment. Outside RequestBuy it only logs.
void ShopProductManager::FailBuying(const std::string& message)
{
    LogWriter::WriteInfoAll("[Shop] Native billing failed. message: {}", message);
    if (_cashProductBuyState != BuyState::RequestBuy)
        return;
    LogWriter::WriteErrorAll("[Shop] Request to buy product failed.");
    _cashProductBuyState = BuyState::RequestBuyFailed;
}

void ShopProductManager::OnNativeBillingFailure(const std::string& message)
{
    // FailBuying leaves RequestInitProductForBuy as it is, so at most one of the two steps is
    // ended by one failure.
    FailBuying(message);
    if (_cashProductBuyState != BuyState::RequestInitProductForBuy)
        return;
    LogWriter::WriteErrorAll("[Shop] Request to approve product list failed.");
    _cashProductBuyState = BuyState::RequestTransactionIDFailed;
}

// Its receipt, and that of a purchase to which somebody else has to agree, may still come.
void ShopProductManager::OnNativeBillingItemAlreadyOwned() { FailBuying("already owned"); }
void ShopProductManager::OnNativeBillingDeferred() { FailBuying("deferred"); }
