#pragma once

#include "engine/graphics/SpriteFill.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Which part of a picture is seen while its amount grows from 0 to 1.
enum class ImageFill {
    Whole,
    Horizontal, // from the left
    Vertical,   // from the bottom
    Radial,     // clockwise from the top
};

// A picture on a canvas, or without one a plain area.
class Image : public Graphic {
public:
    const Sprite* sprite() const { return _sprite; }
    void SetSprite(const Sprite* sprite);

    const Glow& glow() const { return _glow; }
    void SetGlow(const Glow& glow) { _glow = glow; }

    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);

    // Takes the picture's own size.
    void SetNativeSize();

    Tween FillTo(float amount, Seconds duration, Ease ease = {});
    // Tweens of the glow have a target of their own: stop them with `Tween::Kill(&image.glow())`.
    Tween GlowTo(const Glow& glow, Seconds duration, Ease ease = {});

    void Draw(DrawList& list, const Context& context) override;
    float PreferredWidth() const override;
    float PreferredHeight(float width) const override;

private:
    struct Painting {
        DrawList::State State;
        std::array<std::uint8_t, 4> Tint;
        std::array<std::uint16_t, 4> Effects;
    };
    void DrawStraight(DrawList& list, const Painting& painting) const;
    void DrawRadial(DrawList& list, const Painting& painting) const;
    Rect Area() const;

    const Sprite* _sprite = field("sprite");
    SpriteMode _mode = field("mode", SpriteMode::Simple);
    // How wide the edges of a sliced picture and the tiles of a tiled one are, compared to how they were
    // drawn.
    float _detailScale = field("detailScale", 1.0f);
    bool _preservesAspect = field("preserveAspect", false);
    bool _isAdditive = field("additive", false);
    Glow _glow{.Brightness = field("brightness", 1.0f),
               .Saturation = field("saturation", 1.0f),
               .Contrast = field("contrast", 1.0f)};
    ImageFill _fill = field("fill", ImageFill::Whole);
    float _fillAmount = field("fillAmount", 1.0f);
};

} // namespace engine
