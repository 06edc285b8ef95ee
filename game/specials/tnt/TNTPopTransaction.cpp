/*
 * Runs one explosion, from closing its centre to the pause after the last cells. Start gets rid of
 * the item, shows and sounds the explosion and has the base class pop the cells by distance. If it
 * is the first of two, PopAgain shows the copy and starts another transaction of this type for it.
 */
#include "specials/tnt/TNTPopTransaction.h"

#include "board/data/ItemId.h"
#include "board/effects/EffectsManager.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "specials/tnt/TNT.h"
#include "ui/audio/AudioManager.h"

namespace game {

POOLED_TRANSACTION(TNTPopTransaction, 32);

// Its blue copy crackles like the first one.
static constexpr std::string_view smallIdleSound = "sfx_small_tnt_idle";

Task<> TNTPopTransaction::Start()
{
    // Asks by the explosion's id rather than the item's, since there may be no item.
    const TNTKind& kind = TNT::KindOf(explosion().ItemId);
    AddWall(explosion().Center);
    if (item() != nullptr) {
        item()->visualParent().UpdateLayerAndSnap(SortingLayer::L2, SnappingType::Ceiling);
        // Such a sound has to start before the wait for the item's clip. The others start after
        // it, together with the effect.
        if (kind.IsHeardBefore)
            PlaySound(kind);
        co_await item()->Explode();
        _level.RemoveItemDataAndDespawn(_itemData);
    }

    _effectsManager.PlayAt(explosion().IsBlue ? kind.BlueEffect : kind.Effect, Position());
    if (!kind.IsHeardBefore)
        PlaySound(kind);
    GoOff(kind.Shake, {Worth(ItemId::TNT, kind.Count)});
    co_await PopByDistance(kind.Method, kind.Radius, kind.DelayPerDistance);

    // Kinds without a Rest go on to their second explosion without a pause; a last explosion stays
    // 200 ms.
    co_await Delay(IsFirstOfTwo() ? kind.Rest : 200ms);
    if (IsFirstOfTwo())
        co_await PopAgain();
}

void TNTPopTransaction::PlaySound(const TNTKind& kind) const
{
    _audioManager.PlayOnce(kind.Sound);
    // The cook's voice comes with some explosions, at least five seconds after the last time.
    constexpr std::string_view voice = "sfx_tnt_voiceover_var1";
    // A last time of zero passes whatever the clock says, so the voice can also come in the first
    // five seconds.
    const Seconds last = _audioManager.GetLastPlayedTimeOf(voice);
    if (SideRandom::Chance(0.2f) && (last == 0s || Time::Now() - last > 5s))
        _audioManager.PlayOnce(voice);
}

// The area fills again meanwhile. Only a small TNT keeps its cell.
Task<> TNTPopTransaction::PopAgain()
{
    // Has to come before the small TNT's wall is added, or that one would go too.
    _levelPhantomWallData.RemoveAllPhantomWalls(Id());
    const bool isSmall = explosion().ItemId == ItemId::SmallTNT;
    if (isSmall) {
        AddWall(explosion().Center);
        _audioManager.PlayLoop(smallIdleSound, this);
    }
    co_await Delay(25ms);
    if (const TNTKind& kind = TNT::KindOf(explosion().ItemId); kind.IsHeardBefore)
        PlaySound(kind);
    const Explosion second = co_await ShowCopy();
    if (isSmall)
        _audioManager.StopLoop(smallIdleSound, this);
    // The copy explodes in a transaction of its own, and this one ends without waiting for it.
    _tm.AddAndStart(_tm.CreateTransaction<TNTPopTransaction>("TNT").SetData(second, PopSource(*this)));
}

} // namespace game
