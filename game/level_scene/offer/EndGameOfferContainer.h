#pragma once

#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class GoalIcons;
struct EndGameOffer;

// All that an offer gives, in a row with plus signs between.
class EndGameOfferContainer : public RectComponent {
public:
    void Show(const EndGameOffer& offer);

private:
    const GoalIcons& _icons = field("icons");

    Image& _moves = field("moves");
    std::vector<Image*> _specialItems = field("specialItems");
    // Fills the meter of the enhanced mode.
    Image& _charge = field("charge");
    std::vector<Object*> _plusSigns = field("plusSigns");
};

} // namespace game
