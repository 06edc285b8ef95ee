#pragma once

#include "engine/data/Record.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace game {

using namespace engine;

template <class Entry> const Entry* FindBundle(const std::vector<Entry>& entries, std::string_view bundle)
{
    const auto found = std::ranges::find(entries, bundle, &Entry::BundleName);
    return found != entries.end() ? &*found : nullptr;
}

// The bundles that come in several versions, as this build of the game knows them. All others only come with
// the game.
struct ClientCatalog {
    // The game ships no copy: it has to be downloaded.
    static constexpr int NotShipped = -1;

    struct Entry {
        std::string BundleName = column("BundleName");
        int BuiltInVersion = column("BuiltInVersion");
    };

    int BuildNo = column("BuildNo");
    std::vector<Entry> Entries = column("Entries");
};

// The newest versions on the server.
struct RemoteCatalog {
    struct Entry {
        std::string BundleName = column("BundleName");
        int Version = column("Version");
    };

    std::vector<Entry> Entries = column("Entries");
};

// Record of a downloaded bundle, which is used instead of the shipped one. After an update of the game the
// newer of the two is used.
struct DownloadedBundle {
    std::string BundleName = key("BundleName");
    int Version = column("Version");
    int BuildNo = column("BuildNo");
    // SHA-256 of the file, by which later damage is noticed.
    std::string Digest = column("Digest");
};

} // namespace game
