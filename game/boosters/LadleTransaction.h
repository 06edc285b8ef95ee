#pragma once

#include "board/transactions/Transaction.h"
#include "boosters/LadlePlanner.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;
class BoosterManager;
class EffectsManager;
class Level;
class LevelInputSystem;
class LevelMatchData;
class LevelPlacementData;
class MatchController;

// The ladle stirs the board: everything that lies free flies to another cell, so that special items come of
// it.
class LadleTransaction : public Transaction {
public:
    Task<> Start() override;

private:
    Task<> Stir();
    Task<LadlePlanner::Plan> Plan();
    // On the board the items have their new places at once.
    void Place(const LadlePlanner::Plan& plan);
    // Pieces that will merge glow in flight.
    void GlowMerges();
    Task<> Fly();
    std::vector<GridIndex> FindPieces() const;

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    LadlePlanner& _planner = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelMatchData& _levelMatchData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    MatchController& _matchController = inject;
    SignalBus& _bus = inject;
    // Null on boards outside the game scene, as in tests.
    BoosterManager* _boosterManager = inject;
};

} // namespace game
