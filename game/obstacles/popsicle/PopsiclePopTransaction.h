#pragma once

#include "board/transactions/PopTransaction.h"

namespace game {

class AudioManager;
class EffectsManager;
class LevelData;
class LevelGoalManager;
class TransactionManager;

// The machine of a popsicle breaks when it has nothing more to do. If the popsicles that still fly complete
// the goal, that is ticked off already now.
class PopsiclePopTransaction : public PopTransaction {
public:
    Task<> Start() override;

private:
    bool IsBusy() const;

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    LevelData& _levelData = inject;
    LevelGoalManager& _levelGoalManager = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
