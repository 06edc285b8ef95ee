/*
 * Gives the game a server with a newer bundle of levels, falsifies one of its answers or harms the
 * bundle after the download, and checks that all levels can still be loaded. Each trial builds a
 * Shop in a process of its own: it prepares the files while the game is stopped, starts it and
 * lets FindFault() download, damage, load and count. A download may fail if the server lied, but
 * the levels must be there in the end. Faults come back as text, empty if there is none.
 */
#include "damage/ServerTrials.h"

#include "app/bundles/AssetBundleManager.h"
#include "board/data/LevelParseData.h"
#include "damage/Choice.h"
#include "engine/data/Archive.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/LoopbackServer.h"
#include "processes/Processes.h"
#include "testing/TestProcess.h"

#include <nlohmann/json.hpp>
#include <random>

namespace tools {

namespace {

namespace fs = std::filesystem;
using namespace game;
using engine::testing::LoopbackServer;

using Answer = LoopbackServer::Answer;

constexpr std::chrono::seconds LongestTrial(60);
// A bundle of many assets, each of which shows that it is whole.
constexpr const char* Levels = "levels";
constexpr const char* Catalog = "remote_catalog.json";

// Has either Lie or Damage. FindFault() takes a trial without Lie as one with an honest server,
// whose download has to succeed.
struct Trial {
    std::string Kind;
    std::string Name;
    // The file for which the server gives a false answer, and how it falsifies it.
    std::string File;
    std::function<void(Answer& answer)> Lie;
    // Or what happens to the bundle that was downloaded.
    std::function<void(std::string& content)> Damage;
};

// Turns over one to three bits, three for seed 5 as 5 % 3 is 2. The same seed gives the same
// places, so a trial can be repeated. The content must not be empty, as its size is a divisor.
void Flip(std::string& content, unsigned seed)
{
    std::mt19937 random(seed);
    for (unsigned i = 0; i <= seed % 3; ++i)
        content[random() % content.size()] ^= static_cast<char>(1 << random() % 8);
}

void Cut(std::string& content, unsigned seed)
{
    std::mt19937 random(seed);
    // The new length is from 0 to one less than the old, so something is missing in each case.
    content.resize(random() % content.size());
}

// Long adds the trials that take half a minute each.
enum class Patience { Short, Long };

std::vector<Trial> ListTrials(Patience patience)
{
    std::vector<Trial> trials;
    // The number goes into the name but not into the kind, so that Choose() sees all seeds of a
    // damage as one kind.
    const auto lie = [&](const std::string& kind, const std::function<void(Answer&)>& tell,
                         const std::string& number = {}) {
        for (const char* file : {Levels, Catalog})
            trials.push_back({.Kind = kind,
                              .Name = fmt::format("{}: {}{}", file, kind, number),
                              .File = file,
                              .Lie = tell});
    };
    lie("the truth", [](Answer&) {});
    lie("there is none", [](Answer& answer) { answer.Status = 404; });
    lie("nothing", [](Answer& answer) { answer.Body.clear(); });
    lie("please log in", [](Answer& answer) { answer.Body = "<html>Welcome to the station!</html>"; });
    lie("cut off", [](Answer& answer) { answer.CutAfter = answer.Body.size() / 2; });
    // A client that follows gets the bundle in place of the catalog. For the bundle itself it
    // comes back to the same file and the same answer, without end.
    lie("it moved here", [](Answer& answer) {
        answer.Status = 302;
        answer.Headers = {
            {"Location", "/levels"}
        };
    });
    lie("it is on your disk", [](Answer& answer) {
        answer.Status = 302;
        answer.Headers = {
            {"Location", "file:///etc/hostname"}
        };
    });
    lie("brackets", [](Answer& answer) { answer.Body.assign(500'000, '['); });
    if (patience == Patience::Long) {
        lie("no end", [](Answer& answer) { answer.Body.append(120 << 20, ' '); });
        lie("drop by drop", [](Answer& answer) { answer.BytesPerSecond = 20; });
    }
    // Each text fills the place after "BundleName" and brings its version along: the first gives
    // {"BundleName": "levels", "Version": -1}. The others try the greatest 32-bit number, one too
    // great for an integer, and a name that leads out of its folder.
    for (const char* entry : {R"("levels", "Version": -1)", R"("levels", "Version": 2147483647)",
                              R"("levels", "Version": 1e99)", R"("../levels", "Version": 2)"})
        trials.push_back({.Kind = entry,
                          .Name = fmt::format("{}: {}", Catalog, entry),
                          .File = Catalog,
                          .Lie = [=](Answer& answer) {
                              answer.Body = fmt::format(R"({{"Entries": [{{"BundleName": {}}}]}})", entry);
                          }});
    for (unsigned seed = 1; seed <= 200; ++seed)
        for (const auto& [kind, damage] : {
                 std::pair("other bits", &Flip), {"cut short", &Cut}
        }) {
            const std::string number = fmt::format(" {}", seed);
            lie(kind, [=](Answer& answer) { damage(answer.Body, seed); }, number);
            trials.push_back({.Kind = fmt::format("{} later", kind),
                              .Name = fmt::format("on the device: {}{}", kind, number),
                              .Damage = [=](std::string& content) { damage(content, seed); }});
        }
    return trials;
}

void Write(const fs::path& file, std::string_view content)
{
    if (!WriteFile(file, content))
        throw std::runtime_error("The trial can't be prepared.");
}

// A game that ships the levels, and a server that has a new version of them.
class Shop : public TestProcess {
public:
    explicit Shop(const Trial& trial);

    // Empty where all is well.
    std::string FindFault();

private:
    void PackNewLevels(int version);
    bool Wait(const Task<bool>& task);
    Answer Tell(const std::string& path) const;

    const Trial& _trial;
    std::map<std::string, std::string> _files;
    // Declared after the files that its answers are taken from, so that it is gone before them.
    // The handler holds `this`, so a Shop must stay where it is.
    LoopbackServer _server{[this](const LoopbackServer::Request& request) { return Tell(request.Path); }};
};

// Everything is in place before Start(). If the shipped levels have version 7, the server offers
// 8, so that there is something to download.
Shop::Shop(const Trial& trial) : _trial(trial)
{
    Stop();
    const fs::path shipped = BundleStore::ShippedFolder() / Levels;
    fs::copy(shipped, folders.Content / Levels);
    const std::string index = Archive::Open(shipped).value().Read("index.json").value();
    const int version = nlohmann::json::parse(index)["version"];
    PackNewLevels(version + 1);
    _files[Catalog] =
        fmt::format(R"({{"Entries": [{{"BundleName": "levels", "Version": {}}}]}})", version + 1);
    Write(folders.Content / "client_catalog.json",
          fmt::format(R"({{"BuildNo": 1, "Entries": [{{"BundleName": "levels", "BuiltInVersion": {}}}]}})",
                      version));
    Write(folders.Content / "build_data.json",
          fmt::format(R"({{"ContentServer": "{}"}})", _server.Address("")));
    Start();
}

// Changes nothing but the version in index.json, so the new bundle has as many levels as the
// shipped one and FindFault() can count against the latter.
void Shop::PackNewLevels(int version)
{
    const fs::path files = folder / "new_levels", packed = folder / "new_levels.zip";
    const bool isUnpacked = Archive::Open(folders.Content / Levels).value().ExtractTo(files);
    nlohmann::json index = nlohmann::json::parse(ReadFile(files / "index.json").value());
    index["version"] = version;
    Write(files / "index.json", index.dump());
    if (!isUnpacked || !Archive::Pack(files, packed))
        throw std::runtime_error("There are no new levels.");
    _files[Levels] = ReadFile(packed).value();
}

// "/levels" asks for the file "levels", and a path without a file gives 404. The lie changes a
// copy, so later requests start from the true content again.
Answer Shop::Tell(const std::string& path) const
{
    const auto file = _files.find(path.substr(1));
    if (file == _files.end())
        return {.Status = 404};
    Answer answer{.Body = file->second};
    if (_trial.Lie && _trial.File == file->first)
        _trial.Lie(answer);
    return answer;
}

// Waits up to three times as long as WaitUntil() does. If the task still isn't finished, the
// exception becomes the fault of the trial.
bool Shop::Wait(const Task<bool>& task)
{
    const auto isFinished = [&] { return task.IsFinished(); };
    // A server that says next to nothing is given up after twenty seconds.
    if (!WaitUntil(isFinished) && !WaitUntil(isFinished) && !WaitUntil(isFinished))
        throw std::runtime_error("The game waits for ever.");
    return task.Result();
}

std::string Shop::FindFault()
{
    const bool isDownloaded = Wait(Get<AssetBundleManager>().DownloadAndUpdateAssetBundle(Levels));
    if (!isDownloaded && !_trial.Lie)
        return "An honest download fails.";
    // Done between download and load, so that loading has to cope with it.
    if (_trial.Damage)
        for (const fs::directory_entry& file : fs::directory_iterator(folders.Cache / "bundles" / Levels)) {
            std::string content = ReadFile(file).value();
            _trial.Damage(content);
            Write(file, content);
        }

    if (!Wait(Get<AssetBundleManager>().LoadAssetBundle(Levels)))
        return "The levels can't be loaded.";
    // The index is an entry of the archive but no level, hence one less.
    const std::size_t count = Archive::Open(folders.Content / Levels).value().Names().size() - 1;
    auto& bundles = Get<BundleStore>();
    if (const std::size_t found = bundles.FindAll<LevelParseData>(Levels).size(); found < count)
        return fmt::format("Of {} levels {} are left.", count, found);

    // The cache may hold up to 10 MiB. The 120 MiB of blanks from the answer without end would go
    // beyond that if they were kept.
    std::uintmax_t size = 0;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(folders.Cache))
        size += file.is_regular_file() ? file.file_size() : 0;
    return size > 10 << 20 ? "The disk fills up." : "";
}

std::string Run(const Trial& trial)
try {
    const engine::testing::CaughtLog quiet;
    return Shop(trial).FindFault();
} catch (const std::exception& error) {
    return error.what();
}

} // namespace

bool TryServer(std::size_t most)
{
    const std::vector<Trial> trials =
        Choose(ListTrials(most > 1000 ? Patience::Long : Patience::Short), most);
    const std::vector<Ending> endings =
        RunInProcesses(trials.size(), LongestTrial, [&](std::size_t i) { return Run(trials[i]); });
    std::size_t faults = 0;
    for (std::size_t i = 0; i < trials.size(); ++i) {
        const std::string fault = endings[i].Fault();
        if (fault.empty())
            continue;
        ++faults;
        fmt::print("{}: {}\n", trials[i].Name, fault);
    }
    fmt::print("{} lies and damaged downloads: {} left the game without a part of its content\n",
               trials.size(), faults);
    return faults == 0;
}

} // namespace tools
