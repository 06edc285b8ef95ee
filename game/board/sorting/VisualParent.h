#pragma once

#include "board/sorting/SortingSnapController.h"
#include "engine/Component.h"
#include "engine/graphics/DrawList.h"

#include <vector>

namespace game {

struct FollowerLink : Link {};

// Places all pictures of an item or an effect among those of the board. It stands on the object's root. The
// renderers below say in the template how they lie relative to each other: by an `order` from -15 to 14, and
// by a `layer` where that isn't the one of this.
class VisualParent : public Component, public FollowerLink {
public:
    void Awake() override;

    SortingLayer Layer() const { return _layer; }
    int Order() const { return _order; }
    const GridIndex& Cell() const { return _cell; }

    void SetOrder(const GridIndex& cell);
    // One that SortingSnapController gave out.
    void SetOrderDirectly(int order);

    // The renderers keep their distances. It stays at the order of its cell.
    void UpdateLayer(SortingLayer layer);
    // The same, but never down.
    void RaiseToLayer(SortingLayer layer);
    void UpdateLayerAndSnap(SortingLayer layer, SnappingType type);
    // Above or below all cells of its layer.
    void Snap(SnappingType type);
    // To the layer of the template.
    void ResetSorting();

    // Over the board and the screen around it, for what flies to the goals.
    void SetLayerForGoalCollect();
    void SetMaskInteraction(MaskInteraction interaction);

    // From now on an effect has the order of the item on which it plays, and changes layers with it. Null
    // ends that, as does its own end or the item's.
    void Follow(VisualParent* leader);

private:
    struct Child {
        Renderer* renderer;
        int RelativeLayer;
        int RelativeOrder;
    };

    void Apply();

    SortingSnapController& _snaps = inject;

    SortingLayer _initialLayer = field("layer", SortingLayer::Ground);
    // For what lies under the items of all cells.
    bool _ignoresCell = field("ignoresCell", false);

    std::vector<Child> _children;
    List<VisualParent, FollowerLink> _followers;
    SortingLayer _layer = _initialLayer;
    GridIndex _cell;
    int _order = 0;
};

} // namespace game
