/*
 * Tick reads the keys and the touch on the upper edge once per frame and passes them on to the
 * level's tools. Whether the debug canvas is wanted lives in GlobalPrefs and so outlasts the
 * level; the canvas itself is made once by each DeveloperKeys and afterwards only switched on and
 * off. Longer work runs in launched tasks, and a flag for each keeps it from being started twice.
 */
#include "devtools/DeveloperTools.h"

#include "app/Signals.h"
#include "app/bundles/AssetBundleManager.h"
#include "app/persistence/Prefs.h"
#include "board/data/LevelStatusData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "devtools/AutoLevelPlayer.h"
#include "devtools/FPSDestabilizer.h"
#include "devtools/MonkeyTester.h"
#include "devtools/canvas/LevelDebugCanvas.h"
#include "devtools/edits/GodMode.h"
#include "devtools/layers/BoardLines.h"
#include "engine/Time.h"
#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/ui/TextInput.h"
#include "level_scene/LevelSceneSignals.h"
#include "specials/enhanced/EnhancedManager.h"

#include <utility>

namespace game {

namespace {

// Whether the debug canvas is shown, in this level and the next ones.
constexpr std::string_view canvasKey = "LevelDebugCanvas";

} // namespace

void DeveloperKeys::Tick()
{
    // Asked in each frame, even while a text is written, because it also measures how long the
    // finger rests.
    bool isCanvasToggled = HasEdgeBeenHeld();
    // While a text is being written, the keys belong to that.
    if (TextInput::Focused() == nullptr) {
        isCanvasToggled |= Input::IsPressed(Key('d'));
        Press();
    }
    // The comparison flips the stored wish when toggled: true and true give false, while without a
    // toggle it stays as it is.
    const bool isCanvasWanted = _globalPrefs.GetBool(canvasKey) != isCanvasToggled;
    if (isCanvasToggled)
        _globalPrefs.SetBool(canvasKey, isCanvasWanted);
    // The exchange comes last, so the flag is only set when the canvas really starts to open. It
    // is not reset, so there is one attempt for each DeveloperKeys.
    if (isCanvasWanted && _isLevelLoaded && !std::exchange(_isCanvasOpening, true))
        Launch(OpenCanvas());
    // Until loading is done the handle is empty. A wish that changed meanwhile takes effect in the
    // first Tick after it.
    if (_canvas)
        _canvas->object().SetActive(isCanvasWanted);
}

bool DeveloperKeys::HasEdgeBeenHeld()
{
    const std::span<const Touch> touches = Input::Touches();
    // Only the first touch counts, in the top 4 percent: above 1920 on a screen 2000 high.
    const bool isTouched = !touches.empty() && touches.front().Position.y > 0.96f * Screen::Size().y;
    const Seconds before = _edgeTouchDuration;
    _edgeTouchDuration = isTouched ? before + Time::UnscaledDelta() : Seconds(0);
    // True only in the frame that crosses the second: 0.99 to 1.01 counts, 1.01 to 1.03 doesn't.
    // Lifting the finger starts again from zero. Unscaled time keeps the wait the same when the
    // game is slowed.
    return before < 1s && _edgeTouchDuration >= 1s;
}

void DeveloperKeys::Press()
{
    ChangeSpeed();
    if (Input::IsPressed(Key('q')))
        Charge(5);
    else if (Input::IsPressed(Key('w')))
        Charge(_enhancedManager.RequiredPoints() - 5);
    else if (Input::IsPressed(Key('r')))
        Charge(_enhancedManager.RequiredPoints());
    if (Input::IsPressed(Key::F5))
        _bus.Fire(RefreshLevelSignal{});
    if (Input::IsPressed(Key::F6))
        _bus.Fire(RestartGameSignal{});
    if (Input::IsPressed(Key::F7))
        Win();
    if (Input::IsPressed(Key::F8) && !std::exchange(_isBotPlaying, true))
        Launch(PlayWell());
    if (Input::IsPressed(Key::F9))
        _monkeyTester.SetEnabled(!_monkeyTester.IsEnabled());
    if (Input::IsPressed(Key::F10))
        _fpsDestabilizer.SetActive(!_fpsDestabilizer.IsActive());
}

void DeveloperKeys::ChangeSpeed()
{
    if (Input::IsHeld(Key::LeftAlt) || Input::IsHeld(Key::RightAlt))
        Time::SetScale(0.1f);
    // The scale returns to 1 only on release, not in each frame without Alt, so a scale set
    // elsewhere lasts.
    if (Input::IsReleased(Key::LeftAlt) || Input::IsReleased(Key::RightAlt))
        Time::SetScale(1);
}

// A paused game couldn't be resumed after the level.
void DeveloperKeys::Dispose()
{
    if (Time::Scale() == 0)
        Time::SetScale(1);
}

void DeveloperKeys::Charge(int points)
{
    // Where five points or fewer are required, charging nearly to the full comes out as zero or
    // less and does nothing.
    if (points > 0)
        _enhancedManager.Fill(points);
}

// Before the level has begun, completed goals wouldn't win it.
void DeveloperKeys::Win()
{
    if (_levelStatus.State() != LevelState::Playing)
        return;
    // Walks a copy, so the loop doesn't depend on what collecting does to the list of goals. Each
    // round collects one item, and the loop ends only because these two calls bring the goal
    // forward.
    for (const Goal& goal : std::vector(_goals.Goals()))
        while (!_goals.IsCompleted(goal.ItemGoalId)) {
            ItemData item;
            item.GoalId = goal.ItemGoalId;
            _level.CollectGoalItem(item);
            _level.OnItemCollected(item.GoalId, GoalHit::Silent);
        }
}

Task<> DeveloperKeys::OpenCanvas()
{
    if (!_assetBundleManager.IsBundleLoaded("devtools"))
        co_await _assetBundleManager.LoadAssetBundle("devtools");
    if (const auto* const canvas = _assetBundleManager.LoadAsset<Template>("level_debug_canvas"))
        _canvas = canvas->Make<LevelDebugCanvas>(_container);
}

Task<> DeveloperKeys::PlayWell()
{
    co_await _autoLevelPlayer.PlayCurrentLevel();
    _isBotPlaying = false;
}

// DeveloperKeys needs the AutoLevelPlayer and MonkeyTester added here. FPSDestabilizer is not
// among them and must be registered elsewhere.
void AddDeveloperTools(Container& level)
{
    level.Add<AutoLevelPlayer>();
    level.Add<BoardLines>();
    level.Add<DeveloperKeys>();
    level.Add<GodMode>();
    level.Add<MonkeyTester>();
}

} // namespace game
