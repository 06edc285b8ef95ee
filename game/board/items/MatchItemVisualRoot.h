#pragma once

#include "board/items/VisualRoot.h"

namespace game {

// Match items glow when they are touched, match or merge.
class MatchItemVisualRoot : public VisualRoot {
public:
    void PlayMergeGlow(Seconds duration) { GlowTo(EndGlow(), duration, Ease::Linear); }
    void PlayClickGlow() { GlowTo(EndGlow(), 0s, Ease::Linear); }
    void ReleaseClickGlow() { GlowTo({}, 70ms, Ease::Linear); }

private:
    void GlowTo(const Glow& glow, Seconds duration, Ease ease);
};

} // namespace game
