#pragma once

#include "board/data/LevelDirection.h"
#include "board/level/LevelSignals.h"
#include "specials/SpecialItem.h"

#include <span>

namespace game {

// How one kind of rocket bursts.
struct RocketKind {
    int ItemId;
    // Its halves fly there and to the opposite side.
    std::span<const LevelDirection> Axes;
    // On each axis, so many beside each other.
    int LineCount = 1;
    CameraShake Shake = CameraShake::RocketPop;
    // After the explosion.
    Seconds SecondPopDelay;
    // How many rockets and TNTs it is worth.
    int RocketCount = 1;
    int TNTCount = 0;
    // Before the explosion.
    std::string_view Sound{};
    std::string_view Effect = "rocket_burst_effect";
    std::string_view BlueEffect = "rocket_blue_burst_effect";
};

// Bursts into halves that clear whole lines: a rocket, those of one axis that a discoball makes, and the
// combinations of a rocket with another one or with a TNT.
class Rocket : public SpecialItem {
public:
    static const RocketKind& KindOf(int itemId);

    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
};

} // namespace game
