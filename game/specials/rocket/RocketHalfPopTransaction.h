#pragma once

#include "board/data/LevelDirection.h"
#include "board/transactions/Transaction.h"
#include "specials/Blast.h"

namespace game {

class EffectsManager;
class LevelData;
class LevelPhantomWallData;
class LevelPlacementData;
class SpreadingItemController;

// The halves of a rocket that fly to both sides along the same lines. Their walls keep the way free of
// falling items until they are gone.
struct RocketAxis {
    int WallOwnerId = 0;
    bool IsColumn = false;

    // How many halves are still over the board, how many of these fly up, and how many are still in sight.
    int OnBoard = 0;
    int RisingOnBoard = 0;
    int InSight = 0;

    // Whether the walls can be removed. In a column only halves that fly up matter, since falling items don't
    // catch up with those that fly down.
    bool IsWayFree() const { return (IsColumn ? RisingOnBoard : OnBoard) == 0; }
};

struct RocketHalfData {
    GridIndex Start;
    LevelDirection Direction;
    PopSource Source;
    // The effect that shows the half; its picture points to the right.
    std::string_view Effect;
};

// A half of a rocket or of the cutter: it flies in a straight line and pops all that it passes, until it is
// out of sight.
class RocketHalfPopTransaction : public Transaction {
public:
    // In cells a second, along rows and columns.
    static constexpr float Speed = 20;
    // Where a half disappears, from the screen's middle. Equal on all screens, so that the same moves make
    // the same game.
    static constexpr Vec2 OutOfSight{15, 20};

    // Skips what the explosion has hit already. The axis has to outlive the flight.
    RocketHalfPopTransaction& SetData(const RocketHalfData& data, const Blast& explosion, RocketAxis& axis);

    Task<> Start() override;
    PopShow ShowOfPoppedItems() const override { return PopShow::Burst; }
    std::optional<Vec2> Origin() const override;

private:
    bool IsOnBoard() const;
    void LeaveBoard();
    void Strike();
    void StrikeAt(Vec2 point);
    void CloseWay(const GridIndex& cell);
    bool IsInLine(const GridIndex& cell) const;
    GridIndex CellAt(Vec2 point) const;
    GridIndex CellAhead(const GridIndex& cell) const;

    EffectsManager& _effectsManager = inject;
    LevelData& _levelData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SpreadingItemController& _spreadingItemController = inject;

    RocketHalfData _data;
    RocketAxis* _axis = nullptr;
    Blast _blast;
    PopSource _popSource;
    Vec2 _nose{0, 0};
    GridIndex _lastCell;
};

} // namespace game
