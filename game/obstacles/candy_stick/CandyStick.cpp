/*
 * Keeps a stick's drawing in step with the shape of the board. Each change runs
 * OnBoardShapeChanged, which looks at the eight cells around the stick through FindNeighbor,
 * switches sides and corner pieces on or off and sets _hasOpenSide. That flag decides whether
 * helibombs may aim at the stick, and GetHitPosition picks among the sides that were left active.
 */
#include "obstacles/candy_stick/CandyStick.h"

#include "board/level/BoardShape.h"
#include "board/sorting/VisualParent.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "mechanics/ItemHiderManager.h"
#include "specials/helibomb/HelibombTargetManager.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(CandyStick, Item);

void CandyStick::Awake()
{
    Obstacle::Awake();
    _boardShape.Changed.Add(this, &CandyStick::OnBoardShapeChanged);
}

void CandyStick::OnPopped(int poppedInstanceId)
{
    Obstacle::OnPopped(poppedInstanceId);
    _itemHiderManager.HiderItemPopped(visualParent().Cell());
}

void CandyStick::OnDespawn()
{
    // If this stayed set, a stick that is used again would not fire the signal for its first open
    // side.
    _hasOpenSide = false;
    Obstacle::OnDespawn();
}

Vec3 CandyStick::GetHitPosition(int flightId) const
{
    std::vector<const Transform*> open;
    std::ranges::copy_if(_sides, std::back_inserter(open),
                         [](const Transform* side) { return side->object().IsActive(); });
    // Flights take turns: with two open sides, ids 0, 1 and 2 go to the first, the second and the
    // first again.
    return open.empty() ? transform().Position()
                        : open[static_cast<std::size_t>(flightId) % open.size()]->Position();
}

StickNeighbor CandyStick::FindNeighbor(int right, int down) const
{
    const GridIndex& own = visualParent().Cell();
    const GridIndex cell{own.X + right, own.Y + down};
    if (_boardShape.IsBoard(cell))
        return StickNeighbor::Board;
    return _itemHiderManager.FindHider(cell) != nullptr ? StickNeighbor::Stick : StickNeighbor::Nothing;
}

void CandyStick::OnBoardShapeChanged()
{
    if (PoolInstanceId() < 0)
        return;
    // Rows count downwards, so -1 is the cell above. The order has to match that of _sides.
    const StickNeighbor neighbors[] = {FindNeighbor(0, -1), FindNeighbor(1, 0), FindNeighbor(0, 1),
                                       FindNeighbor(-1, 0)};
    for (std::size_t i = 0; i < std::size(neighbors); ++i)
        _sides[i]->object().SetActive(neighbors[i] == StickNeighbor::Board);
    ShowCorner(_corners[0], -1, -1);
    ShowCorner(_corners[1], 1, -1);
    ShowCorner(_corners[2], 1, 1);
    ShowCorner(_corners[3], -1, 1);

    const bool hadOpenSide = _hasOpenSide;
    _hasOpenSide = std::ranges::count(neighbors, StickNeighbor::Board) > 0;
    // Fires only when the stick turns from closed to open. The flag is already set, so a listener
    // that asks CanHelibombTarget gets true.
    if (_hasOpenSide && !hadOpenSide)
        _bus.Fire(ItemGainedHelibombValueSignal{.GainingItem = *this});
}

void CandyStick::ShowCorner(const Corner& corner, int right, int down) const
{
    const StickNeighbor vertical = FindNeighbor(0, down), horizontal = FindNeighbor(right, 0),
                        across = FindNeighbor(right, down);
    // With board below and nothing to the left or across, the lower left corner gets
    // HorizontalEndAtCorner, which is 3, so Pieces[2] shows. None is 0 and matches no piece.
    const auto shown = static_cast<std::size_t>(FindStickCorner(vertical, horizontal, across));
    for (std::size_t i = 0; i < corner.Pieces.size(); ++i)
        corner.Pieces[i]->object().SetActive(i + 1 == shown);
    // The sticks on both sides of the corner belong together. One of them draws it for both.
    corner.Inside.object().SetActive(horizontal == StickNeighbor::Board && vertical != StickNeighbor::Board &&
                                     across == StickNeighbor::Stick);
}

} // namespace game
