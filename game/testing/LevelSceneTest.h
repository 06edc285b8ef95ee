/*
 * Starts the whole game in a fixture, brings it to a level and steps it frame by frame until
 * something is so. Play stores the level number, then goes by way of the map, except for level 1,
 * and returns once the level's state is Playing. Get asks the container of the top scene, InLevel
 * that of the level inside the game scene. The waiting helpers go through TestGame::RunUntil and
 * fail the test when its frames run out.
 */
#pragma once

#include "app/startup/SceneManager.h"
#include "board/data/LevelStatusData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "level_scene/GameSceneController.h"
#include "testing/TestGame.h"
#include "ui/popups/Popup.h"

#include <gtest/gtest.h>

namespace game {

// The whole game, in one of its levels.
struct LevelSceneTest : ::testing::Test {
    TestGame game;

    void Play(int levelNo)
    {
        game.BeginAtLevel(levelNo);
        // A newcomer is led there at once.
        if (levelNo == 1) {
            ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
            RunUntilPlaying();
            return;
        }
        WaitOnMap();
        StartLevel();
    }
    // For tests that do something on the map before StartLevel.
    void WaitOnMap()
    {
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        game.RunFrames(20);
    }
    void StartLevel()
    {
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        RunUntilPlaying();
    }

    template <class T> T& Get() { return game.Scene().Get<T>(); }
    // Dereferences what FindInLevel returns, so a level must be there: call it after Play or
    // StartLevel.
    template <class T> T& InLevel() { return *Get<GameSceneController>().FindInLevel<T>(); }
    LevelStatusData& Status() { return InLevel<LevelStatusData>(); }

    void RunUntilPlaying()
    {
        RunUntil([&] {
            // Uses FindInLevel instead of Status() because the level may not be there yet; null
            // then counts as not playing.
            const auto* const status = Get<GameSceneController>().FindInLevel<LevelStatusData>();
            return status != nullptr && status->State() == LevelState::Playing;
        });
    }
    void RunUntil(const std::function<bool()>& condition) { ASSERT_TRUE(game.RunUntil(condition)); }

    Popup* OpenPopup(std::string_view id) { return game.FindPopup(id); }
    void Click(std::string_view popup, std::string_view button) { ASSERT_TRUE(game.Click(popup, button)); }
    // Touches the screen beside the popup, as many players do to go on.
    void TouchBeside(std::string_view popup)
    {
        RunUntil([&] { return OpenPopup(popup) != nullptr; });
        Launch(OpenPopup(popup)->RequestDismissOnBlockerTouch());
    }
    void LeaveWonLevel()
    {
        // An open popup isn't enough here: the touch waits until the hint is active, too.
        RunUntil([&] {
            const Popup* const rewards = OpenPopup("level_win_rewards");
            return rewards != nullptr && rewards->transform().Find("content/place/hint")->object().IsActive();
        });
        TouchBeside("level_win_rewards");
    }
};

} // namespace game
