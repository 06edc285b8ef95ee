#pragma once

#include "engine/data/Record.h"

#include <string>
#include <vector>

namespace game {

using namespace engine;

// Which version of each bundle the game uses. One comes with the game; the device keeps a copy that goes its
// own way with what is downloaded. Bundles that aren't in it never change.
struct ClientCatalog {
    // The game ships no copy.
    static constexpr int NotShipped = -1;

    struct Entry {
        std::string BundleName = column("BundleName");
        int BuiltInVersion = column("BuiltInVersion");
        int CurrentVersion = column("CurrentVersion");
    };

    // Of the game from which the copy comes.
    int BuildNo = column("BuildNo");
    std::vector<Entry> Entries = column("Entries");

    // Null where there is none.
    const Entry* Find(std::string_view bundle) const;
    Entry* Find(std::string_view bundle);
};

// The newest versions on the server.
struct RemoteCatalog {
    struct Entry {
        std::string BundleName = column("BundleName");
        int Version = column("Version");
    };

    std::vector<Entry> Entries = column("Entries");

    const Entry* Find(std::string_view bundle) const;
};

} // namespace game
