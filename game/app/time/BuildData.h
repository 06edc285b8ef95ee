#pragma once

#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/data/Record.h"

#include <string>

namespace engine {
struct Folders;
}

namespace game {

using namespace engine;

// Facts about this build of the game.
struct BuildData {
    // Grows with every build whose content has changed.
    int BuildNumber = column("BuildNumber");
    // Of the highest level that comes with the game.
    int MaxLevelInBuild = column("MaxLevelInBuild");
    bool IsDevBuild = column("IsDevBuild");
    // Where new versions of bundles come from. Empty where there is no such server.
    std::string ContentServer = column("ContentServer");
    // Where developers get the levels that are still being worked on, and what opens it to them.
    std::string LevelServer = column("LevelServer");
    std::string LevelServerKey = column("LevelServerKey");
};

// Reads them from beside the shipped bundles, before other services begin.
class BuildDataReader : public Initializable {
public:
    void Initialize() override;

private:
    BuildData& _buildData = inject;
    Folders& _folders = inject;
};

} // namespace game
