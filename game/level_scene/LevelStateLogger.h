#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

class LevelData;
class TransactionManager;

// Writes down how the board stands when the log is about to be sent.
class LevelStateLogger : public Initializable {
public:
    void Initialize() override;

private:
    void WriteState();

    LevelData& _levelData = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
