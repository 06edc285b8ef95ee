#pragma once

#include "board/transactions/PopTransaction.h"

namespace game {

// Pops a coloured piece. The transaction that has hit it decides how much the player sees of that: see
// PopShow.
class MatchItemPopTransaction : public PopTransaction {
public:
    Task<> Start() override;
};

} // namespace game
