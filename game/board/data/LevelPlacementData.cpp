/*
 * Turns the parsed level into a map of wall, separator and playable cells and converts between
 * cells and world positions. Initialize has to run first: it classifies the cells, derives the
 * world position of the board's upper left corner from the rectangle around those that aren't
 * wall, and finally marks the grounds. The queries only read these results. Rows count downward
 * while the world's y grows upward, so each conversion flips y.
 */
#include "board/data/LevelPlacementData.h"

#include "board/data/ItemId.h"
#include "board/data/LevelParseData.h"
#include "engine/Random.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

constexpr Vec2 largestBoard{LevelConstants::MaxWidth, LevelConstants::MaxHeight};

} // namespace

void LevelPlacementData::Initialize(const LevelParseData& level)
{
    _width = level.Width;
    _height = level.Height;
    _shapes.Fill(Shape::Wall);
    // Inverted bounds, so that the first cell that isn't wall replaces both. Without such a cell
    // they stay inverted and contain nothing.
    _firstPlayable = {_width, _height};
    _lastPlayable = {-1, -1};
    for (int x = 0; x < _width; ++x)
        for (int y = 0; y < _height; ++y) {
            const int id = level.MainId(x, y);
            if (id == ItemId::Wall)
                continue;
            _shapes[{x, y}] = id == ItemId::SpawnSeparator ? Shape::Separator : Shape::Playable;
            _firstPlayable = {std::min(_firstPlayable.X, x), std::min(_firstPlayable.Y, y)};
            _lastPlayable = {std::max(_lastPlayable.X, x), std::max(_lastPlayable.Y, y)};
        }

    // The + 1 reaches the far edge of the last cell: columns 1 to 3 span 1 to 4, with the middle
    // at 2.5.
    const Vec2 middle{static_cast<float>(_firstPlayable.X + _lastPlayable.X + 1) * 0.5f,
                      -static_cast<float>(_firstPlayable.Y + _lastPlayable.Y + 1) * 0.5f};
    _topLeft = _gameplayAreaOffset.Value - middle;
    FindGrounds();
}

void LevelPlacementData::FindGrounds()
{
    _grounds.Fill(false);
    for (int x = 0; x < _width; ++x) {
        bool hasGround = false;
        // Goes upward, so the first playable cell met in a section is its lowest. A wall leaves
        // hasGround as it is; only a separator starts a new section.
        for (int y = _height - 1; y >= 0; --y) {
            const Shape shape = _shapes[{x, y}];
            if (shape == Shape::Playable && !hasGround)
                _grounds[{x, y}] = hasGround = true;
            else if (shape == Shape::Separator)
                hasGround = false;
        }
    }
}

LevelPlacementData::Shape LevelPlacementData::ShapeAt(const GridIndex& cell) const
{
    const bool isInside = cell.X >= 0 && cell.X < _width && cell.Y >= 0 && cell.Y < _height;
    return isInside ? _shapes[cell] : Shape::Wall;
}

GridIndex LevelPlacementData::GetGridIndexAtPosition(Vec2 position) const
{
    // A cast alone would round toward zero and put -0.5, which is left of the board, into column
    // 0.
    return {static_cast<int>(std::floor(position.x - _topLeft.x)),
            static_cast<int>(std::floor(_topLeft.y - position.y))};
}

bool LevelPlacementData::IsPointInLevelBounds(Vec2 position) const
{
    return Rect{_topLeft - Vec2(0, largestBoard.y), _topLeft + Vec2(largestBoard.x, 0)}.Contains(position);
}

bool LevelPlacementData::IsGridIndexInPlayableBounds(const GridIndex& cell) const
{
    return cell.X >= _firstPlayable.X && cell.X <= _lastPlayable.X && cell.Y >= _firstPlayable.Y &&
           cell.Y <= _lastPlayable.Y;
}

bool LevelPlacementData::HasWallAt(const GridIndex& cell) const
{
    return cell.Layer == GridIndex::MainLayer && ShapeAt(cell) == Shape::Wall;
}

bool LevelPlacementData::HasSpawnSeparatorAt(const GridIndex& cell) const
{
    return cell.Layer == GridIndex::MainLayer && ShapeAt(cell) == Shape::Separator;
}

int LevelPlacementData::GetTopWallCount(int x) const
{
    int y = 0;
    // The height check ends the loop in a column full of walls, since ShapeAt reports walls below
    // the board too.
    while (y < _height && ShapeAt({x, y}) == Shape::Wall)
        ++y;
    return y;
}

bool LevelPlacementData::IsOnGround(const GridIndex& cell) const
{
    // ShapeAt comes before _grounds, which is thus read only inside the board.
    return cell.Layer == GridIndex::MainLayer && ShapeAt(cell) == Shape::Playable && _grounds[cell];
}

GridIndex LevelPlacementData::GetNextGround(const GridIndex& cell) const
{
    for (GridIndex next{cell.X, cell.Y}; next.Y < _height; ++next.Y)
        if (IsOnGround(next))
            return next;
    return GridIndex::Null;
}

GridIndex LevelPlacementData::GetRandomPlayableGridIndex() const
{
    // Draws again until a playable cell comes up, so the level needs at least one.
    for (;;) {
        const int x = Random::Range(0, _width);
        const GridIndex cell{x, Random::Range(0, _height)};
        if (_shapes[cell] == Shape::Playable)
            return cell;
    }
}

} // namespace game
