#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

class EnhancedManager;
class LevelStatusData;
class TransactionManager;
struct PossibleMovesFoundSignal;

// Notices when the level can't go on: all moves are spent, or the board has no possible move.
class LevelReferee : public Initializable {
public:
    void Initialize() override;

private:
    void OnPossibleMovesFound(const PossibleMovesFoundSignal& signal);

    EnhancedManager& _enhancedManager = inject;
    LevelStatusData& _levelStatus = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
