/*
 * Checks the game screen with the shipped bundles, through its public methods, the signals it
 * reacts to and the texts and objects that can be seen. The fixture builds the scene once per
 * test, and SetLevel then puts a level with its own container into it. A test fires signals or
 * changes the level's status, lets time pass with Run and reads the visible components. SetLevel
 * has to come before anything that needs the panels, and time passes only when a test runs the
 * process.
 */
#include "level_scene/hud/GameScreen.h"

#include "app/Signals.h"
#include "app/bundles/AssetBundleManager.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelSignals.h"
#include "board/level/LevelTry.h"
#include "board/level/MeritocracyData.h"
#include "board/level/RemainingMoveMeritocracyData.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/EconomyServices.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/animation/Skeleton.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/hud/AvatarHead.h"
#include "level_scene/hud/EnhancedMeter.h"
#include "level_scene/hud/GoalWidget.h"
#include "level_scene/hud/LevelMenu.h"
#include "level_scene/hud/MoneyPanel.h"
#include "level_scene/hud/MoveCountWidget.h"
#include "level_scene/hud/NumberCounter.h"
#include "level_scene/hud/PraiseText.h"
#include "level_scene/start/GameplayObstaclesList.h"
#include "testing/DrawnLevel.h"
#include "testing/TestProcess.h"
#include "ui/audio/AudioManager.h"
#include "ui/settings/SettingsModel.h"
#include "ui/text/SlidingText.h"

#include <gtest/gtest.h>
#include <set>

namespace game {
namespace {

// The screen without a board: the tests fire the signals that the board would fire.
class GameScreenTest : public ::testing::Test {
protected:
    // The bundles have to be loaded first, because the templates and the obstacles list are looked
    // up in them. The signals and services are added before the screen is made from its template.
    GameScreenTest() : _scene(_process.AddScene())
    {
        _process.Get<SettingsModel>().Toggle(Setting::Sound);
        for (const char* const bundle : {"font_materials", "common", "essential_ui", "reward_visual",
                                         "gameplay_common", "gameplay_hud", "win_streak"}) {
            // Loading takes several frames, so the process runs until the task has ended. The next
            // bundle is requested only then.
            const Task<bool> load = _process.Get<AssetBundleManager>().LoadAssetBundle(bundle);
            EXPECT_TRUE(_process.WaitUntil([&] { return load.IsFinished(); }));
        }
        BindEconomy(_scene);
        DeclareLevelSceneSignals(_scene);
        _scene.Add<GameplayAreaOffset>();
        _scene.Add<GameplayTutorialManager>();
        _scene.AddExisting(*_process.Get<BundleStore>().Find<GameplayObstaclesList>("gameplay_obstacles"));
        _scene.Add<LastPlayedLevelData>();
        _scene.Add<RemainingMoveMeritocracyData>();
        FindTemplate("popup_manager").Open(_scene);
        screen = &FindTemplate("game_screen").Make<GameScreen>(_scene);
    }

    // Can be called repeatedly in one test: the former level is closed and the process run once
    // before the next one is built.
    void SetLevel(std::string goals, int moves = 20)
    {
        if (_level != nullptr)
            _level->Close();
        _process.Run();
        _level = &_scene.AddChild("level");
        _level->Add<LevelData>();
        _level->Add<LevelGoalManager>();
        _level->Add<LevelPlacementData>();
        _level->Add<LevelStatusData>();
        _level->Add<MeritocracyData>();
        _level->Open();
        const LevelParseData data =
            DrawnLevel{.Board = "RYRYB\nYRYRY\n", .Moves = moves, .Goals = std::move(goals)}.Parse();
        // The level's data has to be complete before the screen gets the level, since
        // GameScreen::SetLevel reads the goals at once.
        Status().Initialize(data, {});
        _level->Get<LevelData>().Initialize(data);
        _level->Get<LevelPlacementData>().Initialize(data);
        _level->Get<LevelGoalManager>().Initialize(data.Goals);
        screen->SetLevel(*_level);
        // Set after the panels have been made, so that they are there when play begins.
        Status().SetState(LevelState::Playing);
        _process.Run();
    }
    LevelStatusData& Status() { return _level->Get<LevelStatusData>(); }
    // Spends the moves without a frame between them, so the screen is updated after the last one.
    void SpendMoves(int count)
    {
        for (int i = 0; i < count; ++i)
            Status().SpendMove();
        _process.Run();
    }
    template <class Signal> void Fire(const Signal& signal) { _scene.Signals().Fire(signal); }
    // Runs whole frames and stops with the first one at or after the end, so a little more time
    // than asked for can pass.
    void Run(Seconds time)
    {
        for (const Seconds end = Time::Now() + time; Time::Now() < end;)
            _process.Run();
    }
    // Visible components of the screen.
    template <class T> std::vector<T*> All() { return screen->object().AllBelow<T>(); }
    // Throws if no such component is visible, which fails the test instead of reading past the end
    // of an empty list.
    template <class T> T& The() { return *All<T>().at(0); }
    template <class T> std::string Text(std::string_view path)
    {
        // The word template is needed because the type of the object depends on T, and the
        // compiler would otherwise read the angle bracket as a comparison.
        return The<T>().transform().Find(path)->object().template Get<Label>().Text();
    }

    GameScreen* screen;

private:
    const Template& FindTemplate(std::string_view name)
    {
        return *_process.Get<BundleStore>().Find<Template>(name);
    }

    // Declared before _scene, which is made from it: members are initialised in the order of their
    // declaration.
    TestProcess _process{[](Container& process) {
                             BindAudio(process);
                             process.Add<EventSystem>();
                         },
                         TestProcess::Bundles::Shipped};
    Container& _scene;
    // Null until the first SetLevel, which therefore has nothing to close.
    Container* _level = nullptr;
};

// Follows two goals to their end: red waits for its last item after the tick has landed, blue
// never gets its item and leaves through the time limit.
TEST_F(GameScreenTest, GoalsLeaveWhenAllHasArrived)
{
    SetLevel("match_red 3, match_blue 1");
    ASSERT_EQ(All<GoalWidget>().size(), 2u);
    Fire(ItemCollectedSignal{ItemId::Red, false, GoalHit::Played});
    EXPECT_EQ(Text<GoalWidget>("count"), "2");

    // Both are on their way, and the tick is faster than the last one.
    Fire(ItemCollectedSignal{ItemId::Red, true, GoalHit::Played});
    // One red item is still missing, 3 - 2 = 1, but the number is hidden because the signal says
    // that the goal is completed.
    EXPECT_FALSE(The<GoalWidget>().transform().Find("count")->object().IsActive());
    Launch(screen->PlayGoalCompletedTickAnimation(ItemId::Red, {0, 0}));
    // The tick flies for at most 0.35 s + 0.6 * 1.3 s = 1.13 s and then waits up to 2 s for the
    // item. After 1.5 s it has landed and the widget must still be there.
    Run(1.5s);
    EXPECT_EQ(All<GoalWidget>().size(), 2u);
    Fire(ItemCollectedSignal{ItemId::Red, true, GoalHit::Played});
    Run(1s);
    EXPECT_FALSE(screen->IsAllGoalsVisuallyCompleted());
    ASSERT_EQ(All<GoalWidget>().size(), 1u);
    // The goal that remains has moved from its edge to the middle, the place for a single goal.
    EXPECT_EQ(The<GoalWidget>().Rectangle().AnchoredPosition(), Vec2(0));

    // A missing ItemCollectedSignal can't block the level's end.
    Launch(screen->PlayGoalCompletedTickAnimation(ItemId::Blue, {3, -4}));
    // At most 1.13 s of flight, 2 s of waiting and 0.25 s of disappearing make 3.38 s, so 5 s are
    // enough.
    Run(5s);
    EXPECT_TRUE(screen->IsAllGoalsVisuallyCompleted());
}

// The total leaves out the value of a running chain and takes it in when a signal with depth 0 has
// ended the chain.
TEST_F(GameScreenTest, PaysEachChainWhenItHasEnded)
{
    SetLevel("match_red 2");
    const auto total = [this] { return Text<MoneyPanel>("total/text"); };
    // Fractions are cut off and not rounded: 12.7 is shown as 12.
    Fire(MeritocracyStateChangedSignal{.Depth = 3, .Value = 12.7f, .CurrentDepthValue = 0});
    EXPECT_EQ(total(), "12");
    // A goal with 30 items has paid 1030 in equal parts, whose sum is slightly too small.
    Fire(MeritocracyStateChangedSignal{.Depth = 3, .Value = 1029.9995f, .CurrentDepthValue = 0});
    EXPECT_EQ(total(), "1030");
    Fire(MeritocracyStateChangedSignal{.Depth = 3, .Value = 12.7f, .CurrentDepthValue = 0});

    // The chain is worth 30 on top of 12.7, so its end reports 42.7. The total stays at 12 while
    // the money is on its way and shows 42 on arrival.
    Fire(MeritocracyStateChangedSignal{.Depth = 7, .Value = 12.7f, .CurrentDepthValue = 30});
    Run(0.5s);
    Fire(MeritocracyStateChangedSignal{.Depth = 0, .Value = 42.7f, .CurrentDepthValue = 0});
    EXPECT_EQ(total(), "12");
    EXPECT_TRUE(screen->IsMoneyInTransition());
    Run(1s);
    EXPECT_EQ(total(), "42");
    EXPECT_FALSE(screen->IsMoneyInTransition());

    // The next chain begins before the money of the last one, which needed the pot, has arrived.
    Fire(MeritocracyStateChangedSignal{.Depth = 12, .Value = 42.7f, .CurrentDepthValue = 50});
    Fire(MeritocracyStateChangedSignal{.Depth = 0, .Value = 92.7f, .CurrentDepthValue = 0});
    Run(0.1s);
    // The new chain makes the last payment count at once: 42.7 + 50 = 92.7 is shown as 92 although
    // only 0.1 s has passed. The 5 of the new chain is not yet in it.
    Fire(MeritocracyStateChangedSignal{.Depth = 8, .Value = 92.7f, .CurrentDepthValue = 5});
    EXPECT_EQ(total(), "92");
    EXPECT_FALSE(screen->IsMoneyInTransition());
    Fire(MeritocracyStateChangedSignal{.Depth = 0, .Value = 97.7f, .CurrentDepthValue = 0});
    Run(1s);
    EXPECT_EQ(total(), "97");
}

// Depths 8, 9 and 10 come 0.02 s apart. The counter shows 8, is still busy when 9 comes, and goes
// on with 10.
TEST_F(GameScreenTest, LeavesOutStepsThatComeTooFast)
{
    SetLevel("match_red 2");
    Fire(MeritocracyStateChangedSignal{.Depth = 7, .Value = 0, .CurrentDepthValue = 0});
    Run(0.5s);
    std::set<std::string> seen;
    for (int step = 8; step <= 30; ++step) {
        // The depth stays at 10 from step 10 to step 30, which gives the counter time to catch up
        // while the labels are still being watched.
        Fire(MeritocracyStateChangedSignal{.Depth = std::min(step, 10), .Value = 0, .CurrentDepthValue = 0});
        Run(0.02s);
        for (const Label* const label : The<NumberCounter>().object().AllBelow<Label>())
            seen.insert(label->Text());
    }
    EXPECT_EQ(seen, (std::set<std::string>{"7", "8", "10"}));
}

// Praise depends on the length of the chain, on the moves left and on the level's state when the
// chain ends.
TEST_F(GameScreenTest, PraisesLongChainsWhileTheGameGoesOn)
{
    const struct {
        const char* name;
        int steps, moves;
        LevelState state;
        std::string word;
    } cases[] = {
        {"just long enough for the meter", 7,  5, LevelState::Playing, ""             },
        {"needs a pot",                    12, 5, LevelState::Playing, "Moneylicious!"},
        {"burns",                          25, 5, LevelState::Playing, "On fire!"     },
        {"with the last move",             25, 0, LevelState::Playing, ""             },
        {"wins the level",                 25, 5, LevelState::Won,     ""             },
    };
    for (const auto& [name, steps, moves, state, word] : cases) {
        SCOPED_TRACE(name);
        // One move more than the case needs, because one is spent right away: 1 + 5 leaves 5, and
        // 1 + 0 leaves none.
        SetLevel("match_red 2", 1 + moves);
        SpendMoves(1);
        Fire(MeritocracyStateChangedSignal{.Depth = steps, .Value = 0, .CurrentDepthValue = 0});
        // Changed between the chain's last step and its end, so that the end meets the state of
        // the case. With the last move the state is Playing too, so there the missing praise comes
        // from the move count.
        Status().SetState(state);
        Fire(MeritocracyStateChangedSignal{.Depth = 0, .Value = 0, .CurrentDepthValue = 0});
        Run(0.1s);
        // Text would throw without a visible PraiseText, so that case is compared as an empty
        // word.
        EXPECT_EQ(All<PraiseText>().empty() ? "" : Text<PraiseText>("word/text"), word);
        Run(2s);
        EXPECT_TRUE(All<PraiseText>().empty());
    }
}

// Converts 5 moves into 234 on top of 1000, which gives 1,234 with a separator.
TEST_F(GameScreenTest, TurnsMovesIntoMoney)
{
    SetLevel("match_red 2", 5);
    Fire(MeritocracyStateChangedSignal{.Depth = 0, .Value = 1000, .CurrentDepthValue = 0});
    // The task is kept instead of launched, so that the test can ask whether it has finished.
    const Task<> conversion = screen->ConvertRemainingMoves(5, 234);
    Run(0.8s);
    // The moves are already counted down to 0, but the task must go on until the money has been
    // added as well.
    EXPECT_EQ(Text<MoveCountWidget>("count"), "0");
    EXPECT_FALSE(conversion.IsFinished());
    Run(1s);
    EXPECT_TRUE(conversion.IsFinished());
    EXPECT_EQ(Text<MoneyPanel>("total/text"), "1,234");
}

// The menu button works only while the level is being played and moves are left. Running out of
// moves also closes an open menu.
TEST_F(GameScreenTest, OpensTheMenuOnlyDuringPlay)
{
    SetLevel("match_red 2", 5);
    // The first level has no exit.
    EXPECT_FALSE(The<LevelMenu>().transform().Find("menu/exit")->object().IsActive());
    // The button and the menu are looked up once, because the same objects are checked through all
    // the changes of state.
    Button& button = The<LevelMenu>().transform().Find("button")->object().Get<Button>();
    const Object& menu = The<LevelMenu>().transform().Find("menu")->object();
    button.Click();
    EXPECT_TRUE(menu.IsActive());
    SpendMoves(5);
    EXPECT_FALSE(menu.IsActive());
    EXPECT_FALSE(button.IsInteractable());

    // The player has bought moves.
    Status().AddMove(5);
    Run(0.1s);
    EXPECT_EQ(Text<MoveCountWidget>("count"), "5");
    EXPECT_TRUE(button.IsInteractable());
    // Moves are left here, so it is the state alone that disables the button.
    Status().SetState(LevelState::Lost);
    Run(0.1s);
    EXPECT_FALSE(button.IsInteractable());
}

// Watches the fill of the ring through one round of phases: filling, full, spent and filling
// again.
TEST_F(GameScreenTest, GathersChargesUntilTheyAreSpent)
{
    SetLevel("match_red 2");
    // Lets 0.3 s pass before it reads the ring, so that the fill is read after it has settled.
    const auto charge = [this] {
        Run(0.3s);
        return The<EnhancedMeter>().transform().Find("ring")->object().Get<Image>().FillAmount();
    };
    Fire(EnhancedChargeSignal{.Part = 0.5f, .Points = 40});
    EXPECT_FLOAT_EQ(charge(), 0.5f);
    Fire(EnhancedPhaseChangedSignal{EnhancedPhase::Full});
    // A charge that comes while the meter is full must not pull the ring back from 1 to 0.75.
    Fire(EnhancedChargeSignal{.Part = 0.75f, .Points = 80});
    EXPECT_FLOAT_EQ(charge(), 1);
    Fire(EnhancedPhaseChangedSignal{EnhancedPhase::Zapping});
    EXPECT_FLOAT_EQ(charge(), 0);
    Fire(EnhancedPhaseChangedSignal{EnhancedPhase::Filling});
    // After the spending the ring follows the new part alone: 0.25, with nothing left of the
    // earlier 0.5 or 0.75.
    Fire(EnhancedChargeSignal{.Part = 0.25f, .Points = 20});
    EXPECT_FLOAT_EQ(charge(), 0.25f);
}

// A text asked for at the world position (1, 2) has to appear there, within 0.01, while a camera
// of size 9 looks at the scene.
TEST_F(GameScreenTest, SaysWhatCannotBeDoneWhereItIs)
{
    SetLevel("match_red 2");
    Object::Make<Camera>(screen->object().container(), "camera").SetSize(9);
    Run(0.1s);
    Fire(ShowSlidingTextSignal{
        .TextId = "level_moves", .WorldPos = {1, 2, 0}
    });
    const auto& text = The<SlidingText>().transform().Find("text")->object().Get<Label>();
    EXPECT_TRUE(text.object().IsActiveInTree());
    EXPECT_EQ(text.Text(), "Moves");
    EXPECT_NEAR(text.transform().Position().x, 1, 0.01);
    EXPECT_NEAR(text.transform().Position().y, 2, 0.01);
}

// Reads the animation on track 1 of the chef's skeleton, first while she idles and then after the
// level's end.
TEST_F(GameScreenTest, ShowsHowTheChefFeels)
{
    SetLevel("match_red 2");
    // An empty name means that the track plays nothing, which is expected between two pastimes.
    const auto playing = [this] {
        const TrackEntry* const entry = The<AvatarHead>().object().Get<Skeleton>().Playing(1);
        return entry != nullptr ? entry->Name() : "";
    };
    Fire(PlayAvatarAnimationSignal{AvatarAnimation::Idle});
    std::set<std::string> pastimes;
    const Random::State chance = Random::GetState();
    // 600 steps of 0.1 s make a minute, long enough for each of the four pastimes to turn up, and
    // short enough steps to catch a blink.
    for (int i = 0; i < 600; ++i) {
        Run(0.1s);
        pastimes.insert(playing());
    }
    // The comparison is exact, so an unexpected animation fails the test just like a missing one.
    EXPECT_EQ(pastimes, (std::set<std::string>{"", "blink", "look_down", "look_up", "tilt_head"}));
    // How long the player thinks doesn't change what falls next.
    EXPECT_EQ(Random::GetState(), chance);

    Fire(PlayAvatarAnimationSignal{AvatarAnimation::LevelWon});
    EXPECT_EQ(playing(), "level_won");
    Run(10s);
    // Winning leads over to a loop, while losing, further down, keeps its one animation even after
    // 10 s.
    EXPECT_EQ(playing(), "level_won_loop");
    Fire(PlayAvatarAnimationSignal{AvatarAnimation::LevelLost});
    Run(10s);
    EXPECT_EQ(playing(), "level_lost");
}

} // namespace
} // namespace game
