#pragma once

#include "engine/assets/AssetType.h"
#include "engine/assets/BundleIndex.h"

#include <filesystem>

struct zip;

namespace engine {

// The archive of a bundle on the disk. Every operation throws what is wrong with it. Only one thread at a
// time may use it.
class BundleFile {
public:
    explicit BundleFile(const std::filesystem::path& path);
    ~BundleFile();
    BundleFile(const BundleFile&) = delete;
    BundleFile& operator=(const BundleFile&) = delete;

    const BundleIndex& Index() const { return _index; }
    // Of its files, without those that belong to the index.
    const std::vector<std::string>& Names() const { return _names; }

    std::string Read(const std::string& name) const;
    // Red, green, blue, alpha, with alpha multiplied in.
    std::vector<std::uint8_t> ReadAtlas(const BundleIndex::Atlas& atlas) const;

private:
    zip* _archive;
    BundleIndex _index;
    std::vector<std::string> _names;
};

} // namespace engine
