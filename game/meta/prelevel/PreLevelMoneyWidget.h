#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// The money that a level may pay, as a pile that grows with the bet.
class PreLevelMoneyWidget : public RectComponent {
public:
    // Animates the change of bets. If they are equal, the pile just lies there.
    void PlayMoneyAnimation(int oldBet, int newBet);

private:
    void Awake() override;

    Skeleton& _money = field("money");
};

} // namespace game
