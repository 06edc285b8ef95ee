#pragma once

#include "app/Signals.h"
#include "testing/TestProcess.h"

namespace game {

class SceneManager;

// The whole game with its own content, without a window and as fast as it goes:
//     TestGame game;
//     ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
//     game.Scenes().TryLoadScene(SceneType::Game);
class TestGame : public TestProcess {
public:
    // Other content than the game's own can be tried, too.
    explicit TestGame(std::filesystem::path content = {});
    ~TestGame();

    // Before the first frame. Else the player is a newcomer, who begins in the first level.
    void BeginAtLevel(int levelNo);

    // False where that scene isn't shown within ten seconds.
    [[nodiscard]] bool RunUntilIn(SceneType scene);
    void RunFrames(int count);

    // As soon as there is a scene.
    SceneManager& Scenes();
    // The topmost.
    Container& Scene();
};

} // namespace game
