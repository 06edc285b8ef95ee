/*
 * Handles the map's developer key, unless a text is being written or the map has no tiles yet.
 */
#include "devtools/MapDeveloperKeys.h"

#include "app/BuildData.h"
#include "engine/input/Input.h"
#include "engine/ui/TextInput.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/MapData.h"

namespace game {

void MapDeveloperKeys::Tick()
{
    if (!_buildData.IsDevBuild || TextInput::Focused() != nullptr || !Input::IsPressed(Key::F7) ||
        _mapManager.Tiles().empty())
        return;
    const int missing = _mapData.GetMissingTileCount();
    // The argument is how many tiles stay unbuilt: with 5 missing it is 1, and with 1 missing it
    // is 0.
    if (missing > 0)
        _mapManager.DebugUnlockTiles(missing > 1 ? 1 : 0);
}

} // namespace game
