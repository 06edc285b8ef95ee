/*
 * Carries out one hit: it waits for the previous hit's ice cream, plays the machine, frees the
 * last cell and flies a small popsicle to the goals. SetData copies what depends on the health,
 * because the popsicle gets shorter right afterwards. Freeing the cell and the flight run side by
 * side, and the transaction ends when both are done. The goal is counted only on arrival, and
 * _isServed tells the machine's pop transaction when it no longer has to wait for this hit.
 */
#include "obstacles/popsicle/PopsicleHitTransaction.h"

#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/effects/TintedEffect.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/scene/Transform.h"
#include "obstacles/popsicle/Popsicle.h"
#include "ui/audio/AudioManager.h"

#include <array>
#include <glm/geometric.hpp>

namespace game {

POOLED_TRANSACTION(PopsicleHitTransaction, 16);

namespace {

constexpr std::array<std::string_view, 3> popsicleHitSounds{"sfx_popsicle_hit_var1", "sfx_popsicle_hit_var2",
                                                            "sfx_popsicle_hit_var3"};

constexpr Seconds breakTime = 150ms;
// Time until the machine's door is open.
constexpr Seconds doorTime = 120ms;
constexpr Seconds lowerTime = 250ms;
constexpr Seconds flightTimePerCell = 60ms;

} // namespace

PopsicleHitTransaction& PopsicleHitTransaction::SetData(const ItemData& itemData, const Vec3& collectPosition)
{
    _itemData = itemData;
    _collectPosition = collectPosition;
    _popsicle = static_cast<Popsicle*>(itemData.item);
    _position = _popsicle->transform().Position();
    // The health must be at least 1 here, which CanBeHit demands. At a health of 3 this is index
    // 2, the third cell from the machine.
    _end = _popsicle->ProxyGridIndices()[static_cast<std::size_t>(_popsicle->CurrentHealth() - 1)];
    _color = _popsicle->EndColor();
    _startDelay = _popsicle->RemainingDrawTime();
    // Transactions are pooled, so the value of an earlier hit has to be cleared.
    _isServed = false;
    return *this;
}

Task<> PopsicleHitTransaction::Start()
{
    // Marked before the first wait, so the cell already counts as popping while an earlier hit is
    // still being drawn back.
    _levelData.GetRef(_end).State = ItemState::Popping;
    if (_startDelay > 0s)
        co_await Delay(_startDelay);

    _popsicle->PlayHit();
    const Vec2 way = ToDirectionVector(_popsicle->Direction());
    if (auto* const crumbs =
            _effectsManager.PlayAt<TintedEffect>("popsicle_hit_effect", _position + Vec3(way * 0.5f, 0))) {
        crumbs->SetTint(_color);
        crumbs->transform().SetRotation(ToDegrees(_popsicle->Direction()));
    }
    Effect* const steam = _effectsManager.PlayAt("popsicle_freezer_effect", _position);
    _audioManager.PlayRandom(popsicleHitSounds);

    // Relies on a Task running from its call on, so the cell is freed during the flight. Awaiting
    // it at the end keeps the transaction active until both are through.
    const Task<> freeing = FreeCell();
    co_await FlyToGoal(steam);
    co_await freeing;
}

Task<> PopsicleHitTransaction::FreeCell()
{
    co_await Delay(breakTime);
    // The machine may have been removed with all its cells during the delay, so the cell is
    // cleared only if it still holds this item.
    if (_levelData[_end] == _itemData)
        _level.RemoveItemData(_end);
}

Task<> PopsicleHitTransaction::FlyToGoal(Effect* steam)
{
    co_await Delay(doorTime);
    // The popsicle comes out of the steam.
    if (steam != nullptr)
        steam->visualParent().UpdateLayerAndSnap(SortingLayer::RoofParticles, SnappingType::Ceiling);
    // From here on the machine may break and despawn, so the rest uses only copied values and
    // doesn't touch the popsicle.
    _isServed = true;
    Effect* const sweet = _effectsManager.PlayAt("popsicle_goal_effect", _position);
    co_await Fly(sweet);
    if (sweet != nullptr)
        sweet->Release();
    _level.CollectGoalItem(_itemData);
    _level.OnItemCollected(_itemData.GoalId, GoalHit::Played);
}

// The small popsicle drops, then rises to the goals. Half of the flight time depends on where it starts, the
// other half is that of a flight from the board's centre.
Task<> PopsicleHitTransaction::Fly(Effect* sweet) const
{
    const Vec3 low = _position - Vec3(0, 1.5f, 0);
    const float distance = glm::distance(_collectPosition, low) +
                           glm::distance(Vec2(_collectPosition), _levelPlacementData.BoardCenter());
    // With 10 units from the low point to the goal and 8 from the board's centre to the goal, the
    // flight takes 60 * 9 = 540 ms.
    const Seconds flight = flightTimePerCell * (distance / 2);
    if (sweet != nullptr) {
        Transform& transform = sweet->transform();
        sweet->visualParent().SetLayerForGoalCollect();
        transform.SetLocalScale(0.75f);
        Sequence size;
        size.Append(transform.ScaleTo(1.5f, lowerTime, Ease::OutCubic))
            .Append(transform.ScaleTo(1.75f, flight / 2, Ease::OutSine))
            .Append(transform.ScaleTo(1.5f, flight / 2, Ease::InSine));
        transform.MoveTo(low, lowerTime, Ease::OutSine)
            .Then(transform.MoveTo(_collectPosition, flight, Ease::InQuad));
    }
    // Waits by the clock and not for the tweens, so the goal is counted at the same moment even
    // without an effect.
    co_await Delay(lowerTime + flight);
}

} // namespace game
