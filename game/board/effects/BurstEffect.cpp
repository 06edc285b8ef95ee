/*
 * Decides anew at each start whether a burst shows its near piece, by counting the playing bursts
 * that do.
 */
#include "board/effects/BurstEffect.h"

#include "board/effects/EffectsManager.h"
#include "engine/Random.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

namespace game {

REGISTER_COMPONENT(BurstEffect, Effect);

void BurstEffect::Play()
{
    _hasNearPiece = IsChosen();
    _nearPiece.object().SetActive(_hasNearPiece);
    _nearPiece.SetLocalScale(Vec3(transform().Position().x < 0 ? -1 : 1, 1, 1));
    // Comes last, because Effect::Play skips particle systems that are inactive in the tree.
    TintedEffect::Play();
}

bool BurstEffect::IsChosen() const
{
    const int others = _effectsManager.CountPlaying([this](const Effect& effect) {
        const auto* const burst = dynamic_cast<const BurstEffect*>(&effect);
        return burst != nullptr && burst != this && burst->_hasNearPiece && burst->_family == _family;
    });
    // Two others give 1 << 4, a chance of 1 in 16; from eight on there is none.
    return others < 8 && SideRandom::Range(0, 1 << (2 * others)) == 0;
}

void BurstEffect::Reset()
{
    TintedEffect::Reset();
    _hasNearPiece = false;
}

} // namespace game
