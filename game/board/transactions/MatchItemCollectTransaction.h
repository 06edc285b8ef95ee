#pragma once

#include "board/transactions/PopCollectTransaction.h"

namespace game {

// Pops a coloured piece that a goal still needs, then lets it fly to the goal panel.
class MatchItemCollectTransaction : public PopCollectTransaction {
public:
    Task<> Start() override;
};

} // namespace game
