#pragma once

#include "board/transactions/PopTransaction.h"
#include "engine/Types.h"

namespace game {

class LevelPhantomWallData;

// Pops an item that a goal still needs, and counts it where it stood. The cell stays empty for a moment.
class InPlacePopCollectTransaction : public PopTransaction {
public:
    Task<> Start() override;

protected:
    virtual Seconds PostPopDelay() const { return 100ms; }

private:
    LevelPhantomWallData& _levelPhantomWallData = inject;
};

} // namespace game
