#pragma once
#include <map>

#include "base/shared/SingletonComponent.h"
#include "protocol/Money.h"
#include "shop/PurchaseReceipts.h"

// A product that is sold for chips; what it is stands in the game data.
struct GameProductData {
    uint32_t index = 0;
    int16_t viewOrder = 0;
};

// Knows what the server sells, and buys chip packs for real money. One purchase runs at a time: the server gives it a
// transaction id, the store takes the money, and the server gives the chips for the store's receipt.
class ShopProductManager : public SingletonComponent<ShopProductManager> {
public:
    enum class CashStoreType { None, Google, Apple };
    void Init(CashStoreType storeType); // once, as the app begins to run: the store may speak in the next frame

    // --- what is sold
    // A pack of chips, for money.
    struct CashProductData {
        uint32_t index = 0, itemIndex = 0;
        float price = 0;
        Money quantity;
        std::string storeProductIndex; // the store's name for it
        int16_t viewOrder = 0;
        uint32_t badge1 = 0, badge1Value = 0, badge2 = 0, badge2Value = 0;
        Money dummyQuantity; // as it was before the sale; 0 without one
        float dummyPrice = 0;
    };

    // Each request goes to the server, but for lists that are on their way already; after a login these are asked for
    // again. However it ends, the callback is told: Succeeded or Failed.
    enum class ProductListState { None, RequestProductList, RequestProductListFinish, Succeeded, Failed };
    using ListCallback = Delegate<ProductListState>;
    void RequestAvailableSubGroupList(int16_t group, ListCallback onResult);
    void RequestGameProductList(int16_t group, int16_t subGroup, ListCallback onResult);
    void RequestCashProductList(ListCallback onResult);

    // In the order in which they are shown; empty until the server has told.
    const std::vector<int16_t>& GetAvailableSubGroups(int16_t group) { return _subGroups[group].Items; }
    const std::vector<GameProductData>& GetGameProductDatas(int16_t group, int16_t subGroup);
    ProductListState GetProductListState(int16_t group, int16_t subGroup);
    const std::vector<CashProductData>& GetCashProductDatas() const { return _cashProducts.Items; }
    const CashProductData* GetCashProductDatas(uint32_t productIdx) const;
    const CashProductData* GetCashProductDatas(const std::string& storeProductIdx) const;
    ProductListState GetCashProductListState() const { return _cashProducts.State; }

    // --- buying chip packs
    enum class CashProductBuyState {
        None,
        InProgress, // another purchase is under way
        RequestTransactionID,
        RequestTransactionIDFinish,
        RequestInitProductForBuy, // the store is asked for the product
        RequestInitProductForBuyFinish,
        RequestBuy, // the player is in the store
        RequestBuyFinish,
        RequestCheckReceipt, // the server looks at the receipt
        RequestCheckReceiptFinish,
        Succeeded,
        Canceled,
        RequestInitProductForBuyFailed,
        RequestTransactionIDFailed,
        RequestBuyFailed,
        RequestCheckReceiptTimeout, // paid, and the server hasn't answered yet
        RequestCheckReceiptFailed
    };
    using BuyCallback = Delegate<std::string, CashProductBuyState>; // the store's name for the product, how it ended
    void BuyCashProduct(std::string storeProductIdx, BuyCallback onResult);
    // Waits once more for the server, after RequestCheckReceiptTimeout.
    void RecheckPurchaseReceipt(BuyCallback onResult);
    // All that wait for the server's verdict; each login does it, too.
    void SendReceipts();
    // What became of a receipt that nobody waits for. That it has failed is told once.
    Event<std::string, CashProductBuyState> onLateReceipt;

    // --- the server's answers; no list is a failure
    void OnAvailableSubGroupList(int16_t group, std::optional<std::vector<int16_t>> subGroups);
    void OnGameProductData(int16_t group, int16_t subGroup, std::optional<std::vector<GameProductData>> products);
    void OnCashProductData(std::optional<std::vector<CashProductData>> products);
    void OnCashProductTransactionID(
        bool isSuccess, const std::string& storeProductIdx, const std::string& transactionID);
    void OnCheckPurchaseReceipt(const std::string& transactionID, PurchaseReceipts::Verdict verdict);

private:
    // --- lists
    struct ListRequest {
        ProductListState State = ProductListState::None;
        std::vector<ListCallback> Waiting;
        Callback Send;
        RoutineHandle Wait;
    };
    template <class T> struct ProductList : ListRequest {
        std::vector<T> Items;
    };
    template <class T> void Ask(ListRequest& list, std::string name, T request, ListCallback onResult);
    Routine WaitForList(ListRequest* list, std::string name);
    void SendListsAgain();
    template <class T> static bool Take(ProductList<T>& list, std::optional<std::vector<T>> items);
    template <class Lists, class Key> static auto& FindRefused(Lists& lists, Key key);
    static uint32_t MakeGroupsKey(int16_t group, int16_t subGroup);

    // --- a purchase, in ShopPurchase.cpp
    using BuyState = CashProductBuyState;
    void InitPurchases();
    bool IsBuyerHere() const;
    Routine Buy(std::string storeProductIdx, BuyCallback onResult);
    Routine RequestTransactionID();
    Routine RequestInitProductForBuy();
    Routine RequestBuy();
    Routine CheckReceipt();
    Routine Recheck(BuyCallback onResult);
    void End(const BuyCallback& onResult) const;
    Routine WaitWhile(BuyState step, float timeout, BuyState onTimeout);
    void SendCheckPurchaseReceipt(const PurchaseReceipts::Purchase& purchase);
    std::string TakeAnswered(const std::string& transactionID);
    void OnLogin();
    void ForgetPacks();

    // --- what the store says
    void OnNativeBillingProductList(const std::vector<std::string>& products);
    void OnNativeBillingBuySuccess(const IBillingStore::BuySuccessData& receipt);
    void OnNativeBillingCanceled();
    void OnNativeBillingFailure(const std::string& message);
    void OnNativeBillingItemAlreadyOwned();
    void OnNativeBillingDeferred();
    void FailBuying(const std::string& message);

    std::map<int16_t, ProductList<int16_t>> _subGroups;
    std::map<uint32_t, ProductList<GameProductData>> _gameProducts;
    ProductList<CashProductData> _cashProducts;

    CashStoreType _storeType = CashStoreType::None;
    Ref<IBillingStore> _billingStore;
    std::optional<PurchaseReceipts> _receipts;
    std::vector<std::string> _unanswered; // the transaction ids of the receipts that were sent since the login
    BuyState _cashProductBuyState = BuyState::None;
    RoutineHandle _purchase; // while one is under way
    std::string _lastStoreProductIdx, _lastTransactionID;
    uint64_t _buyer = 0; // his user id
};
