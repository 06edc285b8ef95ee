#pragma once

#include "board/sorting/SortingSnapController.h"
#include "engine/graphics/DrawList.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

struct FollowerLink : Link {};

// Places all pictures of an item or an effect among those of the board. It belongs on the root object. The
// renderers of the root and its children say in the template how they lie relative to each other: by an
// `order` from -15 to 14, and by a `layer` if that isn't the layer of the VisualParent.
class VisualParent : public Component, public FollowerLink {
public:
    void Awake() override;

    SortingLayer Layer() const { return _layer; }
    int Order() const { return _order; }
    const GridIndex& Cell() const { return _cell; }

    void SetOrder(const GridIndex& cell);
    // Sets an order independent of the cell.
    void SetOrderDirectly(int order);

    // Moves all renderers to this layer and keeps the distances between them. They get the order of the cell
    // again, which ends an earlier Snap().
    void UpdateLayer(SortingLayer layer);
    // Like UpdateLayer, but never down.
    void RaiseToLayer(SortingLayer layer);
    void UpdateLayerAndSnap(SortingLayer layer, SnappingType type);
    // Draws the pictures above or below all cells of their layer.
    void Snap(SnappingType type);
    // Returns to the layer of the template and the order of the cell.
    void ResetSorting();

    // Draws the pictures over the board and the screen around it, for a flight to the goal panel.
    void SetLayerForGoalCollect();
    void SetMaskInteraction(MaskInteraction interaction);

    // Takes over the order of the leader and moves along when its layer changes, as an effect does with the
    // item on which it plays. Ends with Follow(nullptr) or when one of the two is gone.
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
    // For pictures that lie under those of all cells, whatever their own cell is.
    bool _ignoresCell = field("ignoresCell", false);

    std::vector<Child> _children;
    List<VisualParent, FollowerLink> _followers;
    SortingLayer _layer = _initialLayer;
    GridIndex _cell;
    int _order = 0;
};

} // namespace game
