#include "app/persistence/DatabaseManager.h"

#include "app/persistence/Prefs.h"
#include "engine/testing/CaughtLog.h"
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
    const auto databases = [&]() -> DatabaseManager& { return process.Get<DatabaseManager>(); };
    databases().User().Add(Episode{.Id = "ep01"});
    process.Get<UserPrefs>().SetInt("coins", 1);
    process.Get<GlobalPrefs>().SetInt("music", 1);
    process.Get<GlobalPrefs>().ForceFlush();

    EXPECT_THROW(databases().RecreateUserDb([&] {
        process.Get<UserPrefs>().SetInt("coins", 2);
        throw std::runtime_error("The server's progress makes no sense.");
    }),
                 std::runtime_error);
    EXPECT_TRUE(databases().User().Find<Episode>("ep01"));
    EXPECT_EQ(process.Get<UserPrefs>().GetInt("coins"), 1);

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

} // namespace
} // namespace game
