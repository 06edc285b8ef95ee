/*
 * Drives the developer tools as a person would, with key presses and taps in a running level
 * scene, and then checks stored preferences, the level's status and the log. Levels from files are
 * told apart by their number of moves, which Save writes into an otherwise equal map.
 */
#include "devtools/DeveloperTools.h"

#include "app/BuildData.h"
#include "app/persistence/Prefs.h"
#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/LastPlayedLevelData.h"
#include "devtools/edits/GodMode.h"
#include "engine/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/testing/CaughtLog.h"
#include "testing/DrawnLevel.h"
#include "testing/Finger.h"
#include "testing/LevelSceneTest.h"

#include <fstream>

namespace game {
namespace {

using engine::testing::CaughtLog;

struct DeveloperToolsTest : LevelSceneTest {
    void Press(Key key) { Finger(game).Press(key); }
    bool IsCanvasWanted() { return game.Get<GlobalPrefs>().GetBool("LevelDebugCanvas"); }
    int ShownLayer() { return game.Get<GlobalPrefs>().GetInt("LevelDebugCanvas_LastShownLayerIndex"); }
    void Tap(const GridIndex& cell)
    {
        const Vec2 position = InLevel<LevelPlacementData>().GetGridIndexPosition(cell);
        // Goes through the camera, so the tap meets the cell wherever the board lies on the
        // screen.
        Finger(game).Tap(Camera::Main()->ToScreen(Vec3(position, 0)));
    }
    static void Save(const std::filesystem::path& file, int moves)
    {
        std::ofstream(file) << DrawnLevel{.Board = "?????\n?????\n?????\n?????\n",
                                          .Groups = {"RYWB"},
                                          .Moves = moves,
                                          .Goals = "match_red 20"}
                                   .ToMap();
    }
    void PlayFile(const std::filesystem::path& file)
    {
        Launch(Get<GameSceneController>().PlayInDemoMode(file));
        // Lets the launched change begin. Otherwise the old level, which is still being played,
        // could already satisfy RunUntilPlaying.
        game.RunFrames(2);
        RunUntilPlaying();
    }
};

TEST_F(DeveloperToolsTest, EachLayerBearsARunningBoard)
{
    // Collects warnings and worse during the whole test; the last line expects none.
    CaughtLog problems(LogLevel::Warning);
    Play(44);
    // The canvas isn't shown yet, so the key must not choose a layer.
    Press(Key('2'));
    EXPECT_EQ(ShownLayer(), 0);
    Press(Key('d'));
    game.RunFrames(30);
    // The bot keeps the board changing while each layer is drawn.
    Press(Key::F8);
    for (int layer = 1; layer < 7; ++layer) {
        // Key 2 shows layer 1, and so on up to key 7 for layer 6.
        Press(Key('1' + layer));
        EXPECT_EQ(ShownLayer(), layer);
        game.RunFrames(100);
    }
    // Pressing the key of the shown layer again hides it, which is stored as -1.
    Press(Key('7'));
    EXPECT_EQ(ShownLayer(), -1);
    Press(Key('2'));

    // The canvas returns in the next level, until it is switched off.
    Press(Key::F5);
    RunUntilPlaying();
    game.RunFrames(10);
    Press(Key('4'));
    EXPECT_EQ(ShownLayer(), 3);
    Press(Key('d'));
    // With the canvas switched off the number keys do nothing, so layer 3 stays stored.
    Press(Key('5'));
    EXPECT_EQ(ShownLayer(), 3);
    EXPECT_EQ(problems.Take(), "");
}

TEST_F(DeveloperToolsTest, GodModePopsWhereTheFingerTaps)
{
    Play(20);
    auto& levelData = InLevel<LevelData>();
    GridIndex cell;
    // Searches row by row for the first match item: on a board 5 wide, i = 7 gives column 2 of row
    // 1. The level must contain one, or the loop wouldn't end there.
    for (int i = 0; !ItemId::IsMatchItem(levelData[cell].Id); ++i)
        cell = {i % levelData.Width(), i / levelData.Width()};
    // The Index tells one item from another, even if the next one in the cell has the same Id.
    const int before = levelData[cell].Index;
    Tap(cell);
    EXPECT_EQ(levelData[cell].Index, before);
    InLevel<GodMode>().SetTapActive(true);
    Tap(cell);
    RunUntil([&] { return levelData[cell].Index != before; });
    // Popping an item this way costs no move.
    EXPECT_EQ(Status().SpentMoveCount(), 0);
}

TEST_F(DeveloperToolsTest, TheListLeadsToTestLevels)
{
    const std::filesystem::path folder = game.folders.Cache / "testing_levels";
    std::filesystem::create_directory(folder);
    // Saved before the canvas opens, so that the list can find it. The 7 moves prove at the end
    // that this file is played.
    Save(folder / "soup.tmj", 7);
    Play(20);
    Press(Key('d'));
    game.RunFrames(20);
    // Positions are fractions of the screen, with y counted from the bottom.
    const auto tap = [this](float x, float y) { Finger(game).Tap(Vec2(x, y) * Screen::Size()); };
    // "Levels" in the upper row, then the first one of the list.
    tap(0.69f, 0.98f);
    tap(0.5f, 0.64f);
    RunUntilPlaying();
    EXPECT_EQ(Status().InitialMoveCount(), 7);
}

TEST_F(DeveloperToolsTest, PlayersHaveNoneOfIt)
{
    // Set before the level starts, so that it holds when the level is built.
    game.Get<BuildData>().IsDevBuild = false;
    Play(20);
    for (const Key key : {Key('d'), Key('r'), Key::F5, Key::F7, Key::F8, Key::LeftAlt})
        Press(key);
    // Gives effects that come late, such as a restart or the bot's first move, time to show.
    game.RunFrames(60);
    EXPECT_FALSE(IsCanvasWanted());
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Status().State(), LevelState::Playing);
    EXPECT_EQ(Status().SpentMoveCount(), 0);
}

TEST_F(DeveloperToolsTest, ADrawnLevelIsPlayedAsItWasSavedLast)
{
    const std::filesystem::path file = game.folder / "soup.tmj";
    Play(20);
    // Playing in demo mode must not count as a try of level 20, so the count is compared at the
    // very end.
    const auto countTries = [this] { return LastPlayedLevelData::GetTryCount(20, game.Get<UserPrefs>()); };
    const int tries = countTries();
    Save(file, 7);
    PlayFile(file);
    EXPECT_EQ(Status().InitialMoveCount(), 7);
    Save(file, 9);
    // Beginning anew reads the file again, hence 9 moves instead of 7.
    Press(Key::F5);
    RunUntilPlaying();
    EXPECT_EQ(Status().InitialMoveCount(), 9);

    CaughtLog log;
    // A file that can't be read is reported in the log, and the level begins anew as it was last
    // read.
    std::ofstream(file) << "{}";
    Press(Key::F5);
    RunUntilPlaying();
    EXPECT_EQ(Status().InitialMoveCount(), 9);
    EXPECT_NE(log.Take().find("'width' is missing"), std::string::npos);

    // The level that is there goes on.
    const auto* const level = &Status();
    PlayFile(file);
    PlayFile(game.folder / "missing.tmj");
    EXPECT_EQ(&Status(), level);
    Launch(Get<GameSceneController>().PlayInDemoMode(12));
    game.RunFrames(2);
    RunUntilPlaying();
    // A different number of moves shows that the numbered level has taken the place of the drawn
    // one.
    EXPECT_NE(Status().InitialMoveCount(), 9);
    EXPECT_EQ(countTries(), tries);
}

} // namespace
} // namespace game
