/*
 * Keeps the purchases in memory and tries to write the whole list to one JSON file after each
 * change. A purchase goes from Begun through Paid to Granted: Begin notes it, Keep adds the
 * receipt, NoteSending counts the tries and Settle applies the server's verdict. The last two work
 * only on a purchase that is Paid, so an answer to any other changes nothing. The constructor
 * reads the file back, which lets receipts without a verdict survive a restart.
 */
#include "shop/PurchaseReceipts.h"

#include <algorithm>

#include "base/log/LogWriter.h"
#include "engine/basics/EnumNames.h"
#include "engine/codec/JsonValue.h"
#include "engine/codec/Md5.h"
#include "engine/files/DraftFile.h"
#include "engine/files/Files.h"

// Of purchases that were not paid, or are done with: their answers may come late, or twice.
static constexpr size_t kMostRemembered = 50;
static constexpr size_t kLongestReceipt = 64 * 1024;
static constexpr std::string_view kRecordBegin = "{\"transaction\":"; // as Write puts it; no text can hold it

// Turns a failed write into false and a line in the log. The list in memory isn't touched, so each
// caller decides what the failure means.
static bool HasWritten(const std::function<void()>& write)
{
    try {
        write();
        return true;
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[Shop] The receipts can't be stored. msg: {}", error.what());
        return false;
    }
}

PurchaseReceipts::PurchaseReceipts(std::string file)
    : _file(std::move(file))
    , _room(_file + ".room")
{
    if (Files::IsFolder(_file))
        HasWritten([this] { Files::PutAside(_file); });
    if (Files::Exists(_file))
        Read();
}

static void Replace(const std::string& file, const std::string& content)
{
    DraftFile draft(file);
    draft.Add(AsBytes(content));
    draft.Flush(); // or a loss of power could leave neither the old nor the new one
    draft.Finish();
}

bool PurchaseReceipts::Begin(const std::string& transactionID, const std::string& storeProductIdx, uint64_t buyer)
{
    size_t unpaid = size_t(std::ranges::count_if(_purchases, [](auto& p) { return p.Step != State::Paid; }));
    // Counts down from the oldest: with 52 that aren't Paid the counter reads 52, 51 and 50 at the
    // first three, which go; 49 stay, and the new one makes 50. Paid ones are neither counted nor
    // dropped, as they hold receipts that wait for a verdict.
    std::erase_if(_purchases, [&](auto& p) { return p.Step != State::Paid && unpaid-- >= kMostRemembered; });
    _purchases.push_back({ transactionID, storeProductIdx, buyer });
    const bool isNoted = HasWritten([this] {
        // Sets aside as much as the present list and one receipt of the greatest expected length
        // take. Keep gives this space up if it can't write otherwise. A failure of either step
        // below means that the purchase can't begin.
        const uint64_t size = Files::Exists(_file) ? Files::Size(_file) : 0;
        Files::ReplaceFile(_room, Bytes(size + kLongestReceipt));
        Write();
    });
    if (!isNoted)
        _purchases.pop_back();
    return isNoted;
}

// A store that hands no transaction id back means the purchase that the receipt came with before, or else the last one
// of the product that isn't granted yet.
PurchaseReceipts::Purchase* PurchaseReceipts::Find(const IBillingStore::BuySuccessData& receipt)
{
    Purchase* found = nullptr;
    const std::string digest = Md5(AsBytes(receipt.purchaseData));
    for (Purchase& purchase : _purchases) {
        // The same data has come before. This goes before the search by product and finds granted
        // purchases too, so that Keep can turn the repetition away.
        if (receipt.payLoad.empty() && purchase.Digest == digest)
            return &purchase;
        // By product, a later purchase replaces the one found unless that would trade an open one
        // for a granted one: of Granted, Begun, Granted the second is taken. If all are granted,
        // it is the last.
        if (!receipt.payLoad.empty() ? purchase.TransactionID == receipt.payLoad
                                     : purchase.StoreProductIdx == receipt.productID
                    && (!found || found->Step == State::Granted || purchase.Step != State::Granted))
            found = &purchase;
    }
    return found;
}

std::optional<PurchaseReceipts::Purchase> PurchaseReceipts::Keep(const IBillingStore::BuySuccessData& receipt)
{
    Purchase* purchase = Find(receipt);
    // A receipt that fits no noted purchase gets an entry with the buyer 0, so PaidBy offers it to
    // whoever is logged in.
    if (!purchase)
        purchase = &_purchases.emplace_back(Purchase { receipt.payLoad, receipt.productID });
    if (purchase->Step == State::Granted)
        return std::nullopt;
    // This also revives a purchase that was refused and set back to Begun, if the store tells of
    // it again.
    purchase->Step = State::Paid;
    purchase->Signature = receipt.signature;
    purchase->PurchaseData = receipt.purchaseData;
    purchase->Digest = Md5(AsBytes(receipt.purchaseData));
    const auto write = [this] { Write(); };
    const auto writeInRoom = [this] {
        Files::Delete(_room);
        Write();
    };
    if (!HasWritten(write))
        HasWritten(writeInRoom); // or else it is still sent in this run
    return *purchase;
}

// The step matters as much as the id: once a verdict has moved a purchase out of Paid, a second
// answer finds nothing. The pointer leads into the list and holds only until the list grows or
// shrinks.
PurchaseReceipts::Purchase* PurchaseReceipts::FindPaid(const std::string& transactionID)
{
    const auto found = std::ranges::find_if(_purchases, [&](const Purchase& purchase) {
        return purchase.TransactionID == transactionID && purchase.Step == State::Paid;
    });
    return found == _purchases.end() ? nullptr : &*found;
}

void PurchaseReceipts::NoteSending(const std::string& transactionID)
{
    if (Purchase* const purchase = FindPaid(transactionID)) {
        ++purchase->Sendings;
        HasWritten([this] { Write(); });
    }
}

bool PurchaseReceipts::WasSentBefore(const std::string& transactionID)
{
    const Purchase* const purchase = FindPaid(transactionID);
    // NoteSending has already counted the present try, so 1 means the first and 2 a repetition.
    return purchase && purchase->Sendings > 1;
}

std::optional<PurchaseReceipts::Purchase> PurchaseReceipts::Settle(
    const std::string& transactionID, Verdict verdict, uint64_t player)
{
    Purchase* const found = FindPaid(transactionID);
    if (!found)
        return std::nullopt;
    // A copy, because the signature and the data are cleared below, and the caller still gets
    // them.
    Purchase before = *found;
    // A refusal is final only for a known buyer. With the buyer 0, the refused player goes into
    // NotOf and the purchase stays Paid: after a refusal for player 7, PaidBy still offers it to
    // player 8, but not to 7. Known and None leave the receipt as it is.
    const bool isOver = verdict == Verdict::Granted || (verdict == Verdict::Refused && found->Buyer != 0);
    if (isOver) {
        found->Step = verdict == Verdict::Granted ? State::Granted : State::Begun;
        found->Signature.clear();
        found->PurchaseData.clear();
        found->Sendings = 0;
    } else if (verdict == Verdict::Refused) {
        found->NotOf.push_back(player);
    }
    // The returned copy has the former value, which lets a caller tell the first failure from a
    // repeated one.
    found->IsFailureTold = verdict != Verdict::Granted;
    HasWritten([this] { Write(); });
    return before;
}

std::vector<PurchaseReceipts::Purchase> PurchaseReceipts::PaidBy(uint64_t player) const
{
    std::vector<Purchase> paid;
    for (const Purchase& purchase : _purchases) {
        const bool mayBeHis = purchase.Buyer == 0 && std::ranges::count(purchase.NotOf, player) == 0;
        if (purchase.Step == State::Paid && (purchase.Buyer == player || mayBeHis))
            paid.push_back(purchase);
    }
    return paid;
}

// --- the file

// Of a damaged list those that are whole.
static JsonValue::List FindRecords(std::string_view text)
{
    JsonValue::List records;
    for (size_t begin = 0; (begin = text.find(kRecordBegin, begin)) != text.npos; ++begin) {
        std::optional<JsonValue> record;
        // A brace may also stand within a text, so each one is tried as the end until the piece
        // parses. A record that never does is passed over, and the search goes on behind its
        // beginning.
        for (size_t end = begin; !record && (end = text.find('}', end)) != text.npos;)
            record = JsonValue::Parse(text.substr(begin, ++end - begin));
        if (record)
            records.push_back(std::move(*record));
    }
    return records;
}

void PurchaseReceipts::Read()
{
    Bytes content;
    try {
        content = Files::ReadAll(_file);
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[Shop] The receipts can't be read. msg: {}", error.what());
        // From now on Write throws: Begin returns false, so no new purchase starts, and Keep holds
        // receipts in memory only.
        _isUnread = true;
        return;
    }
    const auto whole = JsonValue::Parse(AsText(content));
    // Valid JSON that isn't a list counts as damaged too.
    const bool isWhole = whole && whole->AsList();
    for (const JsonValue& record : isWhole ? *whole->AsList() : FindRecords(AsText(content)))
        Add(record);
    if (isWhole)
        return;
    LogWriter::WriteErrorAll("[Shop] The receipts are damaged. Readable: {}", _purchases.size());
    HasWritten([this] {
        if (_purchases.empty())
            return Files::PutAside(_file);
        // The copy comes first: if it throws, Write is skipped and the damaged file stays as it
        // was.
        Files::Copy(_file, _file + ".damaged");
        Write();
    });
}

void PurchaseReceipts::Add(const JsonValue& record)
{
    Purchase& purchase = _purchases.emplace_back(Purchase { record["transaction"].Text(), record["product"].Text(),
        record["buyer"].Number<uint64_t>().value_or(0), State::Begun, record["signature"].Text(),
        record["data"].Text() });
    // Without a readable step the data decides: a record with purchase data counts as Paid, so
    // that its receipt is still sent, and one without as Begun.
    purchase.Step =
        ParseEnum<State>(record["step"].Text()).value_or(purchase.PurchaseData.empty() ? State::Begun : State::Paid);
    purchase.IsFailureTold = record["told"].Text() == "true";
    purchase.Sendings = record["sendings"].Number<uint32_t>().value_or(0);
    // A settled purchase has no data any more, only the stored digest, by which Find knows a
    // repeated receipt.
    purchase.Digest = purchase.PurchaseData.empty() ? record["digest"].Text() : Md5(AsBytes(purchase.PurchaseData));
    if (const auto* const players = record["notOf"].AsList()) {
        for (const JsonValue& player : *players)
            purchase.NotOf.push_back(player.Number<uint64_t>().value_or(0));
    }
}

void PurchaseReceipts::Write() const
{
    if (_isUnread)
        throw std::runtime_error("those that are stored couldn't be read");
    JsonValue::List records;
    for (const Purchase& purchase : _purchases) {
        JsonValue record(JsonValue::Object {});
        // Has to stay the first member: FindRecords recognizes the beginning of a record by it.
        record.Set("transaction", purchase.TransactionID);
        record.Set("product", purchase.StoreProductIdx);
        record.Set("buyer", purchase.Buyer);
        record.Set("step", EnumName(purchase.Step));
        record.Set("signature", purchase.Signature);
        record.Set("data", purchase.PurchaseData);
        record.Set("notOf", JsonValue(JsonValue::List(purchase.NotOf.begin(), purchase.NotOf.end())));
        record.Set("told", purchase.IsFailureTold);
        record.Set("sendings", purchase.Sendings);
        record.Set("digest", purchase.Digest);
        records.push_back(std::move(record));
    }
    Replace(_file, JsonValue(std::move(records)).Write());
}
