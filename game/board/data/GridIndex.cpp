/*
 * Writes a cell as column and row in brackets, then its layer.
 */
#include "board/data/GridIndex.h"

#include <fmt/format.h>

namespace game {

std::string GridIndex::ToString() const
{
    return fmt::format("({},{})#{}", X, Y, Layer);
}

} // namespace game
