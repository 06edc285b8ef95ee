/*
 * Plays a punch on a transform's scale, starting from 1 each time.
 */
#include "ui/kit/Punch.h"

#include "engine/scene/Transform.h"

namespace game {

Tween Punch(Transform& target, float power, Seconds duration)
{
    Tween::Kill(&target);
    // A tween killed midway can leave another scale behind.
    target.SetLocalScale(1);
    return target.PunchScale(Vec3(power), duration);
}

} // namespace game
