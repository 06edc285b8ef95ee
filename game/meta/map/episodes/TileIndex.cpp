/*
 * Writes a cell as text without spaces, so Null becomes "(-1,-1)".
 */
#include "meta/map/episodes/TileIndex.h"

#include <fmt/format.h>

namespace game {

std::string TileIndex::ToString() const
{
    return fmt::format("({},{})", X, Y);
}

} // namespace game
