#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace engine {

// Bundles that can come in several versions, by their names and versions. Files that appear or vanish while
// the program runs are only noticed by its next start.
class BundleCache {
public:
    explicit BundleCache(std::filesystem::path folder);

    bool Has(std::string_view name, int version) const;
    // The newest first.
    std::set<int, std::greater<>> Versions(std::string_view name) const;
    // To load it from.
    std::filesystem::path FileOf(std::string_view name, int version) const;

    // What becomes of the file that is stored. One that stays, like those that come with the game, takes no
    // further space where the disk can do that.
    enum class Original { Stays, Goes };
    // False, with a line in the log, for something that is no archive, as after half a download, for a name
    // that is none, and for a disk that is full.
    [[nodiscard]] bool Store(std::string_view name, int version, const std::filesystem::path& file,
                             Original original);

    // All versions but one.
    void Clear(std::string_view name, std::optional<int> kept = std::nullopt);

private:
    std::filesystem::path _folder;
    std::map<std::string, std::set<int, std::greater<>>, std::less<>> _versions;
};

} // namespace engine
