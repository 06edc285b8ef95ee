#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class LastPlayedLevelData;
class MeritocracyData;

// Fires BoardSettledSignal after the game loop in which the board has come to rest.
class BoardSettleTransaction : public Transaction {
public:
    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    MeritocracyData& _meritocracyData = inject;
    SignalBus& _bus = inject;
};

} // namespace game
