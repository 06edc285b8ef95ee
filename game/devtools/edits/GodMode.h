#pragma once

#include "board/data/GridIndex.h"
#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class LevelData;
class LevelInputSystem;
class LevelPlacementData;
class TransactionManager;

// Lets touches change the board outside the rules. A touch pops the cells around it while the key B is held,
// and puts a phantom wall there while P is. God mode also works without keys: taps pop whatever lies on a
// cell, and swipes move what the player may not.
class GodMode : public Tickable {
public:
    void SetTapActive(bool isActive) { _isTapActive = isActive; }
    void SetSwipeActive(bool isActive) { _isSwipeActive = isActive; }

    void Tick() override;

    // Null without a touch, beside the board, and on UI over it.
    GridIndex GetTouchedCell() const;

private:
    void OnTouchBegan(const GridIndex& cell);
    void OnTouchMoved();
    void OnTouchEnded();

    LevelData& _levelData = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPlacementData& _levelPlacementData = inject;
    TransactionManager& _tm = inject;

    bool _isTapActive = false;
    bool _isSwipeActive = false;
    // Start of a touch that may become a tap or a swipe. Null if there is none.
    GridIndex _cell = GridIndex::Null;
    Vec2 _touchPosition{0, 0};
};

} // namespace game
