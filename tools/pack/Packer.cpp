#include "tools/pack/Packer.h"

#include "engine/Log.h"
#include "engine/assets/BundleStore.h"
#include "engine/data/Json.h"
#include "tools/pack/Atlas.h"
#include "tools/pack/Parallel.h"

#include <algorithm>
#include <chrono>
#include <set>
#include <zip.h>

namespace tools {

using engine::BundleIndex;

namespace {

constexpr const char* stateFile = "packed.json";
constexpr const char* serverFolder = "server";

// Grows from packing to packing, also from one machine to the next.
int VersionOfNow()
{
    using namespace std::chrono;
    return static_cast<int>(
        duration_cast<seconds>(system_clock::now() - sys_days(2025y / January / 1)).count());
}

// Whoever is linked anew may ask other things of the templates.
std::string ThisProgram()
{
    const Path program = std::filesystem::read_symlink("/proc/self/exe");
    return std::to_string(std::filesystem::last_write_time(program).time_since_epoch().count());
}

class ArchiveWriter {
public:
    explicit ArchiveWriter(Path path) : _path(std::move(path))
    {
        std::filesystem::remove(Unfinished());
        _archive = zip_open(Unfinished().c_str(), ZIP_CREATE, nullptr);
        Expect(_archive != nullptr);
    }

    void Add(const std::string& name, std::string content)
    {
        const std::string& kept =
            _contents.emplace_back(std::make_unique<std::string>(std::move(content))).operator*();
        zip_source_t* source = zip_source_buffer(_archive, kept.data(), kept.size(), 0);
        const zip_int64_t index = zip_file_add(_archive, name.c_str(), source, 0);
        Expect(index >= 0);
        const auto place = static_cast<zip_uint64_t>(index);
        // These are compressed already.
        if (name.ends_with(".qoi") || name.ends_with(".ogg"))
            zip_set_file_compression(_archive, place, ZIP_CM_STORE, 0);
        // The same content gives the same archive.
        zip_file_set_mtime(_archive, place, 0, 0);
    }

    void Finish()
    {
        Expect(zip_close(_archive) == 0);
        std::filesystem::rename(Unfinished(), _path);
    }

private:
    Path Unfinished() const { return _path.string() + ".part"; }
    void Expect(bool isGood) const
    {
        if (!isGood)
            throw std::runtime_error(_path.string() + " can't be written");
    }

    Path _path;
    zip_t* _archive;
    // Until the archive is closed.
    std::vector<std::unique_ptr<std::string>> _contents;
};

// Draws the pictures into atlases and lists them in the index.
void AddPictures(const std::vector<Picture>& pictures, const Workshop& workshop, BundleIndex& index,
                 ArchiveWriter& archive)
{
    const auto add = [&](const Image& image, engine::Filter filter) {
        index.Atlases.push_back({.File = std::to_string(index.Atlases.size()) + ".qoi",
                                 .Width = image.Width,
                                 .Height = image.Height,
                                 .filter = filter});
        archive.Add(index.Atlases.back().File, image.ToQoi());
    };
    const auto place = [&](const Picture& picture, const Image& drawn, int x, int y) {
        BundleIndex::Picture& entry = index.Pictures.emplace_back(picture.Settings);
        entry.Key = picture.Key;
        entry.Atlas = static_cast<int>(index.Atlases.size()) - 1;
        entry.X = x;
        entry.Y = y;
        entry.Width = drawn.Width;
        entry.Height = drawn.Height;
    };

    for (const engine::Filter filter : {engine::Filter::Scaled, engine::Filter::Nearest}) {
        std::vector<const Picture*> shared;
        std::vector<Image> images;
        for (const Picture& picture : pictures) {
            if (picture.filter != filter)
                continue;
            Image image = picture.Draw(workshop);
            if (picture.IsAlone) {
                add(image, filter);
                place(picture, image, 0, 0);
                continue;
            }
            shared.push_back(&picture);
            images.push_back(std::move(image));
        }
        for (const Atlas& atlas : PackAtlases(images)) {
            add(atlas.image, filter);
            for (const Atlas::Place& at : atlas.Places)
                place(*shared[at.Picture], images[at.Picture], at.X, at.Y);
        }
    }
}

} // namespace

std::vector<std::string> Packer::Pack(Problems& problems)
{
    const std::vector<ContentBundle> bundles =
        ContentReader(_folders.Content, _folders.Synthesizer).Read(problems);
    if (!problems.IsEmpty())
        return {};

    State last = ReadState(), state;
    std::vector<const ContentBundle*> changed;
    std::vector<const Product*> products;
    for (const ContentBundle& bundle : bundles) {
        const std::string hash = bundle.Hash();
        State::Bundle& packed = state.Bundles[bundle.Name] = last.Bundles[bundle.Name];
        if (packed.Hash == hash && std::filesystem::exists(FileOf(bundle)))
            continue;
        packed = {.Hash = hash, .Version = std::max(VersionOfNow(), packed.Version + 1)};
        changed.push_back(&bundle);
        for (const Picture& picture : bundle.Pictures)
            products.push_back(&picture.product);
        for (const ContentFile& file : bundle.Files)
            if (file.product)
                products.push_back(&*file.product);
    }
    const bool isSame = changed.empty() && last.Bundles.size() == bundles.size();
    if (isSame && last.Checker == ThisProgram())
        return {};

    _workshop.Make(products, problems);
    if (!problems.IsEmpty())
        return {};
    std::filesystem::create_directories(_folders.Bundles / serverFolder);
    InParallel(changed.size(), [&](std::size_t i) {
        const ContentBundle& bundle = *changed[i];
        problems.Catch(bundle.Name, [&] { WriteBundle(bundle, state.Bundles[bundle.Name].Version); });
    });
    if (problems.IsEmpty())
        Check(bundles, problems);
    if (problems.IsEmpty()) {
        state.Checker = ThisProgram();
        RemoveOthers(bundles);
        WriteCatalogs(bundles, state);
    }
    WriteState(state);

    std::vector<std::string> names;
    for (const ContentBundle* bundle : changed)
        names.push_back(bundle->Name);
    return names;
}

Packer::State Packer::ReadState() const
{
    State state;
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

void Packer::WriteBundle(const ContentBundle& bundle, int version) const
{
    ArchiveWriter archive(FileOf(bundle));
    BundleIndex index{.Version = version};
    AddPictures(bundle.Pictures, _workshop, index, archive);
    for (const Sheet& sheet : bundle.Sheets)
        index.Sheets.push_back({.Key = sheet.Key, .Pictures = sheet.Pictures});
    archive.Add(BundleIndex::FileName, engine::ToJson(index));
    for (const ContentFile& file : bundle.Files)
        archive.Add(file.Name, file.product ? _workshop.Get(*file.product) : file.Content);
    archive.Finish();
    if (bundle.delivery == Delivery::Updated)
        std::filesystem::copy_file(FileOf(bundle), _folders.Bundles / serverFolder / bundle.Name,
                                   std::filesystem::copy_options::overwrite_existing);
}

// Bundles of an earlier packing that the content no longer has.
void Packer::RemoveOthers(const std::vector<ContentBundle>& bundles) const
{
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
        newest = std::max(newest, version);
        if (bundle.delivery == Delivery::Shipped)
            continue;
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
    WriteFile(_folders.Bundles / serverFolder / "remote_catalog.json",
              Json{
                  {"Entries", server}
    }
                  .dump());
}

// Loads everything as the game does, which tells all that the game would miss.
void Packer::Check(const std::vector<ContentBundle>& bundles, Problems& problems) const
{
    const auto sink = engine::LogOutput::SetSink([&](const engine::LogEntry& entry) {
        if (entry.Level >= engine::LogLevel::Error)
            problems.Add(std::string(entry.Message));
    });
    engine::BundleStore store;
    for (const ContentBundle& bundle : bundles)
        if (!store.LoadNow(bundle.Name, FileOf(bundle)))
            problems.Add(bundle.Name + " can't be loaded");
    for (const ContentBundle& bundle : bundles)
        for (const ContentFile& file : bundle.Files) {
            const engine::AssetType& type = *engine::AssetType::OfFile(file.Name);
            store.FindAsset(type.Tag, type.KeyOf(file.Name));
        }
    engine::LogOutput::SetSink(sink);
}

} // namespace tools
