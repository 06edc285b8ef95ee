/*
 * Shows the movement data of items on the board and of those waiting in the spawners. A spawner's
 * item has no cell of its own, so it is shown at the top cell of the spawner's control grid, and
 * GetItem and GetMoveData choose the source for a cell by that rule. Notes, tooltips and item
 * lookups all follow it, which lets a tooltip stay with an item that starts in a spawner. Tick
 * reads the keys and sets the two toggles, and Draw reads these toggles to decide which lines each
 * item gets.
 */
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelSpawnData.h"
#include "devtools/layers/BaseLevelDataDebugLayer.h"
#include "devtools/layers/BoardLines.h"
#include "engine/Time.h"
#include "engine/container/Hooks.h"
#include "engine/input/Input.h"
#include "engine/text/Label.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "mechanics/LevelMoveData.h"

#include <array>
#include <cmath>
#include <fmt/format.h>

namespace game {

namespace {

// Cut off, not rounded: what isn't quite there yet mustn't look as if it were.
float Truncate(float value)
{
    // For example, 1.9996 becomes 1.999, where formatting it with three decimals alone would print
    // 2.000.
    return std::trunc(value * 1000) / 1000;
}

std::string_view GetDirectionName(Vec2 direction)
{
    // Only x is looked at, with a small tolerance for rounding errors: 0.005 still counts as
    // straight down, while -0.7 is to the left. The names take it for granted that items fall
    // downwards.
    const bool isStraight = direction.x > -0.01f && direction.x < 0.01f;
    return isStraight ? "Down" : direction.x < 0 ? "Left-Down" : "Right-Down";
}

std::string Describe(const DropPath& path)
{
    if (!path.HasPath())
        return "No Path.";
    std::string text = fmt::format("1. ({}, {})", path.First.X, path.First.Y);
    if (path.HasSecondPath())
        text += fmt::format("  ->   2. ({}, {})", path.Last.X, path.Last.Y);
    return text;
}

std::string Describe(const ItemMoveData& item)
{
    if (item.IsNull())
        return "No item.";
    const Vec2 velocity = item.Velocity();
    return fmt::format("State: {}\n\nPos: ({:.2f}, {:.2f})\n\n{}\n\nSpeed: {:.2f}\nDirection: {}\n"
                       "Velocity: ({:.2f}, {:.2f})\nAcceleration: {}\n\nGridIndex: {}\nIndex: {}",
                       NameOf(item.State), item.Pos.x, item.Pos.y, Describe(item.Path), item.Speed,
                       GetDirectionName(item.Direction), velocity.x, velocity.y,
                       DropConstantValues::Acceleration, item.gridIndex.ToString(), item.Index);
}

// Neighbours that fall to the same cell are told apart.
const Color& GetColor(int itemIndex)
{
    static constexpr std::array colors{Color::FromHex(0xFF4040), Color::FromHex(0x40FF40),
                                       Color::FromHex(0x60A0FF), Color::FromHex(0xFFD020),
                                       Color::FromHex(0xFF60FF), Color::FromHex(0x40FFFF),
                                       Color::FromHex(0xFF9040)};
    // The colors repeat after seven items, so items 2 and 9 share one. The remainder of an
    // unsigned number stays inside the array whatever the index is.
    return colors[static_cast<std::size_t>(itemIndex) % colors.size()];
}

} // namespace

// How items fall, those above the board included: the key P shows the paths that they plan, and O where they
// really are.
class LevelItemMoveDataDebugLayer : public BaseLevelDataDebugLayer, public Tickable {
public:
    void Tick() override
    {
        // Set before the check for a focused text input, so the header keeps running while someone
        // types.
        _header.SetText(
            fmt::format("dt: {:.3f}\nFrameCount: {}", Truncate(Time::Delta().count()), Time::FrameCount()));
        // Otherwise a "p" or "o" typed into a text input would also switch the lines.
        if (TextInput::Focused() != nullptr)
            return;
        if (Input::IsPressed(Key('p')))
            _paths.SetOn(!_paths.IsOn());
        if (Input::IsPressed(Key('o')))
            _boxes.SetOn(!_boxes.IsOn());
    }

    bool HasNote(const GridIndex& cell) const override
    {
        // The top of a spawner can lie in the row above the board, at y = -1, and needs a view
        // there too.
        return BaseLevelDataDebugLayer::HasNote(cell) || FindSpawner(cell) != nullptr;
    }

    Note GetNote(const GridIndex& cell) const override
    {
        const ItemMoveData& item = GetMoveData(cell);
        // An empty spawner says so, to be told apart from an ordinary empty cell, which stays
        // blank.
        if (item.IsNull())
            return {FindSpawner(cell) != nullptr ? "No item." : ""};
        std::string text;
        if (item.Inertia > 0s)
            text = fmt::format("Inertia{:.3f}\n", Truncate(item.Inertia.count()));
        return {text + fmt::format("{}\n({}) ({}, {})\n{}\n{:.3f}", GetItemName(GetItem(cell).Id), item.Index,
                                   cell.X, cell.Y, NameOf(item.State), Truncate(item.Speed))};
    }

    std::string GetTooltipText(const GridIndex& cell) const override { return Describe(GetMoveData(cell)); }

    int GetItemIndex(const GridIndex& cell) const override { return GetItem(cell).Index; }

    GridIndex FindGridIndexWithItemIndex(int itemIndex) const override
    {
        // Spawners and NewlySpawnedItems run in parallel: entry i of one belongs to entry i of the
        // other. An item still in a spawner is reported at the spawner's top cell, the same cell
        // at which GetItem shows it. Other items are left to the base class.
        for (std::size_t i = 0; i < _levelSpawnData.NewlySpawnedItems.size(); ++i)
            if (_levelSpawnData.NewlySpawnedItems[i].Index == itemIndex)
                return _levelSpawnData.Spawners()[i].ControlGrid.Top();
        return BaseLevelDataDebugLayer::FindGridIndexWithItemIndex(itemIndex);
    }

    void Draw(BoardLines& lines) const override
    {
        for (const GridIndex& cell : _levelData.Cells())
            Draw(_levelMoveData.MoveData[cell], lines);
        // These items are in no cell's move data, so the loop over the cells misses them.
        for (const ItemMoveData& item : _levelMoveData.SpawnerMoveData)
            Draw(item, lines);
    }

private:
    // The spawner whose note is shown in this cell, or null.
    const SpawnerData* FindSpawner(const GridIndex& cell) const
    {
        for (const SpawnerData& spawner : _levelSpawnData.Spawners())
            if (spawner.ControlGrid.Top() == cell)
                return &spawner;
        return nullptr;
    }
    std::size_t NumberOf(const SpawnerData& spawner) const
    {
        // The number is the distance from the first spawner in memory. It therefore needs a
        // reference to the element in Spawners() itself, as FindSpawner returns it; a copy would
        // give a meaningless number.
        return static_cast<std::size_t>(&spawner - _levelSpawnData.Spawners().data());
    }
    const ItemData& GetItem(const GridIndex& cell) const
    {
        const SpawnerData* const spawner = FindSpawner(cell);
        // The spawner is asked first, so at its top cell the new item takes the place of whatever
        // the level data has there.
        return spawner != nullptr ? _levelSpawnData.NewlySpawnedItems[NumberOf(*spawner)] : _levelData[cell];
    }
    const ItemMoveData& GetMoveData(const GridIndex& cell) const
    {
        const SpawnerData* const spawner = FindSpawner(cell);
        return spawner != nullptr ? _levelMoveData.SpawnerMoveData[NumberOf(*spawner)]
                                  : _levelMoveData.MoveData[cell];
    }

    void Draw(const ItemMoveData& item, BoardLines& lines) const
    {
        if (item.IsNull())
            return;
        // Slightly smaller than a cell, so that the boxes of items resting side by side don't
        // touch.
        if (_boxes.IsOn())
            lines.DrawSquare(item.Pos, 0.9f, GetColor(item.Index));
        if (!_paths.IsOn() || !item.Path.HasPath())
            return;
        // Shifts the path sideways by the item's index, so that paths through the same cells don't
        // cover each other. The remainder minus 4 runs from -4 to 4, which makes at most 0.24 to
        // either side: item 20 has 20 % 9 - 4 = -2 and is shifted by -0.12.
        const Vec2 aside(0.06f * static_cast<float>(item.Index % 9 - 4), 0);
        // The line starts where the item is now, not at the center of its cell, and so shortens as
        // the item falls.
        std::vector<Vec2> points{item.Pos + aside,
                                 _levelPlacementData.GetGridIndexPosition(item.Path.First) + aside};
        if (item.Path.HasSecondPath())
            points.push_back(_levelPlacementData.GetGridIndexPosition(item.Path.Last) + aside);
        lines.Draw(std::move(points), GetColor(item.Index));
    }

    LevelMoveData& _levelMoveData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelSpawnData& _levelSpawnData = inject;

    Label& _header = field("header");
    Toggle& _paths = field("paths");
    Toggle& _boxes = field("boxes");
};

REGISTER_COMPONENT(LevelItemMoveDataDebugLayer, BaseLevelDataDebugLayer);

} // namespace game
