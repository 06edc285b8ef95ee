#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// The money that a level may pay, as a pile that grows with the bet.
class PreLevelMoneyWidget : public RectComponent {
public:
    // From one bet to another. It just lies there where they are the same.
    void PlayMoneyAnimation(int oldBet, int newBet);

private:
    void Awake() override;

    Skeleton& _money = field("money");
};

} // namespace game
