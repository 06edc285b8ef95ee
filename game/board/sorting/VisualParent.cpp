/*
 * Sorts all renderers below an object as one, and takes its followers along. Awake records how
 * each renderer lies relative to the object; later changes of layer or order end in Apply, which
 * adds these offsets again. Followers get the leader's order but keep their own distance in
 * layers.
 */
#include "board/sorting/VisualParent.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/Object.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(VisualParent);

// The comma expression is only there to run Define while globals are initialised.
[[maybe_unused]] static const bool layersAreDefined = (SortingLayers::Define<SortingLayer>(), true);

namespace {

constexpr int defaultLayer = 0;

SortingLayer Move(SortingLayer layer, int by)
{
    constexpr int highest = static_cast<int>(SortingLayer::RoofParticles);
    return static_cast<SortingLayer>(std::clamp(static_cast<int>(layer) + by, 0, highest));
}

} // namespace

void VisualParent::Awake()
{
    for (Renderer* const renderer : object().AllBelow<Renderer>(/*alsoInactive*/ true)) {
        // A renderer in the default layer has no offset and takes the object's own layer.
        const int layer = renderer->SortingLayer();
        _children.push_back(
            {.renderer = renderer,
             .RelativeLayer = layer != defaultLayer ? layer - SortingLayers::Number(_initialLayer) : 0,
             .RelativeOrder = renderer->SortingOrder()});
    }
    SetOrder(_cell);
}

void VisualParent::SetOrder(const GridIndex& cell)
{
    _cell = cell;
    SetOrderDirectly(_ignoresCell ? SortingSystem::LowestOrder : SortingSystem::GetOrder(cell));
}

void VisualParent::SetOrderDirectly(int order)
{
    _order = order;
    Apply();
    _followers.ForEach([order](VisualParent& follower) { follower.SetOrderDirectly(order); });
}

void VisualParent::UpdateLayer(SortingLayer layer)
{
    const int difference = static_cast<int>(layer) - static_cast<int>(_layer);
    _layer = layer;
    // Followers move first, as each of them sets the order of its own cell. SetOrder below then
    // gives them the leader's order again.
    _followers.ForEach(
        [difference](VisualParent& follower) { follower.UpdateLayer(Move(follower._layer, difference)); });
    SetOrder(_cell);
}

void VisualParent::RaiseToLayer(SortingLayer layer)
{
    // When the object is already there or higher, its order stays as well, even a snapped one.
    if (layer > _layer)
        UpdateLayer(layer);
}

void VisualParent::UpdateLayerAndSnap(SortingLayer layer, SnappingType type)
{
    // Must come before Snap, because it sets the order back to that of the cell.
    UpdateLayer(layer);
    Snap(type);
}

void VisualParent::Snap(SnappingType type)
{
    SetOrderDirectly(_snaps.SnapLayer(_layer, type));
}

void VisualParent::ResetSorting()
{
    _layer = _initialLayer;
    _followers.ForEach([](VisualParent& follower) { follower.ResetSorting(); });
    SetOrder(_cell);
}

void VisualParent::SetLayerForGoalCollect()
{
    object().SetLayer(ObjectLayer::UI);
    UpdateLayerAndSnap(SortingLayer::RoofParticles, SnappingType::Ceiling);
}

void VisualParent::SetMaskInteraction(MaskInteraction interaction)
{
    for (const Child& child : _children)
        child.renderer->SetMask(interaction);
}

void VisualParent::Follow(VisualParent* leader)
{
    // Leaves the old leader first, so there is one at most. With null the last order stays.
    // Leaders must not form a ring, as orders are passed down recursively.
    FollowerLink::Leave();
    if (leader == nullptr)
        return;
    leader->_followers.Add(*this);
    SetOrderDirectly(leader->_order);
}

void VisualParent::Apply()
{
    for (const Child& child : _children) {
        // Clamped anew each time, so that the stored offset survives a stay at the highest layer.
        child.renderer->SetSortingLayer(Move(_layer, child.RelativeLayer));
        child.renderer->SetSortingOrder(_order + child.RelativeOrder);
    }
}

} // namespace game
