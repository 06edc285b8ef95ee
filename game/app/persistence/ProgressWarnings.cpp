/*
 * Asks the database on a failed save and on each scene change whether a warning is due, and shows
 * it as an info popup.
 */
#include "app/persistence/ProgressWarnings.h"

#include "app/Signals.h"
#include "app/persistence/DatabaseManager.h"
#include "engine/container/SignalBus.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

namespace game {

void ProgressWarnings::Initialize()
{
    _bus.Subscribe<SavingFailedSignal>(this, &ProgressWarnings::Warn);
    _bus.Subscribe<SceneChangedSignal>(this, &ProgressWarnings::Warn);
}

void ProgressWarnings::Warn()
{
    if (_databaseManager.IsDiskFailing())
        _popupManager.Show("info", InfoPopupData::DiskFull());
    // A separate check, so one signal can bring both popups.
    if (_databaseManager.TakeLossOfProgress())
        _popupManager.Show("info", InfoPopupData::ProgressLost());
}

} // namespace game
