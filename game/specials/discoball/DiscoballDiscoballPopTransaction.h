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
    // Boards are also played without one.
    GameplayCameraManager* _camera = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelStatusData& _levelStatus = inject;

    // The camera has come closer and has to go back.
    bool _hasCamera = false;
};

} // namespace game
