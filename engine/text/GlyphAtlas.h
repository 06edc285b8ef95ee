#pragma once

#include "engine/graphics/Texture.h"

#include <memory>
#include <vector>

namespace engine {

// Textures that the glyphs of all fonts share, so that texts are drawn in one go.
class GlyphAtlas {
public:
    static constexpr int PageSize = 1024;

    class Page {
    public:
        const Texture& Picture() const { return _texture; }
        // Grows when the page is emptied, which makes all earlier places on it invalid.
        unsigned Generation() const { return _generation; }
        // Keeps the page from being emptied in this frame.
        void Use();

    private:
        friend class GlyphAtlas;

        struct Shelf {
            int Bottom = 0;
            int Height = 0;
            int Right = 0;
        };

        Page();
        Shelf* FindShelf(int width, int height);
        void Clear();

        Texture _texture;
        std::vector<Shelf> _shelves;
        unsigned _generation = 0;
        int _lastUse = -1;
    };

    struct Place {
        Page* page;
        int X;
        int Y;
    };
    // `coverage` has a byte for each pixel, in rows from top to bottom. Neither side may be longer than
    // PageSize.
    static Place Add(int width, int height, std::span<const std::uint8_t> coverage);

    // Grows when any page is emptied.
    static unsigned Generation();
};

} // namespace engine
