#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

#include <optional>
#include <string>

namespace game {

using namespace engine;

// A bar that fills up, mostly with the numbers on it: "12/40".
class ProgressBar : public RectComponent {
public:
    // From 0 to 1.
    float Part() const { return _part; }
    void SetPart(float part);
    Tween FillTo(float part, Seconds duration = 0.4s, Ease ease = {});
    // The filled part, which whoever fills it may let flash.
    Image& Fill() const { return _fill; }

    // The numbers may go beyond the whole.
    void Show(int value, int whole);
    // The bar takes as long as the number, unless told otherwise.
    Tween CountTo(int value, Seconds counting = 0.4s, std::optional<Seconds> filling = {});

private:
    // SetPart needs the size of the bar, which isn't known earlier.
    void Start() override { SetPart(_part); }

    // Its parent is as large as the full bar.
    Image& _fill = field("fill");
    Label* _numbers = field("numbers");
    std::string _separator = field("separator", std::string("/"));
    // The part of the bar that even the smallest value fills, as where an icon lies on it.
    float _start = field("start", 0.0f);

    float _part = field("part", 0.0f);
    int _value = 0;
    int _whole = 0;
};

} // namespace game
