#pragma once
#include "shop/IBillingStore.h"

// The purchases that were begun on this device, and the receipts of those that were paid, in a file of their own: a
// receipt is the only proof of the player's money, so it stays until the game server has answered it.
class PurchaseReceipts {
public:
    enum class State { Begun, Paid, Granted };
    struct Purchase {
        std::string TransactionID, StoreProductIdx;
        uint64_t Buyer = 0; // his user id; 0 is whoever logs in next
        State Step = State::Begun;
        std::string Signature, PurchaseData; // once it is paid
    };

    explicit PurchaseReceipts(std::string file);

    // Before the store is asked: it may answer after a restart, or when somebody else has logged in.
    void Begin(const std::string& transactionID, const std::string& storeProductIdx, uint64_t buyer);
    // In the name of who began the purchase, or else of this player. None when its chips were granted already.
    std::optional<Purchase> Keep(const IBillingStore::BuySuccessData& receipt, uint64_t player);
    // The server's answer; none when it is about no receipt that waits for one.
    std::optional<Purchase> Settle(const std::string& transactionID, bool isGranted);

    // That wait for the server's answer, the oldest first.
    std::vector<Purchase> PaidBy(uint64_t buyer) const;

private:
    Purchase* Find(const IBillingStore::BuySuccessData& receipt);
    void Read();
    void Write();

    const std::string _file;
    std::vector<Purchase> _purchases; // in the order of their beginnings
};
