#pragma once

#include "testing/TestGame.h"

#include <set>

namespace tools {

using namespace game;

// The whole game with a save that was made before.
class SavedGame : public TestGame {
public:
    // The damage is done to a copy of the save.
    explicit SavedGame(const std::filesystem::path& save,
                       const std::function<void(const std::filesystem::path&)>& damage = {});

    // Everything that the game has loaded about the player and the device, a text for each value.
    std::set<std::string> Knowledge();
    // Whether the player gets to a scene that he can play, and stays there.
    bool CanBePlayed();

    // Makes saves of a player who has been here for long: "earlier", and a session later "closed" by a game
    // that ended as it should and "killed" by one that didn't.
    static void MakeSaves(const std::filesystem::path& folder);

private:
    SavedGame() = default;
    void PlaySession(int number);
};

} // namespace tools
