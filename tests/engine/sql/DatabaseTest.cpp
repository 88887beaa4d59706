/*
 * Checks the SQLite wrapper on files and in memory: bound values come back unchanged, and wrong
 * types or malformed statements throw instead of being converted or ignored. Execute runs a
 * statement and returns how many rows an insert, update or delete touched, while Query gives a
 * reader that has no row until Read returns true. Each test works in a temporary folder of its
 * own, which is removed afterwards.
 */
#include "engine/sql/Database.h"

#include <filesystem>
#include <gmock/gmock.h>

#include "engine/files/Files.h"

using testing::HasSubstr;
using testing::Not;

class DatabaseTest : public testing::Test {
protected:
    DatabaseTest()
    {
        std::string name = testing::TempDir() + "sql-XXXXXX";
        // mkdtemp writes the final name over the X's in place, so it needs a string it may change.
        _folder = mkdtemp(name.data());
        _path = _folder + "/user.db";
    }
    ~DatabaseTest() override { std::filesystem::remove_all(_folder); }

    std::string _folder, _path;
};

// Puts the expression after "select", so it may bring its own "from" and "where", and returns the
// first column of the first row.
template <class T> T One(Database& database, std::string_view expression)
{
    RowReader reader = database.Query("select " + std::string(expression));
    EXPECT_TRUE(reader.Read());
    return reader.Get<T>(0);
}

TEST_F(DatabaseTest, ValuesComeBackAsTheyWere)
{
    Database database(_path);
    database.Execute("create table t (id integer, ratio real, name text, note text);;");
    // Pasted into the statement, this text would end it and drop the table; as a bound value it
    // has to come back letter for letter.
    const std::string name = "x'); drop table t; --";
    // SQLite integers are signed 64-bit, so the greatest unsigned value can only survive by its
    // bits.
    EXPECT_EQ(database.Execute("insert into t values (?, ?, ?, ?);", UINT64_MAX, 4.99f, name, nullptr), 1);
    EXPECT_EQ(database.Execute("insert into t values (?,?,?,?)", -5, 2, std::string_view(), "한글"), 1);

    RowReader reader = database.Query("select id, ratio, name, note from t order by ratio desc;");
    ASSERT_TRUE(reader.Read());
    EXPECT_EQ(reader.Get<uint64_t>(0), UINT64_MAX);
    EXPECT_EQ(reader.Get<float>(1), 4.99f);
    EXPECT_EQ(reader.Get<std::string>(2), name);
    EXPECT_TRUE(reader.IsNull(3));
    ASSERT_TRUE(reader.Read());
    EXPECT_EQ(reader.Get<int16_t>(0), -5);
    EXPECT_EQ(reader.Get<float>(1), 2);
    EXPECT_EQ(reader.Get<std::string>(2), "");
    // A default string_view has a null pointer inside, but must be stored as empty text and not as
    // null.
    EXPECT_FALSE(reader.IsNull(2));
    EXPECT_EQ(reader.Get<std::string>(3), "한글");
    EXPECT_FALSE(reader.Read());
    EXPECT_FALSE(reader.Read());

    EXPECT_EQ(database.Execute("update t set note=? where id=?;", "", 7), 0);
    EXPECT_EQ(database.Execute("delete from t;"), 2);
}

TEST_F(DatabaseTest, ReadsConvertNothing)
{
    Database database(":memory:");
    EXPECT_EQ(One<uint16_t>(database, "65535"), 65535);
    EXPECT_EQ(One<bool>(database, "1"), true);
    EXPECT_THROW(One<int16_t>(database, "32768"), std::runtime_error);
    EXPECT_THROW(One<uint32_t>(database, "-1"), std::runtime_error);
    // A whole number that is stored as a real is still no integer.
    EXPECT_THROW(One<int64_t>(database, "1.0"), std::runtime_error);
    EXPECT_THROW(One<int64_t>(database, "'1'"), std::runtime_error);
    EXPECT_THROW(One<int64_t>(database, "null"), std::runtime_error);
    EXPECT_THROW(One<bool>(database, "2"), std::runtime_error);
    EXPECT_THROW(One<float>(database, "'1.5'"), std::runtime_error);
    EXPECT_THROW(One<std::string>(database, "1"), std::runtime_error);
    EXPECT_THROW(One<std::string>(database, "null"), std::runtime_error);
    EXPECT_THROW(database.Query("select 1").Get<int>(0), std::logic_error); // no row yet
    RowReader reader = database.Query("select 1");
    ASSERT_TRUE(reader.Read());
    EXPECT_THROW(reader.Get<int>(1), std::runtime_error);

    // A column's type decides what a number becomes that is given as text.
    database.Execute("create table codes (code text, value varchar, loose);");
    database.Execute("insert into codes values (7, 8, 9);");
    EXPECT_EQ(One<std::string>(database, "code from codes"), "7");
    EXPECT_EQ(One<std::string>(database, "value from codes"), "8");
    // The column without a type keeps 9 as an integer, so reading it as text throws.
    EXPECT_THROW(One<std::string>(database, "loose from codes"), std::runtime_error);
}

TEST_F(DatabaseTest, BadStatementsThrow)
{
    Database database(_path);
    database.Execute("create table texts (idx integer, en text);");
    database.Execute("insert into texts values (1, 'Yes');");
    // SQLite can take an unknown name in double quotes as plain text, which would give "kr" for
    // each row instead of an error.
    EXPECT_THROW(database.Query("select \"kr\" from texts;"), std::runtime_error); // a missing column, no text
    EXPECT_THROW(database.Query("selec 1"), std::runtime_error);
    // Wrong use of the call, such as no statement, two statements or a wrong number of values, is
    // an invalid_argument; what SQLite itself rejects is a runtime_error.
    EXPECT_THROW(database.Query(";"), std::invalid_argument);
    EXPECT_THROW(database.Execute("delete from texts; delete from texts;"), std::invalid_argument);
    EXPECT_THROW(database.Query("select ?"), std::invalid_argument);
    EXPECT_THROW(database.Query("select ?", 1, 2), std::invalid_argument);
    // Still 1, so not even the first half of the refused pair of statements was run.
    EXPECT_EQ(One<int>(database, "count(*) from texts"), 1);
}

TEST_F(DatabaseTest, OpenAndClose)
{
    // Read-only access must not create the missing file.
    EXPECT_THROW(Database(_path, Database::Access::ReadOnly), std::runtime_error);
    Database writer(_path);
    writer.Execute("create table t (id integer);");
    Database reader(_path, Database::Access::ReadOnly);
    EXPECT_EQ(One<int>(reader, "count(*) from t"), 0);
    EXPECT_THROW(reader.Execute("insert into t values (1);"), std::runtime_error);

    // A plain copy of the open file has the newest rows.
    writer.Execute("insert into t values (1);");
    // The writer is still open, so its new row must be in the main file itself and not in a log
    // beside it.
    Files::Copy(_path, _folder + "/copy.db");
    Database copy(_folder + "/copy.db");
    EXPECT_EQ(One<int>(copy, "count(*) from t"), 1);

    RowReader rows = writer.Query("select id from t");
    writer.Close();
    writer.Close();
    EXPECT_TRUE(rows.Read()); // a reader that is left open does no harm
    EXPECT_THROW(writer.Query("select 1"), std::runtime_error);

    Files::WriteText(_path, std::string(5000, 'x'));
    // Opening does not throw yet; the damage shows at the first query.
    Database broken(_path);
    EXPECT_THROW(broken.Query("select * from sqlite_master"), std::runtime_error);
}

TEST_F(DatabaseTest, ACopyHoldsNothingOfWhatWasCleared)
{
    Database database(_path);
    database.Execute("create table last_user_login (user_id varchar, acc_key varchar);");
    // In one transaction the 500 inserts are committed together instead of one by one.
    database.Execute("begin;");
    for (int i = 0; i < 500; ++i)
        database.Execute(
            "insert into last_user_login values (?, ?);", std::to_string(i), "secret-key-" + std::to_string(i));
    database.Execute("commit;");
    // SQLite can leave deleted content in the free space of a file, so a copy of the raw pages
    // might still hold this key.
    database.Execute("delete from last_user_login where user_id='7';");

    const std::string copyPath = _folder + "/_user.db";
    Files::WriteText(copyPath, "an older copy");
    database.CopyTo(copyPath, { "update last_user_login set acc_key='';" });
    // Shows that the search does find keys in the raw bytes; otherwise the next check would prove
    // nothing.
    EXPECT_THAT(std::string(AsText(Files::ReadAll(_path))), HasSubstr("secret-key"));
    EXPECT_THAT(std::string(AsText(Files::ReadAll(copyPath))), Not(HasSubstr("secret-key")));
    Database copy(copyPath);
    // 500 rows less the deleted one. The statement given to CopyTo changes the copy alone, so the
    // original still has its keys.
    EXPECT_EQ(One<int>(copy, "count(*) from last_user_login where acc_key=''"), 499);
    EXPECT_EQ(One<std::string>(database, "acc_key from last_user_login where user_id='8'"), "secret-key-8");
}
