#pragma once

#include "board/data/Grid.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"

namespace game {

struct LevelParseData;

// Position of the centre of the playable cells in the world. BoardRoom sets it.
struct GameplayAreaOffset {
    Vec2 Value{0, 0};
};

// The shape of the board and its place in the world: a cell is a unit, y grows upward. The shape comes from
// the level and stays, whatever happens to the items.
class LevelPlacementData {
public:
    void Initialize(const LevelParseData& level);

    // The centre of a cell, also outside the board.
    Vec2 GetGridIndexPosition(const GridIndex& cell) const
    {
        return {_topLeft.x + 0.5f + static_cast<float>(cell.X),
                _topLeft.y - 0.5f - static_cast<float>(cell.Y)};
    }
    // The main layer's cell at this position, even outside the board.
    GridIndex GetGridIndexAtPosition(Vec2 position) const;

    // The rectangle that a board of the largest size would cover, starting at this board's cell (0, 0).
    Vec2 TopLeft() const { return _topLeft; }
    bool IsPointInLevelBounds(Vec2 position) const;

    // The middle of the playable cells.
    Vec2 BoardCenter() const { return _gameplayAreaOffset.Value; }
    bool IsGridIndexInPlayableBounds(const GridIndex& cell) const;

    // Whether items can lie in the cell, on whatever layer.
    bool IsPlayable(const GridIndex& cell) const { return ShapeAt(cell) == Shape::Playable; }
    // Outside the board everything is wall. Only the main layer has walls and separators.
    bool HasWallAt(const GridIndex& cell) const;
    bool HasSpawnSeparatorAt(const GridIndex& cell) const;
    // How many cells of the column, from the top, are wall.
    int GetTopWallCount(int x) const;

    // Separators divide a column into sections. The lowest cell of each section is a ground.
    bool IsOnGround(const GridIndex& cell) const;
    // The cell itself, or the next ground below it; Null where there is none.
    GridIndex GetNextGround(const GridIndex& cell) const;

    GridIndex GetRandomPlayableGridIndex() const;

private:
    enum class Shape : std::uint8_t { Playable, Wall, Separator };

    void FindGrounds();
    // A wall outside the board.
    Shape ShapeAt(const GridIndex& cell) const;

    GameplayAreaOffset& _gameplayAreaOffset = inject;

    int _width = 0;
    int _height = 0;
    Grid<Shape> _shapes;
    Grid<bool> _grounds;
    Vec2 _topLeft{0, 0};
    // The upper left and the lower right cell of the rectangle around the playable cells.
    GridIndex _firstPlayable;
    GridIndex _lastPlayable;
};

} // namespace game
