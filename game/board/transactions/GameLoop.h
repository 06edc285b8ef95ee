#pragma once

#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <vector>

namespace game {

using namespace engine;

class AutoMatchSystem;
class GameLoopSystem;
class HintSystem;
class ItemDropLookSystem;
class ItemMoveSystem;
class ItemSpawnerSystem;
class LevelInputSystem;
class LevelSettleInfoSystem;
class PossibleMatchFinderSystem;
class TransactionManager;
struct LevelParseData;

// The heartbeat of a level: once a frame, before everything else, the board's systems work one after the
// other, then the transactions that they queued start.
class GameLoop {
public:
    // Fills the first board, too.
    Task<> Initialize(const LevelParseData& level);

    // The loop is inactive at first.
    void Activate() { _isActive = true; }
    void Deactivate() { _isActive = false; }

private:
    // In the order in which they run.
    std::vector<GameLoopSystem*> Systems() const;
    Task<> Run();

    LevelInputSystem& _levelInputSystem = inject;
    ItemSpawnerSystem& _itemSpawnerSystem = inject;
    ItemMoveSystem& _itemMoveSystem = inject;
    ItemDropLookSystem& _itemDropLookSystem = inject;
    AutoMatchSystem& _autoMatchSystem = inject;
    LevelSettleInfoSystem& _levelSettleInfoSystem = inject;
    PossibleMatchFinderSystem& _possibleMatchFinderSystem = inject;
    HintSystem& _hintSystem = inject;
    TransactionManager& _tm = inject;

    bool _isActive = false;
};

} // namespace game
