/*
 * Runs the bundle manager in a test process against a loopback server whose answers each test can
 * replace. Shop writes the shipped content, publishes bundles and restarts the game. Each bundle
 * carries its name and version as a text, so Read() tells by a real load which copy the manager
 * has chosen. The tests go through updates, bad answers, damaged files, lost catalogs and names
 * that are no bundle names.
 */
#include "app/bundles/AssetBundleManager.h"

#include "engine/data/Archive.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/LoopbackServer.h"
#include "engine/text/Localization.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>
#include <mutex>

namespace game {
namespace {

using engine::testing::CaughtLog;
using engine::testing::LoopbackServer;

// A server with bundles, and a game that ships some. Each bundle has one text, which tells its version.
class Shop : public TestProcess {
public:
    // The content has to be written before Start(), because Initialize() reads the client catalog.
    // "episode" is shipped and has updates, "puzzle" has to be downloaded, and "sounds" is in no
    // client catalog, so it never changes.
    Shop()
    {
        Stop();
        WriteContent("build_data.json", R"({"ContentServer": ")" + _server.Address("") + R"("})");
        Ship(R"({"BuildNo": 1, "Entries": [{"BundleName": "episode", "BuiltInVersion": 1},
                                           {"BundleName": "puzzle", "BuiltInVersion": -1}]})");
        WriteContent("episode", MakeBundle("episode", 1));
        WriteContent("sounds", MakeBundle("sounds", 1));
        Offer("episode", 2);
        Offer("puzzle", 1);
        Start();
    }

    void WriteContent(const char* file, std::string_view content)
    {
        ASSERT_TRUE(WriteFile(folders.Content / file, content));
    }
    void Ship(std::string_view catalog) { WriteContent("client_catalog.json", catalog); }

    // Publishes the bundle and a catalog of everything offered so far, under one lock, so that no
    // request sees one without the other. The catalog starts out as {"Entries": [{"BundleName":
    // "episode", "Version": 2},{"BundleName": "puzzle", "Version": 1}]}. This also replaces a bad
    // catalog set by Answer().
    void Offer(const std::string& bundle, int version)
    {
        const std::scoped_lock lock(_mutex);
        _versions[bundle] = version;
        _answers["/" + bundle] = {.Body = MakeBundle(bundle, version)};
        std::string catalog;
        for (const auto& [name, newest] : _versions)
            catalog += fmt::format(R"({}{{"BundleName": "{}", "Version": {}}})", catalog.empty() ? "" : ",",
                                   name, newest);
        _answers["/remote_catalog.json"] = {.Body = R"({"Entries": [)" + catalog + "]}"};
    }
    void Answer(const std::string& path, LoopbackServer::Answer answer)
    {
        const std::scoped_lock lock(_mutex);
        _answers[path] = std::move(answer);
    }
    // Counts the requests since the last call and starts again at zero.
    int Requests()
    {
        const std::scoped_lock lock(_mutex);
        return std::exchange(_requests, 0);
    }

    std::string MakeBundle(const std::string& name, int version)
    {
        return MakeArchive({
            {"index.json", fmt::format(R"({{"version": {}}})", version)},
            {name + "_title.txt", fmt::format("{} {}", name, version)},
            {name + "_words.texts.json", fmt::format(R"({{"{0}_name": {{"english": "The {0}"}}}})", name)}
        });
    }
    std::string MakeArchive(const std::map<std::string, std::string>& files)
    {
        const std::filesystem::path source = folder / "source", packed = folder / "packed.zip";
        // Clears the files of the previous archive, which would be packed again otherwise.
        std::filesystem::remove_all(source);
        std::filesystem::create_directory(source);
        for (const auto& [file, content] : files)
            EXPECT_TRUE(WriteFile(source / file, content));
        EXPECT_TRUE(Archive::Pack(source, packed));
        return *ReadFile(packed);
    }

    bool Wait(const Task<bool>& task)
    {
        // Result() is only read once the task is finished; a task that doesn't finish in time
        // counts as false.
        return WaitUntil([&] { return task.IsFinished(); }) && task.Result();
    }
    bool Download(const char* bundle) { return Wait(Bundles().DownloadAndUpdateAssetBundle(bundle)); }
    // The text of a bundle that is loaded and dropped again.
    std::string Read(const std::string& bundle)
    {
        if (!Wait(Bundles().LoadAssetBundle(bundle)))
            return "";
        const auto* title = Bundles().LoadAsset<TextAsset>(bundle + "_title");
        // Unloading lets a later download go ahead, since Update() refuses loaded bundles. The
        // title can still be read afterwards because assets outlive the unloading.
        EXPECT_TRUE(Bundles().UnloadAssetBundle(bundle));
        return title != nullptr ? title->Text : "";
    }
    AssetBundleManager& Bundles() { return Get<AssetBundleManager>(); }

private:
    std::mutex _mutex;
    std::map<std::string, int> _versions;
    std::map<std::string, LoopbackServer::Answer> _answers;
    int _requests = 0;
    // Declared last, so it is destroyed before the mutex and the maps that its handler uses.
    LoopbackServer _server{[this](const LoopbackServer::Request& request) {
        const std::scoped_lock lock(_mutex);
        ++_requests;
        const auto answer = _answers.find(request.Path);
        return answer != _answers.end() ? answer->second : LoopbackServer::Answer{.Status = 404};
    }};
};

TEST(AssetBundleManager, KeepsTheVersionsOfTheServer)
{
    // Declared before the Shop, to catch what is logged while the game starts and stops.
    const CaughtLog log;
    Shop it;
    EXPECT_FALSE(it.Bundles().IsBundleDownloaded("puzzle"));
    EXPECT_EQ(it.Read("puzzle"), "");
    EXPECT_TRUE(it.Download("puzzle"));
    EXPECT_EQ(it.Read("puzzle"), "puzzle 1");
    EXPECT_EQ(it.Get<Localization>().Find("puzzle_name"), "The puzzle");

    EXPECT_EQ(it.Read("episode"), "episode 1");
    EXPECT_TRUE(it.Download("episode"));
    EXPECT_TRUE(it.Bundles().IsBundleUpToDate("episode"));
    // False because version 2 is already here, not because something failed. "sounds" below gives
    // false for a similar reason: without a catalog entry it counts as up to date.
    EXPECT_FALSE(it.Download("episode"));
    EXPECT_EQ(it.Read("episode"), "episode 2");
    EXPECT_EQ(it.Read("sounds"), "sounds 1");
    EXPECT_FALSE(it.Download("sounds"));

    // The server isn't asked again for some days, and may go back.
    it.Requests();
    it.Offer("episode", 1);
    it.Restart();
    // The kept catalog is still young and names version 2, which the device has, so no request is
    // made.
    EXPECT_FALSE(it.Download("episode"));
    EXPECT_EQ(it.Requests(), 0);
    it.Stop();
    // Four days exceed the three for which a catalog is kept, so the next start asks the server
    // and learns of version 1.
    it.clock.Advance(std::chrono::days(4));
    it.Start();
    EXPECT_TRUE(it.Download("episode"));
    EXPECT_EQ(it.Read("episode"), "episode 1");

    // A bundle that was published since can be had at once.
    it.Stop();
    // Without its file, "puzzle" counts as not downloaded. Otherwise version 1 would match the
    // kept catalog, and no download would be tried.
    std::filesystem::remove(it.folders.Cache / "bundles/puzzle/1");
    it.Start();
    it.Offer("puzzle", 2);
    // The kept catalog still names version 1, but the server now sends version 2, so the check
    // fails. That makes the manager fetch a new catalog and succeed at the second try.
    EXPECT_TRUE(it.Download("puzzle"));
    EXPECT_EQ(it.Read("puzzle"), "puzzle 2");

    // A new build ships a newer "episode" and no longer uses "puzzle".
    it.Stop();
    // The downloaded "episode" has version 1 from build 1, so max(1, 3) picks the shipped one.
    // "puzzle" has no entry any more, and its download is deleted at the start.
    it.Ship(R"({"BuildNo": 2, "Entries": [{"BundleName": "episode", "BuiltInVersion": 3}]})");
    it.WriteContent("episode", it.MakeBundle("episode", 3));
    it.Start();
    EXPECT_EQ(it.Read("episode"), "episode 3");
    EXPECT_TRUE(std::filesystem::is_empty(it.folders.Cache / "bundles/puzzle"));
}

TEST(AssetBundleManager, GoesOnWhateverTheServerDoes)
{
    const CaughtLog log;
    Shop it;
    const std::string bundle = it.MakeBundle("episode", 2);
    std::string scratched = bundle;
    // Changes one letter of the title inside the packed file. This needs the archive to hold that
    // text uncompressed, or find() would have no match.
    scratched[scratched.find("episode 2")] = 'E';
    // The first answer carries a good bundle, so only its status speaks against it. The third is a
    // complete answer with half an archive, unlike the second, where the connection is cut.
    const LoopbackServer::Answer answers[] = {
        {.Status = 404, .Body = bundle},
        {.Body = bundle, .CutAfter = bundle.size() / 2},
        {.Body = bundle.substr(0, bundle.size() / 2)},
        {.Body = scratched},
        {.Body = ""},
        // Sound archives, but not this one.
        {.Body = it.MakeBundle("episode", 1)},
        {.Body = it.MakeBundle("puzzle", 2)},
        {.Body = it.MakeArchive({{"readme.md", "episode 2"}})},
        {.Body = it.MakeArchive({{"index.json", R"({"version": 2})"}, {"readme.md", "episode 2"}})},
    };
    for (const LoopbackServer::Answer& answer : answers) {
        it.Answer("/episode", answer);
        EXPECT_FALSE(it.Download("episode"));
        EXPECT_EQ(it.Read("episode"), "episode 1");
    }
    it.Answer("/episode", {.Body = bundle, .Delay = 100ms});
    // Two who want the same get it once.
    it.Requests();
    // The second call finds the name in _downloads and waits, so both succeed with one request.
    // The catalog is new in this run and isn't asked for again.
    const Task<bool> first = it.Bundles().DownloadAndUpdateAssetBundle("episode");
    EXPECT_TRUE(it.Download("episode"));
    EXPECT_TRUE(first.Result());
    EXPECT_EQ(it.Requests(), 1);
    EXPECT_EQ(it.Read("episode"), "episode 2");

    // Downloaded files can be damaged or deleted later.
    const std::filesystem::path file = it.folders.Cache / "bundles/episode/2";
    // Each damaged file fails to load, so the manager forgets the download and reads the shipped
    // version 1. The download that follows puts version 2 back for the next round.
    for (const std::string& damaged : {std::string("mould"), scratched, it.MakeBundle("puzzle", 2)}) {
        ASSERT_TRUE(WriteFile(file, damaged));
        EXPECT_EQ(it.Read("episode"), "episode 1");
        EXPECT_TRUE(it.Download("episode"));
    }
    it.Stop();
    // The record of version 2 is still in the database, but without its file the built-in version
    // counts.
    std::filesystem::remove_all(it.folders.Cache / "bundles");
    it.Start();
    EXPECT_EQ(it.Read("episode"), "episode 1");
}

TEST(AssetBundleManager, FindsTheServerWhenItComesBack)
{
    const CaughtLog log;
    Shop it;
    it.Stop();
    // Without the kept file the next start has to ask the server, however young the last check is.
    std::filesystem::remove(it.folders.Cache / "remote_catalog.json");
    for (const char* catalog : {"", "{nonsense"}) {
        it.Answer("/remote_catalog.json", {.Status = *catalog == 0 ? 503 : 200, .Body = catalog});
        it.Start();
        EXPECT_FALSE(it.Download("puzzle"));
        EXPECT_FALSE(it.Bundles().IsBundleUpToDate("puzzle"));
        it.Offer("puzzle", 1);
        // The failed load has left the catalog's age at Old, so this call asks again and gets the
        // catalog that Offer() has repaired.
        EXPECT_TRUE(it.Download("puzzle"));
        it.Stop();
        // Removes the kept catalog and the downloaded "puzzle", so that the second round begins
        // with nothing as well. The folder itself must exist for the next downloads.
        std::filesystem::remove_all(it.folders.Cache);
        std::filesystem::create_directory(it.folders.Cache);
    }
}

// -1 stands for a bundle that the game doesn't ship.
TEST(AssetBundleManager, KeepsTheShippedBundleFromANegativeVersion)
{
    const CaughtLog log;
    Shop it;
    it.Stop();
    std::filesystem::remove(it.folders.Cache / "remote_catalog.json");
    // The entry is dropped when the catalog is read, so the download ends for want of an entry and
    // the shipped version 1 stays.
    it.Offer("episode", -1);
    it.Start();
    EXPECT_FALSE(it.Download("episode"));
    EXPECT_EQ(it.Read("episode"), "episode 1");
}

TEST(AssetBundleManager, TakesNoPathsFromOutside)
{
    CaughtLog log;
    Shop it;
    // A real bundle, so that a name that led to it would read as "secret 1" instead of an empty
    // text.
    ASSERT_TRUE(WriteFile(it.folder / "secret", it.MakeBundle("secret", 1)));
    it.Offer("../secret", 1);
    for (const char* name : {"../secret", "/etc/passwd", "", "episode/../sounds"}) {
        SCOPED_TRACE(name);
        EXPECT_EQ(it.Read(name), "");
        // Take() runs in each round, so each name has to cause its own line. This shows that the
        // name itself was refused, not merely that a file was missing.
        EXPECT_NE(log.Take().find("is no name of a bundle"), std::string::npos);
        // These names are in no client catalog, so they count as up to date and nothing is
        // requested.
        EXPECT_FALSE(it.Download(name));
    }
}

} // namespace
} // namespace game
