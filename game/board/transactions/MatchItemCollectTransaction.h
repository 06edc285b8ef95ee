#pragma once

#include "board/transactions/PopCollectTransaction.h"

namespace game {

// A coloured piece that a goal still needs pops like the others, and flies away then.
class MatchItemCollectTransaction : public PopCollectTransaction {
public:
    Task<> Start() override;
};

} // namespace game
