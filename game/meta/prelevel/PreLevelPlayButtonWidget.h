#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Leads into the level, and tells what that costs.
class PreLevelPlayButtonWidget : public RectComponent {
public:
    Button& PlayButton() const { return _button; }

    struct Cost {
        int Energy = 0;
        bool IsAffordable = true;
        // Strikes the cost out.
        bool IsFree = false;
    };
    void SetText(std::string_view text, const Cost& cost);

private:
    Button& _button = field("button");
    Label& _label = field("label");
    Object& _freeRibbon = field("freeRibbon");
    // In the space of the label.
    RectTransform& _freeStick = field("freeStick");
};

} // namespace game
