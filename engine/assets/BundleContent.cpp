#include "engine/assets/BundleContent.h"

#include "engine/Log.h"
#include "engine/data/Json.h"
#include "engine/graphics/Screen.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#define QOI_NO_STDIO
#define QOI_IMPLEMENTATION
#include <qoi.h>

namespace engine {

namespace {

constexpr std::string_view Tag = "Bundle";

bool IsPossible(const BundleIndex& index)
{
    // Beyond it no phone makes a texture.
    constexpr int largest = 4096;
    return std::ranges::all_of(index.Atlases,
                               [](const BundleIndex::Atlas& atlas) {
                                   return atlas.Width > 0 && atlas.Height > 0 && atlas.Width <= largest &&
                                          atlas.Height <= largest;
                               }) &&
           std::ranges::all_of(index.Pictures, [&](const BundleIndex::Picture& picture) {
               return picture.Atlas >= 0 && static_cast<std::size_t>(picture.Atlas) < index.Atlases.size();
           });
}

std::uint32_t ReadSize(std::string_view picture, std::size_t place)
{
    std::uint32_t size = 0;
    for (const char byte : picture.substr(std::min(place, picture.size()), 4))
        size = size * 256 + static_cast<std::uint8_t>(byte);
    return size;
}

// Its size comes first in the file, so that a damaged one can't ask for more memory than expected.
bool HasSize(const std::string& picture, const BundleIndex::Atlas& atlas)
{
    return std::cmp_equal(ReadSize(picture, 4), atlas.Width) &&
           std::cmp_equal(ReadSize(picture, 8), atlas.Height);
}

std::vector<std::uint8_t> Decode(const std::string& picture, const BundleIndex::Atlas& atlas)
{
    qoi_desc facts;
    void* pixels = qoi_decode(picture.data(), static_cast<int>(picture.size()), &facts, 4);
    if (pixels == nullptr)
        return {};
    const auto* bytes = static_cast<const std::uint8_t*>(pixels);
    std::vector<std::uint8_t> result(bytes, bytes + 4ll * atlas.Width * atlas.Height);
    std::free(pixels);
    return result;
}

} // namespace

std::optional<BundleContent> BundleContent::Read(const std::string& bundle, const std::filesystem::path& file,
                                                 int knownVersion)
{
    std::optional<Archive> archive = Archive::Open(file);
    const std::optional<std::string> text = archive ? archive->Read(BundleIndex::FileName) : std::nullopt;
    if (!text)
        return std::nullopt;
    Result<BundleIndex> index = FromJson<BundleIndex>(*text, bundle + "/" + BundleIndex::FileName);
    if (!index || !IsPossible(*index)) {
        Log::E(Tag, "{} can't be loaded: {}", bundle, index ? "its pictures lie nowhere" : index.Error());
        return std::nullopt;
    }

    BundleContent content{.archive = std::move(*archive), .Index = std::move(*index)};
    for (const BundleIndex::Atlas& atlas : content.Index.Atlases) {
        const std::optional<std::string> picture = content.archive.Read(atlas.File);
        const bool isPossible = picture && HasSize(*picture, atlas), isSeen = Screen::IsOpen();
        content.Atlases.push_back(isPossible && isSeen ? Decode(*picture, atlas)
                                                       : std::vector<std::uint8_t>());
        if (picture && (!isPossible || (isSeen && content.Atlases.back().empty())))
            Log::E(Tag, "{}/{} is no picture of the right size", bundle, atlas.File);
    }
    if (content.Index.Version == knownVersion)
        return content;
    for (const std::string& name : content.archive.Names()) {
        const AssetType* type = AssetType::OfFile(name);
        if (type == nullptr || type->Ahead == nullptr)
            continue;
        if (std::optional<std::string> data = content.archive.Read(name))
            content.Assets[name] = TryToMake(bundle, name, [&] {
                return type->Ahead({.Key = std::string(type->KeyOf(name)), .Content = std::move(*data)});
            });
    }
    return content;
}

AssetType::Asset TryToMake(const std::string& bundle, const std::string& file,
                           const std::function<AssetType::Asset()>& make)
{
    try {
        return make();
    } catch (const std::exception& error) {
        Log::E(Tag, "{}/{}: {}", bundle, file, error.what());
        return nullptr;
    }
}

} // namespace engine
