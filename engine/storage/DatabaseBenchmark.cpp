/*
 * Measures what the storage costs: changing a record, replacing a large one, opening a file and
 * reading through a held handle. A bare SQLite insert gives the floor against which the writes can
 * be judged. Each benchmark sets up its own temporary folder before the timed loop, so that the
 * setup isn't counted.
 */
#include "engine/storage/Database.h"
#include "engine/testing/TemporaryFolder.h"

#include <benchmark/benchmark.h>
#include <sqlite3.h>

namespace engine {
namespace {

struct Step {
    int Count = column("count");
    std::vector<int> Rewards = column("rewards");
};

struct Cake {
    std::string EpId = key("ep_id");
    int EpIndex = column("ep_index");
    int SyncCount = column("sync_count", 1);
    int State = column("state");
    std::string EndTime = column("end_time");
    std::vector<Step> Steps = column("steps");
};

struct Table {
    std::string Name = key("name");
    std::map<std::string, Value> Values = column("values");
};

struct Saves {
    testing::TemporaryFolder folder;
    Database database = Database::Open(folder / "user.db");
};

// The least cost of any write: one row by a prepared statement, with the same settings.
void BareInsert(benchmark::State& state)
{
    const testing::TemporaryFolder folder;
    sqlite3* connection = nullptr;
    sqlite3_stmt* insert = nullptr;
    sqlite3_open((folder / "bare.db").c_str(), &connection);
    sqlite3_exec(connection,
                 "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;"
                 "PRAGMA wal_autocheckpoint = 10000; CREATE TABLE Cake (place INTEGER PRIMARY KEY, count)",
                 nullptr, nullptr, nullptr);
    // The primary key is fixed at 1, so that each round overwrites the same row and the table
    // doesn't grow with the number of rounds.
    sqlite3_prepare_v2(connection, "INSERT OR REPLACE INTO Cake VALUES (1, ?)", -1, &insert, nullptr);
    int count = 0;
    for (auto _ : state) {
        sqlite3_bind_int(insert, 1, ++count);
        sqlite3_step(insert);
        sqlite3_reset(insert);
    }
    sqlite3_finalize(insert);
    sqlite3_close(connection);
}
BENCHMARK(BareInsert);

void ChangeARecord(benchmark::State& state)
{
    Saves saves;
    // Steps gets five equal entries, not two: 5 can't become a Step, so the vector takes it as a
    // count and the braces after it as the value to repeat.
    const Stored<Cake> cake = saves.database.Add(Cake{
        .EpId = "ep01_ny",
        .EndTime = "2026-12-18T09:52:22.123Z",
        .Steps = {5, {.Count = 3, .Rewards = {1, 2, 3}}}
    });
    for (auto _ : state)
        saves.database.Change(cake, [](Cake& changed) { ++changed.SyncCount; });
}
BENCHMARK(ChangeARecord);

// The player's values are written as a whole.
void ReplaceATable(benchmark::State& state)
{
    // The first round finds no "user" and adds it; later ones overwrite that record. Replace()
    // takes its argument by value, so copying the map is part of the time.
    Saves saves;
    Table table{.Name = "user"};
    for (int i = 0; i < state.range(0); ++i)
        table.Values["try_count_level_" + std::to_string(i)] = i;
    for (auto _ : state)
        saves.database.Replace(table);
}
BENCHMARK(ReplaceATable)->Arg(100)->Arg(3000);

void OpenAndRead(benchmark::State& state)
{
    Saves saves;
    Table table{.Name = "user"};
    for (int i = 0; i < state.range(0); ++i)
        table.Values["try_count_level_" + std::to_string(i)] = i;
    saves.database.Add(table);
    for (auto _ : state) {
        // Without closing, the file would still be open and Open() would share its records instead
        // of reading them. The time for closing is counted too.
        saves.database.Close();
        saves.database = Database::Open(saves.folder / "user.db");
        benchmark::DoNotOptimize(saves.database.Find<Table>("user"));
    }
}
BENCHMARK(OpenAndRead)->Arg(100)->Arg(3000);

void ReadAHeldRecord(benchmark::State& state)
{
    // No search is involved: the arrow follows the handle to its row and checks that it wasn't
    // removed.
    Saves saves;
    const Stored<Cake> cake = saves.database.Add(Cake{.EpId = "ep01_ny"});
    for (auto _ : state)
        benchmark::DoNotOptimize(cake->SyncCount);
}
BENCHMARK(ReadAHeldRecord);

} // namespace
} // namespace engine
