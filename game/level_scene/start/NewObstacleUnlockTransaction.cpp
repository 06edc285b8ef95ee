/*
 * Asks the tutorial manager for the level's new obstacle, shows its popup and waits until the
 * player has closed it. Only then does the lesson for jam start, so popup and lesson don't
 * overlap. Without a new obstacle the transaction ends at once.
 */
#include "level_scene/start/NewObstacleUnlockTransaction.h"

#include "board/data/ItemId.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/GameplayTutorialManager.h"
#include "boosters/lessons/JamTutorialTransaction.h"
#include "level_scene/popups/NewItemUnlockedPopup.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"

namespace game {

Task<> NewObstacleUnlockTransaction::Start()
{
    const std::optional<int> obstacle = _tutorialManager.NewObstacle();
    // Everybody knows what to do with chocolate.
    if (!obstacle || *obstacle == ItemId::Chocolate1)
        co_return;
    co_await Present(*obstacle);
    if (*obstacle == ItemId::Jam)
        co_await _tm.StartTransaction<JamTutorialTransaction>();
}

Task<> NewObstacleUnlockTransaction::Present(int obstacle)
{
    // Ends with this method, which is why the popup has one of its own: the jam lesson starts when
    // the lock is gone.
    const InputLock lock(_levelInputSystem, *this);
    _audioManager.PlayOnce("sfx_new_item_unlock_shine");
    Popup* const popup = co_await _popupManager.ShowAsyncAndStart(
        "new_item_unlocked", NewItemUnlockedPopupData{.ItemId = obstacle});
    // Without a popup there is nothing to wait for, and Start() goes on.
    if (popup != nullptr)
        co_await popup->Dismissed();
}

} // namespace game
