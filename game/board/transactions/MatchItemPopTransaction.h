#pragma once

#include "board/transactions/PopTransaction.h"

namespace game {

class MatchItem;

// Shows how a coloured piece pops. Where another show covers it, it is gone at once.
class MatchItemPopTransaction : public PopTransaction {
public:
    Task<> Start() override;
};

} // namespace game
