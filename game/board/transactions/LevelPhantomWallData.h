#pragma once

#include "board/data/Grid.h"
#include "board/transactions/PhantomWall.h"

#include <vector>

namespace game {

// The phantom walls that stand now. The board can't be at rest while there are any. Those owned by the Id of
// a transaction go when it finishes; others have to be removed by whoever put them up.
class LevelPhantomWallData {
public:
    LevelPhantomWallData();
    void Initialize(int width, int height);

    // An owner for walls that have to go before their transaction finishes. The caller removes them with
    // RemoveAllPhantomWalls.
    int MakeOwner() { return --_lastOwner; }

    void AddPhantomWall(const PhantomWall& wall);
    // Does nothing where there is no such wall.
    void RemovePhantomWall(const PhantomWall& wall);
    void RemoveAllPhantomWalls(int ownerTransactionId);
    // The wall stays, but items may plan to fall through it.
    void RemovePathBlock(const PhantomWall& wall);

    bool IsThereAnyPhantomWalls() const { return !_walls.empty(); }
    bool IsInAnyPhantomWall(const GridIndex& cell) const { return _counts[cell].Walls > 0; }
    bool IsPathBlocking(const GridIndex& cell) const { return _counts[cell].PathBlockers > 0; }
    int GetWallCountAt(const GridIndex& cell) const { return _counts[cell].Walls; }

private:
    struct Count {
        int Walls = 0;
        int PathBlockers = 0;
    };

    void ChangeWallCounts(const PhantomWall& wall, int difference);

    std::vector<PhantomWall> _walls;
    Grid<Count> _counts;
    int _lastOwner = 0;
    int _width = 0;
    int _height = 0;
};

} // namespace game
