#pragma once

#include "board/effects/TintedEffect.h"

#include <string>

namespace game {

// In some bursts a piece flies at the player instead of falling with the others. That is certain if no other
// burst of the same family shows such a piece, and four times less likely with each one that does.
class BurstEffect : public TintedEffect {
protected:
    void Play() override;
    void Reset() override;

private:
    bool IsChosen() const;

    EffectsManager& _effectsManager = inject;

    std::string _family = field("family", std::string());
    // The piece that flies at the player, away from the middle of the screen.
    Transform& _nearPiece = field("nearPiece");

    bool _hasNearPiece = false;
};

} // namespace game
