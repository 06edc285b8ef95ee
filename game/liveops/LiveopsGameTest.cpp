/*
 * Plays the live events through the whole game: tiles are built, levels are won, hours pass and
 * popups are closed, while the tests watch states, buttons, tiles and popups. The fixture starts a
 * rich player on the map, and its helpers prepare a city, win a level or move on to the next city.
 * Most tests start an event by unlocking its tile, while others call the event directly with a
 * small record of their own. A change of scene replaces the map, so what a test needs from it is
 * looked up again afterwards.
 */
#include "app/persistence/Prefs.h"
#include "app/startup/MetaSceneController.h"
#include "app/startup/SceneManager.h"
#include "board/data/ItemId.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/rewards/RewardStage.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Lifecycle.h"
#include "engine/scene/Object.h"
#include "engine/storage/Files.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "level_scene/GameSceneController.h"
#include "liveops/LiveopsButtons.h"
#include "liveops/LiveopsManager.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/EpisodeData.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/MapTileViewManager.h"
#include "meta/map/tiles/Tile.h"
#include "meta/map/tiles/TileVisual.h"
#include "meta/screens/navigation/NavigationTab.h"
#include "testing/Finger.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/ProgressBar.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace game {
namespace {

// A player in Tokyo who is rich enough to build all of it.
struct LiveopsGameTest : ::testing::Test {
    TestGame game;

    void SetUp() override
    {
        // Shuffles the city's tiles in the same way each time.
        Random::Seed(3);
        game.BeginAtLevel(12);
        // Written before the run to the map, so that it opens in this city and with this money.
        game.Get<UserPrefs>().SetString("CurrentEpisode", "ep02_tokyo");
        game.Get<UserPrefs>().SetInt("Money", 99'999);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        ASSERT_TRUE(game.RunUntilQuiet());
    }

    // Looks in the scene that is current at the time of the call. After a change of scene, call it
    // again instead of keeping an old reference.
    template <class T> T& Get() { return game.Scene().Get<T>(); }
    // Closes all that comes on the way.
    void GoToNextCity()
    {
        // Gives up after 100 rounds or when the map doesn't come back. The check below the loop
        // then reports the city in which the player is stuck.
        for (int i = 0; i < 100 && Get<MapData>().Id() == "ep02_tokyo"; ++i) {
            game.RunFrames(60);
            Finger(game).GoBack();
            if (!game.RunUntilIn(SceneType::Meta))
                break;
        }
        EXPECT_EQ(Get<MapData>().Id(), "ep03_arctic");
    }
    // Builds other tiles than `cell` until `isEnough`, then loads the map again, as if that had happened in
    // an earlier session.
    template <class Condition> void BuildOthers(const TileIndex& cell, Condition isEnough)
    {
        const auto& map = Get<MapData>();
        // The condition is asked before each tile, so nothing is built if it already holds. Since
        // `cell` itself is passed over, it is still missing when the loop ends.
        while (!isEnough()) {
            // Locked is the status of a tile that can be built next. Tiles can lack it at first,
            // which is why tests build others until `cell` has it.
            const auto next = std::ranges::find_if(map.Tiles(), [&](const TileData& tile) {
                return tile.tileIndex != cell && map.GetTileStatus(tile.tileIndex) == TileStatus::Locked;
            });
            // Keeps the end iterator from being dereferenced when no other tile can be built. It
            // leaves only this helper, so the calling test goes on.
            ASSERT_NE(next, map.Tiles().end());
            Get<EpisodeProgress>().UnlockTile(next->tileIndex);
        }
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Meta));
        // The game is on the map already, so waiting for that scene alone could be satisfied by
        // the old one. These frames let the load begin first.
        game.RunFrames(30);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        ASSERT_TRUE(game.RunUntilQuiet());
    }
    void WinLevel(std::chrono::hours pause = {})
    {
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
        const auto& status = *Get<GameSceneController>().FindInLevel<LevelStatusData>();
        ASSERT_TRUE(game.RunUntil([&] { return status.State() == LevelState::Playing; }));
        // Time passes while the level is being played. With 72 hours an event can run out between
        // the promise and the win; by default no time passes.
        game.Run(pause);
        auto& played = Get<LastPlayedLevelData>();
        // Entered by hand, so that the events find tokens to count however the board was played: 5
        // activations, 3 rockets and 2 helibombs.
        played.EnhancedActivated(5);
        played.ItemPopped(ItemId::Rocket, 3);
        played.ItemPopped(ItemId::Helibomb, 2);
        game.CollectAllGoals();
        ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Meta));
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    }
};

// Follows one event from its locked button through Started and Ended to Claimed, and checks the
// tile and the button at each turn.
TEST_F(LiveopsGameTest, ATileStartsItsEventAndOutlivesIt)
{
    const TileIndex cell = Get<MapData>().FindTile("birthday_cake")->tileIndex;
    BuildOthers(cell, [&] { return Get<MapData>().GetTileStatus(cell) == TileStatus::Locked; });
    BaseLiveopsController& cake = *Get<LiveopsManager>().Find("birthday_cake");
    // The same widget is checked before and after the start. When an event goes from locked to
    // active, LiveopsButtons keeps its button and only updates it.
    const MetaLiveopsButtonWidget& button = *Get<LiveopsButtons>().Of(cake);
    EXPECT_TRUE(button.IsLocked());
    ASSERT_TRUE(Get<MapManager>().TryUnlockTile(cell));
    EXPECT_EQ(cake.State(), LiveopsState::Started);
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("birthday_cake_starter") != nullptr; }));
    ASSERT_TRUE(game.Click("birthday_cake_starter", "exit"));
    ASSERT_TRUE(game.RunUntilQuiet());
    EXPECT_FALSE(button.IsLocked());
    EXPECT_NE(Get<MapTileViewManager>().GetTileView(cell), nullptr);

    // Three days later, while the player still looks at it.
    Get<MapManager>().OnTileClicked(cell);
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("birthday_cake_starter") != nullptr; }));
    // Long enough for the event to run out while its starter popup is open. That popup has to give
    // way to the one about the end.
    game.Run(std::chrono::hours(72));
    game.RunFrames(60);
    EXPECT_EQ(cake.State(), LiveopsState::Ended);
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("birthday_cake_completed") != nullptr; }));
    EXPECT_EQ(game.FindPopup("birthday_cake_starter"), nullptr);
    ASSERT_TRUE(game.Click("birthday_cake_completed", "content/continue"));
    ASSERT_TRUE(game.RunUntilQuiet());
    EXPECT_EQ(cake.State(), LiveopsState::Claimed);
    // The tile is built, so it no longer asks for a locked button, and a claimed event isn't news
    // either. LiveopsButtons therefore takes the event as hidden and removes the button.
    EXPECT_EQ(Get<LiveopsButtons>().Of(cake), nullptr);
    EXPECT_EQ(Get<MapTileViewManager>().GetTileView(cell), nullptr);
    EXPECT_EQ(Get<MapManager>().GetTile(cell).Visual().object().Name(), "birthday_cake_over");
}

// Their popups follow each other, so each tile has to change before the next popup covers it.
TEST_F(LiveopsGameTest, EachTileChangesBeforeTheNextPopup)
{
    const std::vector<std::string> events{"birthday_cake", "helibomb_collect"};
    for (const std::string& id : events) {
        const TileIndex cell = Get<MapData>().FindTile(id)->tileIndex;
        BuildOthers(cell, [&] { return Get<MapData>().GetTileStatus(cell) == TileStatus::Locked; });
        ASSERT_TRUE(Get<MapManager>().TryUnlockTile(cell));
        ASSERT_TRUE(game.Click(id + "_starter", "exit"));
        ASSERT_TRUE(game.RunUntilQuiet());
    }
    // Both events run out within this one level, so both completion popups are due when the player
    // returns to the map.
    WinLevel(std::chrono::hours(72));

    const auto hasChanged = [this](const std::string& id) {
        const TileVisual& building =
            Get<MapManager>().GetTile(Get<MapData>().FindTile(id)->tileIndex).Visual();
        // The new building alone isn't enough: its animation must be over too, or the next popup
        // would cover the change.
        return building.object().Name().ends_with("_over") && !building.IsPlayingAnimation();
    };
    for (const std::string& id : events) {
        ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup(id + "_completed") != nullptr; }));
        // The ids are in alphabetical order, so `other < id` picks the events before this one. At
        // the popup of birthday_cake neither tile may have changed; at that of helibomb_collect
        // only the cake's has.
        for (const std::string& other : events)
            EXPECT_EQ(hasChanged(other), other < id) << other << " when " << id << " has ended";
        ASSERT_TRUE(game.Click(id + "_completed", "content/continue"));
    }
    ASSERT_TRUE(game.RunUntilQuiet());
    // The last tile has no popup after it that could check it, so it is checked once all is quiet.
    EXPECT_TRUE(hasChanged(events.back()));
}

// Lets the time run out just after the unlock, before the starter popup has been waited for.
TEST_F(LiveopsGameTest, MayEndWhileItsTileIsBuilt)
{
    const TileIndex cell = Get<MapData>().FindTile("birthday_cake")->tileIndex;
    BuildOthers(cell, [&] { return Get<MapData>().GetTileStatus(cell) == TileStatus::Locked; });
    ASSERT_TRUE(Get<MapManager>().TryUnlockTile(cell));
    game.RunFrames(20);
    game.Run(std::chrono::hours(72));
    // The player is told of the event's end, not invited to it.
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("birthday_cake_completed") != nullptr; }));
    EXPECT_TRUE(Finger(game).CloseAll());
    EXPECT_EQ(Get<MapManager>().GetTile(cell).Visual().object().Name(), "birthday_cake_over");
}

TEST_F(LiveopsGameTest, MayEndWhileItsCityIsLeft)
{
    const TileIndex cell = Get<MapData>().FindTile("birthday_cake")->tileIndex;
    // Two missing tiles are the cake and one other. Once the cake is unlocked, the other is the
    // one that completes the city.
    BuildOthers(cell, [&] { return Get<MapData>().GetMissingTileCount() == 2; });
    ASSERT_TRUE(Get<MapManager>().TryUnlockTile(cell));
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("birthday_cake_starter") != nullptr; }));
    ASSERT_TRUE(game.Click("birthday_cake_starter", "exit"));
    ASSERT_TRUE(game.RunUntilQuiet());

    const auto& tiles = Get<MapData>().Tiles();
    const auto last = std::ranges::find_if(tiles, [this](const TileData& tile) {
        return Get<MapData>().GetTileStatus(tile.tileIndex) == TileStatus::Locked;
    });
    ASSERT_TRUE(Get<MapManager>().TryUnlockTile(last->tileIndex));
    // Closes what lies in the way until the city's farewell appears. The limit of 100 keeps a
    // farewell that never comes from hanging the test.
    for (int i = 0; i < 100 && game.FindPopup("episode_complete") == nullptr; ++i) {
        Finger(game).GoBack();
        game.RunFrames(10);
    }
    const TileVisual& cake = Get<MapManager>().GetTile(cell).Visual();
    // The event has to run out in the middle of this animation, so the test waits for it to play
    // before it moves the time on.
    ASSERT_TRUE(game.RunUntil([&] { return cake.IsPlayingAnimation(); }));
    game.Run(std::chrono::hours(72));
    EXPECT_EQ(Get<LiveopsManager>().Find("birthday_cake")->State(), LiveopsState::Ended);
    GoToNextCity();
}

// The player has put the game aside during the introduction.
TEST_F(LiveopsGameTest, TellsOfItsEndOnlyAfterTheFarewellToItsCity)
{
    const TileIndex cell = Get<MapData>().FindTile("birthday_cake")->tileIndex;
    // BuildOthers never builds `cell`, so the one tile that is still missing is the cake, and
    // unlocking it completes the city.
    BuildOthers(cell, [this] { return Get<MapData>().GetMissingTileCount() == 1; });
    ASSERT_TRUE(Get<MapManager>().TryUnlockTile(cell));
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("birthday_cake_starter") != nullptr; }));
    game.Run(std::chrono::hours(72));
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("reward") != nullptr; }));
    // The event has already ended here, yet the reward of the city comes first and the news of the
    // end has to wait.
    EXPECT_EQ(game.FindPopup("birthday_cake_completed"), nullptr);
    GoToNextCity();
    ASSERT_TRUE(game.RunUntilQuiet());
    // The news of the end is expected after the first level that is won in the new city.
    WinLevel();
    EXPECT_TRUE(game.RunUntil([&] { return game.FindPopup("birthday_cake_completed") != nullptr; }));
}

// The parameter is the id of an event. The names of its popups are built from it, such as the id
// with "_starter" for the introduction.
struct LastTileTest : LiveopsGameTest, ::testing::WithParamInterface<std::string> {};

// Here the event starts with the tile that also completes the city, so its introduction and the
// farewell compete for the screen.
TEST_P(LastTileTest, MayStartAnEvent)
{
    const TileIndex cell = Get<MapData>().FindTile(GetParam())->tileIndex;
    BuildOthers(cell, [this] { return Get<MapData>().GetMissingTileCount() == 1; });
    ASSERT_TRUE(Get<MapManager>().TryUnlockTile(cell));
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup(GetParam() + "_starter") != nullptr; }));
    // The farewell waits.
    game.RunFrames(600);
    EXPECT_EQ(game.FindPopup("reward"), nullptr);
    // The button leads to the farewell, not into a level or to the event's board.
    ASSERT_TRUE(game.Click(GetParam() + "_starter", "play"));
    ASSERT_TRUE(game.RunUntil([&] { return game.FindPopup("reward") != nullptr; }));
    EXPECT_EQ(game.FindPopup("prelevel"), nullptr);
    EXPECT_EQ(game.FindPopup(GetParam()), nullptr);
    GoToNextCity();
    ASSERT_TRUE(game.RunUntilQuiet());
    const BaseLiveopsController& liveops = *Get<LiveopsManager>().Find(GetParam());
    EXPECT_EQ(liveops.State(), LiveopsState::Started);
    // LiveopsButtons asks whether an event is active before it looks at the tiles. An event
    // brought along from the last city thus has an open button, even if this city has an unbuilt
    // tile for it.
    EXPECT_FALSE(Get<LiveopsButtons>().Of(liveops)->IsLocked());
}

INSTANTIATE_TEST_SUITE_P(Events, LastTileTest, ::testing::Values("helibomb_collect", "dice_and_cook"));

TEST_F(LiveopsGameTest, AllEventsAtOnceLetThePlayerGoOn)
{
    // An event of 60 minutes with a single step: one token is enough for 7 coins.
    const EpisodeTile tile{
        .CustomData = {
            R"({"minutes": 60, "steps": [{"count": 1, "rewards": [{"reward_type": "coin", "amount": 7}]}]})"}};
    std::vector<BaseLiveopsController*> events = Get<LiveopsManager>().All();
    // An event without steps couldn't pay the 7 coins, which would spoil the sum below.
    std::erase_if(events, [](const BaseLiveopsController* liveops) { return !liveops->HasSteps(); });
    // Started directly, without building a tile, so that the events can all run at once in one
    // city.
    for (BaseLiveopsController* const liveops : events)
        ASSERT_TRUE(liveops->OnTileUnlocked(tile, 1));
    const auto coins = [this] { return Get<PlayerInventoryModel>().Coin.GetClaimedAmount(); };
    const int before = coins();
    WinLevel();

    // He looks at all that comes, and closes it.
    EXPECT_TRUE(Finger(game).CloseAll());
    // Each event pays its only step once, so 3 events, for example, would add 21 coins.
    EXPECT_EQ(coins(), before + 7 * static_cast<int>(events.size()));
    // The tiles of these events haven't been built on this map, so buttons that are left are locked again.
    for (const BaseLiveopsController* const liveops : events) {
        EXPECT_EQ(liveops->State(), LiveopsState::Claimed) << liveops->Id();
        // A claimed event has no button where the city has no tile for it, and a locked one where
        // that tile isn't built yet.
        const MetaLiveopsButtonWidget* const button = Get<LiveopsButtons>().Of(*liveops);
        EXPECT_TRUE(button == nullptr || button->IsLocked()) << liveops->Id();
    }
}

TEST_F(LiveopsGameTest, RemindsAPlayerWhoLeavesBeforeTheEventIsLoaded)
{
    const EpisodeTile tile{
        .CustomData = {
            R"({"minutes": 90, "steps": [{"count": 1, "rewards": [{"reward_type": "coin", "amount": 7}]}]})"}};
    ASSERT_TRUE(Get<LiveopsManager>().Find("rocket_collect")->OnTileUnlocked(tile, 1));
    // The event is running when the game starts again, so its record has to be loaded before a
    // reminder can be planned.
    game.Restart();
    std::string planned;
    // Takes the focus away after every single frame, to catch the player leaving as early as
    // possible. It ends with the first plan that names the event, or after 60 frames.
    for (int i = 0; i < 60 && planned.find("[Rocket Rush]") == std::string::npos; ++i) {
        game.RunFrames(1);
        game.lifecycle.SetFocused(false);
        // The file may not exist yet in the first rounds, which counts as an empty plan.
        planned = ReadFile(game.folders.Data / "notifications.txt").value_or("");
        game.lifecycle.SetFocused(true);
    }
    // The loop stops at the first plan with the event's name, so that very plan has to hold the
    // countdown.
    EXPECT_NE(planned.find("[Rocket Rush] Countdown!"), std::string::npos) << planned;
}

TEST_F(LiveopsGameTest, ABarWaitsForItsTokensWhateverOtherEventsDo)
{
    // The step needs 2 tokens, so a single one fills half of the bar.
    const EpisodeTile tile{
        .CustomData = {
            R"({"minutes": 60, "steps": [{"count": 2, "rewards": [{"reward_type": "coin", "amount": 7}]}]})"}};
    BaseLiveopsController &cake = *Get<LiveopsManager>().Find("birthday_cake"),
                          &rockets = *Get<LiveopsManager>().Find("rocket_collect");
    for (BaseLiveopsController* const liveops : {&cake, &rockets}) {
        ASSERT_TRUE(liveops->OnTileUnlocked(tile, 1));
        liveops->OnStarterPopupDismissed();
    }
    ASSERT_TRUE(game.RunUntil([&] { return Get<LiveopsButtons>().Of(cake) != nullptr; }));
    // Lets 60 frames pass before it reads the bar, so that an update, wanted or not, has time to
    // show.
    const auto shown = [&] {
        game.RunFrames(60);
        return Get<LiveopsButtons>().Of(cake)->object().FindBelow<ProgressBar>()->Part();
    };
    // The token is in the record now, but the bar mustn't show it yet. News of the rockets has to
    // leave the cake's bar at 0, and only the cake's own moves it to 1 / 2 = 0.5.
    cake.AddTokens(1);
    rockets.OnStarterPopupDismissed();
    EXPECT_EQ(shown(), 0);
    cake.OnStarterPopupDismissed();
    EXPECT_EQ(shown(), 0.5f);
}

TEST_F(LiveopsGameTest, ButtonsCountTokensOnceTheyHaveArrived)
{
    for (const std::string id : {"dice_and_cook", "helibomb_collect"}) {
        const TileIndex cell = Get<MapData>().FindTile(id)->tileIndex;
        BuildOthers(cell, [&] { return Get<MapData>().GetTileStatus(cell) == TileStatus::Locked; });
        ASSERT_TRUE(Get<MapManager>().TryUnlockTile(cell));
        ASSERT_TRUE(game.Click(id + "_starter", "play"));
        ASSERT_TRUE(Finger(game).CloseAll());
    }
    // Looks the button up at each call, since the map and its buttons are made anew when the level
    // is over.
    const auto button = [this](const char* id) -> const Object& {
        return Get<LiveopsButtons>().Of(*Get<LiveopsManager>().Find(id))->object();
    };
    const auto bar = [&] { return button("helibomb_collect").FindBelow<ProgressBar>()->Part(); };
    const auto dice = [&] {
        return button("dice_and_cook").transform().Find("notification/number")->object().Get<Label>().Text();
    };
    WinLevel();
    // The win has already been added to the records, but the map still shows the old numbers: an
    // empty bar and 5 dice.
    EXPECT_EQ(bar(), 0);
    EXPECT_EQ(dice(), "5");
    EXPECT_TRUE(Finger(game).CloseAll());
    // The bar may move some frames after the last popup has closed, so it is waited for. The dice
    // have then gone from 5 to 8.
    EXPECT_TRUE(game.RunUntil([&] { return bar() > 0; }));
    EXPECT_EQ(dice(), "8");
}

// Notes the moments at which events may remind the player.
class RemindingEvent : public BaseLiveopsController {
public:
    RemindingEvent() : BaseLiveopsController({.Id = "reminding"}) {}
    void ProvideReminderAttention(ReminderAttentionCondition condition) override
    {
        Moments.push_back(condition);
    }
    // Never Started, so LiveopsManager neither ends this event nor promises it tokens. It still
    // gets the reminders, which go to all events.
    LiveopsState State() const override { return LiveopsState::Inactive; }
    bool OnTileUnlocked(const EpisodeTile&, int) override { return false; }
    bool UpdateDataFromServer(const std::string&) override { return false; }

    std::vector<ReminderAttentionCondition> Moments;

private:
    void ReadRecord() override {}
    void SetState(LiveopsState) override {}
    int SyncCount() const override { return 0; }
    std::string RecordAsJson() const override { return {}; }
};

TEST_F(LiveopsGameTest, EventsMayRemindThePlayerWheneverHeComesToTheMap)
{
    // The event has to be there before the map.
    game.Bus().Fire(RestartGameSignal());
    // Stops while the map is still loading, which leaves time to add the event before the
    // session's first reminder.
    ASSERT_TRUE(
        game.RunUntil([this] { return game.Scenes().LoadingState() == SceneLoadingState::LoadingToMeta; }));
    Container& events = game.Scene().AddChild("events");
    RemindingEvent& event = events.Add<RemindingEvent>();
    events.Open();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    ASSERT_TRUE(game.RunUntilQuiet());
    auto& lifecycle = game.Get<Lifecycle>();
    lifecycle.SetFocused(false);
    lifecycle.SetFocused(true);
    auto& map = Get<MetaSceneController>();
    const CanvasGroup& flyingRewards = Get<RewardStage>().object().Get<CanvasGroup>();
    // Rewards in flight belong to the home tab: they are hidden while the shop is open and visible
    // again on return.
    map.OnNavigationContainerChanged(NavigationTabType::Home, NavigationTabType::Shop);
    EXPECT_EQ(flyingRewards.Alpha(), 0);
    map.OnNavigationContainerChanged(NavigationTabType::Shop, NavigationTabType::Home);
    EXPECT_EQ(flyingRewards.Alpha(), 1);
    // Compares the whole list, so the order counts and nothing may be added. Losing the focus and
    // going to the shop must leave no moment of their own.
    EXPECT_EQ(event.Moments, (std::vector{ReminderAttentionCondition::OnSessionStart,
                                          ReminderAttentionCondition::OnApplicationFocusChangedToTrue,
                                          ReminderAttentionCondition::OnNavigationTabChangedToHome}));
}

} // namespace
} // namespace game
