#pragma once

#include "specials/tnt/OrderByDistancePopTransaction.h"

namespace game {

class AudioManager;

// The explosion of a TNT of any kind, or of what has one's force.
class TNTPopTransaction : public OrderByDistancePopTransaction {
public:
    Task<> Start() override;

private:
    void Speak() const;
    Task<> PopAgain();

    AudioManager& _audioManager = inject;
};

} // namespace game
