#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

#include <string_view>

namespace game {

using namespace engine;

// Lets the letters of the label on its object pop in one after the other: the titles of great moments. The
// text isn't seen before.
class TypeWriter : public RectComponent {
public:
    // Done when the last letter has come to rest.
    Tween Play();
    Tween FadeTo(float alpha, Seconds duration);

private:
    void OnEnable() override;

    // Scale of a letter, `time` after its animation began.
    float ScaleAt(Seconds time) const;
    void Show(Seconds time);

    Label& _label = field("label");
    // From one letter to the next. Spaces count.
    Seconds _interval = field("interval", 0.05s);
    Seconds _duration = field("duration", 0.25s);
    // Scale to which a letter grows before it settles.
    float _largest = field("largest", 1.3f);
};

} // namespace game
