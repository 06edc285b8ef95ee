#pragma once

#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

struct EndGameOffer;

// A tray with all that an offer gives. The gifts land on it one after the other.
class EndGameOfferTray : public RectComponent {
public:
    void Show(const EndGameOffer& offer);

private:
    // A tray for each step of the ladder. Its gifts are the parts "gift1", "gift2" and so on; where there is
    // a charge for the enhanced mode, that is the first.
    std::vector<Transform*> _steps = field("steps");
};

} // namespace game
