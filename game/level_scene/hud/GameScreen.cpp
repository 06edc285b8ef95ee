/*
 * Passes the level's requests on to the panels of the current level and fades the whole screen in
 * and out. SetLevel has to run before the other level calls, since they go through _panels without
 * a check. The fades asked for by signals and by the exit share one canvas group, so the latest
 * request replaces a fade that is still running.
 */
#include "level_scene/hud/GameScreen.h"

#include "board/level/LevelGoalManager.h"
#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/hud/GoalPanel.h"
#include "level_scene/hud/GoalWidget.h"
#include "level_scene/hud/LevelPanels.h"
#include "level_scene/hud/MoneyPanel.h"
#include "level_scene/hud/MoveCountWidget.h"
#include "level_scene/streak/WinStreakShow.h"

namespace game {

REGISTER_COMPONENT(GameScreen, UIScreen, ILevelScreen, IGoalPanel, IEnhancedMeter);

void GameScreen::Awake()
{
    _bus.Subscribe(this, &GameScreen::OnHide);
    _bus.Subscribe(this, &GameScreen::OnShow);
}

void GameScreen::SetLevel(Container& level)
{
    // The goal manager has to hold its goals by now, since they are read once, right here.
    _panels = _panelsTemplate.Make<LevelPanels>(level, &_panelRoom);
    _panels->WaitOutside();
    _panels->Goals.Show(level.Get<LevelGoalManager>().Goals());
}

Task<> GameScreen::PlayEnterAnimations()
{
    return _panels->Enter();
}

void GameScreen::PlayExitAnimations()
{
    FadeTo(0, 0.2s);
}

bool GameScreen::IsGoalTickPlaying() const
{
    return _panels->Goals.IsTickPlaying();
}

bool GameScreen::IsAllGoalsVisuallyCompleted() const
{
    return _panels->Goals.IsEmpty();
}

bool GameScreen::IsMoneyInTransition() const
{
    return _panels->Money.IsInTransition();
}

Vec3 GameScreen::GetChefPosition() const
{
    return _panels->Chef.Position();
}

Task<> GameScreen::ConvertRemainingMoves(int moveCount, int money)
{
    // The money is added only after the moves have been converted. With 0 money the second step is
    // left out and the task ends with the first.
    co_await _panels->Moves.ConvertToMoney(moveCount, money, _panels->Money.IconTransform());
    if (money > 0)
        co_await _panels->Money.Add(money);
}

Task<> GameScreen::AddMoves(int moveCount)
{
    return _panels->Moves.AddMoves(moveCount);
}

Task<> GameScreen::PlayWinStreak(int streak)
{
    return _panels->WinStreak.Play(streak);
}

Vec3 GameScreen::GetCollectPosition(int goalId) const
{
    // A goal that isn't shown, or has already left, yields the panel's own position, so the caller
    // gets a usable target either way.
    const GoalWidget* const goal = _panels->Goals.Find(goalId);
    return goal != nullptr ? goal->transform().Position() : _panels->Goals.transform().Position();
}

Task<> GameScreen::PlayGoalCompletedTickAnimation(int goalId, Vec2 from)
{
    return _panels->Goals.PlayTick(goalId, from);
}

Vec3 GameScreen::GetMeterPosition() const
{
    return _panels->ChargePoint.Position();
}

void GameScreen::OnHide(const HideGameScreenSignal& signal)
{
    FadeTo(0, signal.Duration);
}

void GameScreen::OnShow(const ShowGameScreenSignal& signal)
{
    FadeTo(1, signal.Duration);
}

// Faded out it takes no touches.
void GameScreen::FadeTo(float alpha, Seconds duration)
{
    // Without this an older fade would go on changing the alpha against the new one.
    Tween::Kill(&_group);
    // Touches follow the target and not the current alpha: a fade to 0 ends them at once, a fade
    // to 1 allows them from its start.
    _group.SetInteractable(alpha > 0);
    _group.SetBlocksTouches(alpha > 0);
    _group.FadeTo(alpha, duration);
}

} // namespace game
