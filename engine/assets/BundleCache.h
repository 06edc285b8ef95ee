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
    std::filesystem::path FileOf(std::string_view name, int version) const;

    // Whether Store() keeps or deletes the file that it stores. A kept file takes no space twice if the disk
    // supports hard links.
    enum class Original { Stays, Goes };
    // Returns false and logs why if the name isn't allowed, the file isn't a whole archive or the disk is
    // full.
    [[nodiscard]] bool Store(std::string_view name, int version, const std::filesystem::path& file,
                             Original original);

    // Deletes all versions except `kept`.
    void Clear(std::string_view name, std::optional<int> kept = std::nullopt);

private:
    std::filesystem::path _folder;
    std::map<std::string, std::set<int>, std::less<>> _versions;
};

} // namespace engine
