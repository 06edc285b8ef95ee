#pragma once

#include "specials/tnt/OrderByDistancePopTransaction.h"

namespace game {

class AudioManager;
struct TNTKind;

// The explosion of a TNT of any kind, or of something as strong, like a chilibomb.
class TNTPopTransaction : public OrderByDistancePopTransaction {
public:
    Task<> Start() override;
    std::optional<Vec2> Origin() const override { return Vec2(Position()); }

private:
    void PlaySound(const TNTKind& kind) const;
    Task<> PopAgain();

    AudioManager& _audioManager = inject;
};

} // namespace game
