#pragma once

#include "engine/text/GlyphAtlas.h"
#include "engine/text/Typeface.h"

#include <unordered_map>

struct FT_FaceRec_;
struct FT_GlyphRec_;

namespace engine {

// Which picture of a glyph: the letter itself, what an outline adds around it, or both as one shape.
enum class GlyphPart { Face, Outline, Whole };

// The glyphs of a font as white pictures. Each is drawn once for each size on the screen, when it is first
// asked for.
class GlyphPictures {
public:
    struct Picture {
        GlyphAtlas::Page* page = nullptr;
        unsigned Generation = 0;
        Rect Uv;
        // Its edges, where 0 and 1 are those of the glyph's ink.
        Rect Area;
    };

    explicit GlyphPictures(FT_FaceRec_* face);
    ~GlyphPictures();
    GlyphPictures(const GlyphPictures&) = delete;
    GlyphPictures& operator=(const GlyphPictures&) = delete;

    // The size is in pixels of the screen and may be drawn a little larger or smaller. The outline is a part
    // of it. The result lasts until the atlas' generation changes.
    const Picture& Find(const Typeface::Glyph& glyph, GlyphPart part, float size, float outline);

private:
    using Shape = std::unique_ptr<FT_GlyphRec_, void (*)(FT_GlyphRec_*)>;

    Picture Draw(const Typeface::Glyph& glyph, GlyphPart part, float size, unsigned outline);
    Shape Stroke(unsigned glyph, unsigned outline, float size);

    FT_FaceRec_* _face;
    std::unordered_map<std::uint64_t, Picture> _pictures;
    // The lines along the letters' edges. They take the longest to find and are the same for all sizes.
    std::unordered_map<std::uint64_t, Shape> _strokes;
};

} // namespace engine
