#pragma once

#include "engine/ui/RectTransform.h"

namespace engine {

// Keeps its rectangle off the notch and the rounded corners. The parent has to cover the whole screen. On the
// sides whose field is true, the rectangle reaches the screen's edge.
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
