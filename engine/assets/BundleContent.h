#pragma once

#include "engine/assets/AssetType.h"
#include "engine/assets/BundleIndex.h"
#include "engine/data/Archive.h"

#include <cstdlib>
#include <functional>
#include <map>
#include <set>

namespace engine {

// The content of a bundle, read from its archive on another thread before the game can use it.
struct BundleContent {
    struct PixelCloser {
        void operator()(std::uint8_t* pixels) const { std::free(pixels); }
    };
    using Pixels = std::unique_ptr<std::uint8_t, PixelCloser>;

    Archive archive;
    BundleIndex Index;
    // The pixels of each atlas: RGBA with premultiplied alpha. nullopt if the atlas is damaged, null if there
    // is no screen.
    std::vector<std::optional<Pixels>> Atlases;
    // By file name. Empty if the bundle has the version `knownVersion`, whose assets exist already.
    std::map<std::string, AssetType::Asset, std::less<>> Assets;

    // Returns nullopt and logs it if the bundle can't be used or has another digest than expected.
    static std::optional<BundleContent> Read(const std::string& bundle, const std::filesystem::path& file,
                                             int knownVersion, const std::string& digest = {});

    std::set<std::string> Keys() const;
    // Whether any file is damaged. Reads those that haven't been read yet. Not for the known version, whose
    // assets are missing here.
    bool HasDamage() const;

private:
    void ReadAtlases(const std::string& bundle);
    void MakeAssets(const std::string& bundle);
};

// Null, and a line in the log, where making an asset fails.
AssetType::Asset TryToMake(const std::string& bundle, const std::string& file,
                           const std::function<AssetType::Asset()>& make);

} // namespace engine
