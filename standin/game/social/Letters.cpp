/*
 * Stores letters in one SQL table, with a row for each side of every letter. The owner column says
 * whose copy it is, and all reading, marking and deleting goes by it, so one side's doings never
 * touch the other's. Send writes both copies through Keep, and the growing idx serves as the
 * letter's number, as the order of time and as the mark from which Page reads on.
 */
#include "standin/game/social/Letters.h"

#include <algorithm>

namespace {
constexpr int kPartnersOfPage = 10, kLettersOfPage = 30;
}

Letters::Letters(Database& database)
    : _database(database)
{
    // With autoincrement SQLite doesn't use a number again, even after deletions, so a higher idx
    // is always a later letter.
    _database.Execute("create table if not exists letter(idx integer primary key autoincrement, owner integer,"
                      " partner integer, sender integer, text text, time text, is_new integer)");
    _database.Execute("create index if not exists conversation on letter(owner, partner, idx)");
}

std::pair<uint64_t, uint64_t> Letters::Send(
    uint64_t from, uint64_t to, const std::string& text, const std::string& time)
{
    // The two copies have different numbers, and each side must be given his own, since Page
    // compares within one owner's rows.
    const uint64_t own = Keep(from, to, from, text, time);
    return { own, Keep(to, from, from, text, time) };
}

uint64_t Letters::Keep(
    uint64_t owner, uint64_t partner, uint64_t sender, const std::string& text, const std::string& time)
{
    // The last value is is_new: false for the sender's own copy, true for the receiver's.
    _database.Execute("insert into letter(owner, partner, sender, text, time, is_new) values(?, ?, ?, ?, ?, ?)", owner,
        partner, sender, text, time, owner != sender);
    // Gives the row inserted last on this connection, so no other insert may come between the two
    // statements.
    RowReader row = _database.Query("select last_insert_rowid()");
    row.Read();
    return row.Get<uint64_t>(0);
}

int Letters::CountNew(uint64_t owner)
{
    RowReader row = _database.Query("select count(*) from letter where owner=? and is_new", owner);
    return row.Read() ? row.Get<int>(0) : 0;
}

std::vector<Letters::Partner> Letters::Partners(uint64_t owner, int offset)
{
    std::vector<Partner> partners;
    // One row for each partner, with his latest letter's number and the count of new ones. The
    // offset counts partners, not letters; a negative one becomes 0.
    RowReader rows = _database.Query("select partner, max(idx) as latest, sum(is_new) from letter where owner=?"
                                     " group by partner order by latest desc limit ? offset ?",
        owner, kPartnersOfPage, std::max(offset, 0));
    while (rows.Read())
        partners.push_back({ rows.Get<uint64_t>(0), rows.Get<uint64_t>(1), rows.Get<int>(2) });
    return partners;
}

Struct::List<Struct::MessageMailInfo> Letters::Page(uint64_t owner, uint64_t partner, uint64_t before)
{
    Struct::List<Struct::MessageMailInfo> page;
    // Read backwards so that the limit keeps the newest, then turned around below. In a
    // conversation numbered 1 to 100, before = 0 gives 71 to 100, and before = 71 gives 41 to 70.
    RowReader rows = _database.Query("select idx, sender, text, time from letter where owner=? and partner=?"
                                     " and (?=0 or idx<?) order by idx desc limit ?",
        owner, partner, before, before, kLettersOfPage);
    while (rows.Read())
        page.Add({ rows.Get<uint64_t>(0), rows.Get<uint64_t>(1), rows.Get<std::string>(2), rows.Get<std::string>(3) });
    if (page)
        std::reverse(page->begin(), page->end());
    return page;
}

void Letters::MarkAsRead(uint64_t owner, uint64_t partner)
{
    _database.Execute("update letter set is_new=0 where owner=? and partner=? and is_new", owner, partner);
}

// Removes the owner's copies only; the partner still has his.
void Letters::Delete(uint64_t owner, uint64_t partner)
{
    _database.Execute("delete from letter where owner=? and partner=?", owner, partner);
}
