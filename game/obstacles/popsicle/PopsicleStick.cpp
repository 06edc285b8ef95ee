/*
 * Walks over the tiles beside a machine in a parsed level, one direction after the other, and
 * returns the first run it finds.
 */
#include "obstacles/popsicle/PopsicleStick.h"

#include "board/data/ItemId.h"
#include "board/data/LevelParseData.h"

namespace game {

PopsicleStick PopsicleStick::Find(const LevelParseData& level, const GridIndex& machine)
{
    static constexpr struct {
        LevelDirection Direction;
        int ItemId;
        int X, Y;
    } ways[] = {
        {LevelDirection::Top,    ItemId::PopsicleProxy,      0,  -1},
        {LevelDirection::Right,  ItemId::PopsicleProxyRight, 1,  0 },
        {LevelDirection::Bottom, ItemId::PopsicleProxyDown,  0,  1 },
        {LevelDirection::Left,   ItemId::PopsicleProxyLeft,  -1, 0 },
    };
    for (const auto& way : ways) {
        PopsicleStick stick{.Direction = way.Direction};
        GridIndex cell{machine.X + way.X, machine.Y + way.Y, machine.Layer};
        // Each direction has its own tile id, so a tile meant for the right doesn't count above
        // the machine. Tiles beyond the tenth are left out.
        while (stick.Cells.size() < MaxLength && level.IdAt(cell) == way.ItemId) {
            stick.Cells.push_back(cell);
            cell = {cell.X + way.X, cell.Y + way.Y, cell.Layer};
        }
        if (!stick.Cells.empty())
            return stick;
    }
    // No cells and the direction Center.
    return {};
}

} // namespace game
