#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// How far the enhanced mode is. The state of the meter while it is spent is already that of the next one.
enum class EnhancedPhase {
    // Special items that matches make fill the meter.
    Filling,
    // The meter is full. The mode waits until the board rests with a special item on it.
    Full,
    // It does, and the player has to wait.
    Ready,
    // Sparks fly from the meter to the special items.
    Zapping,
    // They are charged, and the next move spends the mode.
    Zapped,
};

// Both are declared by the game scene's container. A level begins by telling its phase.
struct EnhancedPhaseChangedSignal {
    EnhancedPhase Phase;
};

// A charge has reached the meter.
struct EnhancedChargeSignal {
    // Of a full meter.
    float Part;
    // All points that the meter has now.
    int Points;
};

// The meter on the screen.
class IEnhancedMeter {
public:
    // Where charges arrive and sparks come from, in the world.
    virtual Vec3 GetMeterPosition() const = 0;

protected:
    ~IEnhancedMeter() = default;
};

} // namespace game
