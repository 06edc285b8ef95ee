#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/device/Lifecycle.h"

namespace game {

class DatabaseManager;

// Fires ApplicationFocusChangedSignal. When the game has lost the focus, it then saves everything, including
// what listeners have changed.
class EngineLifecycleSignalPublisher : public Initializable, private LifecycleListener {
public:
    void Initialize() override { _lifecycle.Add(*this); }

private:
    void OnFocusChanged(bool isFocused) override;

    SignalBus& _bus = inject;
    DatabaseManager& _databaseManager = inject;
    Lifecycle& _lifecycle = inject;
};

} // namespace game
