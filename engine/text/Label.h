#pragma once

#include "engine/text/TextBlock.h"
#include "engine/ui/Graphic.h"

namespace engine {

// A text under a canvas, within its object's rectangle.
class Label : public Graphic, public TextBlock {
public:
    // Overrides have to call this.
    void Awake() override;

    // 0 shows the text in greys.
    void SetSaturation(float saturation) { _saturation = saturation; }

    void Draw(DrawList& list, const Context& context) override;
    Rect DrawnRect() const override;

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;

protected:
    Rect TextArea() const override { return Rectangle().LocalRect(); }
    void OnPreferredSizeChanged() override { PreferredSizeChanged(); }
    // The scale of the canvas, without that of rectangles in between, which may be animated.
    float RestingScale() const override;

private:
    float _saturation = 1;
};

} // namespace engine
