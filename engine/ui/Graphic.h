#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// A component under a canvas that shows something: a picture, a text, particles. The canvas draws its
// graphics in the order of the tree: parents first, later siblings above.
class Graphic : public RectComponent {
public:
    const Color& Tint() const { return _color; }
    virtual void SetTint(const Color& color) { _color = color; }
    void SetAlpha(float alpha) { SetTint(_color.WithAlpha(alpha)); }

    // Whether a touch on its rectangle, or within the touch margin around it, ends here.
    bool IsTouchTarget() const { return _isTouchTarget; }
    void SetTouchTarget(bool isTouchTarget) { _isTouchTarget = isTouchTarget; }
    Vec2 TouchMargin() const { return _touchMargin; }

    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});
    Tween TintTo(const Color& color, Seconds duration, Ease ease = {});

    // What a graphic gets from its canvas and the groups around it.
    struct Context {
        DrawOrder Order;
        std::optional<Rect> Clip;
        float Alpha = 1;
    };
    // Vertices are in world space, which is pixels under a canvas of the screen.
    virtual void Draw(DrawList& list, const Context& context) = 0;
    // The area that Draw() covers, in world space. Draw() isn't called if masks hide all of it.
    virtual Rect DrawnRect() const { return Rectangle().WorldRect(); }

    // The preferred size for layouts, or AnySize. Call PreferredSizeChanged() when it changes.
    static constexpr float AnySize = -1;
    virtual float PreferredWidth() const { return AnySize; }
    virtual float PreferredHeight(float /*width*/) const { return AnySize; }

protected:
    // Overrides have to call these.
    void OnEnable() override;
    void OnDisable() override;

    void PreferredSizeChanged();

private:
    Color _color = field("color", White);
    bool _isTouchTarget = field("touchTarget", false);
    // Makes room for a finger at the sides, and above and below, of what is smaller than one.
    Vec2 _touchMargin = field("touchMargin", Vec2(0));
};

} // namespace engine
