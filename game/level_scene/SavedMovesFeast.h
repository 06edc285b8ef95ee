#pragma once

#include "board/data/GridIndex.h"
#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <vector>

namespace game {

using namespace engine;

class AudioManager;
class EffectsManager;
class IEnhancedMeter;
class ILevelScreen;
class LevelData;
class LevelPlacementData;

// A show for the moves that the player has saved: the chef flings each of them from her spoon onto the board,
// first at the special items that are left, and money flies from there to its counter.
class SavedMovesFeast {
public:
    Task<> Play(int moveCount);

private:
    // Special items come first, then pieces drawn by chance.
    std::vector<GridIndex> ChooseTargets(int count) const;
    Task<> Fling(GridIndex cell);
    void Leap(const GridIndex& cell);
    Task<> SendMoney(Vec3 from);

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    IEnhancedMeter& _meter = inject;
    ILevelScreen& _screen = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
};

} // namespace game
