#include "level_scene/LevelExit.h"

#include "app/startup/SceneManager.h"
#include "board/items/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "economy/GameDemoModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/SignalBus.h"
#include "engine/text/Localization.h"
#include "level_scene/LevelSceneSignals.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>

namespace game {

void LevelExit::Leave(LoseReason reason)
{
    if (_demoModel.IsAutoPlay)
        return;
    // Who tries out a level goes on with it.
    if (_demoModel.IsDemo) {
        _bus.Fire(RefreshLevelSignal{});
        return;
    }
    switch (reason) {
    case LoseReason::Quit:
        _sceneManager.TryLoadScene(SceneType::Meta);
        return;
    case LoseReason::OutOfMoves:
        AskToTryAgain("level_lost_out_of_moves");
        return;
    case LoseReason::NoPossibleMoves:
        AskToTryAgain("level_lost_no_possible_moves");
        return;
    }
}

void LevelExit::AskToTryAgain(std::string_view reason)
{
    const auto load = [this](SceneType scene) {
        return [this, scene] { _sceneManager.TryLoadScene(scene); };
    };
    InfoPopupData message{.Title =
                              _localization.Find(WasClose() ? "level_lost_close_title" : "level_lost_title"),
                          .Description = _localization.Find(reason),
                          .ContinueButtonText = _localization.Find("level_lost_try_again"),
                          .OnContinue = load(SceneType::Game),
                          .OnExit = load(SceneType::Meta),
                          .Icon = InfoPopupIcon::PurchaseFailed,
                          .Color = InfoPopupColor::Blue,
                          .NeedsButton = true};
    const int bet = _lastPlayedLevelData.CurrentBetMultiplier;
    if (!_inventory.HasEnoughEnergy(bet)) {
        message.Description +=
            "\n" + _localization.Format("out_of_energy_text", _inventory.GetTimeUntilEnoughEnergy(bet));
        message.ContinueButtonText = _localization.Find("level_lost_leave");
        message.OnContinue = message.OnExit;
    }
    _popupManager.Show("info", std::move(message));
}

bool LevelExit::WasClose() const
{
    int asked = 0, missing = 0;
    for (const Goal& goal : _lastPlayedLevelData.Goals) {
        asked += goal.Amount;
        missing += std::max(goal.Amount - goal.CollectedAmount, 0);
    }
    return 10 * missing <= asked;
}

} // namespace game
