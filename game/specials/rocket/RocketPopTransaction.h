#pragma once

#include "specials/SpecialItemPopTransaction.h"
#include "specials/rocket/RocketHalfPopTransaction.h"

#include <array>

namespace game {

class AudioManager;
class GlobalPrefs;
class LevelData;
struct RocketKind;

// A rocket of any kind bursts into its halves. Its cell and their ways stay closed until they have flown by.
class RocketPopTransaction : public SpecialItemPopTransaction {
public:
    Task<> Start() override;
    void Reset() override { _axes = {}; }

private:
    // Starts the second explosion in the same cell.
    Task<> PopAgain();
    // Whether the second explosion takes over the walls of the first axis.
    bool KeepsRowClosed() const;
    void PlaySound() const;
    void PutIntoCell() const;
    void Launch(RocketAxis& axis, LevelDirection direction);
    void PopAround(const RocketAxis& axis, const PopSource& popSource);
    Task<> OpenWay(const RocketAxis* axis) const;
    Seconds WaitBehind(const RocketAxis& axis) const;

    AudioManager& _audioManager = inject;
    GlobalPrefs& _globalPrefs = inject;
    LevelData& _levelData = inject;

    const RocketKind* _kind = nullptr;
    std::array<RocketAxis, 4> _axes;
};

} // namespace game
