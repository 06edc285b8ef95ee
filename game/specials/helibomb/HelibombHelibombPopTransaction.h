#pragma once

#include "specials/helibomb/HelibombPopTransaction.h"

namespace game {

// Two helibombs whirl around each other until three fly off, or six if the enhanced mode has charged them.
class HelibombHelibombPopTransaction : public HelibombPopTransaction {
protected:
    Task<> TakeOff() override;
    int HelibombCount() const override { return 3; }
    void Report(int itemId, int count) override;
};

} // namespace game
