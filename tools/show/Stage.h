#pragma once

#include "testing/TestGame.h"

namespace tools {

// The game itself, with all the services that its templates ask for.
class Stage {
public:
    // Starts the game of a player who has reached this level, without running a frame.
    explicit Stage(int levelNo);

    void OpenMap();
    // Begins the live event whose popup has this id, and returns the event's id. Empty for other popups.
    std::string BeginLiveopsOf(const std::string& popup);
    // Call OpenMap() before.
    void OpenLevel();
    bool IsInLevel() const { return _isInLevel; }

    game::TestGame& Game() { return _game; }
    // The container with the services that templates need: the map's or the level's.
    engine::Container& Services();
    // Loads all bundles that these templates need. OpenLevel() loads them again.
    engine::BundleStore& LoadBundles(std::vector<std::string> shown);

    // Hides all other objects and ends all tasks.
    void HideAllBut(engine::Object& shown);

private:
    game::TestGame _game;
    bool _isInLevel = false;
    std::vector<std::string> _shown;
};

} // namespace tools
