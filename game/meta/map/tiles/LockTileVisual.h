#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Task.h"
#include "meta/map/tiles/TileSortingParent.h"

#include <vector>

namespace game {

enum class TileStatus;
struct TileData;

// The plot of a tile before it is built. Once it is for sale, a sign shows what will come.
class LockTileVisual : public Component {
public:
    // The emblem may be null.
    void Init(const TileData& tile, TileStatus status, const Sprite* emblem);

    // The tile comes up for sale.
    Task<> PlayLockAnimation();
    // The builders clear away the sign.
    Task<> PlayExitAnimation();
    // Call this when the building appears on the plot, whose trees would stick out of it otherwise.
    void FadeOut();

    // Whether a touch at this point of the world hits the ground or what stands on it.
    bool IsHit(Vec2 point) const;

private:
    void Awake() override;

    Skeleton& _skeleton = field("skeleton");
    // Some signs have their own picture.
    SpriteRenderer* _emblem = field("emblem");

    // The sign and other things on the ground, in the object's own space.
    std::vector<Rect> _things;
    TileSortingParent _sortingParent;
};

} // namespace game
