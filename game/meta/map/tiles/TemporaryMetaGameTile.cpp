#include "engine/Log.h"
#include "engine/animation/Skeleton.h"
#include "engine/scene/Object.h"
#include "meta/map/tiles/Tile.h"
#include "meta/map/tiles/TileVisual.h"

namespace game {

// Stands, in red, for a tile that nobody has drawn yet.
class TemporaryMetaGameTile : public Tile {
public:
    Task<> Init(Parts parts) override
    {
        co_await Tile::Init(parts);
        Visual().object().Get<Skeleton>().SetTint({1, 0, 0, 1});
        Log::E("TemporaryMetaGameTile", "Tile, {}, still has Temporary Meta Game Tile on it. Fix it!",
               Data().Id);
    }
};
REGISTER_COMPONENT(TemporaryMetaGameTile, Tile);

} // namespace game
