#pragma once

#include "specials/helibomb/HelibombPopTransaction.h"

namespace game {

// Two helibombs whirl around each other until three fly off, or six.
class HelibombHelibombPopTransaction : public HelibombPopTransaction {
protected:
    Task<> TakeOff() override;
};

} // namespace game
