#pragma once

#include "engine/assets/AssetType.h"
#include "engine/assets/BundleIndex.h"
#include "engine/data/Archive.h"

#include <functional>
#include <map>

namespace engine {

// What is read from the archive of a bundle before the game can use it, away from the main thread.
struct BundleContent {
    Archive archive;
    BundleIndex Index;
    // Red, green, blue, alpha, with alpha multiplied in. Empty where one is damaged, or nobody sees it for
    // lack of a screen.
    std::vector<std::vector<std::uint8_t>> Atlases;
    // By the names of their files. Empty if the version is the known one: then they exist already.
    std::map<std::string, AssetType::Asset, std::less<>> Assets;

    // Nothing, and a line in the log, where the bundle is of no use.
    static std::optional<BundleContent> Read(const std::string& bundle, const std::filesystem::path& file,
                                             int knownVersion);
};

// Null, and a line in the log, where making an asset fails.
AssetType::Asset TryToMake(const std::string& bundle, const std::string& file,
                           const std::function<AssetType::Asset()>& make);

} // namespace engine
