#pragma once

#include "board/items/VisualRoot.h"

namespace game {

// Match items glow when they are touched or merge.
class MatchItemVisualRoot : public VisualRoot {
public:
    void PlayMergeGlow(Seconds duration) { GlowTo(EndGlow(), duration); }
    void PlayClickGlow() { GlowTo(EndGlow(), 0s); }
    void ReleaseClickGlow() { GlowTo({}, 70ms); }

private:
    void GlowTo(const Glow& glow, Seconds duration);
};

} // namespace game
