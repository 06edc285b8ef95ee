/*
 * Runs the downloader against a local server whose answer the test changes between downloads. It
 * goes from a build without a server to a good archive, then to archives with refused names and a
 * server error, after which the good levels must still be there. At the end a second process lists
 * the folder that was packed, as its --levels folder.
 */
#include "board/data/LevelDownloader.h"

#include "app/BuildData.h"
#include "board/data/LevelLoader.h"
#include "engine/data/Archive.h"
#include "engine/runtime/Options.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/LoopbackServer.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::CaughtLog;
using engine::testing::LoopbackServer;
using Names = std::vector<std::string>;

// A board of one cell. The 25 moves are looked up again once the level was downloaded and read.
const char* const levelText = R"json({"width": 1, "height": 1, "layers": [
    {"name": "main", "data": [11], "properties": [{"name": "move", "value": 25}]},
    {"name": "group1", "objects": [{"gid": 1}]}
]})json";

// Returns the bytes of a zip with these files. The unpacked folder stays behind, and the end of
// the test uses it as a folder of local levels.
std::string Pack(const TestProcess& process, const std::map<std::string, std::string>& files)
{
    const std::filesystem::path folder = process.folder / "levels";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directory(folder);
    for (const auto& [name, content] : files)
        EXPECT_TRUE(WriteFile(folder / name, content));
    EXPECT_TRUE(Archive::Pack(folder, process.folder / "packed.zip"));
    return *ReadFile(process.folder / "packed.zip");
}

TEST(LevelDownloader, GetsLevelsToTry)
{
    LoopbackServer::Answer answer;
    std::string asked, headers;
    // The answer is captured by reference, so each assignment to it below changes what the server
    // sends next. The connectivity check gets the same answer as the download.
    const LoopbackServer server([&](const LoopbackServer::Request& request) {
        asked += request.Path + " ";
        headers = request.Headers;
        return answer;
    });
    TestProcess process([](Container& container) { container.Add<LevelDownloader>(); });
    auto& downloader = process.Get<LevelDownloader>();
    const auto download = [&] {
        const Task<bool>& task = downloader.DownloadTestingLevels();
        EXPECT_TRUE(process.WaitUntil([&] { return task.IsFinished(); }));
        return task.Result();
    };
    const auto names = [&] {
        Names found;
        for (const std::filesystem::path& file : downloader.FindTestLevels())
            found.push_back(file.filename());
        return found;
    };
    const CaughtLog log;
    // No level server has been set yet.
    EXPECT_FALSE(download());

    process.Get<BuildData>().ConnectivityCheck = server.Address("/online");
    process.Get<BuildData>().LevelServer = server.Address("");
    process.Get<BuildData>().LevelServerKey = "12345";
    answer.Body = Pack(process, {
                                    {"new_soup.json", levelText},
                                    {"broken.json",   "{}"     }
    });
    EXPECT_TRUE(download());
    EXPECT_EQ(names(), (Names{"broken.json", "new_soup.json"}));
    // The paths are collected from the start, so this also shows that the failed call above sent
    // no request.
    EXPECT_EQ(asked, "/online /api/v1/levels-ext/TESTING/download ");
    EXPECT_NE(headers.find("zr-api-key: 12345"), std::string::npos) << headers;

    const auto level = LevelLoader::ReadLevel(downloader.FindTestLevels().at(1));
    ASSERT_NE(level, nullptr);
    EXPECT_EQ(level->MoveCount, 25);
    // Only names are checked on download: a file that can't be parsed is still listed, and reading
    // it gives null.
    EXPECT_EQ(LevelLoader::ReadLevel(downloader.FindTestLevels().at(0)), nullptr);

    // These names are as long as the one that they replace, so that the rest of the archive stays valid.
    std::string last = "new_soup.json";
    for (const std::string name : {"../escap.json", "sub/soup.json", "new soup.json", "new_soup.html"}) {
        // A zip holds each name twice, before the file's data and in the directory at its end, so
        // all occurrences are replaced. The next round then searches for the name put in by this
        // one.
        for (std::size_t at; (at = answer.Body.find(last)) != std::string::npos;)
            answer.Body.replace(at, last.size(), name);
        last = name;
        EXPECT_FALSE(download()) << name;
    }
    // From the folder for unpacking, "../escap.json" would have landed here.
    EXPECT_FALSE(exists(process.folders.Cache / "escap.json"));
    answer = {.Status = 503};
    EXPECT_FALSE(download());
    // Neither the refused archives nor the server error have touched the levels of the good
    // download.
    EXPECT_EQ(names(), (Names{"broken.json", "new_soup.json"}));

    // Local levels are listed by date, newest first.
    Options options;
    options.Own["--levels"] = (process.folder / "levels").string();
    TestProcess other([&](Container& container) {
        container.AddExisting(options);
        container.Add<LevelDownloader>();
    });
    const std::filesystem::path saved = process.folder / "levels/new_soup.json";
    // Both files were written at nearly the same moment. With equal times broken.json would come
    // first by name, so the other is made clearly newer.
    last_write_time(saved, last_write_time(saved) + std::chrono::seconds(5));
    EXPECT_EQ(other.Get<LevelDownloader>().FindTestLevels().at(0), saved);
}

} // namespace
} // namespace game
