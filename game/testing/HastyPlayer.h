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

    // One thing at a time. It ends on the map.
    void Act();

    // All that the player has reached and owns, by the names that the server has for it.
    nlohmann::ordered_json Progress();
    // What the server knows otherwise, or nothing.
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
