#include "engine/assets/BundleStore.h"

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/assets/BundleFile.h"

#include <algorithm>
#include <array>
#include <future>
#include <nlohmann/json.hpp>

namespace engine {

namespace {

constexpr std::string_view tag = "BundleStore";

constexpr std::array<std::uint8_t, 4> transparent{};

void LogFault(std::string_view bundle, std::string_view what)
{
    Log::E(tag, "{}: {}", bundle, what);
}

[[maybe_unused]] const AssetType& templates =
    AssetType::Register<Template>({".json"}, [](AssetFile file, AssetSource& assets) -> AssetType::Asset {
        return std::make_shared<Template>(file.Key, nlohmann::ordered_json::parse(file.Content), assets);
    });

[[maybe_unused]] const AssetType& texts = AssetType::Register<TextAsset>(
    {".txt", ".data.json"}, [](AssetFile file, AssetSource&) -> AssetType::Asset {
        return std::make_shared<TextAsset>(std::move(file.Content));
    });

} // namespace

struct BundleStore::Asset {
    Bundle* Owner = nullptr;
    TypeTag Tag = nullptr;
    // Of its own, for those that are no pictures.
    std::string File;
    AssetType::MakeOnDemand OnDemand = nullptr;
    // Null while nobody has asked for it, or where it is broken.
    AssetType::Asset Object;
    bool IsMade = false;
};

struct BundleStore::Bundle {
    std::string Name;
    // Null while the bundle isn't loaded.
    std::unique_ptr<BundleFile> File;
    int Version = 0;
    std::vector<std::unique_ptr<Texture>> Atlases;
    std::map<std::string, Asset, std::less<>> Assets;
    bool IsLoading = false;
    Completion LoadingEnded;
};

struct BundleStore::Remains {
    std::vector<std::unique_ptr<Texture>> Atlases;
    std::map<std::string, Asset, std::less<>> Assets;
};

// What is read away from the main thread.
struct BundleStore::Content {
    std::unique_ptr<BundleFile> File;
    // Empty where one is damaged.
    std::vector<std::vector<std::uint8_t>> Atlases;
    std::map<std::string, AssetType::Asset, std::less<>> Made;
};

BundleStore::BundleStore() = default;
BundleStore::~BundleStore() = default;

BundleStore::Content BundleStore::Read(const std::string& name, const std::filesystem::path& file,
                                       int knownVersion)
{
    Content content{.File = std::make_unique<BundleFile>(file)};
    const auto attempt = [&](const std::string& what, auto&& work) {
        try {
            work();
        } catch (const std::exception& error) {
            LogFault(name, what + ": " + error.what());
        }
    };
    for (const BundleIndex::Atlas& atlas : content.File->Index().Atlases)
        attempt(atlas.File,
                [&, &pixels = content.Atlases.emplace_back()] { pixels = content.File->ReadAtlas(atlas); });
    if (content.File->Index().Version == knownVersion)
        return content;
    for (const std::string& entry : content.File->Names())
        if (const AssetType* type = AssetType::OfFile(entry); type != nullptr && type->Ahead != nullptr)
            attempt(entry, [&] {
                const std::string key(type->KeyOf(entry));
                content.Made[key] = type->Ahead({.Key = key, .Content = content.File->Read(entry)});
            });
    return content;
}

Task<bool> BundleStore::Load(std::string name, std::filesystem::path file)
{
    Bundle& bundle = Get(name);
    if (bundle.IsLoading) {
        co_await bundle.LoadingEnded;
        co_return bundle.File != nullptr;
    }
    if (bundle.File != nullptr)
        co_return true;

    bundle.IsLoading = true;
    bundle.LoadingEnded.Reset();
    std::future<Content> reading =
        std::async(std::launch::async, &BundleStore::Read, name, std::move(file), bundle.Version);
    co_await NextFrame();
    co_await Until([&] { return _isSteady || reading.wait_for(0s) == std::future_status::ready; });

    try {
        Content content = reading.get();
        Prepare(bundle, *content.File);
        // An atlas takes the graphics card some milliseconds.
        for (std::size_t i = 0; i < bundle.Atlases.size(); ++i) {
            Show(bundle, content, i);
            co_await NextFrame();
        }
        Open(bundle, std::move(content));
    } catch (const std::exception& error) {
        LogFault(name, error.what());
        Free(bundle);
    }
    bundle.IsLoading = false;
    bundle.LoadingEnded.Complete();
    co_return bundle.File != nullptr;
}

bool BundleStore::LoadNow(const std::string& name, const std::filesystem::path& file)
{
    Bundle& bundle = Get(name);
    if (bundle.IsLoading)
        LogFault(name, "it is being loaded already");
    if (bundle.IsLoading || bundle.File != nullptr)
        return bundle.File != nullptr;
    try {
        Content content = Read(name, file, bundle.Version);
        Prepare(bundle, *content.File);
        for (std::size_t i = 0; i < bundle.Atlases.size(); ++i)
            Show(bundle, content, i);
        Open(bundle, std::move(content));
    } catch (const std::exception& error) {
        LogFault(name, error.what());
        Free(bundle);
    }
    return bundle.File != nullptr;
}

bool BundleStore::Unload(std::string_view name, Pictures pictures)
{
    if (!IsLoaded(name))
        return false;
    Bundle& bundle = *_bundles.find(name)->second;
    for (const auto& [key, asset] : bundle.Assets)
        _assets.erase(key);
    bundle.File.reset();
    if (pictures == Pictures::Free)
        Free(bundle);
    return true;
}

bool BundleStore::IsLoaded(std::string_view name) const
{
    const auto found = _bundles.find(name);
    return found != _bundles.end() && found->second->File != nullptr;
}

std::vector<std::string> BundleStore::Keys(std::string_view bundle) const
{
    std::vector<std::string> keys;
    if (IsLoaded(bundle))
        for (const auto& [key, asset] : _bundles.find(bundle)->second->Assets)
            keys.push_back(key);
    return keys;
}

void* BundleStore::FindAsset(TypeTag type, std::string_view key)
{
    const auto found = _assets.find(key);
    if (found == _assets.end())
        return nullptr;
    Asset& asset = *found->second;
    if (asset.Tag == type) {
        if (!asset.IsMade)
            Make(key, asset);
        return asset.Object.get();
    }
    // A picture that has a texture for itself is that texture, too.
    if (type == TagOf<Texture>() && asset.Tag == TagOf<Sprite>()) {
        const Sprite& sprite = *static_cast<Sprite*>(asset.Object.get());
        if (sprite.Uv == Sprite().Uv)
            return const_cast<Texture*>(sprite.texture);
    }
    return nullptr;
}

void BundleStore::Make(std::string_view key, Asset& asset)
{
    // One that comes to need itself meanwhile finds nothing.
    asset.IsMade = true;
    if (asset.OnDemand == nullptr)
        return;
    try {
        asset.Object =
            asset.OnDemand({.Key = std::string(key), .Content = asset.Owner->File->Read(asset.File)}, *this);
    } catch (const std::exception& error) {
        LogFault(asset.Owner->Name, asset.File + ": " + error.what());
    }
}

BundleStore::Bundle& BundleStore::Get(const std::string& name)
{
    std::unique_ptr<Bundle>& bundle = _bundles[name];
    if (bundle == nullptr) {
        bundle = std::make_unique<Bundle>();
        bundle->Name = name;
    }
    return *bundle;
}

void BundleStore::Prepare(Bundle& bundle, const BundleFile& file)
{
    const BundleIndex& index = file.Index();
    if (bundle.Version == index.Version && !bundle.Assets.empty())
        return;
    _outdated.push_back({std::move(bundle.Atlases), std::move(bundle.Assets)});
    bundle.Atlases.clear();
    bundle.Assets.clear();
    bundle.Version = index.Version;

    for (const BundleIndex::Atlas& atlas : index.Atlases)
        bundle.Atlases.push_back(std::make_unique<Texture>(1, 1, transparent, atlas.filter));
    const auto add = [&](const std::string& key, Asset asset) {
        asset.Owner = &bundle;
        if (!bundle.Assets.emplace(key, std::move(asset)).second)
            throw std::runtime_error("it has '" + key + "' twice");
    };
    for (const BundleIndex::Picture& picture : index.Pictures) {
        auto sprite = std::make_shared<Sprite>(picture.sprite);
        sprite->texture = bundle.Atlases[picture.Atlas].get();
        add(picture.Key, {.Tag = TagOf<Sprite>(), .Object = std::move(sprite), .IsMade = true});
    }
    for (const BundleIndex::Sheet& sheet : index.Sheets) {
        auto sprites = std::make_shared<SpriteSheet>();
        for (const std::string& key : sheet.Pictures)
            if (const auto found = bundle.Assets.find(key);
                found != bundle.Assets.end() && found->second.Tag == TagOf<Sprite>())
                sprites->Sprites.push_back(static_cast<Sprite*>(found->second.Object.get()));
        add(sheet.Key, {.Tag = TagOf<SpriteSheet>(), .Object = std::move(sprites), .IsMade = true});
    }
    for (const std::string& name : file.Names())
        if (const AssetType* type = AssetType::OfFile(name))
            add(std::string(type->KeyOf(name)), {.Tag = type->Tag, .File = name, .OnDemand = type->OnDemand});
}

void BundleStore::Show(Bundle& bundle, Content& content, std::size_t atlas)
{
    const BundleIndex::Atlas& facts = content.File->Index().Atlases[atlas];
    const std::vector<std::uint8_t> pixels = std::move(content.Atlases[atlas]);
    if (!pixels.empty())
        bundle.Atlases[atlas]->Resize(facts.Width, facts.Height, pixels);
}

void BundleStore::Open(Bundle& bundle, Content content)
{
    for (const auto& [key, asset] : bundle.Assets)
        if (const auto taken = _assets.find(key); taken != _assets.end())
            throw std::runtime_error("'" + key + "' is also in " + taken->second->Owner->Name);
    for (auto& [key, object] : content.Made) {
        Asset& asset = bundle.Assets.find(key)->second;
        asset.Object = std::move(object);
        asset.IsMade = true;
    }
    for (auto& [key, asset] : bundle.Assets)
        _assets.emplace(key, &asset);
    bundle.File = std::move(content.File);
}

void BundleStore::Free(Bundle& bundle)
{
    for (const std::unique_ptr<Texture>& atlas : bundle.Atlases)
        atlas->Resize(1, 1, transparent);
}

} // namespace engine
