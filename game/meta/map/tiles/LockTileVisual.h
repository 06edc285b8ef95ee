#pragma once

#include "engine/Component.h"
#include "engine/Task.h"
#include "meta/map/tiles/TapArea.h"

namespace game {

class TileSortingParent;
struct TileData;

// The plot of a tile before it is built, with a sign that shows what will come.
class LockTileVisual : public Component {
public:
    void Init(const TileData& tile);

    // It is for sale from now on.
    Task<> PlayLockAnimation();
    // The builders clear it away.
    Task<> PlayExitAnimation();

    const TapArea& tapArea() const { return _tapArea; }

private:
    void Awake() override;

    Skeleton& _skeleton = field("skeleton");
    TileSortingParent& _sortingParent = field("sortingParent");

    TapArea _tapArea;
};

} // namespace game
