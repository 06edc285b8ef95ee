#include "devtools/DeveloperTools.h"

#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "devtools/AutoLevelPlayer.h"
#include "devtools/FPSDestabilizer.h"
#include "devtools/MonkeyTester.h"
#include "engine/Container.h"
#include "engine/input/Input.h"

#include <utility>

namespace game {

void DeveloperKeys::Tick()
{
    if (Input::IsPressed(Key::F7))
        Win();
    if (Input::IsPressed(Key::F8) && !std::exchange(_isPlayedWell, true))
        Launch(PlayWell());
    if (Input::IsPressed(Key::F9))
        _monkeyTester.SetEnabled(!_monkeyTester.IsEnabled());
    if (Input::IsPressed(Key::F10))
        _fpsDestabilizer.SetActive(!_fpsDestabilizer.IsActive());
}

// As if the last items of all goals were collected now.
void DeveloperKeys::Win()
{
    for (const Goal& goal : std::vector(_goals.Goals()))
        while (!_goals.IsCompleted(goal.ItemGoalId)) {
            ItemData item;
            item.GoalId = goal.ItemGoalId;
            _level.CollectGoalItem(item);
            _level.OnItemCollected(item.GoalId, GoalHit::Silent);
        }
}

Task<> DeveloperKeys::PlayWell()
{
    co_await _autoLevelPlayer.PlayCurrentLevel();
    _isPlayedWell = false;
}

void AddDeveloperTools(Container& level)
{
    level.Add<AutoLevelPlayer>();
    level.Add<MonkeyTester>();
    level.Add<DeveloperKeys>();
}

} // namespace game
