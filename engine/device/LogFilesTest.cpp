/*
 * Checks the names, contents and sizes of the log files in a temporary folder, with a clock that
 * the test moves. Lines go through the global log, which LogFiles copies. Since they are written
 * on another thread, a test reads the files only after Pause() or after the end of LogFiles, both
 * of which wait for the queue.
 */
#include "engine/device/LogFiles.h"

#include "engine/Time.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <thread>

namespace engine {
namespace {

struct Logs {
    // Also gets all lines, since LogFiles only copies them.
    testing::CaughtLog screen;
    testing::TemporaryFolder folder;
    VirtualClock clock;

    Logs()
    {
        // With the zone this is 23:59:59.5 local time, so a single second leads into the next day.
        // The date in UTC changes an hour later, which shows that the local day names the file.
        clock.SetNow(*ParseDate("2026-12-18T22:59:59.5Z"));
        clock.SetTimeZone(60min);
    }
    // All files of the folder with their sizes.
    std::map<std::string, std::uintmax_t> Files() const
    {
        std::map<std::string, std::uintmax_t> files;
        for (const auto& entry : std::filesystem::directory_iterator(folder / "Logs"))
            files[entry.path().filename()] = entry.file_size();
        return files;
    }
};

TEST(LogFiles, AFileForEachDay)
{
    Logs logs;
    {
        LogFiles files(logs.folder / "Logs", logs.clock);
        game::Log::W("Kitchen", "The {} is hot.", "soup");
        // Joined at once to keep the order of the lines. Lines from other threads carry the frame
        // -1.
        std::thread([] { game::Log::E("No tag"); }).join();
        logs.clock.Advance(1s);
        Log::Ex("Engine", std::runtime_error("burnt"));

        files.Pause();
        // Comes during the pause, so the file read next must not have it yet.
        Log::I("kept");
        EXPECT_EQ(*ReadFile(logs.folder / "Logs/2026-12-19_000.log"),
                  "[00:00:00.500] [Ex] [" + std::to_string(Time::FrameCount()) + "] [Engine] burnt\n");
        // The kept line must still show 00:00:00.500, although it is written after this.
        logs.clock.Advance(1s);
        files.Resume();
    }
    const std::string frame = " [" + std::to_string(Time::FrameCount()) + "] ";
    EXPECT_EQ(*ReadFile(logs.folder / "Logs/2026-12-18_000.log"),
              "[23:59:59.500] [W]" + frame + "[Kitchen] The soup is hot.\n[23:59:59.500] [E] [-1] No tag\n");
    EXPECT_EQ(*ReadFile(logs.folder / "Logs/2026-12-19_000.log"),
              "[00:00:00.500] [Ex]" + frame + "[Engine] burnt\n[00:00:00.500] [I]" + frame + "kept\n");
    EXPECT_EQ(logs.screen.Take(), "The soup is hot.\nNo tag\nburnt\nkept\n");
}

TEST(LogFiles, RollWhenTheyAreFull)
{
    Logs logs;
    std::filesystem::create_directories(logs.folder / "Logs");
    // Exactly full, so nothing may be added to it.
    ASSERT_TRUE(WriteFile(logs.folder / "Logs/2026-12-18_000.log", std::string(1024 * 1024, 'x')));
    // Leaves 24 KB. The first line of 30 KB still goes here and takes it over the limit, so the
    // other two go to _002, which gets a little over 60 KB.
    ASSERT_TRUE(WriteFile(logs.folder / "Logs/2026-12-18_001.log", std::string(1000 * 1024, 'x')));
    {
        const LogFiles files(logs.folder / "Logs", logs.clock);
        for (int i = 0; i < 3; ++i)
            Log::I(std::string(30 * 1024, 'y'));
    }
    const std::map<std::string, std::uintmax_t> sizes = logs.Files();
    ASSERT_EQ(sizes.size(), 3u);
    EXPECT_GT(sizes.at("2026-12-18_001.log"), 1024u * 1024);
    EXPECT_LT(sizes.at("2026-12-18_002.log"), 62u * 1024);
}

TEST(LogFiles, TheOldestGoWhenTheFolderIsFull)
{
    Logs logs;
    const LogFiles files(logs.folder / "Logs", logs.clock);
    const auto add = [&](const std::string& name, int megabytes, int age) {
        std::ofstream(files.Folder() / name) << ' ';
        // Sets the size without writing the content. Shifting by 20 turns megabytes into bytes.
        std::filesystem::resize_file(files.Folder() / name, static_cast<std::uintmax_t>(megabytes) << 20);
        std::filesystem::last_write_time(files.Folder() / name,
                                         std::filesystem::file_time_type::clock::now() - age * 1h);
    };
    // The oldest file is not the first by name, so the test notices if names decide instead of
    // times.
    add("b", 10, 5);
    add("a", 10, 4);
    add("c", 29, 3);
    // 49 MB in all is below the limit of 50, so nothing goes.
    files.Prune();
    EXPECT_EQ(logs.Files().size(), 3u);
    add("d", 5, 2);
    // Now it is 54 MB. Without "b" it is 44, below 45, so "a" stays.
    files.Prune();
    EXPECT_EQ(logs.Files().size(), 3u);
    EXPECT_FALSE(logs.Files().contains("b"));
}

} // namespace
} // namespace engine
