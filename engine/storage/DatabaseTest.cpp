/*
 * Checks the storage through its public interface on real files in temporary folders. Most tests
 * change records, then reopen the file or imitate a killed program, and compare what comes back
 * from the disk. Others act on the files from outside, with plain SQLite, overwritten bytes, a
 * full disk or a second process. Log lines are caught where a test expects or tolerates
 * complaints, as reporting damage is part of what is promised.
 */
#include "engine/storage/Database.h"

#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/FullDisk.h"
#include "engine/testing/TemporaryFolder.h"

#include <csignal>
#include <gtest/gtest.h>
#include <random>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {
namespace {

struct Reward {
    int Type = column("reward_type");
    Value Amount = column("amount");

    bool operator==(const Reward&) const = default;
};

struct Step {
    int Count = column("count");
    std::vector<Reward> Rewards = column("rewards");

    bool operator==(const Step&) const = default;
};

struct Cake {
    std::string EpId = key("ep_id");
    int EpIndex = column("ep_index");
    // The default isn't 0, so that a test can tell a missing column that got its default from one
    // that was merely zeroed.
    int SyncCount = column("sync_count", 1);
    std::vector<Step> Steps = column("steps");

    bool operator==(const Cake&) const = default;
};

// Has no key, so each Add() adds a record.
struct Roll {
    int EpIndex = column("ep_index");
    std::string Name = column("name");
};

struct Everything {
    int Id = key("id");
    bool Bool = column("bool");
    std::int64_t Long = column("long");
    float Float = column("float");
    double Double = column("double");
    // The column is named after an SQL keyword, so the statements work only if they quote the
    // names of columns.
    std::string Text = column("select");
    Bytes bytes = column("bytes");
    Date date = column("date");
    // An empty value and none at all are different here; the test below stores both.
    std::optional<std::string> Maybe = column("maybe", std::nullopt);
    std::optional<Bytes> MaybeBytes = column("maybe_bytes", std::nullopt);
    std::vector<int> Numbers = column("numbers");
    std::vector<std::string> Texts = column("texts");
    std::map<std::string, Value> Values = column("values");
    Reward reward = column("reward");
    Value Any = column("any");

    bool operator==(const Everything&) const = default;
};

// Uses SQLite directly, as another program would.
void Execute(const std::filesystem::path& file, const std::string& sql)
{
    sqlite3* connection = nullptr;
    sqlite3_open(file.c_str(), &connection);
    char* error = nullptr;
    EXPECT_EQ(sqlite3_exec(connection, sql.c_str(), nullptr, nullptr, &error), SQLITE_OK) << error;
    sqlite3_close(connection);
}

// The order of the members matters: path is made from folder and database from path. Destruction
// runs the other way round, so the database is closed before its folder goes.
struct Saves {
    explicit Saves(const char* name = "user.db") : path(folder / name) {}

    testing::TemporaryFolder folder;
    std::filesystem::path path;
    Database database = Database::Open(path);

    void Reopen()
    {
        // Open() runs before its result is assigned. Without closing first, it would find the file
        // still open and share the records in memory, and the test would prove nothing about the
        // disk.
        database.Close();
        database = Database::Open(path);
    }
    // Leaves the files as the program would that is killed now.
    void Kill()
    {
        // Copied while the database is open, so the log is still as the last write left it.
        // Whatever closing does to the files is then thrown away with the folder, and the
        // duplicate takes its place. The database is closed afterwards; tests open it again
        // themselves.
        const std::filesystem::path left = folder.Path().string() + "-left";
        std::filesystem::copy(folder.Path(), left);
        database.Close();
        std::filesystem::remove_all(folder.Path());
        std::filesystem::rename(left, folder.Path());
    }
    // Acts as another game version.
    void Execute(const std::string& sql)
    {
        // An open database locks out other connections, so the SQL could not run before this.
        database.Close();
        engine::Execute(path, sql);
        database = Database::Open(path);
    }
};

// Changes a letter in the middle.
void Scratch(const std::filesystem::path& file, char letter)
{
    // The file must exist, as the result is used unchecked. Its length stays the same, so only a
    // look at the content can reveal the change.
    std::string content = *ReadFile(file);
    content[content.size() / 2] = letter;
    ASSERT_TRUE(WriteFile(file, content));
}

TEST(Database, KeepsEveryKindOfMember)
{
    Saves saves;
    // With nothing set its key is 0, by which it is looked up below.
    const Everything plain;
    // Values that are easily spoiled on the way: integers beyond 32 bits, quotes, a zero byte,
    // empty text beside none. The length of Text is given because a plain literal would end at the
    // zero byte: 15 bytes before it, the zero, a space and two for the é make 19.
    const Everything full{
        .Id = 7,
        .Bool = true,
        .Long = -(1ll << 62),
        .Float = 0.1f,
        .Double = 1e300,
        .Text = std::string("a'\"; DROP TABLE\0 é", 19),
        .bytes = {0, 1, 255},
        .date = *ParseDate("2026-12-18T09:52:22.1234567Z"),
        .Maybe = "",
        .MaybeBytes = Bytes{1, 2},
        .Numbers = {3, -1},
        .Texts = {"", "b"},
        .Values = {{"a", 1ll << 40},
                  {"b", 2.0},
                  {"c", 0.1f},
                  {"d", "1"},
                  {"e", Bytes{7}},
                  {"f", {}},
                  {"g", true},
                  {"h", Date(Ticks(5))}},
        .reward = {.Type = 1, .Amount = "offer"},
        .Any = 0.5f
    };
    saves.database.Add(plain);
    saves.database.Add(full);

    // Until here the records could come from memory; now they must be read from the file.
    saves.Reopen();
    EXPECT_EQ(*saves.database.Find<Everything>(0), plain);
    EXPECT_EQ(*saves.database.Find<Everything>(7), full);
    EXPECT_FALSE(saves.database.Find<Everything>(8));
}

TEST(Database, HeldRecordsStayLive)
{
    Saves saves;
    // A detour through the parent folder spells the same file differently. Both objects must still
    // share one set of records.
    Database other = Database::Open(saves.folder / "../" / saves.folder.Path().filename() / "user.db");
    const Stored<Cake> cake = saves.database.Add(Cake{.EpId = "ep01", .Steps = {{.Count = 5}}});

    // Replaces the whole record, so the five-count step is gone as well, while the handle from the
    // other object stays valid.
    other.Replace(Cake{.EpId = "ep01", .EpIndex = 3, .SyncCount = 4});
    EXPECT_EQ(*cake, (Cake{.EpId = "ep01", .EpIndex = 3, .SyncCount = 4}));
    // Handles are equal when they lead to the same record in memory, not merely to equal content.
    EXPECT_EQ(other.Find<Cake>("ep01"), cake);
    other.Change(cake, [](Cake& changed) { ++changed.SyncCount; });
    EXPECT_EQ(saves.database.Find<Cake>("ep01")->SyncCount, 5);

    other.Remove(cake);
    EXPECT_FALSE(cake);
    // The handle is checked before the action is called, so nothing is changed.
    EXPECT_THROW(other.Change(cake, [](Cake&) {}), std::logic_error);
    EXPECT_FALSE(saves.database.Find<Cake>("ep01"));

    // No record has this key, so Replace() adds one.
    const Stored<Cake> last = other.Replace(Cake{.EpId = "ep02"});
    testing::CaughtLog log;
    // The other object still holds the file. So the handle goes on working and the file can't be
    // deleted until that one closes too.
    saves.database.Close();
    EXPECT_TRUE(last);
    EXPECT_FALSE(Database::Delete(saves.path));
    other.Close();
    EXPECT_FALSE(last);
    EXPECT_TRUE(Database::Delete(saves.path));
    EXPECT_TRUE(std::filesystem::is_empty(saves.folder.Path()));
    saves.database = Database::Open(saves.path);
    // Opening the path again makes new records; a handle from before doesn't come back to life.
    EXPECT_FALSE(last);
    EXPECT_TRUE(saves.database.All<Cake>().empty());
}

TEST(Database, TransactionsAreWholeOrNothing)
{
    Saves saves;
    const Stored<Cake> cake = saves.database.Add(Cake{.EpId = "ep01"});
    const Stored<Cake> old = saves.database.Add(Cake{.EpId = "ep00"});

    // A transaction of its own, which ends well before the one around it fails. Its changes must
    // be undone all the same.
    const auto change = [&] {
        saves.database.Write([&] {
            saves.database.Change(cake, [](Cake& changed) { changed.EpIndex = 7; });
            saves.database.Add(Cake{.EpId = "ep02"});
            saves.database.Remove(old);
        });
    };
    saves.database.Write([&] {
        saves.database.Add(Roll{.Name = "outer"});
        // The inner transaction fails and takes back what it did. The exception is caught here,
        // inside the outer one, which therefore still stores its Roll.
        EXPECT_THROW(saves.database.Write([&] {
            change();
            // The key is taken.
            saves.database.Add(Cake{.EpId = "ep01"});
        }),
                     std::logic_error);
    });
    // The first round looks at the records in memory, the second at what was read back from the
    // file. Both must agree.
    for (int i = 0; i < 2; ++i) {
        // These are ep01 and ep00: the addition of ep02 and the removal of ep00 were both undone.
        EXPECT_EQ(saves.database.All<Cake>().size(), 2u);
        EXPECT_EQ(saves.database.Find<Cake>("ep01")->EpIndex, 0);
        EXPECT_EQ(saves.database.All<Roll>().size(), 1u);
        saves.Reopen();
    }

    // The same removal, this time in a transaction that succeeds, must last.
    saves.database.Write([&] { saves.database.Remove(saves.database.Find<Cake>("ep00")); });
    saves.Reopen();
    EXPECT_EQ(saves.database.All<Cake>().size(), 1u);
}

TEST(Database, KeepsTheOrderOfStorage)
{
    Saves saves;
    // The indices come unsorted and twice each, to test both the sorting and the order among
    // equals.
    for (const auto& [index, name] : {
             std::pair(2, "a"), {1, "b"},
               {2, "c"},
               {1, "d"}
    })
        saves.database.Replace(Roll{.EpIndex = index, .Name = name});
    // Changing a record must not move it to the end.
    saves.database.Change(saves.database.All<Roll>()[0], [](Roll& roll) { roll.Name = "A"; });

    saves.Reopen();
    std::string names;
    for (const Stored<Roll>& roll : saves.database.All(&Roll::EpIndex))
        names += roll->Name;
    // Index 1 has b and d, index 2 has A and c, each pair in the order of adding. Had the change
    // moved A behind c, this would be "bdcA".
    EXPECT_EQ(names, "bdAc");
}

TEST(Database, OpensTheSavesOfOtherVersions)
{
    const testing::CaughtLog quiet;
    Saves saves;
    // The table lacks sync_count and steps, and has a column and a neighbour that no struct here
    // describes.
    saves.Execute("CREATE TABLE Cake (\"#\" INTEGER PRIMARY KEY, ep_id, ep_index, frosting);"
                  "INSERT INTO Cake VALUES (1, 'ep01', 3, 'pink');"
                  "CREATE TABLE Pie (ep_id); INSERT INTO Pie VALUES ('ep01')");

    const Stored<Cake> cake = saves.database.Find<Cake>("ep01");
    // What the file lacked got the defaults of the struct: a SyncCount of 1 and no steps.
    EXPECT_EQ(*cake, (Cake{.EpId = "ep01", .EpIndex = 3, .SyncCount = 1}));
    saves.database.Change(cake, [](Cake& changed) { changed.EpIndex = 4; });

    // Unknown columns and tables are still there.
    saves.Execute("CREATE TABLE Roll (name); INSERT INTO Roll SELECT frosting || ep_index FROM Cake, Pie");
    // Cake and Pie have one row each, so joining them gives one Roll. Its name can only be "pink4"
    // if frosting and Pie survived and the change to 4 reached the file.
    EXPECT_EQ(saves.database.All<Roll>().at(0)->Name, "pink4");
}

TEST(Database, MendsWhatOtherProgramsSpoil)
{
    // One is a list that breaks off in the middle, the other a text where a number belongs.
    for (const char* damage : {"steps = '[{\"count\":'", "ep_index = 'third'"}) {
        SCOPED_TRACE(damage);
        Saves saves;
        saves.database.Add(Cake{.EpId = "ep01"});
        saves.database.Add(Cake{.EpId = "ep02", .EpIndex = 2});
        testing::CaughtLog log;
        // Three cases in one go: ep02 becomes unreadable, ep01 gets a valid new value that must be
        // accepted, and ep03 is unreadable from the start.
        saves.Execute(fmt::format("UPDATE Cake SET {} WHERE ep_id = 'ep02';"
                                  "UPDATE Cake SET ep_index = 5 WHERE ep_id = 'ep01';"
                                  "INSERT INTO Cake (ep_id, steps) VALUES ('ep03', 'x')",
                                  damage));
        // The second round shows that the mended state lasts after reopening, and that the
        // unreadable record is reported again.
        for (int i = 0; i < 2; ++i) {
            EXPECT_EQ(saves.database.Find<Cake>("ep01")->EpIndex, 5);
            ASSERT_TRUE(saves.database.Find<Cake>("ep02"));
            // With 'third' in the column, the 2 can't come from the changed row, only from the
            // state before the other program's change.
            EXPECT_EQ(saves.database.Find<Cake>("ep02")->EpIndex, 2);
            // Records that were never valid stay in the file, but hidden.
            EXPECT_FALSE(saves.database.Find<Cake>("ep03"));
            EXPECT_NE(log.Take().find("Cake 3 can't be read. steps: "), std::string::npos);
            saves.Reopen();
        }
        // An empty list is valid, so the hidden record appears once it can be read.
        saves.Execute("UPDATE Cake SET steps = '[]'");
        EXPECT_TRUE(saves.database.Find<Cake>("ep03"));
    }
}

// All that a file and its log can suffer while nobody has them open, once it was tidied and once after the
// program was killed.
TEST(Database, RestoresDamagedFiles)
{
    const struct {
        const char* name;
        void (*damage)(const std::filesystem::path& file);
        // How many records must come back: 399 and the last one, unless file and copy are both
        // spoiled.
        int left = 400;
    } cases[] = {
        {"foreign content", [](const auto& file) { ASSERT_TRUE(WriteFile(file, "soup")); }},
        {"empty", [](const auto& file) { ASSERT_TRUE(WriteFile(file, "")); }},
        {"gone", [](const auto& file) { std::filesystem::remove(file); }},
        {"a folder",
         [](const auto& file) {
             std::filesystem::remove(file);
             std::filesystem::create_directory(file);
         }},
        {"cut short", [](const auto& file) { std::filesystem::resize_file(file, 10'000); }},
        {"a letter", [](const auto& file) { Scratch(file, 'x'); }},
        {"the copy", [](const auto& file) { Scratch(file.string() + ".copy", 'x'); }},
        {"no copy", [](const auto& file) { std::filesystem::remove(file.string() + ".copy"); }},
        {"a foreign copy",
         [](const auto& file) {
             // Creates a copy that is intact in itself but was made for another file.
             Database other = Database::Open(file.string() + "2");
             other.Close();
             std::filesystem::rename(file.string() + "2.copy", file.string() + ".copy");
         }},
        // This merges the log and then deletes it.
        {"seen by another program", [](const auto& file) { Execute(file, "SELECT * FROM Roll"); }},
        {"file and copy",
         [](const auto& file) {
             ASSERT_TRUE(WriteFile(file, "soup"));
             ASSERT_TRUE(WriteFile(file.string() + ".copy", "soup"));
         }, 0},
    };
    // Caught for the whole test, and emptied after each case so that a failure shows only its own
    // lines.
    testing::CaughtLog log;
    for (const auto& [name, damage, left] : cases)
        for (const bool isKilled : {false, true}) {
            SCOPED_TRACE(fmt::format("{}, {}", name, isKilled ? "killed" : "closed"));
            Saves saves;
            saves.database.Write([&] {
                // About 40 KB of names, so that cutting the file to 10,000 bytes really takes
                // records away.
                for (int i = 0; i < 399; ++i)
                    saves.database.Add(Roll{.Name = std::string(100, 'o')});
            });
            // Brings the 399 into the file and its copy. The one added next is in neither yet, so
            // after a kill it exists only in the log, and restoring the copy alone would give 399.
            saves.database.Tidy();
            saves.database.Add(Roll{.Name = "last"});
            isKilled ? saves.Kill() : saves.database.Close();
            damage(saves.path);
            saves.database = Database::Open(saves.path);
            ASSERT_TRUE(saves.database.IsOpen()) << log.Take();
            EXPECT_EQ(saves.database.All<Roll>().size(), left);
            // Only a database that had to begin anew counts as lost; one restored from its copy
            // doesn't.
            EXPECT_EQ(saves.database.IsLost(), left == 0);
            if (left > 0)
                EXPECT_EQ(saves.database.All<Roll>().back()->Name, "last");
            else
                EXPECT_TRUE(std::filesystem::exists(saves.path.string() + ".damaged"));
            log.Take();
        }
}

TEST(Database, LosesAtMostWhatADamagedLogHeld)
{
    const struct {
        const char* name;
        void (*damage)(const std::filesystem::path& log);
    } cases[] = {
        {"gone",           [](const auto& log) { std::filesystem::remove(log); }                         },
        {"cut short",      [](const auto& log) { std::filesystem::resize_file(log, file_size(log) / 2); }},
        {"scratched",      [](const auto& log) { Scratch(log, '?'); }                                    },
        {"another file's",
         [](const auto& log) {
             // The log is intact but was written under another file name, and must not bring its
             // record into this database. Kill() keeps the log from being tidied away.
             Saves other("global.db");
             other.database.Add(Roll{.Name = "another player's"});
             other.Kill();
             std::filesystem::copy_file(other.path.string() + "-wal", log,
                                        std::filesystem::copy_options::overwrite_existing);
         }                                                                                               },
    };
    testing::CaughtLog log;
    for (const auto& [name, damage] : cases) {
        SCOPED_TRACE(name);
        Saves saves;
        saves.database.Add(Roll{.Name = "kept"});
        // A write goes to the log, not yet to the file.
        EXPECT_GT(std::filesystem::file_size(saves.path.string() + "-wal"), 0u)
            << "nobody waits for the disk";
        // Separates the two records: "kept" is merged into the file, while "lost" will be in the
        // log alone.
        saves.database.Tidy();
        saves.database.Add(Roll{.Name = "lost"});
        saves.Kill();
        log.Take();
        damage(saves.path.string() + "-wal");
        saves.database = Database::Open(saves.path);
        ASSERT_EQ(saves.database.All<Roll>().size(), 1u);
        EXPECT_EQ(saves.database.All<Roll>()[0]->Name, "kept");
        // A log that is gone can't be told from one that another program merged and deleted, so no
        // line is demanded for it.
        if (std::string_view(name) != "gone")
            EXPECT_NE(log.Take().find("user.db"), std::string::npos) << "nobody would know why";
    }
}

// Runs the action in a forked child and returns its result as an exit status, which holds only 0
// to 255. The child leaves by _exit(), so it neither runs the destructors of objects inherited
// from the test nor goes on with the tests.
int InAnotherProcess(const std::function<int()>& action)
{
    const pid_t child = fork();
    if (child == 0)
        _exit(action());
    int state = 0;
    waitpid(child, &state, 0);
    return WEXITSTATUS(state);
}

TEST(Database, BelongsToOneProgramAtATime)
{
    Saves saves;
    saves.database.Add(Cake{.EpId = "ep01"});
    const auto open = [&] {
        const testing::CaughtLog quiet;
        return Database::Open(saves.path).IsOpen() ? 1 : 0;
    };
    // Uses plain SQLite because the child inherits the memory of the test, where the database
    // counts as open: Database::Open() would share it instead of meeting the lock.
    EXPECT_EQ(InAnotherProcess([&] {
                  sqlite3* connection = nullptr;
                  sqlite3_open(saves.path.c_str(), &connection);
                  return sqlite3_exec(connection, "DELETE FROM Cake", nullptr, nullptr, nullptr) ==
                         SQLITE_BUSY;
              }),
              1);
    // Closed before the next fork, so that the child has to open the file itself.
    saves.database.Close();
    EXPECT_EQ(InAnotherProcess(open), 1);
}

TEST(Database, MovesWhileNobodyHasItOpen)
{
    Saves saves;
    saves.database.Add(Cake{.EpId = "ep01"});
    const std::filesystem::path other = saves.folder / "other.db";
    {
        const testing::CaughtLog log;
        EXPECT_FALSE(Database::Move(saves.path, other));
    }
    saves.database.Close();
    // The target has an old file and a leftover journal. Both must go, or SQLite could apply the
    // journal to the file that was moved there.
    ASSERT_TRUE(WriteFile(other, "an old one"));
    ASSERT_TRUE(WriteFile(other.string() + "-journal", "of a crash"));
    ASSERT_TRUE(Database::Move(saves.path, other));
    EXPECT_FALSE(exists(std::filesystem::path(other.string() + "-journal")));
    // The temporary database lives until the end of this expression, so the record can still be
    // reached when it is tested.
    EXPECT_TRUE(Database::Open(other).Find<Cake>("ep01"));
    // Nothing is left under the old name, so this begins an empty database.
    saves.database = Database::Open(saves.path);
    EXPECT_FALSE(saves.database.Find<Cake>("ep01"));
}

TEST(Database, GoesOnWhenTheDiskIsFull)
{
    Saves saves;
    testing::CaughtLog log;
    const Stored<Cake> cake = saves.database.Add(Cake{.EpId = "ep01"});
    {
        // The disk is full until the end of this block; Flush() must succeed after it.
        const testing::FullDisk full;
        // None of the changes may throw, although the disk takes none of them.
        for (int i = 1; i <= 5; ++i)
            saves.database.Change(cake, [&](Cake& changed) { changed.EpIndex = i; });
        // Taking the text also empties the log, so the check for silence below sees only what came
        // later.
        EXPECT_NE(log.Take().find("Changed records wait for the disk."), std::string::npos);
        // The file doesn't know the class yet.
        saves.database.Add(Roll{.Name = "late"});
        EXPECT_FALSE(saves.database.Flush());
        saves.database.Tidy();
        EXPECT_EQ(log.Take(), "") << "one line is enough";
        // A new database can't begin without the disk, unlike one that is already open.
        EXPECT_FALSE(Database::Open(saves.folder / "other.db").IsOpen());
        EXPECT_NE(log.Take().find("other.db can't be used: "), std::string::npos);
    }
    EXPECT_EQ(cake->EpIndex, 5);
    EXPECT_TRUE(saves.database.Flush());

    // Killed rather than closed, so that the records must have been stored by Flush() and not by
    // closing.
    saves.Kill();
    saves.database = Database::Open(saves.path);
    EXPECT_EQ(saves.database.Find<Cake>("ep01")->EpIndex, 5);
    EXPECT_EQ(saves.database.All<Roll>().at(0)->Name, "late");

    // A full disk spoils no save, whenever it fills up.
    saves.database.Change(saves.database.Find<Cake>("ep01"), [](Cake& changed) { changed.EpIndex = 6; });
    // In the first round the change is still in the log when the disk fills up; the second starts
    // from what the first left behind.
    for (int i = 0; i < 2; ++i) {
        {
            const testing::FullDisk full;
            saves.database.Tidy();
            // Opening an existing save must work on a full disk too, and show the latest value.
            saves.Reopen();
            EXPECT_EQ(saves.database.Find<Cake>("ep01")->EpIndex, 6);
        }
        saves.Reopen();
        EXPECT_EQ(saves.database.Find<Cake>("ep01")->EpIndex, 6);
    }
}

// Two records always change together, and each transaction that is done is reported.
[[noreturn]] void WriteUntilKilled(const std::filesystem::path& path, int report)
{
    Database database = Database::Open(path);
    const Stored<Cake> first = database.Replace(Cake{.EpId = "first"});
    const Stored<Cake> second = database.Replace(Cake{.EpId = "second"});
    for (int i = 1;; ++i) {
        database.Write([&] {
            for (const Stored<Cake>& cake : {first, second})
                database.Change(cake, [i](Cake& changed) {
                    changed.SyncCount = i;
                    // The number of steps runs from 0 to 49, so the transactions differ in size:
                    // for i = 120 there are 20 steps with a Count of 120.
                    changed.Steps.assign(static_cast<std::size_t>(i % 50), Step{.Count = i});
                });
        });
        // Tidying now and then lets the kill also hit the moment when the log is merged or the
        // copy renewed.
        if (i % 100 == 0)
            database.Tidy();
        // Sent only after Write() has returned, so a number in the pipe stands for a transaction
        // that must survive.
        [[maybe_unused]] const auto size = write(report, &i, sizeof i);
    }
}

TEST(Database, LosesNothingWhenTheProgramIsKilled)
{
    // A fixed seed gives the same series of waiting times in each run.
    std::mt19937 random(1);
    for (int i = 0; i < 40; ++i) {
        Saves saves;
        // The child must open the file by itself, and the parent must not hold it meanwhile.
        saves.database.Close();
        int pipe[2];
        ASSERT_EQ(::pipe(pipe), 0);
        const pid_t child = fork();
        if (child == 0)
            WriteUntilKilled(saves.path, pipe[1]);
        // As long as the parent keeps this end open, read() would wait for more instead of
        // reporting the end, and the loop below would not finish.
        close(pipe[1]);
        // Waits less than 30 ms, so some children may die while they are still opening the file.
        usleep(random() % 30'000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        int stored = 0;
        // The pipe keeps what was sent before the kill. The last number read is the latest
        // transaction reported.
        while (read(pipe[0], &stored, sizeof stored) > 0)
            ;
        close(pipe[0]);

        saves.database = Database::Open(saves.path);
        ASSERT_TRUE(saves.database.IsOpen());
        const Stored<Cake> first = saves.database.Find<Cake>("first");
        const Stored<Cake> second = saves.database.Find<Cake>("second");
        // Nothing was reported, so the records need not exist yet; that the file opens is enough.
        if (stored == 0)
            continue;
        ASSERT_TRUE(first && second);
        // Not equal, because the child may die after storing a transaction and before reporting
        // it.
        EXPECT_GE(first->SyncCount, stored);
        // Had half a transaction been stored, the two records would differ.
        EXPECT_EQ(first->SyncCount, second->SyncCount);
        EXPECT_EQ(first->Steps, second->Steps);
        // A kill must not be mistaken for damage, which would leave a file put aside.
        EXPECT_FALSE(std::filesystem::exists(saves.path.string() + ".damaged"));
    }
}

} // namespace
} // namespace engine
