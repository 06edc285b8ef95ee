#pragma once

#include "testing/TestGame.h"

namespace tools {

// The game itself, with all the services that its templates ask for.
class Stage {
public:
    // The player has come to this level. The game has only begun: its first frame is still to come.
    explicit Stage(int levelNo);

    void OpenMap();
    // From the map.
    void OpenLevel();
    bool IsInLevel() const { return _isInLevel; }

    game::TestGame& Game() { return _game; }
    // Where templates find what they need: the container of the map or of the level.
    engine::Container& Services();
    // From now on with the bundles of all that these templates show, whatever the scene.
    engine::BundleStore& LoadBundles(std::vector<std::string> shown);

    // From now on nothing else is seen or goes on.
    void HideAllBut(engine::Object& shown);

private:
    game::TestGame _game;
    bool _isInLevel = false;
    std::vector<std::string> _shown;
};

} // namespace tools
