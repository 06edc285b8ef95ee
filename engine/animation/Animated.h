#pragma once

#include "engine/List.h"

namespace engine {

// What moves in the animation step of a frame, in the order in which it began. At rest it costs nothing.
class Animated : public Link {
public:
    static void MoveAll();

protected:
    ~Animated() = default;

    void StartMoving();
    void StopMoving() { Leave(); }

    // May do anything, also destroy this.
    virtual void Move(float delta) = 0;
};

} // namespace engine
