#pragma once

#include "board/items/IBoardHiderItem.h"
#include "obstacles/Obstacle.h"
#include "obstacles/candy_stick/StickCorner.h"

#include <array>

namespace game {

class BoardShape;
class ItemHiderManager;

// Hides a cell of the board. It lies along the sides where the cell touches the board, and goes on in the
// sticks beside it, so that together they are an outline of the board.
class CandyStick : public Obstacle, public IBoardHiderItem {
public:
    void Awake() override;

    void OnWrongTap() override {}
    void OnPopped(int poppedInstanceId) override;
    void OnDespawn() override;

    // Helibombs can't reach a stick without an open side.
    float GetHelibombValue(int) const override { return CanHelibombTarget() ? 100 : -1000; }
    bool CanHelibombTarget() const override { return _hasOpenSide; }
    // The middle of an open side.
    Vec3 GetHitPosition(int flightId = 0) const override;

protected:
    // What the stick has hidden is in play at once.
    Seconds PopRest(GoalCount) const override { return 0s; }

private:
    struct Corner {
        // In the order of StickCorner, without None.
        std::vector<Transform*> Pieces = field("pieces");
        // The bend that joins this stick to the one across the corner. It lies in the cell above or below.
        Transform& Inside = field("inside");
    };

    BoardShape& _boardShape = inject;
    ItemHiderManager& _itemHiderManager = inject;

    void OnBoardShapeChanged();
    StickNeighbor FindNeighbor(int right, int down) const;
    void ShowCorner(const Corner& corner, int right, int down) const;

    // Clockwise from the top.
    std::vector<Transform*> _sides = field("sides");
    // Clockwise from the top left.
    std::vector<Corner> _corners = field("corners");

    bool _hasOpenSide = false;
};

} // namespace game
