#pragma once
#include "shop/IBillingStore.h"

class JsonValue;

// The purchases that were begun on this device, and the receipts of those that were paid, in a file of their own: a
// receipt is the only proof of the player's money, so it stays until the game server has decided about it.
class PurchaseReceipts {
public:
    enum class State { Begun, Paid, Granted };
    struct Purchase {
        std::string TransactionID, StoreProductIdx;
        uint64_t Buyer = 0; // his user id; 0 is unknown: whoever logs in may be the one
        State Step = State::Begun;
        std::string Signature, PurchaseData {}; // once it is paid
        std::vector<uint64_t> NotOf {}; // players for whom the server has refused it
        bool IsFailureTold = false;
        uint32_t Sendings = 0; // to the server
        std::string Digest {}; // of the purchase data, and stays when that goes: the store may tell of it again
    };

    explicit PurchaseReceipts(std::string file);

    // Before the store is asked: it may answer after a restart, or when somebody else has logged in. False when the
    // disk has no room for this note and for a receipt; then nobody must pay.
    bool Begin(const std::string& transactionID, const std::string& storeProductIdx, uint64_t buyer);
    // In the name of who began the purchase. None when its chips were granted already.
    std::optional<Purchase> Keep(const IBillingStore::BuySuccessData& receipt);

    // That wait for the server's verdict and may be this player's, the oldest first.
    std::vector<Purchase> PaidBy(uint64_t player) const;
    void NoteSending(const std::string& transactionID); // to the server, and before it
    bool WasSentBefore(const std::string& transactionID); // than the last time

    // The server's answer to this player. Without a verdict, which may yet come, a receipt stays. So does one that is
    // refused while its buyer is unknown. Returns the purchase as it was before; none when it waits for no answer.
    enum class Verdict { Granted, Refused, Known, None };
    std::optional<Purchase> Settle(const std::string& transactionID, Verdict verdict, uint64_t player);

private:
    Purchase* Find(const IBillingStore::BuySuccessData& receipt);
    Purchase* FindPaid(const std::string& transactionID);
    void Add(const JsonValue& record);
    void Read();
    void Write() const;

    const std::string _file;
    const std::string _room; // a file that makes way for a receipt when the disk is full
    bool _isUnread = false; // by a trouble that may pass: then nothing is written over it
    std::vector<Purchase> _purchases; // in the order of their beginnings
};
