/*
 * Reads the same rows through the engine's RowReader and through SQLite's own C functions, into
 * equal structs. Both open one database file read-only, which the first call of FilledFile
 * creates. Each round runs the query anew, collects all rows and checks their number.
 */
#include <benchmark/benchmark.h>
#include <sqlite3.h>
#include <unistd.h>

#include "engine/sql/Database.h"

// 10,000 rows of a table like those of the game data, read with their types.
namespace {
constexpr const char* kQuery = "select idx, price, name, for_sale from items;";

struct Item {
    uint32_t Index;
    float Price;
    std::string Name;
    bool IsForSale;
};

const std::string& FilledFile()
{
    static const std::string path = [] {
        const std::string name = "/tmp/bench-rows-" + std::to_string(getpid()) + ".db";
        // A file left by an earlier process with the same id would make the create statement fail.
        remove(name.c_str());
        Database database(name);
        database.Execute("create table items (idx integer, price real, name text, for_sale tinyint);");
        // One transaction around all inserts; otherwise SQLite would commit each of them to the
        // disk by itself.
        database.Execute("begin;");
        for (int i = 0; i < 10'000; ++i) {
            // Row 5 becomes 5, 0.05, "A longer name of item 5" and 1.
            database.Execute("insert into items values (?, ?, ?, ?);", i, float(i) / 100,
                "A longer name of item " + std::to_string(i), i % 2);
        }
        database.Execute("commit;");
        return name;
    }();
    return path;
}

void Reader(benchmark::State& state)
{
    Database database(FilledFile(), Database::Access::ReadOnly);
    for (auto _ : state) {
        std::vector<Item> items;
        for (RowReader row = database.Query(kQuery); row.Read();) {
            // The column numbers follow the order of names in kQuery, as they do in Sqlite below.
            items.push_back({ row.Get<uint32_t>(0), row.Get<float>(1), row.Get<std::string>(2), row.Get<bool>(3) });
        }
        if (items.size() != 10'000)
            state.SkipWithError("rows are missing");
    }
}

void Sqlite(benchmark::State& state)
{
    sqlite3* connection = nullptr;
    sqlite3_open_v2(FilledFile().c_str(), &connection, SQLITE_OPEN_READONLY, nullptr);
    for (auto _ : state) {
        std::vector<Item> items;
        sqlite3_stmt* row = nullptr;
        sqlite3_prepare_v2(connection, kQuery, -1, &row, nullptr);
        while (sqlite3_step(row) == SQLITE_ROW) {
            // SQLite's text stays valid only until the next step at the latest, so it is copied
            // into the string here.
            items.push_back({ uint32_t(sqlite3_column_int64(row, 0)), float(sqlite3_column_double(row, 1)),
                reinterpret_cast<const char*>(sqlite3_column_text(row, 2)), sqlite3_column_int(row, 3) != 0 });
        }
        sqlite3_finalize(row);
        if (items.size() != 10'000)
            state.SkipWithError("rows are missing");
    }
    sqlite3_close(connection);
}
} // namespace

BENCHMARK(Reader)->Unit(benchmark::kMicrosecond);
BENCHMARK(Sqlite)->Unit(benchmark::kMicrosecond);
