#pragma once

#include "specials/tnt/OrderByDistancePopTransaction.h"

namespace game {

class AudioManager;
class GameplayBackgroundDarkener;
class GameplayCameraManager;
class LevelInputSystem;
class LevelStatusData;

// The lights go out, two discoballs spin into each other, and a wave of light clears the board.
class DiscoballDiscoballPopTransaction : public OrderByDistancePopTransaction {
public:
    Task<> Start() override;

private:
    void Darken() const;
    Task<> Lighten();
    // The camera comes closer, shakes, and goes back.
    Task<> Zoom();
    // Lights the cell up when the wave of light reaches it.
    Task<> Glow(GridIndex cell, float delayPerDistance);
    Task<> PopAgain();

    AudioManager& _audioManager = inject;
    GameplayBackgroundDarkener& _darkener = inject;
    // Null on boards outside the game scene, as in tests.
    GameplayCameraManager* _camera = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelStatusData& _levelStatus = inject;
};

} // namespace game
