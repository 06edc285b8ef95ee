#pragma once

#include "engine/text/GlyphAtlas.h"
#include "engine/text/Typeface.h"

#include <unordered_map>

struct FT_FaceRec_;
struct FT_StrokerRec_;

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

    // In pixels of the screen; the outline is that much wide all around. It may be drawn a little larger or
    // smaller. The result lasts until the atlas' generation changes.
    const Picture& Find(const Typeface::Glyph& glyph, GlyphPart part, float size, float outline);

private:
    Picture Draw(const Typeface::Glyph& glyph, GlyphPart part, float size, float outline) const;

    FT_FaceRec_* _face;
    FT_StrokerRec_* _stroker = nullptr;
    std::unordered_map<std::uint64_t, Picture> _pictures;
};

} // namespace engine
