/*
 * Initializes the board's systems one by one, then launches an endless loop that runs them in the
 * same order each frame and starts the queued transactions last.
 */
#include "board/transactions/GameLoop.h"

#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelSettleInfoSystem.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/Guarded.h"
#include "engine/Time.h"
#include "mechanics/AutoMatchSystem.h"
#include "mechanics/HintSystem.h"
#include "mechanics/ItemDropLookSystem.h"
#include "mechanics/ItemMoveSystem.h"
#include "mechanics/ItemSpawnerSystem.h"
#include "mechanics/PossibleMatchFinderSystem.h"

namespace game {

std::vector<GameLoopSystem*> GameLoop::Systems() const
{
    return {&_levelInputSystem,          &_itemSpawnerSystem, &_itemMoveSystem,
            &_itemDropLookSystem,        &_autoMatchSystem,   &_levelSettleInfoSystem,
            &_possibleMatchFinderSystem, &_hintSystem};
}

Task<> GameLoop::Initialize(const LevelParseData& level)
{
    for (GameLoopSystem* const system : Systems())
        co_await system->Initialize(level);
    // Launched after the last system is ready, so OnLoop() never meets one whose Initialize() is
    // still waiting.
    Launch(Run());
}

Task<> GameLoop::Run()
{
    for (const std::vector<GameLoopSystem*> systems = Systems();;) {
        co_await NextFrame(Phase::PreUpdate);
        // A skipped frame also leaves the queued transactions waiting, until the loop is active
        // and time runs again.
        if (!_isActive || Time::Scale() == 0)
            continue;
        for (GameLoopSystem* const system : systems)
            Guarded([&] { system->OnLoop(); });
        // Comes after all systems, so the transactions see the board as the whole loop has left
        // it.
        _tm.RunPostGameLoopTransactions();
    }
}

} // namespace game
