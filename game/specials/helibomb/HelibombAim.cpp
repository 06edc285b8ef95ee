/*
 * Chooses where a helibomb flies and changes the choice while it is under way. Begin picks the
 * first target, Follow updates it each frame, Confirm decides on arrival whether it still counts,
 * and End gives up the claims. A plain helibomb follows an item, which it reads back from the
 * shared claims; a carrier heads for a cell and compares its present blast value with the one it
 * had when chosen. Where neither is found, a random playable cell serves as the target, so there
 * is always a point to steer for.
 */
#include "specials/helibomb/HelibombAim.h"

#include "board/data/LevelPlacementData.h"
#include "board/items/Item.h"
#include "engine/Time.h"
#include "specials/helibomb/HelibombValues.h"

namespace game {

namespace {

constexpr Seconds searchInterval = 100ms;
constexpr Seconds longestSearch = 500ms;
// In cells.
constexpr float checkDistance = 2.5f;

} // namespace

void HelibombAim::Begin(const HelibombRequest& request)
{
    _request = request;
    _item = nullptr;
    _lastCheck = 0;
    if (IsCarrier()) {
        LookForCell();
        return;
    }
    _item = _targetManager.RequestTarget(request);
    _timeWithoutItem = Seconds(0);
    _untilSearch = searchInterval;
    if (_item != nullptr)
        _target = Vec2(_item->GetHitPosition(request.HelibombId));
    else
        SetCell(_levelPlacementData.GetRandomPlayableGridIndex());
}

// Going from no item to a first one returns false; only losing or swapping an item counts as a
// change.
bool HelibombAim::Follow(Vec2 position, float distance)
{
    _request.Position = position;
    if (IsCarrier()) {
        // Revaluing a cell each frame isn't needed, so it happens once per 2.5 cells flown: first
        // at 2.6, say, then beyond 5.1. The result of Confirm is dropped because it has already
        // set a new target where the old one fell short.
        if (distance - _lastCheck > checkDistance) {
            _lastCheck = distance;
            (void)Confirm();
        }
        return false;
    }
    const Item* const old = _item;
    LookForItem();
    return old != nullptr && old != _item;
}

bool HelibombAim::Confirm()
{
    if (!IsCarrier())
        return true;
    const GridIndex cell = _levelPlacementData.GetGridIndexAtPosition(_target);
    // The cell may lose up to about half its value before it is given up. With a landing value of
    // 9 the integer division gives 4, so a cell now worth 4 is kept and one worth 3 is replaced.
    // Signs are ignored.
    if (std::abs(_values.GetBlastValue(cell, _request)) >= std::abs(_landingValue / 2))
        return true;
    LookForCell();
    return false;
}

void HelibombAim::End()
{
    _claims.RemoveAll(_request.HelibombId);
}

bool HelibombAim::IsSearching() const
{
    // After half a second without an item this turns false, though LookForItem keeps on searching
    // at its interval.
    return !IsCarrier() && _item == nullptr && _timeWithoutItem < longestSearch;
}

void HelibombAim::LookForCell()
{
    const HelibombTargetManager::Landing landing = _targetManager.RequestLanding(_request);
    _landingValue = landing.Value;
    SetCell(landing.Cell.IsNull() ? _levelPlacementData.GetRandomPlayableGridIndex() : landing.Cell);
}

// Reads the target from the claims rather than from _item, which is only compared and never
// dereferenced here, since the item may be gone by now.
void HelibombAim::LookForItem()
{
    _timeWithoutItem += Time::Delta();
    _untilSearch -= Time::Delta();
    Item* item = _claims.GetTarget(_request.HelibombId);
    if (item == nullptr || IsUsedUp(*item)) {
        // The old claim has to go before a new search, or GetTarget would keep finding it first.
        _claims.RemoveAll(_request.HelibombId);
        item = nullptr;
        if (_item != nullptr) {
            // There may be something else to hit where the item was.
            item =
                _targetManager.RequestTargetIn(_levelPlacementData.GetGridIndexAtPosition(_target), _request);
            // Restarts the half second of searching, and lets the search of the whole board below
            // run in this same call if nothing was found nearby.
            _timeWithoutItem = _untilSearch = Seconds(0);
        }
        if (item == nullptr && _untilSearch <= Seconds(0)) {
            _untilSearch = searchInterval;
            item = _targetManager.RequestTarget(_request);
        }
    }
    // Set anew each frame, so that the target keeps up with an item that moves.
    if (item != nullptr)
        _target = Vec2(item->GetHitPosition(_request.HelibombId));
    else if (_item != nullptr)
        SetCell(_levelPlacementData.GetRandomPlayableGridIndex());
    _item = item;
}

// Whether the item has more claims than health left and this helibomb was the last to claim it.
bool HelibombAim::IsUsedUp(const Item& item) const
{
    // With a health of 2 and three claims, the helibomb that claimed last turns away. Two claims
    // are then left, which is no longer more than the health, so the others fly on.
    return item.CurrentHealth() < _claims.Count(item) &&
           _claims.GetLast(item, HelibombClaims::Kind::Flight) == _request.HelibombId;
}

void HelibombAim::SetCell(const GridIndex& cell)
{
    _target = _levelPlacementData.GetGridIndexPosition(cell);
}

} // namespace game
