#include "app/time/EngineLifecycleSignalPublisher.h"

#include "app/Signals.h"
#include "app/persistence/DatabaseManager.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"

namespace game {

void EngineLifecycleSignalPublisher::OnFocusChanged(bool isFocused)
{
    try {
        _bus.Fire(ApplicationFocusChangedSignal{.IsFocused = isFocused});
    } catch (const std::exception& error) {
        // Whatever a listener does, the player's progress is saved.
        Log::Ex("EngineLifecycleSignalPublisher", error);
    }
    if (!isFocused)
        _databaseManager.SaveAll();
}

} // namespace game
