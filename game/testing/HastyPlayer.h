#pragma once

#include "testing/TestGame.h"

#include <nlohmann/json.hpp>
#include <random>

namespace game {

class GameServer;

// Wins and loses levels, builds, and buys boosters as chance will, without ever swapping two items:
//     HastyPlayer player(game, 7);
//     for (int i = 0; i < 50; ++i)
//         player.Act();
class HastyPlayer {
public:
    HastyPlayer(TestGame& game, unsigned seed) : _game(game), _random(seed) {}

    // Plays a level, builds a tile or buys a booster, by chance. Ends on the map.
    void Act();

    // All that the player has reached and owns, by the names that the server has for it.
    nlohmann::ordered_json Progress();
    // How the server's record differs from Progress(). Empty if it doesn't.
    std::string FindDifference(GameServer& server);

private:
    enum class LevelEnd { Won, Lost, Left };
    void PlayLevel(LevelEnd end);
    void Build();
    void BuyBooster();
    void WaitFor(SceneType scene);

    TestGame& _game;
    std::mt19937 _random;
};

} // namespace game
