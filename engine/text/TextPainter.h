#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/text/GlyphPictures.h"
#include "engine/text/TextLayout.h"

namespace engine {

// How letters look beside their own colour. Widths and distances are parts of the text's size.
struct TextLook {
    // A vertical gradient for the letters, multiplied with their tint.
    Color Top = White;
    Color Bottom = White;
    float OutlineWidth = 0;
    Color OutlineColor = Black;
    // 0, 0 is no shadow.
    Vec2 ShadowOffset{0};
    // Clear stands for the outline's colour, or for a light black without one. Shadows of outlined letters
    // lie on each other, which is seen where they are not opaque.
    Color ShadowColor = Clear;

    bool operator==(const TextLook&) const = default;
};

// Draws a text that has been laid out.
//
// Glyphs are drawn for the very pixels that they cover while the text rests. While its scale changes they are
// stretched, so that a popup that jumps into view costs no new ones.
class TextPainter {
public:
    struct Pose {
        const glm::mat4& ToWorld;
        // Pixels of the screen per world unit.
        float PixelsPerUnit = 1;
        // The world scale at which a new text will probably rest. Its first glyphs are drawn for this scale.
        float ExpectedScale = 1;
        Color Tint;
        // 0 shows the text in greys.
        float Saturation = 1;
        std::array<std::uint16_t, 4> Effects;
        int VisibleCharacters;
    };

    bool HasDrawn() const { return _scale > 0; }
    // Call this after the layout or the look of the text has changed.
    void Forget() { _isOld = true; }
    void Draw(DrawList& list, DrawList::State state, const TextLayout& layout, const TextLook& look,
              const Pose& pose);

private:
    enum class Part { Shadow, Outline, Face, Picture };

    struct Quad {
        Part part;
        std::size_t Character;
        const Texture* texture;
        GlyphAtlas::Page* page = nullptr;
        Rect Uv;
        // Its edges, where 0 and 1 are those of the character's corners.
        Rect Area;
        // How high its edges lie: 0 is the line on which the letters stand, 1 the capitals' height.
        float Low = 0, High = 0;
    };
    class Brush;

    bool UpdateScale(const Pose& pose);
    void Collect(const TextLayout& layout, const TextLook& look);
    void Collect(const TextLayout& layout, Part part, GlyphPart glyphPart, float outline = 0);

    std::vector<Quad> _quads;
    bool _isOld = true;
    unsigned _atlasGeneration = 0;
    // Pixels of the screen for a unit of the text: as its glyphs are drawn, and in the last frame.
    float _scale = 0;
    float _lastScale = 0;
    glm::mat4 _lastToWorld{0};
};

} // namespace engine
