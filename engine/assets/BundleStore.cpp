/*
 * Loads bundles by name and hands out their assets by key. Load reads the archive on another
 * thread and LoadNow in place; both then call Prepare, which builds the asset table, Show, which
 * fills each atlas, and Open, which enters the keys in _loaded. FindAsset looks only there, and
 * has on-demand assets made from the open archive when they are first asked for. Unload takes the
 * keys out and closes the archive but keeps the objects, so a reload of the same version finds
 * them at the same addresses.
 */
#include "engine/assets/BundleStore.h"

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/assets/BundleContent.h"
#include "engine/data/Json.h"
#include "engine/runtime/FrameClock.h"

#include <algorithm>
#include <array>
#include <future>
#include <nlohmann/json.hpp>
#include <set>

namespace engine {

namespace {

constexpr std::array<std::uint8_t, 4> transparent{};

[[maybe_unused]] const AssetType& templates =
    AssetType::Register<Template>({".json"}, [](AssetFile file, AssetSource& assets) -> AssetType::Asset {
        return std::make_shared<Template>(file.Key, ParseJson(file.Content), assets);
    });

// "prices.data.json" ends in ".json" too, but has to become a TextAsset with the key "prices" and
// not a Template.
[[maybe_unused]] const AssetType& texts = AssetType::Register<TextAsset>(
    {".txt", ".data.json"}, [](AssetFile file, AssetSource&) -> AssetType::Asset {
        return std::make_shared<TextAsset>(std::move(file.Content));
    });

Sprite ToSprite(const BundleIndex::Picture& picture, const BundleIndex::Atlas& atlas, const Texture& texture)
{
    // Uv is a fraction of the atlas: a 4 x 4 picture at x = 4 in an 8 x 4 atlas goes from (0.5, 0)
    // to (1, 1).
    const Vec2 whole(atlas.Width, atlas.Height), corner(picture.X, picture.Y),
        size(picture.Width, picture.Height);
    return {
        .texture = &texture,
        .Uv = {corner / whole, (corner + size) / whole},
        .Size = size,
        .Pivot = {picture.PivotX, picture.PivotY},
        .Border = {picture.Left, picture.Bottom, picture.Right, picture.Top},
        .PixelsPerUnit = picture.PixelsPerUnit,
    };
}

} // namespace

struct BundleStore::Asset {
    Bundle* Owner = nullptr;
    TypeTag Type = nullptr;
    // Null where it is broken, or nobody has asked for it.
    AssetType::Asset Object;
    // Only set until the asset is made on demand.
    AssetType::MakeOnDemand Make = nullptr;
    std::string File;
};

// Moves as a whole to _outdated when another version comes. Textures sit behind pointers and map
// nodes don't move with their map, so the addresses of textures and assets survive this.
struct BundleStore::Assets {
    std::vector<std::unique_ptr<Texture>> Atlases;
    std::map<std::string, Asset, std::less<>> ByKey;
};

struct BundleStore::Bundle {
    std::string Name;
    // While it is loaded.
    std::optional<Archive> archive;
    // -1 while there are no assets.
    int Version = -1;
    Assets assets;
    bool IsLoading = false;
    Completion LoadingEnded;
};

// Defined here because destroying _bundles needs the complete Bundle, which the header only
// declares.
BundleStore::BundleStore() = default;
BundleStore::~BundleStore() = default;

std::filesystem::path BundleStore::ShippedFolder()
{
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    // Climbs from the program's folder, so that a program in /a/build/bin finds /a/content. The
    // root itself isn't searched.
    for (std::filesystem::path above = program; above != above.root_path(); above = above.parent_path())
        if (exists(above / "content/client_catalog.json"))
            return above / "content";
    return program / "content";
}

Task<bool> BundleStore::Load(std::string name, std::filesystem::path file, std::string digest)
{
    // Stays valid across each co_await: _bundles holds the bundle by pointer, and nothing erases
    // it.
    Bundle& bundle = Get(name);
    if (bundle.IsLoading) {
        Log::W("Bundle", "Bundle have already started loading. {}", name);
        co_await bundle.LoadingEnded;
        co_return bundle.archive.has_value();
    }
    if (bundle.archive)
        co_return true;

    bundle.IsLoading = true;
    bundle.LoadingEnded.Reset();
    // The thread gets its own copies of the name and the version, so it never touches the bundle,
    // which belongs to the caller's side.
    std::future<std::optional<BundleContent>> reading = std::async(
        std::launch::async, &BundleContent::Read, name, std::move(file), bundle.Version, std::move(digest));
    co_await NextFrame();
    // With a virtual frame clock, the same load always takes the same number of frames.
    const bool isSteady = _frameClock != nullptr && _frameClock->IsVirtual();
    // If isSteady, this doesn't wait, and reading.get() below blocks until the thread is done. The
    // frames are then one from above and one for each atlas.
    co_await Until([&] { return isSteady || reading.wait_for(0s) == std::future_status::ready; });

    if (std::optional<BundleContent> content = reading.get()) {
        Prepare(bundle, *content);
        // An atlas takes the graphics card some milliseconds.
        for (std::size_t i = 0; i < bundle.assets.Atlases.size(); ++i) {
            Show(bundle, *content, i);
            co_await NextFrame();
        }
        Open(bundle, std::move(*content));
    }
    // Cleared before Complete, so that whoever waited finds the bundle at rest.
    bundle.IsLoading = false;
    bundle.LoadingEnded.Complete();
    co_return bundle.archive.has_value();
}

bool BundleStore::IsSound(const std::string& name, const std::filesystem::path& file, int version,
                          const std::filesystem::path& older)
{
    const std::optional<BundleContent> content = BundleContent::Read(name, file, /*knownVersion*/ -1);
    const std::optional<BundleContent> before =
        older.empty() ? std::nullopt : BundleContent::Read(name, older, /*knownVersion*/ -1);
    if (!content)
        return false;
    // Without a readable older file the keys are compared with themselves, so all count as kept.
    // Of 7 known keys 4 are enough (8 >= 7) but 3 are not (6 < 7). An empty bundle needs its own
    // test, since 0 < 0 would let it through.
    const std::set<std::string> keys = content->Keys(), known = before ? before->Keys() : keys;
    const auto kept =
        std::ranges::count_if(known, [&](const std::string& key) { return keys.contains(key); });
    if (content->HasDamage() || content->Index.Version != version)
        Log::E("Bundle", "{} is damaged or has another version than {}", name, version);
    else if (keys.empty() || 2 * kept < std::ssize(known))
        Log::E("Bundle", "{} has only {} of {} assets", name, kept, known.size());
    else
        return true;
    return false;
}

bool BundleStore::LoadNow(const std::string& name, const std::filesystem::path& file)
{
    Bundle& bundle = Get(name);
    // A running Load needs further frames to end, so this call can't wait for it and gives up.
    if (bundle.IsLoading) {
        Log::E("Bundle", "{} is being loaded already", name);
        return false;
    }
    if (bundle.archive)
        return true;
    if (std::optional<BundleContent> content = BundleContent::Read(name, file, bundle.Version)) {
        Prepare(bundle, *content);
        for (std::size_t i = 0; i < bundle.assets.Atlases.size(); ++i)
            Show(bundle, *content, i);
        Open(bundle, std::move(*content));
    }
    return bundle.archive.has_value();
}

bool BundleStore::Unload(std::string_view name, Pictures pictures)
{
    if (!IsLoaded(name))
        return false;
    Bundle& bundle = *_bundles.find(name)->second;
    // The keys go before the archive, because Make reads from the archive of whatever _loaded
    // still finds. Assets that were never asked for keep their Make and can be made after a
    // reload.
    for (const auto& [key, asset] : bundle.assets.ByKey)
        _loaded.erase(key);
    bundle.archive.reset();
    if (pictures == Pictures::Free)
        Hide(bundle);
    return true;
}

bool BundleStore::IsLoaded(std::string_view name) const
{
    const auto found = _bundles.find(name);
    return found != _bundles.end() && found->second->archive;
}

std::vector<std::string> BundleStore::Keys(std::string_view bundle) const
{
    std::vector<std::string> keys;
    if (IsLoaded(bundle))
        for (const auto& [key, asset] : _bundles.find(bundle)->second->assets.ByKey)
            keys.push_back(key);
    return keys;
}

void* BundleStore::FindAsset(TypeTag type, std::string_view key)
{
    const auto found = _loaded.find(key);
    if (found == _loaded.end())
        return nullptr;
    Asset& asset = *found->second;
    if (asset.Type == type) {
        if (asset.Make != nullptr)
            Make(key, asset);
        return asset.Object.get();
    }
    // A picture that fills its whole texture is also found as a Texture.
    if (type == TagOf<Texture>() && asset.Type == TagOf<Sprite>()) {
        const Sprite& sprite = *static_cast<Sprite*>(asset.Object.get());
        // Half of an atlas doesn't count: the texture would show the neighbouring pictures as
        // well.
        if (sprite.Uv == Sprite().Uv)
            return const_cast<Texture*>(sprite.texture);
    }
    return nullptr;
}

void BundleStore::Make(std::string_view key, Asset& asset)
{
    // Make is cleared first, so that an asset that refers to itself finds nothing instead of recursing for
    // ever.
    const AssetType::MakeOnDemand make = std::exchange(asset.Make, nullptr);
    // If reading or making fails, Object stays null and Make is already cleared, so later calls
    // get null without another try or another line in the log.
    if (std::optional<std::string> content = asset.Owner->archive->Read(asset.File))
        asset.Object = TryToMake(asset.Owner->Name, asset.File, [&] {
            return make({.Key = std::string(key), .Content = std::move(*content)}, *this);
        });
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

void BundleStore::Prepare(Bundle& bundle, BundleContent& content)
{
    const BundleIndex& index = content.Index;
    // The same version keeps its objects, including those made on demand; only the pixels and the
    // archive are renewed.
    if (bundle.Version == index.Version)
        return;
    // The old textures are not hidden here, so what was unloaded with Pictures::Keep remains
    // visible beside the new version.
    _outdated.push_back(std::exchange(bundle.assets, {}));
    bundle.Version = index.Version;

    auto& [atlases, assets] = bundle.assets;
    // Placeholders of one pixel, so that sprites can point to their texture before Show gives it
    // its size and pixels.
    for (const BundleIndex::Atlas& atlas : index.Atlases)
        atlases.push_back(std::make_unique<Texture>(1, 1, transparent, atlas.filter));
    for (const BundleIndex::Picture& picture : index.Pictures) {
        // Has to be the number of an existing atlas, as neither lookup below checks it.
        const auto atlas = static_cast<std::size_t>(picture.Atlas);
        assets[picture.Key] = {
            .Owner = &bundle,
            .Type = TagOf<Sprite>(),
            .Object = std::make_shared<Sprite>(ToSprite(picture, index.Atlases[atlas], *atlases[atlas]))};
    }
    // Comes after the pictures, which it looks up. An unknown key is skipped, so the sprites
    // behind it move up by one.
    for (const BundleIndex::Sheet& sheet : index.Sheets) {
        const auto sprites = std::make_shared<SpriteSheet>();
        for (const std::string& key : sheet.Pictures)
            if (const auto picture = assets.find(key);
                picture != assets.end() && picture->second.Type == TagOf<Sprite>())
                sprites->Sprites.push_back(static_cast<Sprite*>(picture->second.Object.get()));
        assets[sheet.Key] = {.Owner = &bundle, .Type = TagOf<SpriteSheet>(), .Object = sprites};
    }
    // The index would pass for a Template by its ".json", so it is left out by name.
    for (const std::string& file : content.archive.Names())
        if (const AssetType* type = AssetType::OfFile(file); type != nullptr && file != BundleIndex::FileName)
            assets[std::string(type->KeyOf(file))] = {.Owner = &bundle,
                                                      .Type = type->Tag,
                                                      .Object = std::move(content.Assets[file]),
                                                      .Make = type->OnDemand,
                                                      .File = file};
}

void BundleStore::Show(Bundle& bundle, BundleContent& content, std::size_t atlas)
{
    const BundleIndex::Atlas& facts = content.Index.Atlases[atlas];
    // Takes the pixels out of the content, so their memory is freed when this atlas is done and
    // not after the last one.
    const std::optional<BundleContent::Pixels> pixels = std::exchange(content.Atlases[atlas], std::nullopt);
    if (!pixels)
        return;
    // Four bytes for each pixel: 8 x 4 pixels are 128 bytes. A null pointer gives an empty span,
    // but the texture still gets its full size.
    const int size = *pixels != nullptr ? 4 * facts.Width * facts.Height : 0;
    bundle.assets.Atlases[atlas]->Resize(facts.Width, facts.Height,
                                         {pixels->get(), static_cast<std::size_t>(size)});
}

void BundleStore::Open(Bundle& bundle, BundleContent content)
{
    // Looks at all keys before it enters the first, so a refused bundle leaves _loaded as it was.
    // The archive stays unset, which makes the load return false.
    for (const auto& [key, asset] : bundle.assets.ByKey)
        if (const auto taken = _loaded.find(key); taken != _loaded.end()) {
            Log::E("Bundle", "{} can't be loaded: '{}' is also in {}", bundle.Name, key,
                   taken->second->Owner->Name);
            Hide(bundle);
            return;
        }
    // _loaded refers to the keys and assets inside ByKey, so ByKey must not lose an entry while
    // the bundle is loaded.
    for (auto& [key, asset] : bundle.assets.ByKey)
        _loaded.emplace(key, &asset);
    bundle.archive = std::move(content.archive);
}

void BundleStore::Hide(Bundle& bundle)
{
    // Shrinks the textures instead of deleting them, since sprites still point to them. The next
    // Show fills them again.
    for (const std::unique_ptr<Texture>& atlas : bundle.assets.Atlases)
        atlas->Resize(1, 1, transparent);
}

} // namespace engine
