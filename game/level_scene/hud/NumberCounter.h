#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A number that rolls on: the new one comes from below and pushes the old one out. What comes while it rolls
// is left out, but for the last.
class NumberCounter : public RectComponent {
public:
    void Show(int number);

private:
    Task<> Roll();

    // The two labels alternate. The first one is shown initially.
    Label* _shown = field("first");
    Label* _hidden = field("second");

    int _number = 0;
    int _wanted = 0;
    bool _isRolling = false;
};

} // namespace game
