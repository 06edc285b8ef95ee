#pragma once

#include "engine/Types.h"
#include "level_scene/start/GiftTransaction.h"

namespace game {

class Freebies;
class LastPlayedLevelData;
class LevelStatusData;
class PlayerInventoryModel;
struct LevelStartData;

// The boosters that the player has chosen before the level come to the board. Only then they are used up.
class PreLevelBoosterTransaction : public GiftTransaction {
public:
    // `initialDelay` gives the player time to look at earlier gifts.
    PreLevelBoosterTransaction& SetData(Seconds initialDelay);

    Task<> Start() override;

private:
    void Consume(int booster);

    Freebies& _freebies = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelStartData& _levelStartData = inject;
    LevelStatusData& _levelStatus = inject;
    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;

    Seconds _initialDelay{0};
};

} // namespace game
