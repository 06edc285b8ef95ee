#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/device/Lifecycle.h"

namespace game {

// Fires ApplicationFocusChangedSignal.
class EngineLifecycleSignalPublisher : public Initializable, private LifecycleListener {
public:
    void Initialize() override { _lifecycle.Add(*this); }

private:
    void OnFocusChanged(bool isFocused) override;

    SignalBus& _bus = inject;
    Lifecycle& _lifecycle = inject;
};

} // namespace game
