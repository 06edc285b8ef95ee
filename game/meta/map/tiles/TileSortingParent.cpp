/*
 * Remembers renderers with their original orders and moves them together to a cell's place or to
 * another layer. The pointers are not owned, so the renderers must outlive this object's use.
 */
#include "meta/map/tiles/TileSortingParent.h"

#include "engine/graphics/Renderer.h"
#include "engine/scene/Object.h"
#include "meta/map/episodes/TileIndex.h"

namespace game {

TileSortingParent::TileSortingParent(const Object& object, int offset)
{
    for (Renderer* const renderer : object.AllBelow<Renderer>(/*alsoInactive*/ true))
        _children.push_back({.renderer = renderer, .RelativeOrder = renderer->SortingOrder() + offset});
}

void TileSortingParent::SetSortingOrder(const TileIndex& cell)
{
    // Starts from the remembered order, not the current one, so repeated calls don't add up: order
    // 3 on a cell of value 100 gives 103 each time.
    for (const Child& child : _children)
        child.renderer->SetSortingOrder(cell.SortValue() + child.RelativeOrder);
}

void TileSortingParent::SetSortingLayer(std::string_view layer)
{
    for (const Child& child : _children)
        child.renderer->SetSortingLayer(layer);
}

} // namespace game
