/*
 * Derives the lesson of a level from its index, the demo flags and the list of obstacles, and
 * checks touches against the moves that a running lesson allows.
 */
#include "boosters/GameplayTutorialManager.h"

#include "economy/CommonModel.h"
#include "economy/GameDemoModel.h"
#include "level_scene/popups/NewItemUnlockedPopup.h"
#include "level_scene/start/GameplayObstaclesList.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>

namespace game {

bool GameplayTutorialManager::GivesLessons() const
{
    return !_demoModel.IsDemo && !_demoModel.IsAutoPlay;
}

bool GameplayTutorialManager::IsFirstLevelTutorial() const
{
    return GivesLessons() && _commonModel.CurrentLevelIndex() == 1;
}

bool GameplayTutorialManager::IsEnhancedTutorial() const
{
    return GivesLessons() && _commonModel.IsEnhancedJustUnlocked();
}

std::optional<int> GameplayTutorialManager::NewObstacle() const
{
    const int level = _commonModel.CurrentLevelIndex();
    const auto next = _obstacles.FindNext(level);
    // An obstacle counts only if it belongs to this very level: when FindNext gives one for level
    // 8, level 7 has nothing new.
    if (!GivesLessons() || !next || next->Level != level)
        return std::nullopt;
    return next->ItemId;
}

bool GameplayTutorialManager::ShouldShowHandHint() const
{
    // Doesn't ask GivesLessons, so it holds in a demo, too.
    return _commonModel.CurrentLevelIndex() <= 2;
}

bool GameplayTutorialManager::TryShowObstacleUnlockPopupOnTap(int itemId)
{
    if (!ShouldShowUnlockPopupOnTap(itemId))
        return false;
    _popupManager.Show("new_item_unlocked", NewItemUnlockedPopupData{.ItemId = itemId});
    return true;
}

bool GameplayTutorialManager::IsInputAvailable(const GridIndex& cell, Vec2 direction) const
{
    // Cell and direction must both be equal. During a lesson an empty list lets nothing through.
    return !_isPlaying || std::ranges::any_of(_allowed, [&](const TutorialAvailableInput& input) {
        return input.Cell == cell && input.Direction == direction;
    });
}

} // namespace game
