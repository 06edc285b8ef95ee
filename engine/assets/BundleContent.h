#pragma once

#include "engine/assets/AssetType.h"
#include "engine/assets/BundleIndex.h"
#include "engine/data/Archive.h"

#include <cstdlib>
#include <functional>
#include <map>
#include <set>

namespace engine {

// What is read from the archive of a bundle before the game can use it, away from the main thread.
struct BundleContent {
    struct PixelCloser {
        void operator()(std::uint8_t* pixels) const { std::free(pixels); }
    };
    using Pixels = std::unique_ptr<std::uint8_t, PixelCloser>;

    Archive archive;
    BundleIndex Index;
    // Red, green, blue, alpha, with alpha multiplied in. Null without a screen: nobody would look at them.
    // None where an atlas is damaged.
    std::vector<std::optional<Pixels>> Atlases;
    // By the names of their files. Empty if the version is the known one: then they exist already.
    std::map<std::string, AssetType::Asset, std::less<>> Assets;

    // Nothing, and a line in the log, where the bundle is of no use or has another digest than expected.
    static std::optional<BundleContent> Read(const std::string& bundle, const std::filesystem::path& file,
                                             int knownVersion, const std::string& digest = {});

    std::set<std::string> Keys() const;
    // Looks at all that was read, and reads the rest.
    bool HasDamage() const;

private:
    void ReadAtlases(const std::string& bundle);
    void MakeAssets(const std::string& bundle);
};

// Null, and a line in the log, where making an asset fails.
AssetType::Asset TryToMake(const std::string& bundle, const std::string& file,
                           const std::function<AssetType::Asset()>& make);

} // namespace engine
