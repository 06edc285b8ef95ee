#pragma once

#include "app/Signals.h"
#include "testing/TestProcess.h"

namespace game {

class Popup;
class SceneManager;

// The whole game with its own content, without a window and as fast as it goes, on a screen of 540 x 960:
//     TestGame game;
//     ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
//     game.Scenes().TryLoadScene(SceneType::Game);
class TestGame : public TestProcess {
public:
    // `content` is a folder to use in place of the game's own content.
    explicit TestGame(std::filesystem::path content = {});
    ~TestGame();

    // Has to be called before the first frame. Without it the player is a newcomer, who begins in the first
    // level.
    void BeginAtLevel(int levelNo);

    void RunFrames(int count);
    // Runs frames until the condition is met. False where that takes more than twenty seconds of the game.
    [[nodiscard]] bool RunUntil(const std::function<bool()>& condition);
    // Runs until that scene is shown.
    [[nodiscard]] bool RunUntilIn(SceneType scene);

    // Whether nothing has the player's attention on the map, and touches are accepted.
    bool IsQuiet();
    // Runs until the map has been quiet for a second, as something else may still come.
    [[nodiscard]] bool RunUntilQuiet();

    // Must not be called before a scene is shown.
    SceneManager& Scenes();
    // The container of the topmost scene.
    Container& Scene();

    // Null while no popup with that id is open.
    Popup* FindPopup(std::string_view id);
    // Presses a button of a popup, by its path there, as soon as it is seen. False where that takes more
    // than twenty seconds.
    [[nodiscard]] bool Click(std::string_view popup, std::string_view button);
    // Begins the live event "birthday_cake", which takes an hour. To be called on the map.
    [[nodiscard]] bool BeginCakeEvent();
    // Collects what the goals of the running level ask for, which wins it.
    void CollectAllGoals();
    // The running level is lost as soon as its board rests.
    void SpendAllMoves();
};

} // namespace game
