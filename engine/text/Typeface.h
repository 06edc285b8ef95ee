#pragma once

#include "engine/Types.h"

namespace engine {

class Font;

// The measures of a font for layouts. Lengths are parts of the font's size, y upwards from the baseline.
class Typeface {
public:
    struct Glyph {
        // The font that has it, which may be a fallback.
        const Font* Source = nullptr;
        char32_t Letter = 0;
        // Within that font.
        unsigned Index = 0;
        float Advance = 0;
        // The part that is seen. Empty for spaces.
        Rect Ink;
    };
    struct Measures {
        float Ascent = 0;
        // Below the line, so it is negative.
        float Descent = 0;
        float CapitalHeight = 0;
        // From baseline to baseline.
        float LineHeight = 0;
    };

    virtual const Measures& Lines() const = 0;
    // The glyph lives as long as its font.
    virtual const Glyph& Find(char32_t letter) const = 0;
    // The change of the distance between the letters. Negative if the second moves closer to the first.
    virtual float Kerning(const Glyph& first, const Glyph& second) const = 0;

protected:
    ~Typeface() = default;
};

} // namespace engine
