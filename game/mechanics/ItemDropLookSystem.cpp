/*
 * Goes over the cells in every loop and adjusts the drawing order and the lean of the items to how
 * they move. The position and state come from LevelData, the direction and path from
 * LevelMoveData. What was last applied is remembered by item index, so that sorting is touched
 * only on a change and the lean can grow from frame to frame.
 */
#include "mechanics/ItemDropLookSystem.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/VisualRoot.h"
#include "board/sorting/VisualParent.h"
#include "engine/Time.h"
#include "mechanics/LevelMoveData.h"

#include <algorithm>

namespace game {

namespace {

// In degrees, and degrees a second.
constexpr float maxTilt = 5;
// From upright, the full 5 degrees take a third of a second.
constexpr float tiltSpeed = 15;

} // namespace

void ItemDropLookSystem::OnLoop()
{
    for (const GridIndex& cell : _levelData.Cells()) {
        const ItemData& itemData = _levelData[cell];
        if (!itemData.IsItem())
            continue;
        const auto index = static_cast<std::size_t>(itemData.Index);
        if (index >= _looks.size())
            _looks.resize(index + 1);
        Look& look = _looks[index];
        // An index may pass to another item, which mustn't inherit the raised state or the lean of
        // the one before.
        if (const ItemHandle item(*itemData.item); look.Owner != item)
            look = {.Owner = item};
        if (itemData.State == ItemState::Idle || itemData.State == ItemState::Dropping)
            Sort(itemData, look);
        Tilt(itemData, look);
    }
}

void ItemDropLookSystem::Sort(const ItemData& itemData, Look& look) const
{
    const ItemMoveData& move = _levelMoveData.MoveData[itemData.gridIndex];
    const bool isSliding = itemData.State == ItemState::Dropping && move.IsSliding();
    // World y grows upwards: with the cell's middle at 2, an item at 2.1 still belongs to this
    // cell and one at 1.9 to the next.
    const bool isHalfWay = itemData.State == ItemState::Dropping &&
                           itemData.Pos.y < _levelPlacementData.GetGridIndexPosition(itemData.gridIndex).y;
    const GridIndex next = isSliding && move.Path.HasPath() ? move.Path.First : itemData.gridIndex.Bottom();
    const GridIndex cell = isHalfWay ? next : itemData.gridIndex;
    // Raised once it passes the middle, and kept so for the rest of the slide, even when it is
    // above the middle of the cell it enters.
    const bool isRaised = isSliding && (isHalfWay || look.IsRaised);
    VisualParent& visualParent = itemData.item->visualParent();
    if (visualParent.Cell().IsSameGrid(cell) && isRaised == look.IsRaised)
        return;
    if (isRaised)
        visualParent.RaiseToLayer(SortingLayer::GroundParticles);
    else if (look.IsRaised && visualParent.Layer() == SortingLayer::GroundParticles)
        visualParent.ResetSorting();
    visualParent.SetOrder(cell);
    look.IsRaised = isRaised;
}

void ItemDropLookSystem::Tilt(const ItemData& itemData, Look& look) const
{
    // A landed item swings upright by itself.
    if (itemData.State != ItemState::Dropping || !itemData.Has(ItemFeatures::CrossDrop)) {
        look.Tilt = 0;
        return;
    }
    const ItemMoveData& move = _levelMoveData.MoveData[itemData.gridIndex];
    // A slide to the left leans by a positive angle, one to the right by a negative one.
    const float target = !move.IsSliding() ? 0 : move.Direction.x < 0 ? maxTilt : -maxTilt;
    if (target == look.Tilt)
        return;
    const float step = tiltSpeed * Time::Delta().count();
    // The clamp shortens the last step, so the lean doesn't overshoot: a frame of 0.02 s turns it
    // by at most 0.3 degrees.
    look.Tilt += std::clamp(target - look.Tilt, -step, step);
    itemData.item->visualRoot().SetCrossDropRotation(look.Tilt);
}

} // namespace game
