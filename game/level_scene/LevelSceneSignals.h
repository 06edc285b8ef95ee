#pragma once

#include "engine/Types.h"

#include <string>

namespace game {

using namespace engine;

// Declares the signals of this file, and those of DeclareLevelSignals().
void DeclareLevelSceneSignals(Container& scene);

// The screen around the board fades while something else needs the player's eyes, and comes back.
struct HideGameScreenSignal {
    Seconds Duration{0};
};
struct ShowGameScreenSignal {
    Seconds Duration{0};
};

// What the chef beside the goals does. She goes back to idling by herself, but not after LevelWon and
// LevelLost.
enum class AvatarAnimation {
    Idle,
    IdleBlink,
    IdleHeadTilt,
    LookDown,
    LookUp,
    LevelWon,
    LevelWonIdle,
    LevelLost
};

struct PlayAvatarAnimationSignal {
    AvatarAnimation Animation = AvatarAnimation::Idle;
};

// Asks for the level to be loaded again and played from its start.
struct RefreshLevelSignal {};

// A live event has counted something that happened on the board, and shows it there.
struct ShowGameplayLiveopsProgressNotificationSignal {
    const Sprite* Icon = nullptr;
    Vec3 Position{0};
    float Scale = 1;
    // "+2". Empty where the event doesn't say how many.
    std::string AmountText;
};

} // namespace game
