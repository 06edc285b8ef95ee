#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

namespace tools {

// Says where the packed assets lie, so that not all bundles have to be loaded to see something.
class BundleMap {
public:
    BundleMap();

    // The bundles of all that a template shows, also through others. The name may be that of a bundle.
    std::set<std::string> FindFor(const std::string& name) const;

private:
    struct Asset {
        std::string Bundle;
        // All texts in it, some of which name others.
        std::vector<std::string> Texts;
    };
    std::map<std::string, Asset> _assets;
    // The keys of what is in them.
    std::map<std::string, std::vector<std::string>> _bundles;
};

} // namespace tools
