#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A number that rolls when it changes: the new one comes from below and pushes the old one out. Of several
// changes during a roll only the last is shown.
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
