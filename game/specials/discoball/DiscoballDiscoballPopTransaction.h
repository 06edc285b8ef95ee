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

protected:
    void OnReached(const GridIndex& cell, int distance) override;

private:
    int GetRadius() const;
    // Darkens the board and zooms in.
    void Gather();
    Task<> PopAgain();

    AudioManager& _audioManager = inject;
    GameplayBackgroundDarkener& _darkener = inject;
    // Null on boards outside the game scene, as in tests.
    GameplayCameraManager* _camera = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelStatusData& _levelStatus = inject;

    // Whether the camera has zoomed in for this transaction and has to zoom back.
    bool _hasCamera = false;
};

} // namespace game
