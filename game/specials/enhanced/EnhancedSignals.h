#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// The phases of the enhanced mode. As soon as a move spends the charge, the phase is Filling again.
enum class EnhancedPhase {
    // Special items that matches make fill the meter.
    Filling,
    // The meter is full. The mode waits until the board rests with a special item on it.
    Full,
    // The board rests with a special item on it, and the player has to wait.
    Ready,
    // Sparks fly from the meter to the special items.
    Zapping,
    // The special items are charged, and the next move spends the charge.
    Zapped,
};

// Fired whenever the phase changes, and when a level is loaded.
struct EnhancedPhaseChangedSignal {
    EnhancedPhase Phase;
};

// A charge has reached the meter.
struct EnhancedChargeSignal {
    // The new points as a part of a full meter.
    float Part;
    // All points that the meter has now.
    int Points;
};

// The meter on the screen.
class IEnhancedMeter {
public:
    // Target of charges and source of sparks, in the world.
    virtual Vec3 GetMeterPosition() const = 0;

protected:
    ~IEnhancedMeter() = default;
};

} // namespace game
