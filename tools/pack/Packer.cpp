/*
 * Packs the content folder in stages, each of which runs only if the earlier ones found no
 * problem: read the bundles, find the changed ones, make their products, write them and load
 * everything as a test. The state file carries hashes and versions from one packing to the next
 * and decides what can be skipped. Bundles are written in parallel, while the rest runs in order.
 * Obsolete files are removed and catalogs written only after a check without problems, or, for the
 * catalogs, if nothing has changed.
 */
#include "tools/pack/Packer.h"

#include "engine/Log.h"
#include "engine/assets/BundleStore.h"
#include "tools/pack/BundleWriter.h"
#include "tools/pack/ContentChecker.h"
#include "tools/pack/Parallel.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <regex>
#include <set>

namespace tools {

namespace {

constexpr const char* stateFile = "packed.json";
// Facts about the build, some of which only the packer knows.
constexpr const char* buildFile = "build_data.json";
constexpr const char* serverFolder = "server";

// Grows from packing to packing, also from one machine to the next.
int VersionOfNow()
{
    using namespace std::chrono;
    // Counting from 2025 instead of 1970 leaves room in an int for about 68 years of seconds.
    return static_cast<int>(
        duration_cast<seconds>(system_clock::now() - sys_days(2025y / January / 1)).count());
}

// Identifies this build of the packer, because another one may have other rules for templates.
std::string ThisProgram()
{
    // /proc/self/exe works even while the program's path doesn't: a fast linker may still be tidying up.
    const auto time = std::filesystem::last_write_time("/proc/self/exe");
    return std::to_string(time.time_since_epoch().count());
}

// Finds the highest number among files like "level_00012.txt", which gives 12, or 0 if there is
// none. sscanf doesn't count %n in its result, so `end` tells whether the dot was there:
// "level_12a.txt" also returns 1 but leaves `end` at 0.
int HighestLevel(const std::vector<ContentBundle>& bundles)
{
    int highest = 0;
    for (const ContentBundle& bundle : bundles)
        for (const ContentFile& file : bundle.Files)
            if (int level = 0, end = 0;
                std::sscanf(file.Name.c_str(), "level_%5d.%n", &level, &end) == 1 && end > 0)
                highest = std::max(highest, level);
    return highest;
}

// The pointers lead into the bundles, which have to stay where they are while the products are
// made.
std::vector<const Product*> ProductsOf(const std::vector<const ContentBundle*>& bundles)
{
    std::vector<const Product*> products;
    for (const ContentBundle* bundle : bundles) {
        for (const Picture& picture : bundle->Pictures)
            products.push_back(&picture.product);
        for (const ContentFile& file : bundle->Files)
            if (file.product)
                products.push_back(&*file.product);
    }
    return products;
}

// Adds the errors of loading to the problems, but not those that only follow from an earlier one: a missing
// picture breaks each template that shows it, and those that refer to these.
class LoadingProblems {
public:
    explicit LoadingProblems(Problems& problems) : _problems(problems) {}

    void Add(const std::string& error)
    {
        // The first pattern takes the name of what is missing, the second the name of the file
        // that the error is about.
        static const std::regex absence(R"(there is no [A-Z]\w* '(\w+)'$)"), file(R"(^\w+/(\w+)\.)");
        std::smatch found;
        // An error that something is missing counts only at its first mention. After "a/cake.json:
        // ... there is no Sprite 'cream'" both "cream" and "cake" are known, so a later "there is
        // no Template 'cake'" is dropped. Errors of other forms are added each time.
        if (!std::regex_search(error, found, absence) || _missing.insert(found[1]).second)
            _problems.Add(error);
        // This happens for dropped errors too, so that the chain goes on to those who refer to
        // this file.
        if (std::regex_search(error, found, file))
            _missing.insert(found[1]);
    }

private:
    Problems& _problems;
    std::set<std::string> _missing;
};

} // namespace

std::vector<std::string> Packer::Pack(Problems& problems)
{
    std::vector<ContentBundle> bundles =
        ContentReader(_folders.Content, _folders.Synthesizer, _workshop, _findObstacle).Read(problems);
    if (!problems.IsEmpty())
        return {};
    // This has to come before FindChanged, whose result points into the list. A bundle dropped
    // here also counts as gone, so its files from an earlier packing are removed.
    if (!ReadBuildFacts().value("IsDevBuild", false))
        std::erase_if(bundles, [](const ContentBundle& bundle) { return bundle.IsForDevelopers; });

    const State last = ReadState();
    State state;
    const std::vector<const ContentBundle*> changed = FindChanged(bundles, last, state);
    // If no bundle has changed, an equal count means that none has gone either. Another build of
    // the packer has to check again. The catalogs are written even so, because the facts about the
    // build may be new.
    if (changed.empty() && last.Bundles.size() == bundles.size() && last.Checker == ThisProgram()) {
        WriteCatalogs(bundles, state);
        return {};
    }

    _workshop.Make(ProductsOf(changed), problems);
    if (!problems.IsEmpty())
        return {};
    std::filesystem::create_directories(_folders.Bundles / serverFolder);
    // The workers only look up versions in the state, which FindChanged has filled for all
    // bundles. Nothing may be inserted there meanwhile.
    InParallel(changed.size(), [&](std::size_t i) {
        const ContentBundle& bundle = *changed[i];
        problems.Catch(bundle.Name, [&] { Write(bundle, state.Bundles.at(bundle.Name).Version); });
    });
    if (!problems.IsEmpty())
        return {};
    // Unchanged bundles are checked too, because they may refer to something in a changed one.
    Check(bundles, problems);
    if (problems.IsEmpty()) {
        state.Checker = ThisProgram();
        RemoveOthers(bundles);
        WriteCatalogs(bundles, state);
    }
    // The state is kept even if the check found problems, but then without a checker. The next
    // packing needn't write the same bundles again, yet can't skip the check.
    WriteState(state);

    std::vector<std::string> names;
    for (const ContentBundle* bundle : changed)
        names.push_back(bundle->Name);
    return names;
}

std::vector<const ContentBundle*> Packer::FindChanged(const std::vector<ContentBundle>& bundles,
                                                      const State& last, State& state) const
{
    std::vector<const ContentBundle*> changed;
    for (const ContentBundle& bundle : bundles) {
        const auto found = last.Bundles.find(bundle.Name);
        State::Bundle packed = found != last.Bundles.end() ? found->second : State::Bundle();
        const std::string hash = bundle.Hash();
        // A bundle whose file has been deleted is packed again although its content is the same.
        if (packed.Hash != hash || !std::filesystem::exists(FileOf(bundle))) {
            // The version grows even if the clock is behind or two packings fall into one second:
            // after 500, a clock at 500 gives 501.
            packed = {.Hash = hash, .Version = std::max(VersionOfNow(), packed.Version + 1)};
            changed.push_back(&bundle);
        }
        state.Bundles[bundle.Name] = packed;
    }
    return changed;
}

Json Packer::ReadBuildFacts() const
{
    const Path file = _folders.Content / buildFile;
    return std::filesystem::exists(file) ? ReadJson(file) : Json::object();
}

Packer::State Packer::ReadState() const
{
    State state;
    // Without a state, FindChanged finds no earlier hash and packs everything.
    if (!std::filesystem::exists(_folders.Bundles / stateFile))
        return state;
    const Json json = ReadJson(_folders.Bundles / stateFile);
    state.Checker = json.at("checker").get<std::string>();
    for (const auto& [name, bundle] : json.at("bundles").items())
        state.Bundles[name] = {.Hash = bundle.at("hash").get<std::string>(),
                               .Version = bundle.at("version").get<int>()};
    return state;
}

void Packer::WriteState(const State& state) const
{
    Json json{
        {"checker", state.Checker },
        {"bundles", Json::object()}
    };
    for (const auto& [name, bundle] : state.Bundles)
        json["bundles"][name] = {
            {"hash",    bundle.Hash   },
            {"version", bundle.Version}
        };
    WriteFile(_folders.Bundles / stateFile, json.dump(4));
}

Path Packer::FileOf(const ContentBundle& bundle) const
{
    const bool isShipped = bundle.delivery != Delivery::Downloaded;
    return (isShipped ? _folders.Bundles : _folders.Bundles / serverFolder) / bundle.Name;
}

void Packer::Write(const ContentBundle& bundle, int version) const
{
    WriteBundle(bundle, version, _workshop, FileOf(bundle));
    // An updated bundle comes with the game and is offered by the server as well, so it lies in
    // both folders.
    if (bundle.delivery == Delivery::Updated)
        std::filesystem::copy_file(FileOf(bundle), _folders.Bundles / serverFolder / bundle.Name,
                                   std::filesystem::copy_options::overwrite_existing);
}

// Bundles of an earlier packing that the content no longer has.
void Packer::RemoveOthers(const std::vector<ContentBundle>& bundles) const
{
    // Whole paths are compared, not names: a bundle that is only shipped isn't wanted in the
    // server's folder, even if a file of its name lies there.
    std::set<Path> wanted;
    for (const ContentBundle& bundle : bundles) {
        wanted.insert(FileOf(bundle));
        if (bundle.delivery != Delivery::Shipped)
            wanted.insert(_folders.Bundles / serverFolder / bundle.Name);
    }
    for (const Path& folder : {_folders.Bundles, _folders.Bundles / serverFolder})
        for (const auto& entry : std::filesystem::directory_iterator(folder))
            if (entry.is_regular_file() && engine::IsAssetName(entry.path().filename().string()) &&
                !wanted.contains(entry.path()))
                std::filesystem::remove(entry.path());
}

void Packer::WriteCatalogs(const std::vector<ContentBundle>& bundles, const State& state) const
{
    int newest = 0;
    Json client = Json::array(), server = Json::array();
    for (const ContentBundle& bundle : bundles) {
        const int version = state.Bundles.at(bundle.Name).Version;
        // Shipped bundles count for the build's number too, though the catalogs leave them out.
        newest = std::max(newest, version);
        if (bundle.delivery == Delivery::Shipped)
            continue;
        // A downloaded bundle doesn't come with the game, so it has no built-in version, which -1
        // says.
        const int shipped = bundle.delivery == Delivery::Updated ? version : -1;
        client.push_back({
            {"BundleName",     bundle.Name},
            {"BuiltInVersion", shipped    },
            {"CurrentVersion", shipped    }
        });
        server.push_back({
            {"BundleName", bundle.Name},
            {"Version",    version    }
        });
    }
    const Json clientCatalog{
        {"BuildNo", newest},
        {"Entries", client}
    };
    WriteFile(_folders.Bundles / "client_catalog.json", clientCatalog.dump());
    const Json serverCatalog{
        {"Entries", server}
    };
    WriteFile(_folders.Bundles / serverFolder / "remote_catalog.json", serverCatalog.dump());

    // The facts from the content are kept and two are added; the file in the content folder stays
    // as it is.
    Json build = ReadBuildFacts();
    build["BuildNumber"] = newest;
    build["MaxLevelInBuild"] = HighestLevel(bundles);
    WriteFile(_folders.Bundles / buildFile, build.dump());
}

// Loads everything as the game does, which tells all that the game would miss.
void Packer::Check(const std::vector<ContentBundle>& bundles, Problems& problems) const
{
    LoadingProblems loadingProblems(problems);
    // Errors of loading arrive only as log entries, so the sink collects them. It refers to local
    // variables, which is why the earlier sink has to be back before this method ends.
    const auto sink = engine::LogOutput::SetSink([&](const engine::LogEntry& entry) {
        if (entry.Level >= engine::LogLevel::Error)
            loadingProblems.Add(std::string(entry.Message));
    });
    engine::Container container;
    engine::BundleStore& store = container.Add<engine::BundleStore>();
    container.Open();
    std::vector<std::string> names;
    for (const ContentBundle& bundle : bundles) {
        names.push_back(bundle.Name);
        if (!store.LoadNow(bundle.Name, FileOf(bundle)))
            problems.Add(bundle.Name + " can't be loaded");
    }
    // This waits until all bundles are loaded, because an asset may refer to one in another
    // bundle. The results don't matter here, just the errors that are logged on the way.
    for (const ContentBundle& bundle : bundles)
        for (const ContentFile& file : bundle.Files) {
            const engine::AssetType& type = *engine::AssetType::OfFile(file.Name);
            store.FindAsset(type.Tag, type.KeyOf(file.Name));
        }
    // The game's own checks run only on content that loads without problems.
    if (problems.IsEmpty())
        CheckContent(store, names,
                     ReadBuildFacts().value("IsDevBuild", false) ? Audience::Developers : Audience::Players,
                     problems);
    engine::LogOutput::SetSink(sink);
}

} // namespace tools
