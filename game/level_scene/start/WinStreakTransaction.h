#pragma once

#include "level_scene/start/GiftTransaction.h"

namespace game {

class ILevelScreen;
class LevelStatusData;
class WinStreakController;
struct LevelStartData;

// Gives the player the special items of his win streak at the start of a level.
class WinStreakTransaction : public GiftTransaction {
public:
    Task<> Start() override;

private:
    ILevelScreen& _screen = inject;
    LevelStartData& _levelStartData = inject;
    LevelStatusData& _levelStatus = inject;
    WinStreakController& _winStreakController = inject;
};

} // namespace game
