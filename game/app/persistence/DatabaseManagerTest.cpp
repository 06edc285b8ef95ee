/*
 * Checks that the player's progress is either replaced completely or kept, and that a full disk is
 * reported and survived. The tests write values through the prefs or records through User(), then
 * make the replacement fail, fill the disk or kill the process. After a restart they read the
 * values back from what was really stored. TestProcess keeps its folder across restarts, but the
 * services have to be fetched anew.
 */
#include "app/persistence/DatabaseManager.h"

#include "app/Signals.h"
#include "app/persistence/Prefs.h"
#include "engine/container/SignalBus.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/FullDisk.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::CaughtLog;

struct Episode {
    std::string Id = key("id");
};

TEST(DatabaseManager, ReplacesTheProgressOrLeavesIt)
{
    const CaughtLog log;
    TestProcess process;
    // Asks for the service at each use, because the loop below restarts the process in between.
    const auto databases = [&]() -> DatabaseManager& { return process.Get<DatabaseManager>(); };
    databases().User().Add(Episode{.Id = "ep01"});
    process.Get<UserPrefs>().SetInt("coins", 1);
    process.Get<GlobalPrefs>().SetInt("music", 1);
    process.Get<GlobalPrefs>().ForceFlush();

    // The change to 2 is made in the new file, which is dropped when `fill` throws. So the old
    // file with 1 coin and the episode has to be back.
    EXPECT_THROW(databases().RecreateUserDb([&] {
        process.Get<UserPrefs>().SetInt("coins", 2);
        throw std::runtime_error("The server's progress makes no sense.");
    }),
                 std::runtime_error);
    EXPECT_TRUE(databases().User().Find<Episode>("ep01"));
    EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 1);

    // The second pass follows a kill without a frame in between, so RecreateUserDb itself must
    // have stored the gems.
    databases().RecreateUserDb([&] { process.Get<UserPrefs>().SetInt("gems", 3); });
    for (const char* when : {"at once", "after a restart"}) {
        SCOPED_TRACE(when);
        EXPECT_FALSE(databases().User().Find<Episode>("ep01"));
        EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 0);
        EXPECT_EQ(process.Get<UserPrefs>().GetInt("gems"), 3);
        EXPECT_EQ(process.Get<GlobalPrefs>().GetInt("music"), 1);
        process.Restart(TestProcess::End::Killed);
    }
}

TEST(DatabaseManager, KeepsTheProgressWhereTheDiskIsFull)
{
    const CaughtLog log;
    TestProcess process;
    process.Get<UserPrefs>().SetInt("coins", 1);
    process.Get<UserPrefs>().ForceFlush();
    {
        const engine::testing::FullDisk full;
        const auto replace = [&] { process.Get<DatabaseManager>().RecreateUserDb(); };
        EXPECT_THROW(replace(), std::runtime_error);
        EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 1);
        // This change only lives in memory.
        process.Get<UserPrefs>().SetInt("coins", 2);
        // RecreateUserDb gives up at its first flush, before it closes anything. That is why the 2
        // coins survive in memory.
        EXPECT_THROW(replace(), std::runtime_error);
    }
    // The disk has room again, and within this second the tick signal makes DatabaseManager store
    // the 2 coins.
    process.Run(1s);
    process.Restart(TestProcess::End::Killed);
    EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 2);
}

TEST(DatabaseManager, ForgetsACondemnedProgressWheneverTheGameEnds)
{
    // If killed, the process leaves only the mark, and the next start deletes the progress.
    // Otherwise RecreateUserDb does so and also removes the mark.
    for (const bool isKilled : {true, false}) {
        SCOPED_TRACE(isKilled);
        const CaughtLog log;
        TestProcess process;
        process.Get<UserPrefs>().SetInt("coins", 1);
        process.Get<UserPrefs>().ForceFlush();
        // This isn't flushed here: CondemnUserDb has to store it along with the mark.
        process.Get<GlobalPrefs>().SetString("account", "new");
        process.Get<DatabaseManager>().CondemnUserDb();
        if (!isKilled)
            process.Get<DatabaseManager>().RecreateUserDb();
        process.Restart(TestProcess::End::Killed);
        EXPECT_EQ(process.Get<GlobalPrefs>().GetString("account"), "new");
        EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 0);
        EXPECT_FALSE(process.Get<DatabaseManager>().IsUserDbCondemned());
    }
}

// The game was killed while it replaced the progress.
TEST(DatabaseManager, TakesBackOnlyWhatCanBeRead)
{
    for (const bool isDamaged : {false, true}) {
        const CaughtLog log;
        TestProcess process;
        process.Get<UserPrefs>().SetInt("coins", 1);
        process.Stop();
        const std::filesystem::path user = process.folders.Data / "user.db";
        const std::filesystem::path replaced = process.folders.Data / "user_replaced.db";
        // Leaves the folder as a kill right after the move in RecreateUserDb does: the old file is
        // set aside and there is no new one.
        ASSERT_TRUE(Database::Move(user, replaced));
        process.Start();
        EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 1);

        process.Stop();
        // Now both files exist and differ: user.db has 1 coin, the replaced one has only the
        // episode. So the values below tell which file was chosen.
        Database::Open(replaced).Add(Episode{.Id = "ep01"});
        // The copy is spoilt as well, so that nothing can be read from the old progress and
        // user.db has to stay.
        if (isDamaged)
            for (const char* ending : {"", ".copy"})
                ASSERT_TRUE(WriteFile(replaced.string() + ending, "soup"));
        process.Start();
        EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), isDamaged ? 1 : 0);
        EXPECT_EQ(bool(process.Get<DatabaseManager>().User().Find<Episode>("ep01")), !isDamaged);
        EXPECT_FALSE(exists(replaced));
    }
}

// Collects what each signal says, in order, so that repeated signals would show.
struct Player {
    std::vector<bool> Told;
    void OnSavingFailed(const SavingFailedSignal& signal) { Told.push_back(signal.IsFailing); }
};

TEST(DatabaseManager, TellsOfAFullDiskAndTriesAgain)
{
    const CaughtLog log;
    TestProcess process;
    Player player;
    process.Bus().Subscribe(&player, &Player::OnSavingFailed);
    {
        const engine::testing::FullDisk full;
        // Three seconds of failure must give a single signal, as only a change is announced.
        for (int coins = 1; coins <= 3; ++coins) {
            process.Get<UserPrefs>().SetInt("coins", coins);
            process.Get<UserPrefs>().ForceFlush();
            process.Run(1s);
        }
        EXPECT_EQ(player.Told, std::vector{true});
    }
    // With room on the disk the next tick stores the 3 coins and announces the end of the failure.
    process.Run(1s);
    EXPECT_EQ(player.Told, (std::vector{true, false}));
    process.Restart(TestProcess::End::Killed);
    EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 3);

    const engine::testing::FullDisk full;
    process.Get<UserPrefs>().SetInt("coins", 4);
    // The last flush fails while the game quits, which OnQuitting reports through the exit code.
    process.lifecycle.Quit();
    EXPECT_EQ(process.lifecycle.ExitCode(), 1);
}

} // namespace
} // namespace game
