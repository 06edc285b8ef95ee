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
        // A listener's error must not keep the progress from being saved below.
        Log::Ex("EngineLifecycleSignalPublisher", error);
    }
    if (!isFocused)
        _databaseManager.SaveAll();
}

} // namespace game
