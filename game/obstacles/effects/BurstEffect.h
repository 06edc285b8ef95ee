#pragma once

#include "obstacles/effects/TintedEffect.h"

#include <string>

namespace game {

// In some bursts a piece flies at the player instead of falling with the others. That is certain while no
// such piece of the same family is seen, and four times less likely with each one that is.
class BurstEffect : public TintedEffect {
protected:
    void Play() override;
    void Reset() override;

private:
    bool IsChosen() const;

    EffectsManager& _effectsManager = inject;

    std::string _family = field("family", std::string());
    // It flies away from the middle of the screen.
    Transform& _nearPiece = field("nearPiece");
    // What it replaces.
    Transform* _farPiece = field("farPiece");

    bool _hasNearPiece = false;
};

} // namespace game
