#pragma once

#include <filesystem>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>
#include <vector>

namespace tools {

// Says where the packed assets lie, so that not all bundles have to be loaded to see something.
class BundleMap {
public:
    BundleMap();

    // The files of the bundles with all that these templates show, also through others. The names may be
    // those of bundles.
    std::set<std::filesystem::path> FindFor(std::vector<std::string> names) const;

    // The name of the bundle that has the asset; empty if none has it.
    std::string FindBundleOf(const std::string& key) const;

    // All texts in a template, some of which name what it shows.
    static std::vector<std::string> TextsIn(const nlohmann::ordered_json& json);

private:
    struct Asset {
        std::filesystem::path Bundle;
        std::vector<std::string> Texts;
    };
    std::map<std::string, Asset> _assets;
    // The keys of what is in them.
    std::map<std::string, std::vector<std::string>> _bundles;
};

} // namespace tools
