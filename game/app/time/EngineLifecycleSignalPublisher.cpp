#include "app/time/EngineLifecycleSignalPublisher.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"

namespace game {

void EngineLifecycleSignalPublisher::OnFocusChanged(bool isFocused)
{
    _bus.Fire(ApplicationFocusChangedSignal{.IsFocused = isFocused});
}

} // namespace game
