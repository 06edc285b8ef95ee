#include "boosters/GameplayTutorialManager.h"

#include "economy/CommonModel.h"
#include "economy/GameDemoModel.h"

namespace game {

bool GameplayTutorialManager::IsFirstLevelTutorial() const
{
    return _commonModel.CurrentLevelIndex() == 1 && !_demoModel.IsDemo && !_demoModel.IsAutoPlay;
}

bool GameplayTutorialManager::ShouldShowHandHint() const
{
    return _commonModel.CurrentLevelIndex() <= 2;
}

bool GameplayTutorialManager::IsInputAvailable(const GridIndex& cell, Vec2 direction) const
{
    if (!_onlySwap)
        return true;
    const GridIndex to{cell.X + static_cast<int>(direction.x), cell.Y - static_cast<int>(direction.y)};
    const auto& [first, second] = *_onlySwap;
    return (cell == first && to == second) || (cell == second && to == first);
}

} // namespace game
