/*
 * Leads from explanation to practice: popups first, then a forced charge, then one taught tap on a
 * special item. Each stage is awaited before the next begins, and the lesson ends early if the
 * board has no special item to teach with.
 */
#include "boosters/lessons/EnhancedTutorialTransaction.h"

#include "app/persistence/Prefs.h"
#include "board/level/LevelInputSystem.h"
#include "boosters/GameplayTutorialManager.h"
#include "boosters/lessons/BoardLesson.h"
#include "boosters/lessons/EnhancedHint.h"
#include "boosters/lessons/EnhancedTutorialPopup.h"
#include "engine/Frame.h"
#include "specials/BoardItemInfo.h"
#include "specials/enhanced/EnhancedManager.h"
#include "ui/popups/PopupManager.h"

namespace game {

static constexpr std::string_view UnlockShownKey = "enhanced_unlocked";

Task<> EnhancedTutorialTransaction::Start()
{
    co_await Explain();
    if (!_enhancedManager.SpecialItemExistsOnBoard())
        co_return;

    // Created after the popups and kept until Start ends, so it spans the charging and the taught
    // move.
    GameplayTutorialManager::Lesson lesson(_tutorialManager);
    _enhancedManager.Fill(_enhancedManager.RequiredPoints());
    co_await Until([this] { return _enhancedManager.Phase() == EnhancedPhase::Zapped; });
    const std::vector<GridIndex> items = _boardItemInfo.FindStrongestSpecialItems();
    if (items.empty())
        co_return;
    // Only the first of the strongest items may be used, and it is the one the hand points at.
    lesson.Allow({{items.front()}});
    co_await _boardLesson.Teach({.Text = "enhanced_tnt_pop_tutorial", .Cell = items.front()});
    // Reached only if the move was taught, so the early returns ask for no further hint.
    _enhancedHint.ShowNextTime();
}

Task<> EnhancedTutorialTransaction::Explain()
{
    const InputLock lock(_levelInputSystem, *this);
    if (!_userPrefs.GetBool(UnlockShownKey)) {
        // Stored before the popup is shown, so leaving the game while it is open doesn't bring it
        // back.
        _userPrefs.SetBool(UnlockShownKey, true);
        co_await Show("enhanced_unlocked");
    }
    co_await Show("enhanced_tutorial", EnhancedTutorialPopupData{.IsFromLevelStart = true});
}

Task<> EnhancedTutorialTransaction::Show(std::string popup, std::any data)
{
    // A null popup is passed over, and the lesson goes on.
    if (Popup* const shown = co_await _popupManager.ShowAsyncAndStart(std::move(popup), std::move(data)))
        co_await shown->Dismissed();
}

} // namespace game
