/*
 * Plays whole games through TestGame and checks how scenes come, go, fail and recover. Protocol
 * replaces the log's sink and SignalReporter logs the signals, so one text shows the order of
 * states, controller steps and signals. ScenesTest starts its tests on the map with no change
 * running; the other tests build their own game. RunUntilIn returns while the loading view is
 * still up, which is why many steps run 20 more frames before they ask for another scene.
 */
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "app/time/DateProvider.h"
#include "app/time/DeferCallService.h"
#include "app/time/TimerService.h"
#include "app/views/ArtworkRotation.h"
#include "app/views/InitialLoadingView.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Enumerators.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/KilledProgram.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "testing/TestGame.h"

#include <gtest/gtest.h>

#include <random>

namespace game {
namespace {

using engine::testing::CaughtLog;
using engine::testing::KillDuring;

// Collects what the scenes log, with its tags. Leaves out the lines of their services, so that a new service
// doesn't change the expected text.
class Protocol {
public:
    // SetSink hands back the sink it replaces. It is kept in _usual and put back by the
    // destructor, so the log works as before once the Protocol is gone.
    Protocol()
        : _usual(LogOutput::SetSink([this](const LogEntry& entry) {
              if (IsOfScenes(entry))
                  _lines += fmt::format("{}{}{}\n", entry.Tag, entry.Tag.empty() ? "" : ": ", entry.Message);
          }))
    {
    }
    ~Protocol() { LogOutput::SetSink(std::move(_usual)); }
    // The sink holds a pointer to this object, so a copy would leave it writing to the first one.
    Protocol(const Protocol&) = delete;
    Protocol& operator=(const Protocol&) = delete;

    // Empties the text as well, so each check sees only what was logged since the last one.
    std::string Take() { return std::exchange(_lines, {}); }

private:
    static bool IsOfScenes(const LogEntry& entry)
    {
        // Lines without a tag are the states, the scene changes and the signals; they are kept,
        // but for one kind. Of the tagged ones, the ending covers CommonSceneController and
        // GameSceneController, while MetaController lacks it and is named on its own.
        if (entry.Tag.empty())
            return !entry.Message.starts_with("First time episode");
        return entry.Tag.ends_with("SceneController") || entry.Tag == "MetaController" ||
               entry.Tag == "SceneManager";
    }

    // Must stay above _usual, whose initializer installs the sink: members are built in the order
    // of their declaration, and the sink writes here.
    std::string _lines;
    LogOutput::Sink _usual;
};

// Puts the signals between the lines of the log.
class SignalReporter {
public:
    SignalReporter()
    {
        _bus.Subscribe(this, &SignalReporter::OnTopSceneChanged);
        _bus.Subscribe(this, &SignalReporter::OnSceneChanged);
    }

private:
    // Logged without a tag, so that Protocol lets it through.
    void OnTopSceneChanged(const TopSceneChangedSignal&) { Log::I("TopSceneChanged"); }
    void OnSceneChanged(const SceneChangedSignal& signal)
    {
        Log::I(fmt::format("SceneChanged {} {}", NameOf(signal.Prev), NameOf(signal.Next)));
    }

    SignalBus& _bus = inject;
};

// The text that LoadAllScenes leaves when all goes well, from the common scene to the first played
// one. With "Meta" and "MetaController", {0} turns into LoadingToMeta and InMeta, and {1} into
// lines such as "MetaController: Load".
std::string CommonSceneComes(std::string_view next, std::string_view controller)
{
    return fmt::format("InitialLoadingStarted\n"
                       "Scene change: FROM: SceneLoader >>>>>>> TO: Common\n"
                       "TopSceneChanged\n"
                       "CommonSceneController: BeforeLoad\n"
                       "CommonSceneController: Load\n"
                       "CommonSceneController: OnLoaded\n"
                       "SceneChanged SceneLoader Common\n"
                       "CommonSceneController: OnSceneReady\n"
                       "LoadingTo{0}\n"
                       "Scene change: FROM: Common >>>>>>> TO: {0}\n"
                       "TopSceneChanged\n"
                       "{1}: BeforeLoad\n"
                       "{1}: Load\n"
                       "{1}: OnLoaded\n"
                       "In{0}\n"
                       "SceneChanged Common {0}\n"
                       "{1}: OnSceneReady\n",
                       next, controller);
}

struct ScenesTest : ::testing::Test {
    // Declared before the game, so it hears the game's first line and is destroyed after it.
    Protocol protocol;
    TestGame game;

    void SetUp() override
    {
        // Has to subscribe before the scenes come, since the expected text begins with the signals
        // of the common scene.
        game.Get<Container>().Create<SignalReporter>();
        game.BeginAtLevel(2);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        // The loading view goes during these frames. Each test then starts with a game that
        // accepts requests.
        game.RunFrames(20);
    }
};

// The first check covers SetUp. The table then goes through the four pairs of map and level as one
// chain, each row starting where the one before ended: Meta, Game, Game, Meta, Meta. A new row has
// to keep that chain.
TEST_F(ScenesTest, ComeAndGoInOrder)
{
    EXPECT_EQ(protocol.Take(), CommonSceneComes("Meta", "MetaController"));

    const struct {
        SceneType to;
        const char *loading, *from, *next, *shown;
        const char *oldController, *newController;
    } cases[] = {
        {SceneType::Game, "LoadingToGame", "Meta", "Game", "InGame", "MetaController",      "GameSceneController"},
        {SceneType::Game, "LoadingToGame", "Game", "Game", "InGame", "GameSceneController",
         "GameSceneController"                                                                                   },
        {SceneType::Meta, "LoadingToMeta", "Game", "Meta", "InMeta", "GameSceneController", "MetaController"     },
        {SceneType::Meta, "LoadingToMeta", "Meta", "Meta", "InMeta", "MetaController",      "MetaController"     },
    };
    for (const auto& [to, loading, from, next, shown, oldController, newController] : cases) {
        SCOPED_TRACE(fmt::format("{} {}", from, next));
        EXPECT_TRUE(game.Scenes().TryLoadScene(to));
        EXPECT_TRUE(game.RunUntilIn(to));
        // Asked between the new state and the end of the loading view, so the refusal is logged
        // after "InGame" or "InMeta" and before "SceneChanged".
        EXPECT_FALSE(game.Scenes().TryLoadScene(SceneType::Meta)) << "the loading view is still there";
        game.RunFrames(20);
        // The old scene is unloaded in full before the new one begins to load. For the first row,
        // MetaController logs its three steps, then comes "FROM: Meta >>>>>>> TO: Game", then
        // GameSceneController logs its own.
        EXPECT_EQ(protocol.Take(),
                  fmt::format("{0}\n"
                              "{4}: BeforeUnload\n"
                              "{4}: Unload\n"
                              "{4}: OnUnloaded\n"
                              "Scene change: FROM: {1} >>>>>>> TO: {2}\n"
                              "TopSceneChanged\n"
                              "{5}: BeforeLoad\n"
                              "{5}: Load\n"
                              "{5}: OnLoaded\n"
                              "{3}\n"
                              "Can't load scene while another loading to scene in progress.\n"
                              "SceneChanged {1} {2}\n"
                              "{5}: OnSceneReady\n",
                              loading, from, next, shown, oldController, newController));
    }

    // No change is running now, so the refusal is due to the type alone and leaves just one line.
    EXPECT_FALSE(game.Scenes().TryLoadScene(SceneType::Common));
    EXPECT_EQ(protocol.Take(), "You don't have access to load scene type Common.\n");
}

TEST(Scenes, FindTheProgressOfTheLastTime)
{
    const CaughtLog log;
    TestGame game;
    game.BeginAtLevel(2);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    // A lambda rather than a reference, because the model has to be fetched anew from the scene
    // that comes after the restart.
    const auto coins = [&]() -> CountableInventoryItem& {
        return game.Scene().Get<PlayerInventoryModel>().Coin;
    };
    coins().Increment(10);
    // Read after the increment, so the test doesn't depend on how many coins a player starts with.
    const int amount = coins().Get();

    game.Restart();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    EXPECT_EQ(coins().Get(), amount);
}

TEST(Scenes, AppearBitByBitHoweverLongTheirFirstPictureTakes)
{
    const CaughtLog log;
    TestGame game;
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    const auto& view = *game.Scene().Get<InitialLoadingView>().object().FindBelow<CanvasGroup>();
    int halfSeen = 0;
    for (int i = 0; i < 20; ++i) {
        // Frames 0 to 5 leave out their picture, as if the first one took long, and the other 14
        // show it.
        Frame::Run(Time::FrameLength, i < 6 ? Frame::Picture::LeftOut : Frame::Picture::Shown);
        halfSeen += view.Alpha() > 0 && view.Alpha() < 1 && Frame::IsShown();
    }
    // At least half of the 14 shown frames must find the view partly transparent. A view that
    // faded on regardless during the first six would have too few steps left to be seen.
    EXPECT_GE(halfSeen, 7);
    EXPECT_EQ(view.Alpha(), 0);
}

TEST(Scenes, ComeBehindTheWholeNameOfTheGame)
{
    const CaughtLog log;
    TestGame game;
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    const Transform& kitchen = *game.Scene().Get<InitialLoadingView>().transform().Find("kitchen");
    // The cast is to a reference, so a part that has no RectTransform throws std::bad_cast instead
    // of giving a wrong place.
    const auto placeOf = [&](std::string_view part) {
        return dynamic_cast<const RectTransform&>(*kitchen.Find(part)).WorldRect();
    };
    // A phone, a closed foldable, two that are open, and a large window.
    for (const Vec2& screen :
         {Vec2(540, 960), Vec2(540, 1386), Vec2(880, 960), Vec2(1000, 875), Vec2(1280, 720)}) {
        Screen::Resize(static_cast<int>(screen.x), static_cast<int>(screen.y));
        // The places are read a frame after the resize, so that the layout can follow the new
        // size.
        game.RunFrames(1);
        for (const char* const part : {"logo/s", "logo/tomato", "logo/r"}) {
            const Rect place = placeOf(part);
            // With two opposite corners on the screen, the whole rectangle is on it.
            EXPECT_TRUE(Rect{.Max = screen}.Contains(place.Min) && Rect{.Max = screen}.Contains(place.Max))
                << part << " on a screen of " << screen.x << " x " << screen.y;
        }
        // The kitchen goes on to both sides.
        EXPECT_LE(placeOf("counter/cupboards").Min.x, 0);
        EXPECT_GE(placeOf("counter/cupboards").Max.x, screen.x);
    }
}

TEST(Scenes, LeadIntoTheEnhancedModeWithItsArtworks)
{
    const CaughtLog log;
    TestGame game;
    game.BeginAtLevel(8);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    auto& artworks = game.Scene().Get<ArtworkRotation>();
    // Each call moves the rotation on, so the three checks depend on their order.
    EXPECT_EQ(artworks.Next(), Artwork::Electrify);
    EXPECT_EQ(artworks.Next(), Artwork::MasterChef);
    EXPECT_EQ(artworks.Next(), Artwork::Logo);
}

// A task, a deferred call and a timer that would each log a line after five seconds.
class Plans {
public:
    // Has to run on an object made by the scene's container, whose services it uses. The three
    // ways of waiting are due at the same time, so a single stretch of frames shows whether one of
    // them outlived its scene.
    void Begin()
    {
        Launch(Wait());
        _deferCallService.DeferCall(this, std::chrono::seconds(5), [] { Log::I("deferred call"); });
        _timerService.StartCountingDown(
            this, _dateProvider.Now() + std::chrono::seconds(5), [](const std::string&) {},
            [] { Log::I("timer"); });
    }

private:
    Task<> Wait()
    {
        co_await Delay(5s);
        Log::I("task");
    }

    DateProvider& _dateProvider = inject;
    DeferCallService& _deferCallService = inject;
    TimerService& _timerService = inject;
};

// Gives the map a task, a deferred call, a timer, an object and a tween, leaves for a level, and
// expects that none of them is left.
TEST_F(ScenesTest, LeaveNothingBehind)
{
    game.Scene().Create<Plans>().Begin();
    // The handle doesn't keep the object alive: it turns false once the object has gone with its
    // scene, which is checked below.
    const Handle<Object> something = Object::Make(game.Scene(), "something");
    // Logs at each step of the tween, so a tween that outlived its object would show at once.
    something->transform().ScaleTo(2, 5s).OnUpdate([] { Log::I("tween"); });
    game.Scenes().TryLoadScene(SceneType::Game);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    EXPECT_FALSE(something);

    game.RunFrames(20);
    // Drops the lines of the scene change itself. What follows could only come from something left
    // behind.
    protocol.Take();
    // Long enough for the five seconds of Plans as long as a frame lasts at least 12.5 ms, as 400
    // x 12.5 ms = 5 s.
    game.RunFrames(400);
    EXPECT_EQ(protocol.Take(), "");
}

// Asks for new progress in the middle of a scene change. The change has to end first, then all
// scenes go, the saves are deleted, and everything is loaded again from the common scene on.
TEST_F(ScenesTest, AreLoadedAnewForNewProgress)
{
    // A mark in the old saves: 5 means they are still there, 0 that they have been deleted.
    game.Get<UserPrefs>().SetInt("coins", 5);
    // The refresh waits for the running scene change. Old tasks and timers end, too.
    game.Scenes().TryLoadScene(SceneType::Game);
    // Far enough for the change to be under way, but not finished, when the refresh is requested.
    game.RunFrames(3);
    game.Scene().Create<Plans>().Begin();
    protocol.Take();
    game.Bus().Fire(RefreshProgressSignal{.DeleteAllSaves = true});
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    // The first Plans began during the change, these begin in the level that is about to be
    // closed. Neither may log anything later.
    game.Scene().Create<Plans>().Begin();
    // The level has come, but its loading view hasn't gone, so the refresh is still waiting and
    // the old saves are untouched.
    EXPECT_EQ(game.Get<UserPrefs>().GetInt("coins"), 5);
    // Further requests are ignored.
    game.Bus().Fire(RefreshProgressSignal{});
    game.Bus().Fire(RestartGameSignal{});
    // Both reasons to refuse hold here. The log names the refresh, as IsAbleToLoadScene checks it
    // first, and the text below relies on that line.
    EXPECT_FALSE(game.Scenes().TryLoadScene(SceneType::Meta));
    // All saves are deleted, so the player is a newcomer.
    game.RunFrames(1);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    game.RunFrames(400);
    EXPECT_EQ(game.Get<UserPrefs>().GetInt("coins"), 0);

    const std::string lines = protocol.Take();
    // PrepareForRefreshProgress closes the level, LoadAllScenes the common scene. LoadAllScenes
    // unloads the played scenes as well, but finds none by then and adds no lines.
    const std::string_view end = "Can't load scene while RefreshProgress is in progress.\n"
                                 "SceneChanged Meta Game\n"
                                 "GameSceneController: OnSceneReady\n"
                                 "RefreshingProgress\n"
                                 "GameSceneController: BeforeUnload\n"
                                 "GameSceneController: Unload\n"
                                 "GameSceneController: OnUnloaded\n"
                                 "CommonSceneController: BeforeUnload\n"
                                 "CommonSceneController: Unload\n"
                                 "CommonSceneController: OnUnloaded\n";
    EXPECT_EQ(lines.substr(0, lines.find('\n')),
              "CommonSceneController: " + std::string(75, '-') + " Refresh Progress!");
    // Compares from the refusal to the end of the log, so a late line of Plans would fail here,
    // too. If "Can't" is missing, find gives npos, which substr would answer with an exception;
    // std::min turns it into the size, and the check fails with an empty text instead.
    EXPECT_EQ(lines.substr(std::min(lines.find("Can't"), lines.size())),
              fmt::format("{}{}", end, CommonSceneComes("Game", "GameSceneController")));

    game.Bus().Fire(RestartGameSignal{.ShouldPreventSendSaveGameOnStart = true});
    game.RunFrames(1);
    // A plain restart takes the same way as a refresh, so requests are barred here as well.
    EXPECT_TRUE(game.Scenes().IsRefreshingProgress());
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    EXPECT_NE(protocol.Take().find("Not sending save game on start"), std::string::npos);
}

// Takes a bundle away, first before the start and then before a change to a level. In the first
// case the player has to ask for another try, in the second he is led back to the map without
// asking.
TEST(Scenes, TakeThePlayerBackWhereOneIsMissing)
{
    Protocol protocol;
    const engine::testing::TemporaryFolder content;
    // The folder holds links to the shipped bundles. Taking one away removes only the link, and
    // the shipped file stays for the other tests.
    for (const auto& file : std::filesystem::directory_iterator(BundleStore::ShippedFolder()))
        create_symlink(file.path(), content / file.path().filename());
    const auto takeAway = [&](const char* bundle) { remove(content / bundle); };
    const auto bringBack = [&](const char* bundle) {
        create_symlink(BundleStore::ShippedFolder() / bundle, content / bundle);
    };

    takeAway("meta_common");
    TestGame game(content.Path());
    game.BeginAtLevel(2);
    // The common scene loads, but the map throws. LoadAllScenes logs the error and waits in
    // AskToTryAgain, so the map can't come until the button is clicked.
    EXPECT_FALSE(game.RunUntilIn(SceneType::Meta));
    const std::string line = "SceneManager: meta_scene lacks the bundle meta_common.\n";
    EXPECT_NE(protocol.Take().find(line), std::string::npos);
    bringBack("meta_common");
    // Ends the wait, and the loop in LoadAllScenes starts again from the common scene, this time
    // with the bundle in place.
    game.Scene().Get<InitialLoadingView>().object().FindBelow<Button>()->Click();
    EXPECT_TRUE(game.RunUntilIn(SceneType::Meta));

    game.RunFrames(20);
    takeAway("gameplay_common");
    // True although the level can't be loaded: the answer covers only the request, and the missing
    // bundle is found later.
    EXPECT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
    // The map is both the scene being left and the one expected next. This frame lets the change
    // begin, so that the next line doesn't take the old map for the new one.
    game.RunFrames(1);
    EXPECT_TRUE(game.RunUntilIn(SceneType::Meta));
    game.RunFrames(20);
    // Shows that the recovery has also ended the loading, as a request would be refused otherwise.
    EXPECT_TRUE(game.Scenes().TryLoadScene(SceneType::Meta));
}

// Earns coins, changes scenes and deletes the progress again and again, until the process is killed.
void PlayOn(TestGame& game)
{
    // The caller has stopped the game before, so it is started here.
    game.Start();
    game.BeginAtLevel(2);
    while (game.RunUntilIn(SceneType::Meta)) {
        game.Scene().Get<PlayerInventoryModel>().Coin.Increment(10);
        game.RunFrames(20);
        game.Scenes().TryLoadScene(SceneType::Meta);
        // Two frames into the reload of the map, so that the refresh meets a running change and
        // the kill can hit either of them.
        game.RunFrames(2);
        game.Bus().Fire(RefreshProgressSignal{.DeleteAllSaves = true});
        // The player is a newcomer again.
        if (game.RunUntilIn(SceneType::Game))
            game.RunFrames(20);
        // Back to the map, where the loop waits for it. The loop ends by itself only if the map
        // fails to come.
        game.Scenes().TryLoadScene(SceneType::Meta);
    }
}

TEST(Scenes, ComeAgainWhereverTheGameWasKilled)
{
    // A fixed seed gives the same five delays in each run, so a failure can be repeated.
    static std::mt19937 random(1);
    const CaughtLog log;
    TestGame game;
    for (int i = 0; i < 5; ++i) {
        game.Stop();
        // From 0 to 999 ms, so the kill can fall into the start as well as into later play.
        const std::chrono::milliseconds delay(random() % 1000);
        KillDuring([] {}, [&] { PlayOn(game); }, delay);
        std::string errors;
        // Set before the start, so that errors from reading what the killed game left behind are
        // collected, too.
        const LogOutput::Sink usual = LogOutput::SetSink([&](const LogEntry& entry) {
            if (entry.Level >= LogLevel::Error)
                errors.append(entry.Message).append("\n");
        });
        game.Start();
        // The kill may have left old progress or a newcomer. Setting the level makes the map the
        // scene to expect in both cases.
        game.BeginAtLevel(2);
        EXPECT_TRUE(game.RunUntilIn(SceneType::Meta)) << "killed after " << delay.count() << " ms";
        EXPECT_EQ(errors, "");
        // The collecting sink refers to `errors`, which ends with this round, so the usual one has
        // to be back before that.
        LogOutput::SetSink(usual);
    }
}

} // namespace
} // namespace game
