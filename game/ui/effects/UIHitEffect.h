#pragma once

#include "ui/effects/UIEffectBase.h"

namespace game {

// A flash where something lands.
class UIHitEffect : public UIEffectBase {
public:
    void Play(const Vec3& position);
};

} // namespace game
