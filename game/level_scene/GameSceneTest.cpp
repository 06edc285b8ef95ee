/*
 * Plays levels in a running game and checks what they leave behind in the inventory, the progress,
 * the popups and the view. A test enters a level with Play(), or stops on the map first where
 * something must be set before the start. It then acts through signals, buttons, touches or direct
 * calls and lets frames pass until the result shows. Get() reaches what belongs to the game or the
 * scene, InLevel() what belongs to the current try, so the latter has to be asked again after a
 * restart.
 */
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/LevelStartData.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/GameplayCameraManager.h"
#include "level_scene/LevelRewards.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/WaitForVisualLevelWonTransaction.h"
#include "level_scene/hud/GameScreen.h"
#include "level_scene/hud/LevelMenu.h"
#include "level_scene/hud/PraiseText.h"
#include "level_scene/streak/WinStreakWidget.h"
#include "mechanics/PossibleMatchData.h"
#include "specials/enhanced/EnhancedManager.h"
#include "testing/Finger.h"
#include "testing/LevelSceneTest.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/SpeechBubble.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <optional>

namespace game {
namespace {

// Adds nothing to LevelSceneTest, but gives these tests a suite of their own.
struct GameSceneTest : LevelSceneTest {};

TEST_F(GameSceneTest, AWonLevelPaysAndLeadsOn)
{
    Play(1);
    // The start has taken 10 of 100 energy.
    EXPECT_EQ(Get<PlayerInventoryModel>().Energy.EnergyCount(), 90);

    game.CollectAllGoals();
    EXPECT_EQ(Status().State(), LevelState::Won);
    // The board comes to rest only later, and what it still collects pays as well.
    game.CollectAllGoals();
    // The popup with the rewards opens only after the remaining moves have turned into money.
    RunUntil([&] { return OpenPopup("level_win_rewards") != nullptr; });
    // The rewards must not open while the board still waits for the visible end of the win.
    EXPECT_FALSE(InLevel<TransactionManager>().AnyActiveTransactionOf<WaitForVisualLevelWonTransaction>());
    LeaveWonLevel();
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    // First the headquarters lands, then the rewards fly to their counters.
    RunUntil([&] { return Get<PlayerInventoryModel>().XP.GetClaimedAmount() == 2; });

    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 2);
    // Money is read after the wait for XP, because claimed amounts grow only when the flying
    // rewards arrive.
    EXPECT_EQ(Get<PlayerInventoryModel>().Money.GetClaimedAmount(), 2 * 1030);
}

TEST_F(GameSceneTest, EveryLevelWonInARowHasItsTick)
{
    // Play() would be too early to start: the streak and its feature have to be set on the map,
    // before the level begins.
    game.BeginAtLevel(12);
    WaitOnMap();
    Get<CommonModel>().SetCurrentWinStreak(2);
    Get<FeatureManager>().WinStreakUnlocked = true;
    StartLevel();
    game.CollectAllGoals();
    RunUntil([&] { return OpenPopup("level_win_rewards") != nullptr; });
    // Gives the popup time to show its ticks.
    game.RunFrames(150);
    std::string ticks;
    for (const WinStreakWidget* const grill :
         OpenPopup("level_win_rewards")->object().AllBelow<WinStreakWidget>())
        ticks += grill->transform().Find("tick")->object().IsActive() ? 'x' : '-';
    // Two earlier wins and this one make three, so the first three of five widgets are ticked.
    EXPECT_EQ(ticks, "xxx--");
}

TEST_F(GameSceneTest, WhoIsKilledAfterALevelWasWonIsPaidOnce)
{
    using End = TestProcess::End;
    Play(5);
    // Looks the item up at each call, because a reference kept across Restart() would belong to
    // the run that has ended.
    const auto money = [&]() -> CountableInventoryItem& { return Get<PlayerInventoryModel>().Money; };
    const int before = money().Get();
    game.CollectAllGoals();
    const int won = money().Get();
    EXPECT_GT(won, before);
    // Few enough frames that the player is killed long before he could collect the rewards.
    game.RunFrames(2);
    // The second round shows that starting the game again doesn't repeat the payment either.
    for (int i = 0; i < 2; ++i) {
        game.Restart(End::Killed);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        // Long enough for a second payment to show, if there were one.
        game.RunFrames(300);
        EXPECT_EQ(money().Get(), won);
        // The claimed amount equals the total, so nothing is left waiting to be handed over.
        EXPECT_EQ(money().GetClaimedAmount(), won);
        EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 6);
    }
}

TEST_F(GameSceneTest, WhoLeavesDuringTheWinKeepsWhatTheBoardHasEarnedSince)
{
    Play(5);
    game.CollectAllGoals();
    const int won = Get<PlayerInventoryModel>().Money.Get();
    // These points come after the win, so they aren't part of the sum read above.
    InLevel<MeritocracyData>().GiveGoalPoint(100);
    // Has to come before the kill: a killed game gets no other chance to keep the new points.
    game.lifecycle.SetFocused(false);
    game.Restart(TestProcess::End::Killed);
    game.lifecycle.SetFocused(true);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
    // Without a bet or a multiplier a point is worth one coin, so 100 points add 100.
    EXPECT_EQ(Get<PlayerInventoryModel>().Money.Get(), won + 100);
}

TEST_F(GameSceneTest, MovesThatAreLeftTheBetAndTheMultiplierPay)
{
    Play(5);
    const auto& rewards = InLevel<LevelRewards>();
    auto& meter = InLevel<MeritocracyData>();
    // The fraction is dropped, not rounded: 41.9 points pay 41.
    meter.GiveGoalPoint(41.9f);
    EXPECT_EQ(rewards.CalculateWonMoneyAmountWithoutRemainingMoves(), 41);

    Get<LastPlayedLevelData>().CurrentBetMultiplier = 3;
    // The multiplier rises from 1 to 2 and the bet is 3, which gives 41 * 3 * 2 = 246. The
    // fraction is cut before multiplying; otherwise 41.9 * 6 would give 251.
    Get<PlayerInventoryModel>().MoneyMultiplier.Increment(1);
    EXPECT_EQ(rewards.CalculateWonMoneyAmountWithoutRemainingMoves(), 246);
    const int remaining = meter.CalculateRemainingMovePoint(Status().MoveCount());
    EXPECT_GT(remaining, 0);
    // The remaining moves are multiplied by the same 6.
    EXPECT_EQ(rewards.CalculateWonMoneyAmount(), 246 + 6 * remaining);
}

TEST_F(GameSceneTest, ANewcomerCanOnlyMakeTheMoveThatHeIsShown)
{
    Play(1);
    EXPECT_TRUE(Status().IsInfiniteMove());
    const auto& lessons = Get<GameplayTutorialManager>();
    RunUntil([&] { return lessons.IsPlayingTutorial(); });
    const auto& moves = InLevel<PossibleMatchData>().PossibleMatches;
    // The lesson shows the first move in the list that makes a plain match. The search relies on
    // there being one, as its result is dereferenced at once.
    const PossibleMatch shown = *std::ranges::find(moves, SwapResult::DefaultMatch, &PossibleMatch::Result);
    // Goes through a copy, since a swipe that was accepted would change the list during the loop.
    // Moves that start at either cell of the lesson are left out here.
    for (const PossibleMatch& move : std::vector(moves))
        if (move.From != shown.From && move.From != shown.To)
            InLevel<LevelInputSystem>().Swipe(move.From, move.GetDirection());
    // The right cell but the wrong direction, which must be refused too.
    InLevel<LevelInputSystem>().Swipe(shown.From, -shown.GetDirection());
    game.RunFrames(60);
    EXPECT_TRUE(lessons.IsPlayingTutorial());

    // The same swap made from its other end: from To back towards From. This one is accepted.
    InLevel<LevelInputSystem>().Swipe(shown.To, -shown.GetDirection());
    RunUntil([&] { return !lessons.IsPlayingTutorial(); });
    // The match is heard, although its pieces fly to their goal.
    EXPECT_GT(Get<AudioManager>().GetLastPlayedTimeOf("match_item"), 0s);

    // F8 starts AutoLevelPlayer, which makes the move of the lesson, too.
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    // The old level needs these frames to go. Without them RunUntilPlaying() could be content with
    // the level that is about to be closed.
    game.RunFrames(2);
    RunUntilPlaying();
    RunUntil([&] { return lessons.IsPlayingTutorial(); });
    Finger(game).Press(Key::F8);
    RunUntil([&] { return !lessons.IsPlayingTutorial(); });

    // If the level is closed during a lesson, the lesson ends and its speech bubble disappears.
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    game.RunFrames(2);
    RunUntilPlaying();
    RunUntil([&] { return lessons.IsPlayingTutorial(); });
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    game.RunFrames(2);
    EXPECT_FALSE(lessons.IsPlayingTutorial());
    EXPECT_TRUE(Get<PopupManager>().object().AllBelow<SpeechBubble>().empty());
}

TEST_F(GameSceneTest, ALessonBeginsBelowTheMessageThatThePlayerStillReads)
{
    ASSERT_TRUE(game.RunUntilIn(SceneType::Game));
    // Shown as soon as the scene is entered, so that the message is already open when the lesson
    // begins.
    Get<PopupManager>().Show("info", InfoPopupData::ProgressLost());
    const auto findBubble = [&] { return Get<PopupManager>().object().FindBelow<SpeechBubble>(); };
    RunUntil([&] { return findBubble() != nullptr; });
    // Siblings with a lower index are drawn first, so the bubble lies beneath the popup.
    EXPECT_LT(findBubble()->transform().SiblingIndex(), OpenPopup("info")->transform().SiblingIndex());
}

TEST_F(GameSceneTest, ABoardWithoutMovesCostsNothing)
{
    game.BeginAtLevel(2);
    WaitOnMap();
    // Rocket is taken from the stock, while TNT is selected but also unlimited. The two have to be
    // treated differently when the boosters are given back.
    Get<LevelStartData>().SelectedPreLevelBoosters = {ItemId::Rocket, ItemId::TNT};
    Get<LevelStartData>().UnlimitedPreLevelBoosters = {ItemId::TNT};
    StartLevel();
    auto& inventory = Get<PlayerInventoryModel>();
    // Waits until the rocket has really been spent; only then does the 1 below prove that it was
    // returned.
    RunUntil([&] { return inventory.PreLevelBooster(ItemId::Rocket).GetAmount() == 0; });
    InLevel<Container>().Signals().Fire(PossibleMovesFoundSignal{.HasPossibleMove = false});
    // The 10 energy for the start are back.
    EXPECT_EQ(inventory.Energy.EnergyCount(), 100);
    // The rocket goes from 0 back to 1. TNT must stay at 1 and not rise to 2, because an unlimited
    // booster costs nothing.
    for (const int booster : {ItemId::Rocket, ItemId::TNT})
        EXPECT_EQ(inventory.PreLevelBooster(booster).GetAmount(), 1);
    TouchBeside("prelevel");
    EXPECT_TRUE(game.RunUntilIn(SceneType::Meta));
}

TEST_F(GameSceneTest, NoLevelIsLostWhileSpecialItemsAreBeingCharged)
{
    Play(20);
    const auto& levelData = InLevel<LevelData>();
    GridIndex cell;
    // Walks the board row by row: with a width of 9, i = 20 is column 2, row 2. There is no break,
    // so the last cell with a match item is kept.
    for (int i = 0; i < levelData.Width() * levelData.Height(); ++i)
        if (const GridIndex at{i % levelData.Width(), i / levelData.Width()};
            ItemId::IsMatchItem(levelData[at].Id))
            cell = at;
    // Puts a special item on the board, so that there is something to charge.
    InLevel<Level>().ReplaceItem(levelData[cell], ItemId::Rocket, SpawnSource::Combo);

    struct Watcher {
        EnhancedManager& Enhanced;
        // Empty until the avatar plays the defeat, which also tells the loop below when to stop.
        std::optional<EnhancedPhase> PhaseOfLoss;

        void OnAnimation(const PlayAvatarAnimationSignal& signal)
        {
            if (signal.Animation == AvatarAnimation::LevelLost)
                PhaseOfLoss = Enhanced.Phase();
        }
    } watcher{.Enhanced = InLevel<EnhancedManager>()};
    // The bus is given the address of a local object, so the watcher has to be unsubscribed before
    // the test ends.
    game.Scene().Signals().Subscribe(&watcher, &Watcher::OnAnimation);
    // The moves run out first and the meter fills afterwards, so the defeat is already due when
    // the charging begins.
    game.SpendAllMoves();
    watcher.Enhanced.Fill(watcher.Enhanced.RequiredPoints());
    RunUntil([&] { return watcher.PhaseOfLoss.has_value(); });
    EXPECT_EQ(watcher.PhaseOfLoss, EnhancedPhase::Zapped);
    game.Scene().Signals().Unsubscribe(&watcher);
}

TEST_F(GameSceneTest, WhoLeavesSeesWhatHeLoses)
{
    Play(2);
    Get<PopupManager>().Show("level_quit");
    Click("level_quit", "content/buttons/keep");
    game.RunFrames(2);
    EXPECT_EQ(OpenPopup("level_quit"), nullptr);
    EXPECT_EQ(Status().State(), LevelState::Playing);

    // One collected goal item gives the player something to lose; the popup then shows the loss
    // before it lets him go.
    ItemData item;
    item.GoalId = InLevel<LevelGoalManager>().Goals().front().ItemGoalId;
    InLevel<Level>().CollectGoalItem(item);
    Get<PopupManager>().Show("level_quit");
    game.RunFrames(30);
    const Transform& content = *OpenPopup("level_quit")->transform().Find("content");
    const std::optional<Vec2> quit = Finger::FindPlace(content.Find("buttons/quit")->object().Get<Button>());
    ASSERT_TRUE(quit);
    // The second tap of an impatient finger doesn't count.
    Finger(game).Tap(*quit);
    // The first tap only brings up the loss. This one follows without a frame in between and must
    // not count as the answer to it.
    Finger(game).Tap(*quit);
    EXPECT_EQ(Status().State(), LevelState::Playing);
    EXPECT_TRUE(content.Find("loss")->object().IsActive());
    // Now that the loss has been seen, the same button really ends the level.
    Click("level_quit", "content/buttons/quit");
    EXPECT_EQ(Status().State(), LevelState::Lost);
    TouchBeside("prelevel");
    EXPECT_TRUE(game.RunUntilIn(SceneType::Meta));
    EXPECT_EQ(Get<PlayerInventoryModel>().Money.Get(), 0);
}

TEST_F(GameSceneTest, WhoLeavesLosesNothingOfAnEventThatIsOver)
{
    game.BeginAtLevel(2);
    WaitOnMap();
    // Begun on the map, so that the event is already running when the level starts.
    ASSERT_TRUE(game.BeginCakeEvent());
    StartLevel();
    Get<PopupManager>().Show("level_quit");
    Click("level_quit", "content/buttons/quit");
    // The reference remains usable because the popup stays open until the end of the test.
    const Object& loss = OpenPopup("level_quit")->transform().Find("content/loss")->object();
    EXPECT_TRUE(loss.IsActive());
    // The player puts the game aside until the event has ended.
    game.Run(std::chrono::hours(1));
    // The open popup has to notice the end of the event by itself, without being opened again.
    game.RunFrames(2);
    EXPECT_FALSE(loss.IsActive());
}

TEST_F(GameSceneTest, WhoWinsWhileHeLeavesIsNotAskedToStay)
{
    Play(2);
    // The cast to a reference throws if the screen is of another type, so the test fails here and
    // not on a null pointer later.
    const auto& screen = dynamic_cast<GameScreen&>(Get<ILevelScreen>());
    const Transform& menu = screen.object().FindBelow<LevelMenu>()->transform();
    menu.Find("button")->object().Get<Button>().Click();
    game.RunFrames(30);
    // Both in the same frame.
    game.CollectAllGoals();
    // The state is already Won when the exit button is clicked, although no frame has passed to
    // close the menu.
    menu.Find("menu/exit")->object().Get<Button>().Click();
    game.RunFrames(2);
    EXPECT_EQ(OpenPopup("level_quit"), nullptr);
}

TEST_F(GameSceneTest, ATouchAnywhereBesideTheMenuClosesIt)
{
    constexpr int width = 1280, height = 720;
    // The corners below are in pixels, so the test fixes the size of the screen.
    Screen::Resize(width, height);
    Play(2);
    const auto& screen = dynamic_cast<GameScreen&>(Get<ILevelScreen>());
    const Transform& menu = screen.object().FindBelow<LevelMenu>()->transform();
    for (const Vec2& corner : {Vec2(width - 5, 5), Vec2(width - 5, height - 5), Vec2(5, height - 5)}) {
        menu.Find("button")->object().Get<Button>().Click();
        game.RunFrames(30);
        Finger(game).Tap(corner);
        // Checked without running a frame: the menu is gone as soon as the tap is over.
        EXPECT_FALSE(menu.Find("menu")->object().IsActive());
        game.RunFrames(30);
    }
}

TEST_F(GameSceneTest, PraiseFliesPastLargeWindows)
{
    Screen::Resize(1280, 720);
    Play(2);
    // The rise to step 9 followed by the return to 0 is what calls for praise.
    for (const int step : {9, 0})
        game.Scene().Signals().Fire(
            MeritocracyStateChangedSignal{.Depth = step, .Value = 0, .CurrentDepthValue = 0});
    game.RunFrames(1);
    std::vector<Rect> flight;
    const Object& screen = dynamic_cast<GameScreen&>(Get<ILevelScreen>()).object();
    // Records where the word is in each frame, until the praise is removed.
    while (const auto* const praise = screen.FindBelow<PraiseText>()) {
        flight.push_back(dynamic_cast<const RectTransform&>(*praise->transform().Find("word")).WorldRect());
        game.RunFrames(1);
    }
    // Must stop the test here, as front() and back() need at least one entry.
    ASSERT_FALSE(flight.empty());
    const Rect view = Camera::Main()->View();
    // The first place lies wholly left of the view and the last wholly right of it, so the word
    // neither appears nor vanishes in sight.
    EXPECT_LT(flight.front().Max.x, view.Min.x);
    EXPECT_GT(flight.back().Min.x, view.Max.x);
}

TEST_F(GameSceneTest, ALevelBeginsAnewInItsPlace)
{
    Play(2);
    // Uses up a move, so that a full count after the restart means something.
    InLevel<Level>().OnMoveSuccessful();
    // Lives in the container of this try. The handle becomes false once the object is destroyed,
    // which shows that the old container is gone.
    const Handle<Object> something = Object::Make(InLevel<Container>(), "something");
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    // A second request has no effect.
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    game.RunFrames(2);
    EXPECT_FALSE(something);
    RunUntilPlaying();
    EXPECT_EQ(Status().MoveCount(), Status().InitialMoveCount());
    // Still 90: beginning anew costs no further energy.
    EXPECT_EQ(Get<PlayerInventoryModel>().Energy.EnergyCount(), 90);

    // Demo mode doesn't change the progress.
    Get<FeatureManager>().WinStreakUnlocked = true;
    // Level 1 is played while the progress stands at level 2, so a win that counted would be
    // noticed.
    Launch(Get<GameSceneController>().PlayInDemoMode(1));
    RunUntilPlaying();
    game.CollectAllGoals();
    // A level won in demo mode starts again by itself.
    RunUntilPlaying();
    // In an ordinary level this signal gives the energy back; here it has to stay at 90.
    InLevel<Container>().Signals().Fire(PossibleMovesFoundSignal{.HasPossibleMove = false});
    EXPECT_EQ(Get<PlayerInventoryModel>().Energy.EnergyCount(), 90);
    EXPECT_EQ(Get<CommonModel>().CurrentWinStreak(), 0);
    EXPECT_EQ(Get<CommonModel>().CurrentLevelIndex(), 2);
    EXPECT_EQ(Get<PlayerInventoryModel>().Money.Get(), 0);
}

TEST_F(GameSceneTest, ALevelDoesntBeginAnewBeforeItIsSeen)
{
    game.BeginAtLevel(2);
    WaitOnMap();
    ASSERT_TRUE(game.Scenes().TryLoadScene(SceneType::Game));
    RunUntil([&] {
        // Asks for a restart at every check while the scene loads. The controller refuses until
        // the level is seen, and loading has to finish regardless.
        Finger(game).Press(Key::F5);
        return game.Scenes().LoadingState() == SceneLoadingState::InGame;
    });
    RunUntilPlaying();
}

TEST_F(GameSceneTest, ALevelThatGoesTakesItsPopupsAlong)
{
    Play(2);
    game.CollectAllGoals();
    RunUntil([&] { return OpenPopup("level_win_logo") != nullptr; });
    game.Scene().Signals().Fire(RefreshLevelSignal{});
    game.RunFrames(2);
    RunUntilPlaying();
    // Time enough for the rewards popup to open, if the win of the closed level were still going
    // on.
    game.RunFrames(300);
    EXPECT_EQ(OpenPopup("level_win_logo"), nullptr);
    EXPECT_EQ(OpenPopup("level_win_rewards"), nullptr);
}

TEST_F(GameSceneTest, TheBoardStaysInItsRoomWhenTheScreenChanges)
{
    constexpr int width = 900, height = 1600;
    Screen::Resize(width, height);
    Play(2);
    const Vec2 board = InLevel<LevelPlacementData>().BoardCenter();
    // In parts of the view, so 0.5 is the middle whatever the size in pixels.
    const auto place = [&] { return Get<GameplayCameraManager>().BoardCamera().ToViewport(Vec3(board, 0)); };
    const float before = place().y;

    // A quarter of the height is taken away at one end. The middle of what remains moves by half
    // of that, 0.25 / 2 = 0.125.
    Screen::SetSafeInsets({0, 0, 0, height / 4});
    game.RunFrames(3);
    EXPECT_NEAR(place().x, 0.5f, 0.001f);
    EXPECT_NEAR(place().y, before - 0.125f, 0.001f);

    Screen::SetSafeInsets(Vec4(0));
    // At 900 x 2000 the usual size of the view grows from its minimum of 9 to about 10.48, so the
    // board's place has to be worked out anew.
    Screen::Resize(width, 2000);
    game.RunFrames(3);
    EXPECT_GT(place().y, before);
    Screen::Resize(width, height);
    game.RunFrames(3);
    // Back at the first size the board is where it was: the changes don't add up.
    EXPECT_NEAR(place().y, before, 0.001f);
}

} // namespace
} // namespace game
