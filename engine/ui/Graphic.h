#pragma once

#include "engine/Component.h"
#include "engine/graphics/DrawList.h"

namespace engine {

// A component under a canvas that shows something: a picture, a text, particles. The canvas draws its graphics in
// the order of the tree: parents first, later siblings above.
class Graphic : public Component {
public:
    const Color& Tint() const { return _color; }
    virtual void SetTint(const Color& color) { _color = color; }
    void SetAlpha(float alpha) { SetTint(_color.WithAlpha(alpha)); }

    // Whether a touch on its rectangle ends here.
    bool IsTouchTarget() const { return _isTouchTarget; }
    void SetTouchTarget(bool isTouchTarget) { _isTouchTarget = isTouchTarget; }

    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});
    Tween TintTo(const Color& color, Seconds duration, Ease ease = {});

    // What the canvas and the groups above give to each graphic.
    struct Context {
        DrawOrder Order;
        std::optional<Rect> Clip;
        float Alpha = 1;
    };
    virtual void Draw(DrawList& list, const Context& context) = 0;

    RectTransform& Rectangle() const;

private:
    Color _color = field("color", White);
    bool _isTouchTarget = field("touchTarget", false);
};

} // namespace engine
