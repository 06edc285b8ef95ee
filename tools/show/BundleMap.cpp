/*
 * Reads all bundles in the shipped folder and its "server" folder once, and notes which asset is
 * in which bundle and which texts the JSON assets contain. FindFor then follows these texts from
 * asset to asset, as a text that equals a key is taken for a use of that asset. The result is the
 * set of bundle files needed to show the given names.
 */
#include "tools/show/BundleMap.h"

#include "engine/assets/AssetType.h"
#include "engine/assets/BundleIndex.h"
#include "engine/assets/BundleStore.h"
#include "engine/data/Archive.h"
#include "engine/data/Json.h"

#include <nlohmann/json.hpp>

namespace tools {

using namespace engine;

BundleMap::BundleMap()
{
    // Bundles for download are in the folder "server".
    std::vector<std::filesystem::path> files;
    for (const std::filesystem::path& folder :
         {BundleStore::ShippedFolder(), BundleStore::ShippedFolder() / "server"})
        for (const auto& entry : std::filesystem::directory_iterator(folder))
            if (entry.is_regular_file() && IsAssetName(entry.path().filename().string()))
                files.push_back(entry.path());
    for (const std::filesystem::path& path : files) {
        const std::string bundle = path.filename();
        // The shipped folder is read first, so its bundle wins over one of the same name in
        // "server".
        const std::optional<Archive> archive = _bundles.contains(bundle) ? std::nullopt : Archive::Open(path);
        if (!archive)
            continue;
        const auto add = [&](const std::string& key, std::vector<std::string> texts) {
            // If two bundles have the same key, the one read later counts here, though both list
            // it in _bundles.
            _assets[key] = {.Bundle = path, .Texts = std::move(texts)};
            _bundles[bundle].push_back(key);
        };
        for (const std::string& file : archive->Names()) {
            const AssetType* const type = AssetType::OfFile(file);
            if (type == nullptr)
                continue;
            if (file != BundleIndex::FileName)
                add(std::string(type->KeyOf(file)), file.ends_with(".json")
                                                        ? TextsIn(Json::parse(archive->Read(file).value()))
                                                        : std::vector<std::string>());
        }
        // Pictures and sheets are entered from the index. They have no texts, so a search ends at
        // them.
        const auto index = FromJson<BundleIndex>(archive->Read(BundleIndex::FileName).value(), bundle);
        for (const BundleIndex::Picture& picture : index->Pictures)
            add(picture.Key, {});
        for (const BundleIndex::Sheet& sheet : index->Sheets)
            add(sheet.Key, {});
    }
}

std::vector<std::string> BundleMap::TextsIn(const Json& json)
{
    std::vector<std::string> texts;
    // Flattening brings nested values to one level, so no recursion is needed: {"a": {"b": "x"},
    // "c": [1, "y"]} gives "x" and "y". The names of keys are not among the texts.
    const Json values = json.flatten();
    for (const Json& value : values)
        if (value.is_string())
            texts.push_back(value.get<std::string>());
    return texts;
}

std::string BundleMap::FindBundleOf(const std::string& key) const
{
    const auto asset = _assets.find(key);
    return asset != _assets.end() ? asset->second.Bundle.filename().string() : std::string();
}

std::set<std::filesystem::path> BundleMap::FindFor(std::vector<std::string> names) const
{
    std::set<std::filesystem::path> found;
    std::set<std::string> known;
    // A copy, because it grows while the loop below goes over `names`.
    std::vector<std::string> open = names;
    for (const std::string& name : names)
        if (const auto bundle = _bundles.find(name); bundle != _bundles.end())
            open.insert(open.end(), bundle->second.begin(), bundle->second.end());
    while (!open.empty()) {
        const auto asset = _assets.find(open.back());
        open.pop_back();
        // Texts that are no key drop out here, and so do assets already visited, which ends
        // circles of templates that name each other.
        if (asset == _assets.end() || !known.insert(asset->first).second)
            continue;
        found.insert(asset->second.Bundle);
        open.insert(open.end(), asset->second.Texts.begin(), asset->second.Texts.end());
    }
    return found;
}

} // namespace tools
