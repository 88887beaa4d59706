/*
 * Keeps accounts and a few numbers in SQLite. Save writes a whole account as a Base64 message into
 * the data column, and the columns beside it serve only to find the row; the Find functions and
 * All rebuild accounts from data through Read. What they return are copies, so a change lasts only
 * once it is given to Save. Tickets live in memory alone and end with the book.
 */
#include "standin/game/account/AccountBook.h"

#include "engine/basics/Random.h"
#include "engine/codec/Base64.h"
#include "standin/game/account/PlayerAccount.h"

namespace {
constexpr uint64_t kFirstUid = 1001;

std::string NewKey()
{
    std::random_device source;
    // 24 bytes make exactly 32 Base64 characters, with no padding.
    Bytes key(24);
    for (uint8_t& byte : key)
        byte = uint8_t(source());
    return ToBase64(key);
}

std::string NewName()
{
    static constexpr const char* first[] = { "Lucky", "Quiet", "Wild", "Sunny", "Clever", "Bold", "Gentle", "Swift" };
    static constexpr const char* second[] = { "Otter", "Falcon", "Badger", "Heron", "Lynx", "Panda", "Fox", "Walrus" };
    Random random;
    return std::string(first[random.Range(0, 8)]) + " " + second[random.Range(0, 8)];
}
} // namespace

AccountBook::AccountBook(const std::string& file)
    : _database(file.empty() ? ":memory:" : file)
{
    // SQLite then doesn't wait for the disk after each write, which makes the frequent saves
    // cheap; a power cut may cost the latest ones.
    _database.Execute("pragma synchronous=off");
    _database.Execute("create table if not exists account"
                      "(uid integer primary key, access_key text unique, facebook_id text unique, data text)");
    _database.Execute("create table if not exists setting(name text primary key, value integer)");
}

PlayerAccount AccountBook::Create(LoginUserType kind)
{
    // Only accounts with a key count: with 1001 and 1002 the next is 1003, and with none max is
    // null and coalesce gives kFirstUid. Accounts without a key must keep their uids out of this
    // range, or Save would replace them.
    RowReader last =
        _database.Query("select coalesce(max(uid) + 1, ?) from account where access_key not null", kFirstUid);
    last.Read();
    PlayerAccount account { .Kind = kind, .AccessKey = NewKey() };
    account.Profile = { .PlayerUid = last.Get<uint64_t>(0),
        .AccountName = NewName(),
        .Level = 4,
        .Exp = 70,
        .Bankroll = 25000,
        .AvatarUrl = "",
        .Memo = "" };
    Save(account);
    return account;
}

void AccountBook::Save(const PlayerAccount& account)
{
    Bytes data;
    WriteMessage(account, data);
    // A missing text must become null and not "": a unique column takes many nulls but only one
    // empty string.
    const auto value = [](const Struct::Text& text) { return text ? SqlValue(*text) : SqlValue(nullptr); };
    // Replaces not just the row with this uid but also any other that has the same key or Facebook
    // id, so these must belong to one account.
    _database.Execute("insert or replace into account values(?, ?, ?, ?)", account.Uid(), value(account.AccessKey),
        value(account.FacebookId), ToBase64(data));
}

std::vector<PlayerAccount> AccountBook::All()
{
    std::vector<PlayerAccount> accounts;
    RowReader rows = _database.Query("select data from account order by uid");
    while (auto account = Read(rows))
        accounts.push_back(std::move(*account));
    return accounts;
}

std::optional<PlayerAccount> AccountBook::Find(uint64_t uid)
{
    RowReader row = _database.Query("select data from account where uid=?", uid);
    return Read(row);
}

std::optional<PlayerAccount> AccountBook::FindFacebook(const std::string& facebookId)
{
    RowReader row = _database.Query("select data from account where facebook_id=?", facebookId);
    return Read(row);
}

std::optional<PlayerAccount> AccountBook::FindKey(const std::string& key)
{
    // A ticket may name a uid that has no account yet. The result is then empty although the key
    // is known; IsTicket tells the two cases apart.
    if (const auto ticket = _tickets.find(key); ticket != _tickets.end())
        return Find(ticket->second);
    RowReader row = _database.Query("select data from account where access_key=?", key);
    return Read(row);
}

std::optional<PlayerAccount> AccountBook::Read(RowReader& row)
{
    // No row is no error: it ends the loop in All and means "not found" in the others.
    if (!row.Read())
        return std::nullopt;
    return ReadMessage<PlayerAccount>(FromBase64(row.Get<std::string>(0)));
}

std::string AccountBook::MakeTicket(uint64_t uid)
{
    std::string key = NewKey();
    _tickets[key] = uid;
    return key;
}

int AccountBook::Setting(const std::string& name, int otherwise)
{
    RowReader row = _database.Query("select value from setting where name=?", name);
    // The fallback is only returned, not stored.
    return row.Read() ? row.Get<int>(0) : otherwise;
}

void AccountBook::SetSetting(const std::string& name, int value)
{
    _database.Execute("insert or replace into setting values(?, ?)", name, value);
}
