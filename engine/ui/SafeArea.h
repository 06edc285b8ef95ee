#pragma once

#include "engine/ui/RectTransform.h"

namespace engine {

// Keeps its rectangle, which has to cover a screen's canvas, off the notch and the rounded corners. It
// reaches the screen's edge on the sides that are set.
class SafeArea : public RectComponent {
public:
    void Apply();

private:
    void Awake() override { Apply(); }

    bool _left = field("left", false);
    bool _bottom = field("bottom", false);
    bool _right = field("right", false);
    bool _top = field("top", false);
};

} // namespace engine
