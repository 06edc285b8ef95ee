/*
 * Crashes a forked child on purpose and checks the report that it leaves, then checks that a
 * normal end leaves no file.
 */
#include "engine/device/CrashReport.h"

#include "engine/Time.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {
namespace {

TEST(CrashReport, TellsWhatTheGameDidBefore)
{
    const testing::TemporaryFolder folder;
    const pid_t child = fork();
    if (child == 0) {
        const testing::CaughtLog quiet;
        CrashReport report(folder.Path());
        report.SetFact("IsOnline", "False");
        report.SetFact("Player", "7");
        report.SetFact("IsOnline", "True");
        // 70 lines are more than the 64 slots, so moves 0 to 5 must be gone. The last line is
        // longer than a slot and has to be cut.
        for (int i = 0; i < 70; ++i)
            game::Log::I("Level", "Move {} {}", i, std::string(i == 69 ? 1000 : 1, 'x'));
        game::Log::D("Level", "not this");
        Log::E("Engine", "nor this");
        std::raise(SIGSEGV);
        // raise() returns after the handler, so the child does get here. _exit() keeps it from
        // going on with the parent's tests.
        _exit(0);
    }
    waitpid(child, nullptr, 0);

    const auto file = std::filesystem::directory_iterator(folder.Path());
    ASSERT_NE(file, std::filesystem::directory_iterator());
    const std::string text = *ReadFile(file->path());
    // The child got its frame count from the parent by fork(), so the parent can ask its own.
    const std::string line = "[I] [" + std::to_string(Time::FrameCount()) + "] [Level] Move ";
    EXPECT_TRUE(text.starts_with("Signal 11\nIsOnline: True\nPlayer: 7\n" + line + "6 x\n")) << text;
    EXPECT_NE(text.find("68 x\n" + line + "69 xxxx"), std::string::npos) << text;
    EXPECT_EQ(text.find("this"), std::string::npos);
}

TEST(CrashReport, LeavesNothingWithoutACrash)
{
    const testing::TemporaryFolder folder;
    {
        const testing::CaughtLog quiet;
        CrashReport report(folder.Path());
        report.Note("soup");
    }
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path()));
}

} // namespace
} // namespace engine
