#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class LiveopsManager;
struct GameplayLiveopsEventSignal;

// Lets the player see over the board what the live events count there. The scene of the levels has it.
class GameplayLiveopsNotifier : public Initializable {
public:
    void Initialize() override;

private:
    void OnGameplayProgressed(const GameplayLiveopsEventSignal& signal);

    LiveopsManager& _liveopsManager = inject;
    SignalBus& _bus = inject;
};

} // namespace game
