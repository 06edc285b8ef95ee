/*
 * Keeps bundles on the disk as folder/name/version and remembers in a map which ones are there.
 * The constructor fills the map from the folder; afterwards Store() and Clear() change the disk
 * first and the map second, and Has() asks only the map.
 */
#include "engine/assets/BundleCache.h"

#include "engine/Log.h"
#include "engine/assets/AssetType.h"
#include "engine/data/Archive.h"

#include <charconv>

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view CacheTag = "BundleCache";

// Accepts a name only if the number reaches to its end: "10" gives 10, but "10.part" stops at the
// dot and gives nothing, so leftovers of an interrupted Store() don't count as versions. An empty
// name would also end where it begins and needs its own test.
std::optional<int> ReadVersion(const std::string& name)
{
    int version = 0;
    const char* end = name.data() + name.size();
    return std::from_chars(name.data(), end, version).ptr == end && !name.empty() ? std::optional(version)
                                                                                  : std::nullopt;
}

} // namespace

BundleCache::BundleCache(fs::path folder) : _folder(std::move(folder))
{
    std::error_code error;
    for (const fs::directory_entry& bundle : fs::directory_iterator(_folder, error))
        for (const fs::directory_entry& file : fs::directory_iterator(bundle, error))
            if (const std::optional<int> version = ReadVersion(file.path().filename()))
                _versions[bundle.path().filename()].insert(*version);
}

bool BundleCache::Has(std::string_view name, int version) const
{
    const auto found = _versions.find(name);
    return found != _versions.end() && found->second.contains(version);
}

fs::path BundleCache::FileOf(std::string_view name, int version) const
{
    return _folder / name / std::to_string(version);
}

bool BundleCache::Store(std::string_view name, int version, const fs::path& file, Original original)
{
    // Comes before the name is put into a path, because "../saves" would lead out of the folder.
    if (!IsAssetName(name)) {
        Log::E(CacheTag, "'{}' is no name of a bundle", name);
        return false;
    }
    if (!Archive::Open(file))
        return false;

    const fs::path place = FileOf(name, version);
    // The bundle gets its final name only by the rename, so a copy that breaks off never looks
    // like a finished version.
    const fs::path unfinished = place.string() + ".part";
    std::error_code error;
    fs::create_directories(place.parent_path(), error);
    // A hard link can't be created over an existing file, so a leftover has to go first.
    fs::remove(unfinished, error);
    fs::create_hard_link(file, unfinished, error);
    // Linking fails, for example, between two file systems; then the bytes are copied. The copy
    // resets the error, so the next test sees only its result.
    if (error)
        fs::copy_file(file, unfinished, fs::copy_options::overwrite_existing, error);
    if (!error)
        fs::rename(unfinished, place, error);
    if (error) {
        Log::E(CacheTag, "{} can't be stored: {}", place.string(), error.message());
        return false;
    }
    if (original == Original::Goes)
        fs::remove(file, error);
    _versions[std::string(name)].insert(version);
    return true;
}

void BundleCache::Clear(std::string_view name, std::optional<int> kept)
{
    const auto found = _versions.find(name);
    if (found == _versions.end())
        return;
    // A version leaves the set only if its file was removed, so one that can't be deleted remains
    // listed. Without a kept version the comparison with nullopt is true for every number.
    std::erase_if(found->second, [&](int version) {
        std::error_code error;
        return version != kept && fs::remove(FileOf(name, version), error);
    });
}

} // namespace engine
