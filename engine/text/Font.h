#pragma once

#include "engine/assets/AssetType.h"
#include "engine/text/Typeface.h"

#include <memory>

namespace engine {

class GlyphPictures;

// A TrueType or OpenType file.
class Font final : public Typeface {
public:
    // Throws where the file is no font.
    explicit Font(AssetFile file);
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    // Used by labels that name no font and for letters that another font lacks. It must exist until it is
    // replaced.
    static void SetDefault(const Font* font);
    static const Font* Default();

    const Measures& Lines() const override;
    const Glyph& Find(char32_t letter) const override;
    float Kerning(const Glyph& first, const Glyph& second) const override;

    // For TextPainter.
    GlyphPictures& Pictures() const;

private:
    struct Face;

    std::unique_ptr<Face> _face;
};

} // namespace engine
