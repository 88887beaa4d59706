#include "shop/PurchaseReceipts.h"

#include <algorithm>

#include "base/log/LogWriter.h"
#include "engine/basics/EnumNames.h"
#include "engine/codec/JsonValue.h"
#include "engine/files/Files.h"

// Of purchases that were not paid, or are done with: their answers may come late, or twice.
static constexpr size_t kMostRemembered = 50;

PurchaseReceipts::PurchaseReceipts(std::string file)
    : _file(std::move(file))
{
    try {
        if (Files::Exists(_file))
            Read();
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[Shop] The receipts can't be read. msg: {}", error.what());
        Files::Copy(_file, _file + ".broken"); // before the next one takes its place
    }
}

void PurchaseReceipts::Begin(const std::string& transactionID, const std::string& storeProductIdx, uint64_t buyer)
{
    size_t unpaid = size_t(std::ranges::count_if(_purchases, [](auto& p) { return p.Step != State::Paid; }));
    std::erase_if(_purchases, [&](auto& p) { return p.Step != State::Paid && unpaid-- >= kMostRemembered; });
    _purchases.push_back({ transactionID, storeProductIdx, buyer });
    Write();
}

// A store that hands no transaction id back means the last purchase of the product that isn't granted yet.
PurchaseReceipts::Purchase* PurchaseReceipts::Find(const IBillingStore::BuySuccessData& receipt)
{
    Purchase* found = nullptr;
    for (Purchase& purchase : _purchases) {
        if (!receipt.payLoad.empty() ? purchase.TransactionID == receipt.payLoad
                                     : purchase.StoreProductIdx == receipt.productID
                    && (!found || found->Step == State::Granted || purchase.Step != State::Granted))
            found = &purchase;
    }
    return found;
}

std::optional<PurchaseReceipts::Purchase> PurchaseReceipts::Keep(
    const IBillingStore::BuySuccessData& receipt, uint64_t player)
{
    Purchase* purchase = Find(receipt);
    if (!purchase)
        purchase = &_purchases.emplace_back(Purchase { receipt.payLoad, receipt.productID, player });
    if (purchase->Step == State::Granted)
        return std::nullopt;
    purchase->Step = State::Paid;
    purchase->Signature = receipt.signature;
    purchase->PurchaseData = receipt.purchaseData;
    Write();
    return *purchase;
}

std::optional<PurchaseReceipts::Purchase> PurchaseReceipts::Settle(const std::string& transactionID, bool isGranted)
{
    const auto found = std::find_if(_purchases.begin(), _purchases.end(), [&](const Purchase& purchase) {
        return purchase.TransactionID == transactionID && purchase.Step == State::Paid;
    });
    if (found == _purchases.end())
        return std::nullopt;
    found->Step = isGranted ? State::Granted : State::Begun;
    found->Signature.clear();
    found->PurchaseData.clear();
    const Purchase settled = *found;
    Write();
    return settled;
}

std::vector<PurchaseReceipts::Purchase> PurchaseReceipts::PaidBy(uint64_t buyer) const
{
    std::vector<Purchase> paid;
    for (const Purchase& purchase : _purchases) {
        if (purchase.Step == State::Paid && (purchase.Buyer == buyer || purchase.Buyer == 0))
            paid.push_back(purchase);
    }
    return paid;
}

// --- the file

void PurchaseReceipts::Read()
{
    const auto purchases = JsonValue::Parse(AsText(Files::ReadAll(_file)));
    if (!purchases || !purchases->AsList())
        throw std::runtime_error("it holds no list");
    for (const JsonValue& record : *purchases->AsList()) {
        _purchases.push_back(
            { record["transaction"].Text(), record["product"].Text(), record["buyer"].Number<uint64_t>().value_or(0),
                ParseEnum<State>(record["step"].Text()).value_or(State::Begun), record["signature"].Text(),
                record["data"].Text() });
    }
}

// What can't be written is still sent in this run.
void PurchaseReceipts::Write()
{
    JsonValue::List records;
    for (const Purchase& purchase : _purchases) {
        JsonValue record(JsonValue::Object {});
        record.Set("transaction", purchase.TransactionID);
        record.Set("product", purchase.StoreProductIdx);
        record.Set("buyer", purchase.Buyer);
        record.Set("step", EnumName(purchase.Step));
        record.Set("signature", purchase.Signature);
        record.Set("data", purchase.PurchaseData);
        records.push_back(std::move(record));
    }
    try {
        Files::ReplaceFile(_file, AsBytes(JsonValue(std::move(records)).Write()));
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[Shop] The receipts can't be stored. msg: {}", error.what());
    }
}
