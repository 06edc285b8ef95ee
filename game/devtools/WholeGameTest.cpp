#include "app/startup/SceneManager.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Random.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"
#include "engine/testing/CaughtLog.h"
#include "meta/prelevel/PreLevelInvitation.h"
#include "meta/screens/MetaTutorialManager.h"
#include "testing/Finger.h"

#include <gtest/gtest.h>

namespace game {
namespace {

Vec2 DrawPlace()
{
    return {Random::Range(0.0f, Screen::Size().x), Random::Range(0.0f, Screen::Size().y)};
}

// A tap, a drag as long as a swap on the board, or a drag to anywhere.
void Touch(TestGame& game)
{
    const Vec2 from = DrawPlace();
    const Vec2 swap = Random::Chance(0.5f) ? Vec2(60, 0) : Vec2(0, 60);
    const Vec2 to = Random::Chance(0.4f) ? from : Random::Chance(0.8f) ? from + swap : DrawPlace();
    InputQueue::Press(1, from);
    game.RunFrames(Random::Range(1, 5));
    InputQueue::Move(1, to);
    game.RunFrames(1);
    if (Random::Chance(0.02f))
        InputQueue::Cancel(1);
    else
        InputQueue::Release(1);
}

// Opens the popup before the level, which random touches on the map would rarely find.
void ShowWayToLevel(TestGame& game)
{
    Finger(game).GoBack();
    if (game.Scenes().LoadingState() == SceneLoadingState::InMeta)
        game.Scene().Get<PreLevelInvitation>().ShowPreLevelPopup();
}

// Random touches for about ten minutes of game time, while the key F8 plays levels. Another seed gives other
// touches: --gtest_random_seed=7.
TEST(WholeGame, BearsAllThatFingersDo)
{
    Random::Seed(::testing::UnitTest::GetInstance()->random_seed());
    engine::testing::CaughtLog problems(LogLevel::Warning);
    TestGame game;
    constexpr int firstLevel = 8;
    game.BeginAtLevel(firstLevel);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    game.Scene().Get<PlayerInventoryModel>().Energy.Increment(1000);
    // The lesson waits for a touch of one tile, which random touches may miss for longer than this test.
    game.Scene().Get<MetaTutorialManager>().FinishTutorial(MetaTutorial::FirstTileUnlock);
    const auto hasWon = [&] { return game.Scene().Get<CommonModel>().CurrentLevelIndex() > firstLevel; };
    // Background loading takes more game time on a busy machine.
    for (int i = 0; i < 2000 || (i < 8000 && !hasWon()); ++i) {
        if (Random::Chance(0.2f))
            Finger(game).Press(Key::F8);
        if (Random::Chance(0.03f))
            ShowWayToLevel(game);
        Touch(game);
        game.RunFrames(Random::Range(1, 30));
    }
    EXPECT_TRUE(hasWon());
    EXPECT_EQ(problems.Take(), "");
}

} // namespace
} // namespace game
