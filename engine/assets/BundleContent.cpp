/*
 * Turns the archive of a bundle into content that the game can take over. Read() goes from the
 * cheap checks to the costly work: digest, archive, index, then the pixels of the atlases and the
 * assets that can be made ahead. A broken index stops it, but a broken atlas or asset only leaves
 * a gap, which HasDamage() finds later.
 */
#include "engine/assets/BundleContent.h"

#include "engine/Log.h"
#include "engine/data/Digest.h"
#include "engine/data/Json.h"
#include "engine/graphics/Screen.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <utility>

#define QOI_NO_STDIO
#define QOI_IMPLEMENTATION
#include <qoi.h>

namespace engine {

namespace {

constexpr std::string_view ContentTag = "Bundle";

bool IsPossible(const BundleIndex& index)
{
    // The largest texture that all phones support, and the most pixels that fit in their memory.
    constexpr int largest = 4096;
    // Equals two atlases of the largest size, 33,554,432 pixels, or 128 MiB at four bytes each.
    // The sum is kept in 64 bits, so a long list of atlases doesn't overflow it.
    constexpr std::int64_t mostPixels = 2ll * largest * largest;
    std::int64_t pixels = 0;
    for (const BundleIndex::Atlas& atlas : index.Atlases) {
        if (atlas.Width <= 0 || atlas.Height <= 0 || atlas.Width > largest || atlas.Height > largest)
            return false;
        pixels += std::int64_t(atlas.Width) * atlas.Height;
    }
    return pixels <= mostPixels &&
           std::ranges::all_of(index.Pictures, [&](const BundleIndex::Picture& picture) {
               // Atlas is used as a position in Index.Atlases, so a negative one or one past the
               // end must not get through.
               return picture.Atlas >= 0 && static_cast<std::size_t>(picture.Atlas) < index.Atlases.size();
           });
}

// Reads four bytes as a number, the highest byte first: 0, 0, 8, 0 give 8 * 256 = 2048. The place
// is limited to the length because substr throws beyond it; a file that is too short gives a
// smaller number or 0. Without the cast, bytes from 128 on could count as negative where char is
// signed.
std::uint32_t ReadSize(std::string_view picture, std::size_t place)
{
    std::uint32_t size = 0;
    for (const char byte : picture.substr(std::min(place, picture.size()), 4))
        size = size * 256 + static_cast<std::uint8_t>(byte);
    return size;
}

std::optional<BundleContent::Pixels> Decode(const std::string& picture, const BundleIndex::Atlas& atlas)
{
    // Check the size in the header first, or a damaged file could make the decoder allocate any amount of
    // memory.
    if (std::cmp_not_equal(ReadSize(picture, 4), atlas.Width) ||
        std::cmp_not_equal(ReadSize(picture, 8), atlas.Height))
        return std::nullopt;
    // An optional that holds a null pointer: the atlas counts as good, though nothing was decoded.
    // Only nullopt means damage.
    if (!Screen::IsOpen())
        return BundleContent::Pixels();
    qoi_desc facts;
    // The 4 asks for RGBA even if the file itself has only three channels.
    void* pixels = qoi_decode(picture.data(), static_cast<int>(picture.size()), &facts, 4);
    return pixels != nullptr ? std::optional(BundleContent::Pixels(static_cast<std::uint8_t*>(pixels)))
                             : std::nullopt;
}

} // namespace

std::optional<BundleContent> BundleContent::Read(const std::string& bundle, const std::filesystem::path& file,
                                                 int knownVersion, const std::string& digest)
{
    // Without an expected digest the file isn't hashed at all.
    if (!digest.empty() && Sha256(ReadFile(file).value_or("")) != digest) {
        Log::E(ContentTag, "{} is damaged: {} isn't what it was.", bundle, file.string());
        return std::nullopt;
    }
    std::optional<Archive> archive = Archive::Open(file);
    const std::optional<std::string> text = archive ? archive->Read(BundleIndex::FileName) : std::nullopt;
    if (!text)
        return std::nullopt;
    Result<BundleIndex> index = FromJson<BundleIndex>(*text, bundle + "/" + BundleIndex::FileName);
    if (!index || !IsPossible(*index)) {
        Log::E(ContentTag, "{} can't be loaded: {}", bundle,
               index ? "its pictures lie nowhere" : index.Error());
        return std::nullopt;
    }

    BundleContent content{.archive = std::move(*archive), .Index = std::move(*index)};
    content.ReadAtlases(bundle);
    // The atlases are read for any version, but the assets only for one that the caller doesn't
    // have yet.
    if (content.Index.Version != knownVersion)
        content.MakeAssets(bundle);
    return content;
}

// Adds one entry for each atlas of the index, also for those that fail, so that a picture's Atlas
// is the right position in both lists.
void BundleContent::ReadAtlases(const std::string& bundle)
{
    for (const BundleIndex::Atlas& atlas : Index.Atlases) {
        const std::optional<std::string> picture = archive.Read(atlas.File);
        Atlases.push_back(picture ? Decode(*picture, atlas) : std::nullopt);
        if (picture && !Atlases.back())
            Log::E(ContentTag, "{}/{} is no picture of the right size", bundle, atlas.File);
    }
}

void BundleContent::MakeAssets(const std::string& bundle)
{
    for (const std::string& name : archive.Names()) {
        const AssetType* type = AssetType::OfFile(name);
        if (type == nullptr || type->Ahead == nullptr)
            continue;
        // A file that can't be read gets no entry, and one whose maker fails gets a null entry.
        // HasDamage() takes both as damage.
        if (std::optional<std::string> data = archive.Read(name))
            Assets[name] = TryToMake(bundle, name, [&] {
                return type->Ahead({.Key = std::string(type->KeyOf(name)), .Content = std::move(*data)});
            });
    }
}

// Gathers the keys of pictures and files in one set, so a picture and a sound that share a key
// appear once. The index is left out by name, as its ending may belong to a type.
std::set<std::string> BundleContent::Keys() const
{
    std::set<std::string> keys;
    for (const BundleIndex::Picture& picture : Index.Pictures)
        keys.insert(picture.Key);
    for (const std::string& name : archive.Names())
        if (const AssetType* type = AssetType::OfFile(name); type != nullptr && name != BundleIndex::FileName)
            keys.emplace(type->KeyOf(name));
    return keys;
}

bool BundleContent::HasDamage() const
{
    // A file that is made ahead was judged when its asset was made, so a look at Assets is enough.
    // Others, including those made on demand, are read here to find out whether they are intact.
    const auto isGood = [this](const std::string& name) {
        const AssetType* type = AssetType::OfFile(name);
        if (type == nullptr || type->Ahead == nullptr)
            return archive.Read(name).has_value();
        const auto asset = Assets.find(name);
        return asset != Assets.end() && asset->second != nullptr;
    };
    return !std::ranges::all_of(Atlases, &std::optional<Pixels>::has_value) ||
           !std::ranges::all_of(archive.Names(), isGood);
}

AssetType::Asset TryToMake(const std::string& bundle, const std::string& file,
                           const std::function<AssetType::Asset()>& make)
{
    // Catches what derives from std::exception, so makers have to throw such types to have their
    // message logged.
    try {
        return make();
    } catch (const std::exception& error) {
        Log::E(ContentTag, "{}/{}: {}", bundle, file, error.what());
        return nullptr;
    }
}

} // namespace engine
