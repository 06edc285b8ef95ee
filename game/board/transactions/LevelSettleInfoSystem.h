#pragma once

#include "board/transactions/GameLoopSystem.h"
#include "engine/container/Inject.h"

namespace game {

class LevelData;
class LevelPhantomWallData;
class LevelSpawnData;
class TransactionManager;
struct LevelSettleData;

// Notices when the board comes to rest. BoardSettleTransaction then tells everybody after the game loop.
class LevelSettleInfoSystem : public GameLoopSystem {
public:
    // A level starts at rest, without a BoardSettleTransaction.
    Task<> Initialize(const LevelParseData& level) override;
    void OnLoop() override;
    // Lets the board come to rest anew when the game loop runs again.
    void OnGameLoopDeactivated() { SetNewState(false); }

private:
    bool IsSettled() const;
    void SetNewState(bool isSettled);

    LevelSettleData& _levelSettleData = inject;
    LevelData& _levelData = inject;
    LevelSpawnData& _levelSpawnData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
