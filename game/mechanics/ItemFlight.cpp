/*
 * Lifts an item above the others and eases it to its target, then restores its sorting.
 */
#include "mechanics/ItemFlight.h"

#include "board/items/Item.h"
#include "board/sorting/VisualParent.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game {

void ItemFlight::Begin(const Item& item, Vec2 target)
{
    item.visualParent().UpdateLayerAndSnap(SortingLayer::GroundParticles, SnappingType::Ceiling);
    // Short flights swing out more than long ones.
    constexpr float longestFlight = 14.2126f;
    Transform& transform = item.transform();
    // The share stops at 1, so the swing runs from 1.35 for the shortest flights down to 0.3; half
    // the longest distance gives 0.825.
    const float share = std::min(glm::distance(Vec2(transform.Position()), target) / longestFlight, 1.0f);
    transform.MoveTo(Vec3(target, 0), Duration, Ease::InOutBack(1.35f - 1.05f * share));
}

void ItemFlight::End(const ItemData& itemData)
{
    VisualParent& visualParent = itemData.item->visualParent();
    visualParent.ResetSorting();
    visualParent.SetOrder(itemData.gridIndex);
}

} // namespace game
