/*
 * Checks that prefs come back with the right type and value after a restart, a kill or an update
 * from the old format. Most tests write through the prefs of a TestProcess, end it in some way and
 * read from the prefs of the next start. An end by a kill shows what was already stored by then,
 * without the help of an orderly exit. The last test kills the process at random moments and looks
 * for half-written frames.
 */
#include "app/persistence/Prefs.h"

#include "app/Signals.h"
#include "app/persistence/DatabaseManager.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/KilledProgram.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>
#include <random>

namespace game {
namespace {

using engine::testing::CaughtLog;

TEST(Prefs, KeepValuesOfEveryKind)
{
    TestProcess process;
    const Date dinner = *ParseDate("2026-12-18T19:30:00.123Z");
    auto& before = process.Get<UserPrefs>();
    before.SetBool("bool", true);
    before.SetInt("int", -5);
    // Too big for 32 bits, so it would come back changed if it were cut to an int.
    before.SetLong("long", 5'000'000'000);
    before.SetFloat("float", 0.1f);
    before.SetString("string", "crème");
    before.SetDate("date", dinner);
    // Set and deleted before anything is stored, so it must leave no trace: six keys remain, and
    // reading it gives the default.
    before.SetInt("eaten", 1);
    before.Delete("eaten");
    // The same name as above, but in the other database, so neither may overwrite the other.
    process.Get<GlobalPrefs>().SetInt("int", 7);
    process.Restart();

    const auto& after = process.Get<UserPrefs>();
    EXPECT_TRUE(after.GetBool("bool"));
    EXPECT_EQ(after.GetInt("int"), -5);
    EXPECT_EQ(after.GetLong("long"), 5'000'000'000);
    EXPECT_EQ(after.GetFloat("float"), 0.1f);
    EXPECT_EQ(after.GetString("string"), "crème");
    EXPECT_EQ(after.GetDate("date"), dinner);
    EXPECT_EQ(after.GetInt("eaten", 3), 3);
    EXPECT_EQ(after.GetAllKeys().size(), 6u);
    EXPECT_EQ(process.Get<GlobalPrefs>().GetInt("int"), 7);
}

TEST(Prefs, GoOnWithoutValuesOfTheWrongKind)
{
    CaughtLog log;
    TestProcess process;
    auto& prefs = process.Get<UserPrefs>();
    // Drops what the start has logged, so that the next Take returns only the line about the
    // misfit.
    log.Take();
    prefs.SetString("XP", "many");
    EXPECT_EQ(prefs.GetInt("XP", 7), 7);
    EXPECT_EQ(log.Take(), "XP can't be many. It counts as missing.\n");
    prefs.SetInt("XP", 8);
    EXPECT_EQ(prefs.GetInt("XP", 7), 8);
}

// The record in which earlier versions kept all values.
struct DatabaseKVDict {
    // The names are the same as in Prefs.cpp, so that Prefs::Open finds this record.
    std::string TableKey = key("TableKey");
    std::unordered_map<std::string, Value> Table = column("Table");
};

TEST(Prefs, OpenTheSavesOfEarlierVersions)
{
    TestProcess process;
    process.Stop();
    const std::filesystem::path file = process.folders.Data / "user.db";
    ASSERT_TRUE(Database::Delete(file));
    Database::Open(file).Add(DatabaseKVDict{
        .TableKey = "user", .Table = {{"Coin", 5}, {"CurrentEpisode", "ep02"}, {"speed", 0.5f}}
    });
    // The first start reads 5 from the old record and stores 6. The second must find 6, which
    // fails if the old record still counts.
    for (const int coins : {5, 6}) {
        process.Start();
        auto& prefs = process.Get<UserPrefs>();
        EXPECT_EQ(prefs.GetAllKeys().size(), 3u);
        EXPECT_EQ(prefs.GetInt("Coin"), coins);
        EXPECT_EQ(prefs.GetString("CurrentEpisode"), "ep02");
        EXPECT_EQ(prefs.GetFloat("speed"), 0.5f);
        prefs.SetInt("Coin", 6);
        prefs.ForceFlush();
        process.Stop(TestProcess::End::Killed);
    }
}

TEST(Prefs, KeepListsAtOnce)
{
    TestProcess process;
    auto& before = process.Get<UserPrefs>();
    before.SetInt("wins", 3);
    before.SetArray<int>("ints", {1, -2, 3});
    before.SetArray<std::int64_t>("longs", {5'000'000'000});
    // A vector<bool> has no elements that a pointer could point to, so SetArray copies each one
    // into a plain value first.
    before.SetArray<bool>("bools", {true, false, true});
    // An empty list is stored as a record without bytes, and comes back empty rather than as
    // nullopt like a missing one.
    before.SetArray<float>("none", {});
    before.SetStringArray("strings", {"soup", "", "crème"});
    // Removes `wins` but not the lists. The kill follows without a frame, so both the removal and
    // the lists have to be stored by now.
    before.Clear();
    process.Restart(TestProcess::End::Killed);

    auto& after = process.Get<UserPrefs>();
    EXPECT_TRUE(after.GetAllKeys().empty());
    EXPECT_EQ(after.GetArray<int>("ints"), (std::vector{1, -2, 3}));
    EXPECT_EQ(after.GetArray<std::int64_t>("longs"), (std::vector<std::int64_t>{5'000'000'000}));
    EXPECT_EQ(after.GetArray<bool>("bools"), (std::vector{true, false, true}));
    EXPECT_EQ(after.GetArray<float>("none"), std::vector<float>());
    EXPECT_EQ(after.GetStringArray("strings"), (std::vector<std::string>{"soup", "", "crème"}));
    EXPECT_EQ(after.GetArray<int>("missing"), std::nullopt);
}

TEST(Prefs, AreKeptInACrash)
{
    // Each case is one occasion at which changed values have to reach the disk. The kill right
    // after it leaves no other chance.
    const struct {
        const char* name;
        void (*before)(TestProcess& process);
    } cases[] = {
        {"next frame", [](TestProcess& process) { process.Run(); }                        },
        {"lost focus", [](TestProcess& process) { process.lifecycle.SetFocused(false); }  },
        {"quit",       [](TestProcess& process) { process.lifecycle.Quit(); }             },
        {"flush",      [](TestProcess& process) { process.Get<UserPrefs>().ForceFlush(); }},
    };
    for (const auto& [name, before] : cases) {
        SCOPED_TRACE(name);
        TestProcess process;
        process.Get<UserPrefs>().SetInt("coins", 5);
        before(process);
        process.Restart(TestProcess::End::Killed);
        EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 5);
    }
}

// A service that changes a value when the game loses the focus.
struct PlayTime {
    // Runs while the signal is being handled, so the values have to be stored after the listeners
    // had their turn.
    void OnFocusChanged() { Prefs->SetInt("seconds", 7); }

    GlobalPrefs* Prefs;
};

TEST(Prefs, KeepWhatIsWrittenWhenTheFocusGoes)
{
    TestProcess process;
    PlayTime time{&process.Get<GlobalPrefs>()};
    process.Bus().Subscribe<ApplicationFocusChangedSignal>(&time, &PlayTime::OnFocusChanged);
    process.lifecycle.SetFocused(false);
    process.Restart(TestProcess::End::Killed);
    EXPECT_EQ(process.Get<GlobalPrefs>().GetInt("seconds"), 7);
}

TEST(Prefs, AreWholeWhenTheGameIsKilled)
{
    // A fixed seed, so each run of the test draws the same delays.
    std::mt19937 random(1);
    const CaughtLog log;
    int furthest = 0;
    for (int i = 0; i < 20; ++i) {
        TestProcess process;
        int wins = 0;
        // Both change in the same frame.
        const auto win = [&] {
            // Both values are always equal after a win, so a difference after the kill would mean
            // that only part of a frame was stored.
            process.Get<UserPrefs>().SetInt("coins", ++wins);
            process.Get<UserPrefs>().SetInt("level", wins);
        };
        win();
        // Stores the first win before any kill, which is why there has to be at least 1 coin
        // later.
        process.Stop();
        engine::testing::KillDuring([&] { process.Start(); },
                                    [&] {
                                        // Now and then the win is written by a replacement
                                        // instead. With 7 wins, `fill` makes it 8 in the new file,
                                        // and a kill meanwhile has to leave a complete 7 or 8.
                                        if (wins % 7 == 0)
                                            process.Get<DatabaseManager>().RecreateUserDb(win);
                                        else
                                            win();
                                        process.Run();
                                    },
                                    std::chrono::microseconds(random() % 30'000));
        // This start also finishes or undoes a replacement that the kill has interrupted.
        process.Start();
        const int coins = process.Get<UserPrefs>().GetInt("coins");
        EXPECT_GT(coins, 0);
        EXPECT_EQ(process.Get<UserPrefs>().GetInt("level"), coins);
        furthest = std::max(furthest, coins);
    }
    // If no round got past its first win, all kills came too early and the test has shown nothing.
    EXPECT_GT(furthest, 1);
}

} // namespace
} // namespace game
