#pragma once

#include "engine/text/TextBlock.h"
#include "engine/ui/Graphic.h"

namespace engine {

// A text under a canvas, within its object's rectangle.
class Label : public Graphic, public TextBlock {
public:
    // Whoever overrides it calls it.
    void Awake() override;

    // 0 shows it in greys, as images can be.
    void SetSaturation(float saturation) { _saturation = saturation; }

    void Draw(DrawList& list, const Context& context) override;
    Rect DrawnRect() const override;

    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;

protected:
    Rect TextArea() const override { return Rectangle().LocalRect(); }
    void OnPreferredSizeChanged() override { PreferredSizeChanged(); }
    // That of the canvas, without what moves below it.
    float RestingScale() const override;

private:
    float _saturation = 1;
};

} // namespace engine
