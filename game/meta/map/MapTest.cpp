/*
 * Plays the map as a player does, with fingers and keys, and checks what comes of it in the purse,
 * the tiles, the camera and the popups. The fixture starts a game in the first city, and Open
 * waits until the scene takes touches. Input put into InputQueue is worked off by the frames that
 * run after it, so the order of events and frames is part of each test. Get asks the current
 * scene, so whatever was fetched before a scene is loaded anew has to be fetched again.
 */
#include "app/BuildData.h"
#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardMarker.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/InputQueue.h"
#include "engine/scene/Object.h"
#include "engine/testing/CaughtLog.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "meta/map/ClocheRewardPopup.h"
#include "meta/map/MapBackground.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapManager.h"
#include "meta/map/MapProgressWidget.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/LockedTileView.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "meta/map/tiles/Tile.h"
#include "meta/map/tiles/TileVisual.h"
#include "meta/screens/MetaScreen.h"
#include "testing/Finger.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <array>
#include <gtest/gtest.h>

namespace game {
namespace {

// Width by height is 0.56, 0.46 and 0.75, so layouts are tried in a middling, a slim and a broad
// upright window.
constexpr std::array Windows{
    Vec2{540, 960 },
    Vec2{540, 1170},
    Vec2{720, 960 }
};

// A player who has just come to the first city.
struct MapTest : ::testing::Test {
    TestGame game;

    void SetUp() override
    {
        game.BeginAtLevel(2);
        Open();
    }

    void Open()
    {
        // A failed ASSERT leaves just this method, not the test that called it, which then runs on
        // and reports further failures.
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        game.RunFrames(20);
        // The frames before give the opening scene time to switch the touches off. Otherwise this
        // loop could end before the headquarters has begun to land.
        while (!Get<EventSystem>().IsEnabled()) // the headquarters lands
            game.RunFrames(1);
        game.RunFrames(100);
    }

    template <class T> T& Get() { return game.Scene().Get<T>(); }
    Camera& View() { return Get<MapCameraController>().camera(); }
    // The headquarters doesn't count.
    const TileData* Find(TileStatus status)
    {
        // Returns the first match in the order of the city's data, and null if there is none. Most
        // callers use the result unchecked, so they need a city that has such a tile.
        for (const TileData& tile : Get<MapData>().Tiles())
            if (!tile.IsHQ() && Get<MapData>().GetTileStatus(tile.tileIndex) == status)
                return &tile;
        return nullptr;
    }
    LockedTileView* Price(const TileIndex& cell)
    {
        // Null if the cell has no view, but also if its view is of another kind, such as a timer.
        return dynamic_cast<LockedTileView*>(Get<MapTileViewManager>().GetTileView(cell));
    }

    int Money() { return Get<PlayerInventoryModel>().Money.Get(); }
    // Gives the player enough for any tile. Returns what he has then.
    int MakeRich()
    {
        Get<PlayerInventoryModel>().Money.Increment(10'000);
        game.RunFrames(60); // the price hops
        return Money();
    }

    // Builds all tiles but one, for which the player then has the money.
    void BuildAllButOne()
    {
        // Goes straight to EpisodeProgress, past the checks and animations of MapManager. What is
        // seen doesn't follow, so the scene is loaded again afterwards. Each round needs a tile
        // that is for sale, which the unlocks before it have revealed.
        const MapData& city = Get<MapData>();
        while (city.GetMissingTileCount() > 1)
            Get<EpisodeProgress>().UnlockTile(Find(TileStatus::Locked)->tileIndex);
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Meta));
        Open();
        MakeRich();
    }

    // Prices often lie over the houses before them.
    void TapPrice(const TileIndex& cell) { Finger(game).Tap(FindPrice(cell)); }
    Vec2 FindPrice(const TileIndex& cell)
    {
        // The centre of the price's first sprite, from the world to the screen. It holds for the
        // present camera only, so ask again once the map has moved.
        return View().ToScreen(Vec3(Price(cell)->object().FindBelow<SpriteRenderer>()->Bounds().Center(), 0));
    }
    void Drag(Vec2 from, Vec2 to, int frames = 10)
    {
        // Spreads the way evenly over the frames: from x = 270 to 190 in 5 frames makes 16 pixels
        // a frame, which is also the speed with which the map glides on.
        InputQueue::Press(0, from);
        for (int i = 1; i <= frames; ++i) {
            game.RunFrames(1);
            InputQueue::Move(0, from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
        }
        // The last move gets a frame of its own before the finger is lifted.
        game.RunFrames(1);
        InputQueue::Release(0);
        game.RunFrames(1);
    }

    // How far the view reaches beyond the land. 0 if only land can be seen.
    float BeyondTheMap()
    {
        // The background hangs below the same parent as the tiles, so any tile leads to it. The
        // land is centred on the origin and reaches half its size to each side.
        const Vec2 reach = game.Scene()
                               .Get<MapManager>()
                               .Tiles()
                               .front()
                               ->transform()
                               .Parent()
                               ->object()
                               .FindBelow<MapBackground>()
                               ->Size() /
                           2.0f;
        const Vec2 corner = Vec2(View().ToWorld({0, 0})), other = Vec2(View().ToWorld(Screen::Size()));
        // Takes the largest overhang of the four sides. If the land ends at -10 and the view at
        // -10.5, the result is 0.5. The smaller and larger coordinate are picked from both
        // corners, so it doesn't matter which way the axes run on the screen.
        return std::max({-reach.x - std::min(corner.x, other.x), -reach.y - std::min(corner.y, other.y),
                         std::max(corner.x, other.x) - reach.x, std::max(corner.y, other.y) - reach.y, 0.0f});
    }
};

TEST_F(MapTest, ATapBuysATileForWhoHasTheMoney)
{
    const TileData& wanted = *Find(TileStatus::Locked);
    const TileIndex cell = wanted.tileIndex;
    auto& money = Get<PlayerInventoryModel>().Money;
    // Empties the purse, so that the first tap is refused whatever the tile costs.
    money.Decrement(money.Get());
    EXPECT_FALSE(Price(cell)->CanUnlock());
    TapPrice(cell);
    EXPECT_EQ(Get<MapData>().GetTileStatus(cell), TileStatus::Locked);
    // A popup says so. It takes no answer in the moment in which it appears.
    game.RunFrames(30);
    Finger(game).GoBack();
    // Five more than the price, so that exactly 5 must be left after the purchase.
    money.Increment(wanted.Cost + 5);
    EXPECT_TRUE(Price(cell)->CanUnlock());
    // Nor does the map in the moment in which the popup goes.
    TapPrice(cell);
    EXPECT_EQ(Get<MapData>().GetTileStatus(cell), TileStatus::Locked);

    // But a quick player's next tap counts.
    game.RunFrames(8);
    TapPrice(cell);
    // The purchase is recorded with the tap. Just what is seen of it needs the frames below.
    EXPECT_EQ(money.Get(), 5);
    EXPECT_TRUE(Get<MapData>().IsUnlocked(cell));
    game.RunFrames(300);
    EXPECT_TRUE(Get<MapManager>().GetTile(cell).Visual().object().IsActiveInTree());
    EXPECT_EQ(Price(cell), nullptr);
    // The neighbours come into view with their prices.
    for (const TileData& tile : Get<MapData>().Tiles())
        EXPECT_EQ(Price(tile.tileIndex) != nullptr,
                  Get<MapData>().GetTileStatus(tile.tileIndex) == TileStatus::Locked)
            << tile.Id;
}

TEST_F(MapTest, ATouchOnAnySignBeforeItBuysNothing)
{
    Get<PlayerInventoryModel>().Energy.Spend(30);
    const Transform& signs = *Get<MetaScreen>().transform().Find("safeArea");
    signs.Find("progress/rewards/cloche")->object().Get<Button>().Click();
    game.RunFrames(60);
    // Multiplies the sign's own alpha by that of each group above it. One group at 0 hides it,
    // however opaque the sign itself is.
    const auto visibility = [](const Image& sign) {
        float alpha = sign.Tint().A;
        for (const Object* object = &sign.object(); object != nullptr; object = object->Parent())
            if (const auto* const group = object->Find<CanvasGroup>())
                alpha *= group->Alpha();
        return alpha;
    };
    std::vector<Canvas::Hit> hits;
    // Each sign is probed in the middle of its width, at 20 and at 80 percent of its height. If
    // nothing on the canvas is hit there, a touch would fall through to the map and could buy a
    // tile. Signs that can't be seen may let it through.
    for (const Image* const sign : signs.object().AllBelow<Image>())
        for (const float height : {0.2f, 0.8f}) {
            const Rect area = sign->Rectangle().WorldRect();
            Canvas::FindHits(area.Min + area.Size() * Vec2(0.5f, height), hits);
            EXPECT_TRUE(!hits.empty() || visibility(*sign) == 0) << sign->object().Name();
        }
}

TEST_F(MapTest, AFlickWithinAFrameBuysNothing)
{
    const int before = MakeRich();
    const Vec2 price = FindPrice(Find(TileStatus::Locked)->tileIndex);
    // All three events fall into one frame. The finger is lifted right on the price, so the 100
    // pixels it has travelled are the one thing that tells this from a tap.
    InputQueue::Press(0, price - Vec2(0, 100));
    InputQueue::Move(0, price);
    InputQueue::Release(0);
    game.RunFrames(3);
    EXPECT_EQ(Money(), before);
}

TEST_F(MapTest, ATouchThatStopsTheMapBuysNothing)
{
    const TileIndex cell = Find(TileStatus::Locked)->tileIndex;
    const int before = MakeRich();
    // A quick drag, after which the map is still gliding when the finger comes down.
    Drag({270, 480}, {190, 480}, 5);
    // This touch catches the map and is used up by that. The same tap counts a few frames later,
    // when the map rests.
    TapPrice(cell);
    EXPECT_EQ(Money(), before);
    game.RunFrames(10);
    TapPrice(cell);
    EXPECT_LT(Money(), before);
}

TEST_F(MapTest, ATapCountsAsSoonAsTheMapRestsAtItsEdge)
{
    const TileIndex cell = Find(TileStatus::Locked)->tileIndex;
    const int before = MakeRich();
    // 340 pixels in 5 frames make 68 a frame. A free glide loses a tenth of its speed in each
    // frame and would still do about 36 after the 6 frames below. The tap counts because the map
    // itself stands still at its edge, whatever speed the glide has left.
    Drag({100, 250}, {440, 250}, 5);
    game.RunFrames(6);
    TapPrice(cell);
    EXPECT_LT(Money(), before);
}

TEST_F(MapTest, ATouchThatTheSystemTakesAwayBuysNothing)
{
    const TileIndex cell = Find(TileStatus::Locked)->tileIndex;
    const int before = MakeRich();
    InputQueue::Press(0, FindPrice(cell));
    game.RunFrames(2);
    game.lifecycle.SetFocused(false);
    // Ends the touch without the finger being lifted on the price, as when the system takes the
    // screen away.
    InputQueue::LetGo();
    game.RunFrames(2);
    game.lifecycle.SetFocused(true);
    game.RunFrames(2);
    EXPECT_EQ(Money(), before);
    // The lost finger must leave nothing behind that would spoil the next tap.
    TapPrice(cell);
    EXPECT_LT(Money(), before);
}

TEST_F(MapTest, ABuildingGrowsFromNothingAndEndsInStars)
{
    const TileIndex cell = Find(TileStatus::Locked)->tileIndex;
    MakeRich();
    TapPrice(cell);
    const Tile& tile = Get<MapManager>().GetTile(cell);
    ASSERT_TRUE(game.WaitUntil([&] { return tile.Visual().object().IsActiveInTree(); }));
    // Looked at in the first moment in which the building is active. A few frames later it may
    // have outgrown this limit.
    EXPECT_LT(tile.Visual().transform().Find("plot")->LocalScale().x, 0.5f);

    bool hasStars = false;
    // Looks in every frame, because the effect isn't there from the start and its stars play for a
    // limited time. Gives up after 120 frames.
    for (int i = 0; i < 120 && !hasStars; ++i) {
        game.RunFrames(1);
        const Transform* const stars = tile.transform().Find("tile_unlock_effect/stars");
        hasStars = stars != nullptr && stars->object().Get<ParticleSystem>().IsPlaying();
    }
    EXPECT_TRUE(hasStars);
}

TEST_F(MapTest, AKeyBuildsTheCityForDevelopers)
{
    // The key loads the game anew, so each press has to be followed by Open.
    const auto press = [&] {
        Finger(game).Press(Key::F7);
        Open();
    };
    press();
    EXPECT_EQ(Get<MapData>().GetMissingTileCount(), 1);
    // The one tile left is built now, and a finished city leads to the next.
    press();
    EXPECT_EQ(Get<MapData>().Id(), "ep02_tokyo");
}

// Prices and timers lie above all houses, also above those of other tiles.
TEST_F(MapTest, PricesAndTimersBelongToTheirTiles)
{
    game.Get<UserPrefs>().SetString("CurrentEpisode", "ep02_tokyo");
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Meta));
    Open();
    // Builds all tiles but one, which starts the live events.
    Finger(game).Press(Key::F7);
    Open();
    const std::vector<TileView*> views = Get<MapTileViewManager>().TileViews();
    // More than two views make sure that there are neighbours which could be mistaken for each
    // other.
    EXPECT_GT(views.size(), 2);
    for (const TileView* const view : views) {
        const Rect tag = view->object().FindBelow<SpriteRenderer>()->Bounds();
        // Probes each tag near its left end, in its middle and near its right end. Houses of other
        // tiles may be drawn there too, but the tag has to win.
        for (const float x : {0.1f, 0.5f, 0.9f}) {
            const Tile* const hit = Get<MapManager>().FindTileAt(tag.Min + tag.Size() * Vec2(x, 0.5f));
            ASSERT_NE(hit, nullptr);
            EXPECT_EQ(hit->Data().Id, view->Data().Id);
        }
    }
}

// A touch on a house mustn't buy the tile before it.
TEST_F(MapTest, BesideASignOneTouchesTheHousesBehindIt)
{
    // Builds all tiles but one.
    Finger(game).Press(Key::F7);
    Open();
    const auto& map = Get<MapManager>();
    const Tile& last = map.GetTile(Find(TileStatus::Locked)->tileIndex);
    const Vec2 ground(last.transform().Position());
    EXPECT_EQ(map.FindTileAt(ground), &last);
    // The point on the ground belongs to the tile, but those 0.4 to its left and right and 0.3
    // above don't. Another tile or none at all is fine there.
    for (const float side : {-0.4f, 0.4f})
        EXPECT_NE(map.FindTileAt(ground + Vec2(side, 0.3f)), &last);
}

TEST_F(MapTest, AFinishedCityHandsOutItsRewardsAndLeadsToTheNext)
{
    BuildAllButOne();
    const int coins = Get<PlayerInventoryModel>().Coin.Get();
    TapPrice(Find(TileStatus::Locked)->tileIndex);
    // The player lifts the cloche and takes what lies below it.
    for (int i = 0; i < 60 && game.Scenes().LoadingState() == SceneLoadingState::InMeta; ++i) {
        game.RunFrames(60);
        // The state is asked again after the frames, since the scene may have been left in the
        // meantime and a tap would then go astray. The loop gives up after 60 rounds of 60 frames.
        if (game.Scenes().LoadingState() == SceneLoadingState::InMeta)
            Finger(game).Tap(Screen::Size() / 2.0f);
    }
    Open();
    EXPECT_EQ(Get<MapData>().Id(), "ep02_tokyo");
    EXPECT_GT(Get<PlayerInventoryModel>().Coin.Get(), coins);
}

TEST_F(MapTest, AFinishedCityGoesUpOnceMore)
{
    BuildAllButOne();
    TapPrice(Find(TileStatus::Locked)->tileIndex);
    const std::vector<Tile*>& tiles = Get<MapManager>().Tiles();
    // Counts the tiles whose building can be seen at the moment.
    const auto standing = [&] {
        return std::ranges::count_if(
            tiles, [](const Tile* tile) { return tile->Visual().object().IsActiveInTree(); });
    };
    // Going back in each round closes the popups with rewards that come before the farewell.
    ASSERT_TRUE(game.RunUntil([&] {
        Finger(game).GoBack();
        return game.FindPopup("episode_complete") != nullptr;
    }));
    // The farewell first clears all tiles but the headquarters, then builds them up again within
    // the 180 frames below.
    EXPECT_EQ(standing(), 1) << "the headquarters";
    game.RunFrames(180);
    EXPECT_EQ(standing(), std::ssize(tiles));
}

TEST_F(MapTest, TheFarewellToACityWaitsForAPurchaseThatArrivesBeforeIt)
{
    BuildAllButOne();
    TapPrice(Find(TileStatus::Locked)->tileIndex);
    const auto isOpen = [this](const char* popup) { return game.FindPopup(popup) != nullptr; };
    ASSERT_TRUE(game.RunUntil([&] { return isOpen("liveops_reward"); }));
    // Asked for while another popup is open, so it has to wait its turn. That popup is then
    // dismissed without anyone waiting for it.
    Get<PopupManager>().Show("purchase_successful");
    Launch(game.FindPopup("liveops_reward")->Dismiss());
    // The order matters: first the city's reward, then the purchase. Each stays open for 60
    // frames, in which the farewell would have the time to push in.
    for (const char* const popup : {"reward", "purchase_successful"}) {
        ASSERT_TRUE(game.RunUntil([&] { return isOpen(popup); })) << popup;
        game.RunFrames(60);
        EXPECT_FALSE(isOpen("episode_complete"));
        ASSERT_TRUE(game.RunUntil([&] {
            Finger(game).GoBack();
            return !isOpen(popup);
        })) << popup;
    }
    EXPECT_TRUE(game.RunUntil([&] { return isOpen("episode_complete"); }));
}

TEST_F(MapTest, WhoseCityGetsNewPlansIsToldThatItIsPaidBack)
{
    Get<EpisodeProgress>().UnlockTile(Find(TileStatus::Locked)->tileIndex);
    // With a version one lower, the save looks as if the city had been built to older plans.
    game.Get<DatabaseManager>().User().Change(Get<MapData>().Status(),
                                              [](EpisodeStatusData& status) { --status.Version; });
    const auto reopen = [&] {
        game.Restart(TestGame::End::Killed);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        game.RunFrames(60);
    };
    reopen();
    EXPECT_NE(game.FindPopup("info"), nullptr);
    // The message was seen but not closed before the game was killed, so it must come again.
    reopen();
    EXPECT_TRUE(game.Click("info", "content/continue")) << "it wasn't read yet";
    Open();
    // Now it has been read, and an ordinary restart must not bring it back.
    game.Restart();
    Open();
    EXPECT_EQ(game.FindPopup("info"), nullptr);
}

// The save may come from a newer version of the game, or the city's content is missing on the disk.
TEST(MapSceneTest, WhoseCityIsMissingIsToldSo)
{
    // Declared before the game, so it is destroyed after it and also catches what the game logs at
    // its end.
    engine::testing::CaughtLog log;
    TestGame game;
    game.BeginAtLevel(12);
    game.Get<UserPrefs>().SetString("CurrentEpisode", "ep09_moon");
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    game.RunFrames(60);
    EXPECT_NE(game.FindPopup("info"), nullptr);
    // The scene goes on living without a city: the music plays and the popup can be answered.
    EXPECT_TRUE(game.Scene().Get<AudioSources>().Music.IsPlaying());
    EXPECT_NE(log.Take().find("ep09_moon"), std::string::npos);

    // As after a won level.
    game.Scene().Get<RewardManager>().GiveReward({RewardTypes::Coin, 5}, "LevelEnd", Grant::Unclaimed);
    ASSERT_TRUE(game.Click("info", "content/continue"));
    // Closing the message starts another attempt to fetch the progress, even with a reward still
    // unclaimed.
    EXPECT_TRUE(game.RunUntil([&] { return game.Scenes().IsRefreshingProgress(); }));
}

TEST_F(MapTest, AClocheLandsInTheMiddleOfAWindowThatChangesItsShape)
{
    Get<PopupManager>().Show("reward",
                             ClocheRewardPopupData{.LiftsOffFrom = &Get<MetaScreen>().Progress().Rewards()});
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("reward") != nullptr; }));
    // Long enough for the cloche to be on its way, with a target that belongs to the old window.
    // In the new one, 960 pixels wide, the middle is at 480.
    game.RunFrames(10);
    Screen::Resize(960, 960);
    game.RunFrames(60);
    EXPECT_NEAR(game.FindPopup("reward")->transform().Find("cloche")->Position().x, 480, 0.5f);
}

TEST_F(MapTest, WhatLiesBelowAClocheFliesOverTheBrightMap)
{
    const std::vector<Reward> won{
        {.Type = RewardTypes::Coin, .Amount = 50}
    };
    Get<RewardManager>().GiveRewards(won, "ChestTile", Grant::Unclaimed);
    const int coins = Get<PlayerInventoryModel>().Coin.Get();
    Get<PopupManager>().Show("reward", ClocheRewardPopupData{.Rewards = won});
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("reward") != nullptr; }));
    const auto& shade = game.FindPopup("reward")->transform().Find("shade")->object().Get<Image>();
    game.RunFrames(120);
    Finger(game).GoBack(); // lifts the cloche
    game.RunFrames(120);
    // The map is dark as long as the rewards are shown and has to be fully bright when they fly.
    EXPECT_NEAR(shade.Tint().A, 0.9f, 0.01f);
    Finger(game).GoBack(); // takes the coins
    // Long enough for the shade to go, but too short for the coins to arrive and be counted.
    game.RunFrames(15);
    EXPECT_EQ(shade.Tint().A, 0);
    EXPECT_EQ(Get<PlayerInventoryModel>().Coin.Get(), coins) << "they still fly";
}

TEST_F(MapTest, ADragIsNoTapAndTheLandHasNoEdge)
{
    const TileIndex cell = Find(TileStatus::Locked)->tileIndex;
    // Enough for any tile, so that a drag mistaken for a tap would show as a purchase at the end.
    Get<PlayerInventoryModel>().Money.Increment(100'000);
    for (const auto& [width, height] : {
             std::pair(540, 960), {540,  1170},
               {720,  960 },
               {1200, 800 }
    }) {
        Screen::Resize(width, height);
        game.RunFrames(3);
        EXPECT_NEAR(BeyondTheMap(), 0, 0.001f) << width << "x" << height;
        const Vec2 middle = Screen::Size() / 2.0f;
        // Parts of the window's size. From the middle the finger gets to 0.9 at most and so stays
        // inside, while three drags the same way add up to 1.2 windows and push the map against
        // its edge.
        for (const Vec2& way :
             {Vec2(-0.4f, 0), Vec2(0.4f, 0), Vec2(0, -0.4f), Vec2(0, 0.4f), Vec2(0.4f, 0.3f)})
            for (int i = 0; i < 3; ++i) {
                Drag(middle, middle + way * Screen::Size(), 3);
                // Lets the glide run out, so that the shake starts from a resting map.
                game.RunFrames(90);
                // Nor when a building lands.
                Get<MapCameraController>().ShakeCamera();
                for (int frame = 0; frame < 8; ++frame) {
                    EXPECT_NEAR(BeyondTheMap(), 0, 0.001f) << width << "x" << height;
                    game.RunFrames(1);
                }
            }
    }
    EXPECT_EQ(Get<MapData>().GetTileStatus(cell), TileStatus::Locked);
}

TEST_F(MapTest, AWindowThatChangesItsShapeDuringADragShowsOnlyLand)
{
    const Vec2 start{50, 480}, way{400, 0};
    // Brings the map towards its edge, so that the second drag pulls against it.
    Drag(start, start + way);
    game.RunFrames(90);
    InputQueue::Press(0, start);
    for (int i = 1; i <= 10; ++i) {
        game.RunFrames(1);
        InputQueue::Move(0, start + way * (static_cast<float>(i) / 10.0f));
    }
    game.RunFrames(1);
    InputQueue::LetGo();
    // No frame runs between the end of the touch and the new shape, so the glide starts with a
    // view that was measured for the old window. Each of the frames that follow is checked, not
    // just the last.
    Screen::Resize(1600, 900);
    for (int i = 0; i < 30; ++i) {
        game.RunFrames(1);
        EXPECT_NEAR(BeyondTheMap(), 0, 0.001f) << i;
    }
}

TEST_F(MapTest, AWindowThatGetsItsOldShapeBackShowsAsMuchAsBefore)
{
    const float before = View().Size();
    for (const auto& [width, height] : {
             std::pair(1920, 1080), {540, 960}
    }) {
        Screen::Resize(width, height);
        game.RunFrames(3);
    }
    // What the wide window forces upon the view must not be kept as the zoom that the player has
    // chosen.
    EXPECT_NEAR(View().Size(), before, 0.001f);
}

TEST_F(MapTest, TheLandStaysBelowTheFingersAndGlidesOn)
{
    const Vec2 start{270, 480}, end{190, 480};
    // The spot of land below the finger. Where it is on the screen tells how far the map has
    // followed.
    const Vec3 held = View().ToWorld(start);
    InputQueue::Press(0, start);
    game.RunFrames(2);
    for (int i = 1; i <= 8; ++i) {
        // 80 pixels in 8 frames give the speed of 10 pixels a frame with which the glide begins.
        InputQueue::Move(0, start + (end - start) * (static_cast<float>(i) / 8.0f));
        game.RunFrames(1);
    }
    // The map starts a little later than the finger.
    EXPECT_LT(glm::distance(View().ToScreen(held), end), 25);
    const Vec2 left = View().ToScreen(held);
    InputQueue::Release(0);
    // Steps of 10, 9, 8.1 and so on add up to nearly 100 pixels, almost all of them within 60
    // frames. The check takes in 96 to 100.
    game.RunFrames(60);
    // Begins with the finger's speed, 10 pixels a frame, and loses a tenth of it in each frame.
    EXPECT_NEAR(glm::distance(left, View().ToScreen(held)), 98, 2);
}

TEST_F(MapTest, TwoTapsBesideTheCityLeadBackToTheHeadquarters)
{
    for (const Vec2& size : Windows) {
        Screen::Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        const Vec2 sea = Screen::Size() * Vec2(0.1f, 0.25f);
        const auto isAtHome = [&] {
            const Vec3 hq = Get<MapManager>().GetTile(Get<MapData>().HQ().tileIndex).transform().Position();
            // At home means within a tenth of the window's height from its middle.
            return glm::distance(View().ToScreen(hq), Screen::Size() / 2.0f) < 0.1f * Screen::Size().y;
        };
        // Moves the headquarters away from the middle and brings the sea below the point that is
        // tapped.
        Drag(Screen::Size() / 2.0f, Screen::Size() * Vec2(0.9f, 0.9f));
        game.RunFrames(90);
        EXPECT_FALSE(isAtHome());
        Finger(game).Tap(sea);
        // A pause of 60 frames parts this tap from the next, so the two don't count as a pair.
        // Those 5 frames apart do.
        game.RunFrames(60);
        EXPECT_FALSE(isAtHome());
        Finger(game).Tap(sea);
        game.RunFrames(5);
        Finger(game).Tap(sea);
        game.RunFrames(120);
        EXPECT_TRUE(isAtHome()) << size.x << "x" << size.y;
    }
}

// Both leave the map bright, so that buttons would be seen half covered.
TEST_F(MapTest, TheSettingsAndTheTourLieBetweenTheButtons)
{
    for (const char* const id : {"meta_settings", "city_tour"}) {
        Get<PopupManager>().Show(id);
        ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup(id) != nullptr; }));
        for (const Vec2& size : Windows) {
            Screen::Resize(static_cast<int>(size.x), static_cast<int>(size.y));
            game.RunFrames(3);
            // The space that the home screen leaves for popups. It is asked for again in each
            // window, since it changes with the size.
            const Rect room = Get<MetaScreen>().PopupRoom().WorldRect();
            const RectTransform& paper = game.FindPopup(id)->Rectangle();
            for (const RectTransform* const part :
                 {&paper, dynamic_cast<const RectTransform*>(paper.Find("ribbon"))}) {
                const Rect seen = part->WorldRect();
                // A hundredth is taken off at each corner, so that rounding doesn't matter where a
                // popup fills the space exactly.
                EXPECT_TRUE(room.Contains(seen.Min + 0.01f) && room.Contains(seen.Max - 0.01f))
                    << id << " at " << size.x << "x" << size.y;
            }
        }
        ASSERT_TRUE(game.Click(id, "exit"));
        // The popup has to be gone before the next one is opened in its place.
        ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup(id) == nullptr; }));
    }
}

TEST_F(MapTest, TheSettingsLeadToThePrivacyPageAndTheTerms)
{
    Get<PopupManager>().Show("meta_settings");
    ASSERT_TRUE(game.Click("meta_settings", "content/pages/privacy"));
    ASSERT_TRUE(game.Click("meta_settings", "content/pages/terms"));
    const auto& pages = game.Get<BuildData>();
    // Compares the order too, so the pages must be opened in the order of the clicks.
    EXPECT_EQ(game.device.OpenedAddresses, (std::vector{pages.PrivacyPage, pages.TermsPage}));
}

TEST_F(MapTest, TwoFingersZoomWithinLimits)
{
    // Both numbers are distances of one finger from the middle, so the gap between the fingers is
    // twice as large. From 40 to 240 it grows from 80 to 480 pixels, sixfold.
    const auto pinch = [&](float from, float to) {
        const Vec2 middle = Screen::Size() / 2.0f;
        InputQueue::Press(0, middle - Vec2(0, from));
        InputQueue::Press(1, middle + Vec2(0, from));
        game.RunFrames(2);
        for (int i = 1; i <= 10; ++i) {
            const float gap = from + (to - from) * static_cast<float>(i) / 10;
            InputQueue::Move(0, middle - Vec2(0, gap));
            InputQueue::Move(1, middle + Vec2(0, gap));
            game.RunFrames(1);
        }
        // Read while the fingers are still down. Once they are lifted the view may settle at
        // another size, which the callers read for themselves.
        const float size = View().Size();
        InputQueue::Release(0);
        InputQueue::Release(1);
        game.RunFrames(90);
        return size;
    };
    for (const Vec2& size : Windows) {
        Screen::Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        game.RunFrames(3);
        const float before = View().Size();
        const float nearest = pinch(40, 240);
        const float near = View().Size();
        EXPECT_LT(nearest, before);
        EXPECT_LT(near, before);
        // A smaller size means a nearer view. After the release the map may draw back a little,
        // but it must not come nearer.
        EXPECT_GE(near, nearest);
        const float farthest = pinch(240, 20);
        EXPECT_GT(farthest, near);
        // The fingers can pull the view out farther than it may rest. When they let go it returns
        // to the size it had at the start.
        EXPECT_NEAR(View().Size(), before, 0.01f);
        EXPECT_NEAR(BeyondTheMap(), 0, 0.001f);
    }
}

} // namespace
} // namespace game
