#pragma once

#include "board/data/GridIndex.h"

namespace game {

enum class PathBlocking { Off, On };

// A rectangle of cells, its ends included, into which nothing falls while its owner works there.
struct PhantomWall {
    // A transaction's Id, or an owner that LevelPhantomWallData has made.
    int OwnerTransactionId;
    int StartX, StartY;
    int EndX, EndY;
    // Items don't even plan to fall through it.
    PathBlocking pathBlocking = PathBlocking::On;

    static PhantomWall AsSingleGrid(int ownerTransactionId, const GridIndex& cell,
                                    PathBlocking pathBlocking = PathBlocking::On)
    {
        return {ownerTransactionId, cell.X, cell.Y, cell.X, cell.Y, pathBlocking};
    }

    // The cell and as many more to the right of it, or below it.
    static PhantomWall AsRow(int ownerTransactionId, const GridIndex& start, int more)
    {
        return {ownerTransactionId, start.X, start.Y, start.X + more, start.Y};
    }
    static PhantomWall AsColumn(int ownerTransactionId, const GridIndex& start, int more)
    {
        return {ownerTransactionId, start.X, start.Y, start.X, start.Y + more};
    }

    bool operator==(const PhantomWall&) const = default;
};

} // namespace game
