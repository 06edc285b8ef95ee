#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace engine {
class Device;
}

namespace game {

using namespace engine;

class GlobalPrefs;

// Whether the device has little memory. It is decided once for each device.
class QualityTiers : public Initializable {
public:
    enum class Memory { Low, High };

    void Initialize() override;

    Memory MemoryTier() const { return _memoryTier; }

private:
    Device& _device = inject;
    GlobalPrefs& _globalPrefs = inject;

    Memory _memoryTier = Memory::High;
};

} // namespace game
