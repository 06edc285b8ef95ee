/*
 * Keeps the standing walls in a list and, beside it, how many walls and path blockers cover each
 * cell, so that a question about a cell needs no search. Every change to the list goes with the
 * same change to the counts. Initialize comes first, because walls are clipped to its size.
 */
#include "board/transactions/LevelPhantomWallData.h"

#include <algorithm>

namespace game {

LevelPhantomWallData::LevelPhantomWallData()
{
    _walls.reserve(512);
}

void LevelPhantomWallData::Initialize(int width, int height)
{
    _width = width;
    _height = height;
}

void LevelPhantomWallData::AddPhantomWall(const PhantomWall& wall)
{
    _walls.push_back(wall);
    ChangeWallCounts(wall, 1);
}

void LevelPhantomWallData::RemovePhantomWall(const PhantomWall& wall)
{
    // All fields have to match, the path blocking included. Of several equal walls only one goes.
    const auto found = std::ranges::find(_walls, wall);
    if (found == _walls.end())
        return;
    _walls.erase(found);
    ChangeWallCounts(wall, -1);
}

void LevelPhantomWallData::RemoveAllPhantomWalls(int ownerTransactionId)
{
    std::erase_if(_walls, [&](const PhantomWall& wall) {
        if (wall.OwnerTransactionId != ownerTransactionId)
            return false;
        // The wall leaves the counts in the same pass, since erase_if asks once for each wall.
        ChangeWallCounts(wall, -1);
        return true;
    });
}

void LevelPhantomWallData::RemovePathBlock(const PhantomWall& wall)
{
    RemovePhantomWall(wall);
    PhantomWall open = wall;
    open.pathBlocking = PathBlocking::Off;
    AddPhantomWall(open);
}

// A wall may reach beyond the board.
void LevelPhantomWallData::ChangeWallCounts(const PhantomWall& wall, int difference)
{
    // On a board 4 wide, a wall from x 2 to 9 counts on columns 2 and 3.
    for (int x = std::max(wall.StartX, 0); x <= std::min(wall.EndX, _width - 1); ++x)
        for (int y = std::max(wall.StartY, 0); y <= std::min(wall.EndY, _height - 1); ++y) {
            _counts[{x, y}].Walls += difference;
            if (wall.pathBlocking == PathBlocking::On)
                _counts[{x, y}].PathBlockers += difference;
        }
}

} // namespace game
