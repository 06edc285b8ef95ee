#pragma once

#include "engine/List.h"

namespace engine {

class Completion;

// Base of components that move in the animation step of a frame, in the order in which they called
// StartMoving(). They cost nothing after StopMoving().
class Animated : public Link {
public:
    static void MoveAll();

protected:
    ~Animated() = default;

    void StartMoving();
    void StopMoving() { Leave(); }

    // Completes in the next animation step. Tasks that await clips or events of a destroyed Animator or
    // Skeleton resume then.
    static Completion& NextStep();

    // Called once a frame while moving. The implementation may destroy this object.
    virtual void Move(float delta) = 0;
};

} // namespace engine
