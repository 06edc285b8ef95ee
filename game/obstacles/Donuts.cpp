/*
 * Adds to the common obstacle what a tray needs: a goal transaction for single hits, sounds at
 * fixed counts, a burst at the end and its own values for helibombs. The health is the number of
 * donuts left, and all these choices follow from it.
 */
#include "obstacles/Donuts.h"

#include "board/effects/EffectsManager.h"
#include "board/transactions/GoalCollectTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/container/SignalBus.h"
#include "specials/helibomb/HelibombTargetManager.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(Donuts, Item);

static constexpr std::string_view burstEffect = "donut_tray_explode_effect";

std::vector<std::string_view> Donuts::RequiredEffects() const
{
    // Crack() plays the burst by name, so the layers of the template needn't list it.
    std::vector<std::string_view> effects = LargeObstacle::RequiredEffects();
    effects.push_back(burstEffect);
    return effects;
}

Transaction* Donuts::CreateHitCollectTransaction(const ItemData& itemData, const PopSource&, const Vec3&)
{
    return &_tm.CreateTransaction<GoalCollectTransaction>("Donuts").SetData(itemData);
}

// With a health of 9, an occupation of 2 and a tray of 2 by 2, the 7 is cut to 4. An occupation
// above the health gives 0.
int Donuts::GetHelibombComboHitCount(int occupationCount) const
{
    // A combined helibomb hits each of the cells once.
    return std::clamp(CurrentHealth() - occupationCount, 0, Width() * Height());
}

void Donuts::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    LargeObstacle::OnHit(hitGridIndex, popSource);
    Crack();
    // From here on GetHelibombValue() returns 110 even for an occupation of 0, as 0 < 1 - 1 is
    // false.
    if (CurrentHealth() == 1)
        _bus.Fire(ItemGainedHelibombValueSignal{.GainingItem = *this});
}

void Donuts::Crack() const
{
    // Compares exact counts, so it relies on each hit taking one donut.
    switch (CurrentHealth()) {
    case 6:
        _audioManager.PlayOnce("sfx_donut_crack_1");
        break;
    case 3:
        _audioManager.PlayOnce("sfx_donut_crack_2");
        break;
    case 0:
        _effectsManager.PlayAt(burstEffect, GetHitPosition());
        _audioManager.PlayOnce("sfx_donut_pop");
        break;
    default:
        break;
    }
}

} // namespace game
