/*
 * Plays the jigsaw event in the whole game, from the building of its tile to solved puzzles,
 * claimed rewards and a record from another device. The tests start with BeginIn(), which leads to
 * the map, and then begin the event by building its tile or by calling OnTileUnlocked() directly.
 * Press(), Move() and Release() feed the input queue and run frames so that the game can react.
 * The outcome is mostly read from the record: Placements for the board and BagCount for the bag.
 */
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "economy/rewards/RewardTooltip.h"
#include "engine/Random.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"
#include "engine/scene/Object.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "liveops/LiveopsButtons.h"
#include "liveops/jigsaw/IconicTastesDraggablePiece.h"
#include "liveops/jigsaw/IconicTastesSignals.h"
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/EpisodeData.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/Tile.h"
#include "testing/Finger.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

// Plays the jigsaw event on the map, with up to two fingers.
struct IconicTastesGameTest : ::testing::Test {
    // The parameter lets MissingJigsawTest start the game with a content folder of its own.
    explicit IconicTastesGameTest(std::filesystem::path content = {}) : game(std::move(content)) {}

    TestGame game;

    void BeginIn(std::string_view city)
    {
        // Shuffles the city's tiles in the same way each time.
        Random::Seed(3);
        game.BeginAtLevel(12);
        // City and money are set before the map is first run, so that it starts with them.
        game.Get<UserPrefs>().SetString("CurrentEpisode", city);
        game.Get<UserPrefs>().SetInt("Money", 99'999);
        // A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        ASSERT_TRUE(Finger(game).CloseAll());
    }

    template <class T> T& Get() { return game.Scene().Get<T>(); }
    IconicTastesTileLiveopsController& Event() { return Get<IconicTastesTileLiveopsController>(); }
    // The index is the cell, the value the piece that lies there. It is fetched anew at each call
    // because the record can be replaced, as by UpdateDataFromServer().
    const std::vector<int>& Placements() { return Event().Record()->Placements; }

    void OpenJigsaw()
    {
        using Introduction = IconicTastesTileLiveopsController::Introduction;
        // Skipped leads straight to the jigsaw, without the starter popup.
        Launch(Event().ShowPopup("widget", Introduction::Skipped));
        ASSERT_TRUE(game.RunUntil([this] { return game.FindPopup("iconic_tastes") != nullptr; }));
        game.RunFrames(30);
    }

    // Needs the open popup and an existing path, since neither is checked.
    const Transform& Part(std::string_view path)
    {
        return *game.FindPopup("iconic_tastes")->transform().Find(path);
    }
    Vec2 Bag() { return Vec2(Part("bag").Position()); }
    Vec2 PlaceOf(int cell)
    {
        const Transform& board = Part("wall/puzzle/pieces");
        const auto& piece = board.Child(0).object().Get<IconicTastesDraggablePiece>();
        // The grid is rebuilt from the puzzle's size in cells and the side of the first piece
        // object, so at least one must exist below the board.
        const IconicTastesGrid grid{.Width = Event().CurrentPuzzle()->Width,
                                    .Height = Event().CurrentPuzzle()->Height,
                                    .Side = piece.Rectangle().Size().x};
        return Vec2(board.ToWorld(Vec3(grid.CenterOf(cell), 0)));
    }
    void Press(int finger, Vec2 place)
    {
        InputQueue::Press(finger, place);
        game.RunFrames(2);
    }
    void Move(int finger, Vec2 place)
    {
        InputQueue::Move(finger, place);
        game.RunFrames(2);
    }
    void Release(int finger)
    {
        InputQueue::Release(finger);
        // More frames than after a press, because a dropped piece still has to snap into its cell.
        game.RunFrames(30);
    }
    // The piece that a finger has taken out of the bag and not yet dropped.
    int Taken()
    {
        // A piece fresh from the bag enters Placements only when it is dropped, so the one whose
        // index is missing there is the one being held.
        for (const auto* const piece :
             Part("wall/puzzle/pieces").object().AllBelow<IconicTastesDraggablePiece>())
            if (std::ranges::find(Placements(), piece->PieceIndex()) == Placements().end())
                return piece->PieceIndex();
        return IconicTastesLiveopsData::NoPiece;
    }
    int CellOf(int piece)
    {
        // A piece that isn't on the board gives the number of cells, which is 12 in the first
        // puzzle. The solving loop below relies on that.
        return static_cast<int>(std::ranges::find(Placements(), piece) - Placements().begin());
    }
};

TEST_F(IconicTastesGameTest, ATileBringsPiecesAndLeadsToTheJigsaw)
{
    BeginIn("ep02_tokyo");
    const auto& map = Get<MapData>();
    const TileIndex cell = map.FindTile("iconic_tastes")->tileIndex;
    const MetaLiveopsButtonWidget& button = *Get<LiveopsButtons>().Of(Event());
    EXPECT_TRUE(button.IsLocked());
    const auto build = [&](const TileIndex& next) {
        ASSERT_TRUE(game.RunUntil([&] { return !Get<MapManager>().GetTile(next).AnimationLocked; }));
        ASSERT_TRUE(Get<MapManager>().TryUnlockTile(next));
    };
    // The event's tile is hidden at first, so other tiles are built until it appears.
    while (map.GetTileStatus(cell) == TileStatus::Hidden) {
        const auto next = std::ranges::find_if(map.Tiles(), [&](const TileData& tile) {
            // Tiles with custom data are passed over, so that only plain ones are built on the
            // way.
            return map.GetTileStatus(tile.tileIndex) == TileStatus::Locked && tile.CustomData.Text == "null";
        });
        // Ends the test if no tile is left to build, instead of dereferencing the end.
        ASSERT_NE(next, map.Tiles().end());
        build(next->tileIndex);
    }
    build(cell);
    EXPECT_GT(Event().Record()->BagCount, 0);
    // The other new buildings may open popups first.
    for (int i = 0; i < 40 && game.FindPopup("iconic_tastes_starter") == nullptr; ++i) {
        // Closes whatever is in front, at most 40 times, until the starter popup appears.
        Finger(game).GoBack();
        game.RunFrames(30);
    }
    ASSERT_TRUE(game.Click("iconic_tastes_starter", "play"));
    // The map doesn't flash up between them.
    ASSERT_TRUE(game.RunUntil([this] { return game.FindPopup("iconic_tastes_starter") == nullptr; }));
    ASSERT_NE(game.FindPopup("iconic_tastes"), nullptr);
    EXPECT_FALSE(button.IsLocked());
    Finger(game).GoBack();
    ASSERT_TRUE(Finger(game).CloseAll());
}

TEST_F(IconicTastesGameTest, WhoHasLeftTheMapIsLeftAlone)
{
    BeginIn("ep02_tokyo");
    ASSERT_TRUE(Event().OnTileUnlocked({.Id = "iconic_tastes"}, 1));
    Event().SetCurrentPuzzleShown();
    const auto leaveFor = [this](SceneType scene) {
        game.RunFrames(60);
        ASSERT_TRUE(game.Scenes().TryLoadScene(scene));
    };
    // Counts the frames for which the map still exists after the player has left it.
    leaveFor(SceneType::Game);
    int frames = 0;
    // The addresses are compared first, so that a map that has already been replaced isn't asked
    // whether it is closed.
    for (const Container* const map = &game.Scene(); &game.Scene() == map && !map->IsClosed(); ++frames)
        game.RunFrames(1);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    leaveFor(SceneType::Meta);
    game.RunFrames(30);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    ASSERT_TRUE(Finger(game).CloseAll());

    // The player opens the jigsaw in the map's last frame. The map is gone before the picture is loaded.
    leaveFor(SceneType::Game);
    // If the map lasted 5 frames the first time, 4 are run now and the popup is requested in the
    // fifth. This works because both departures start from a settled map and wait the same 60
    // frames.
    game.RunFrames(frames - 1);
    Launch(Event().ShowPopup("widget"));
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    game.RunFrames(60);
    EXPECT_EQ(game.FindPopup("iconic_tastes"), nullptr);
    // The abandoned opening must not leave the input switched off.
    EXPECT_TRUE(Get<EventSystem>().IsEnabled());
}

TEST_F(IconicTastesGameTest, ComesBackAfterARewardUnlessThePlayerHasGoneOn)
{
    BeginIn("ep02_tokyo");
    ASSERT_TRUE(Event().OnTileUnlocked({.Id = "iconic_tastes"}, 1));
    Event().SetCurrentPuzzleShown();
    // A piece in a wrong place, which the player may want to move.
    Event().PlacePiece(0, 1);
    // The first round leaves the player idle after the reward, and the jigsaw has to return. In
    // the second he opens another popup, and it must stay away.
    for (const bool goesOn : {false, true}) {
        SCOPED_TRACE(goesOn);
        Launch(Event().ShowRewards({
            {RewardTypes::Coin, 5}
        }));
        ASSERT_TRUE(game.RunUntil([this] { return game.FindPopup("liveops_reward") != nullptr; }));
        while (game.FindPopup("liveops_reward") != nullptr) {
            Finger(game).GoBack();
            // Few frames at a time, so that the loop ends soon after the reward popup has closed
            // and "prelevel" can open before the jigsaw returns.
            game.RunFrames(5);
        }
        if (goesOn)
            Get<PopupManager>().Show("prelevel");
        game.RunFrames(60);
        EXPECT_EQ(game.FindPopup("iconic_tastes") != nullptr, !goesOn);
        ASSERT_TRUE(Finger(game).CloseAll());
    }
}

TEST_F(IconicTastesGameTest, ShowsWhatLiesUnderAClocheWithinTheScreen)
{
    BeginIn("ep02_tokyo");
    ASSERT_TRUE(Event().OnTileUnlocked({.Id = "iconic_tastes"}, 1));
    OpenJigsaw();
    const Object& cloche = Part("rewards/steps/bar/room/third/reward").object();
    cloche.FindBelow<Button>()->Click();
    game.RunFrames(30);
    const auto* const tooltip = cloche.FindBelow<RewardTooltip>();
    ASSERT_NE(tooltip, nullptr);
    const Rect bubble = tooltip->transform().Find("bubble")->object().Get<RectTransform>().WorldRect();
    // The third reward's bubble must end below the screen's upper edge; the other edges aren't
    // checked here.
    EXPECT_LT(bubble.Max.y, Screen::Size().y);
}

// The game's content, without jigsaws.
struct ContentWithoutJigsaws {
    // Builds a content folder of links to the shipped files. Only the catalog is a real, changed
    // file, so the shipped content stays as it is.
    ContentWithoutJigsaws()
    {
        const std::filesystem::path shipped = BundleStore::ShippedFolder();
        const std::string_view catalog = "client_catalog.json";
        for (const auto& file : std::filesystem::directory_iterator(shipped))
            if (file.path().filename() != catalog)
                create_symlink(file.path(), content / file.path().filename());
        Json bundles = Json::parse(ReadFile(shipped / catalog).value());
        // This marks the bundles as not built in, so the jigsaw's pictures can't be taken from the
        // shipped content.
        for (Json& bundle : bundles["Entries"])
            bundle["BuiltInVersion"] = -1;
        EXPECT_TRUE(WriteFile(content / catalog, bundles.dump()));
    }

    engine::testing::TemporaryFolder content;
};

// The order of the bases matters: the content folder must exist before the game is constructed
// with its path, and it is destroyed only after the game.
struct MissingJigsawTest : ContentWithoutJigsaws, IconicTastesGameTest {
    MissingJigsawTest() : IconicTastesGameTest(content.Path()) {}

    engine::testing::CaughtLog log;
};

TEST_F(MissingJigsawTest, AsksForAConnection)
{
    BeginIn("ep02_tokyo");
    ASSERT_TRUE(Event().OnTileUnlocked({.Id = "iconic_tastes"}, 1));
    Launch(Event().ShowPopup("widget", IconicTastesTileLiveopsController::Introduction::Skipped));
    ASSERT_TRUE(game.Click("no_connection", "content/confirm"));
    game.RunFrames(1);
    // Confirming makes the game refresh its progress, which shows one frame later, and then leads
    // back to the map.
    EXPECT_TRUE(game.Scenes().IsRefreshingProgress());
    EXPECT_TRUE(game.RunUntilIn(SceneType::Meta));
}

TEST_F(IconicTastesGameTest, AWholeJigsawIsSolvedWhateverFingersDo)
{
    BeginIn("ep02_tokyo");
    ASSERT_TRUE(Event().OnTileUnlocked({.Id = "iconic_tastes"}, 1));
    Launch(Event().LoadAssets());
    OpenJigsaw();
    const int pieces = Event().Record()->BagCount;
    // The puzzle has 12 pieces. One that is held for the first time still counts as in the bag,
    // since only Placements is looked at.
    const auto onBoard = [this] { return 12 - static_cast<int>(FindPiecesInBag(Placements()).size()); };

    // A tap on the bag drops a piece right there.
    Press(1, Bag());
    const int first = Taken();
    // Taking a piece out costs nothing yet; the bag's count falls when the piece is placed.
    EXPECT_EQ(Event().Record()->BagCount, pieces);
    Release(1);
    EXPECT_EQ(CellOf(first), 1);
    // The tutorial then explains the rewards until the next touch.
    EXPECT_TRUE(Part("shade").object().IsActive());
    Press(1, PlaceOf(7));
    Release(1);
    EXPECT_FALSE(Part("shade").object().IsActive());

    // A second finger takes the next one: the first lets go where it is.
    Press(1, Bag());
    const int second = Taken();
    Move(1, PlaceOf(11));
    Press(2, Bag());
    // The press on the bag forces the first finger's piece down, so it lands in the cell where
    // that finger was.
    EXPECT_EQ(CellOf(second), 11);
    const int third = Taken();
    EXPECT_NE(third, second);
    // The first finger no longer has a piece, so neither its move nor its release may take the
    // piece out of cell 11.
    Move(1, PlaceOf(6));
    Release(1);
    EXPECT_EQ(CellOf(second), 11);
    // Far beside the board.
    Move(2, {1, PlaceOf(6).y});
    Release(2);
    EXPECT_EQ(CellOf(third), 6);

    // Two fingers on one piece: the second one has it.
    if (third != 6) {
        // Left out if the piece happens to belong in cell 6, because it is then fixed and can't be
        // picked up.
        Press(1, PlaceOf(6));
        Move(1, PlaceOf(7));
        Press(2, PlaceOf(7));
        Move(2, PlaceOf(8));
        Move(1, PlaceOf(0));
        Release(1);
        // The first finger's release changes nothing, as the second one holds the piece. Until
        // that is dropped, the record keeps its old cell.
        EXPECT_EQ(CellOf(third), 6);
        Release(2);
        EXPECT_EQ(CellOf(third), 8);
    }

    // The popup closes during a drag.
    Press(1, Bag());
    Move(1, PlaceOf(4));
    const int fourth = Taken();
    Finger(game).GoBack();
    ASSERT_TRUE(game.RunUntil([this] { return game.FindPopup("iconic_tastes") == nullptr; }));
    // Closing the popup drops the held piece where the finger is instead of returning it to the
    // bag.
    EXPECT_EQ(CellOf(fourth), 4);
    Release(1);
    EXPECT_EQ(onBoard(), 4);
    // Four pieces have left the bag. Moving one from cell to cell costs nothing more.
    EXPECT_EQ(Event().Record()->BagCount, pieces - 4);

    struct Reports {
        int Solved = 0;
        void OnSolved() { ++Solved; }
    } reports;
    game.Scene().Signals().Subscribe<AnalyticsIconicTastesCompleteSignal>(&reports, &Reports::OnSolved);
    OpenJigsaw();
    // A round brings one piece into its place, where it stays, so 12 rounds are enough. The limit
    // of 40 only prevents an endless loop.
    for (int i = 0; i < 40 && !AreAllPiecesInCorrectPlaces(Placements()); ++i) {
        int piece = 0;
        // Stops at the first piece that lies in a wrong cell. If there is none, `piece` ends at 12
        // and the next one comes from the bag.
        while (piece < 12 && (CellOf(piece) == 12 || CellOf(piece) == piece))
            ++piece;
        Press(1, piece < 12 ? PlaceOf(CellOf(piece)) : Bag());
        if (piece == 12)
            piece = Taken();
        Move(1, PlaceOf(piece));
        // The popup closes while the finger has the last piece.
        if (GetCorrectlyPlacedPieceCount(Placements()) == 11)
            Finger(game).GoBack();
        Release(1);
        EXPECT_EQ(CellOf(piece), piece);
    }
    EXPECT_EQ(Event().Record()->BagCount, pieces - 12);
    // The puzzle is reported as solved exactly once, though the popup was closed while the last
    // piece was still held.
    EXPECT_EQ(reports.Solved, 1);

    OpenJigsaw();
    // Correctly placed pieces can't be moved, and the bag gives out no more.
    Press(1, PlaceOf(0));
    Move(1, PlaceOf(5));
    Release(1);
    Press(1, Bag());
    Release(1);
    EXPECT_TRUE(AreAllPiecesInCorrectPlaces(Placements()));

    // The last reward starts the next puzzle.
    for (const char* const step : {"first", "second", "third"}) {
        // Checked before each claim: the puzzle may change only after the third.
        EXPECT_EQ(Event().CurrentPuzzle()->Name, "pizza");
        if (game.FindPopup("iconic_tastes") == nullptr)
            OpenJigsaw();
        ASSERT_TRUE(game.Click("iconic_tastes", std::string("rewards/steps/bar/room/") + step + "/claim"));
        ASSERT_TRUE(Finger(game).CloseAll());
    }
    EXPECT_EQ(Event().CurrentPuzzle()->Name, "sushi");
    EXPECT_EQ(Event().State(), LiveopsState::Started);
    // The new puzzle neither refills nor empties the bag; what is left carries over.
    EXPECT_EQ(Event().Record()->BagCount, pieces - 12);
    Event().ShowCurrentPopup("widget");
    ASSERT_TRUE(game.Click("iconic_tastes_starter", "play"));
    ASSERT_TRUE(game.RunUntil([this] { return game.FindPopup("iconic_tastes") != nullptr; }));
    EXPECT_TRUE(Part("news").object().IsActive());
    Press(1, Bag());
    Release(1);
    // 12 pieces went into the first puzzle and one into the second, which makes 13.
    EXPECT_EQ(Event().Record()->BagCount, pieces - 13);
}

TEST_F(IconicTastesGameTest, ClosesWhenThePlayerHasGoneOnWithAnotherDevice)
{
    BeginIn("ep02_tokyo");
    ASSERT_TRUE(Event().OnTileUnlocked({.Id = "iconic_tastes"}, 1));
    Launch(Event().LoadAssets());
    OpenJigsaw();
    Press(1, Bag());
    Move(1, PlaceOf(7));
    const int held = Taken();
    IconicTastesLiveopsData newer = *Event().Record();
    // A higher count makes this record newer than the one on this device.
    newer.SyncCount += 5;
    newer.BagCount -= 1;
    // The other device has placed the very piece that the finger holds here, and its bag has one
    // piece less.
    newer.Placements[3] = held;
    ASSERT_TRUE(Event().UpdateDataFromServer(ToJson(newer)));
    EXPECT_EQ(game.FindPopup("iconic_tastes"), nullptr);
    Release(1);
    // The finger was over cell 7, but its late release must not overwrite the newer record.
    EXPECT_EQ(CellOf(held), 3);
}

} // namespace
} // namespace game
