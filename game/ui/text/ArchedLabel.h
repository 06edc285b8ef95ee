#pragma once

#include "engine/text/Label.h"

namespace game {

using namespace engine;

// A text that stands on a circle, as on a bent ribbon. Its middle is where a straight text would have it.
class ArchedLabel : public Label {
private:
    void OnLaidOut(TextLayout& layout) override;

    float _radius = field("radius", 1000.0f);
};

} // namespace game
