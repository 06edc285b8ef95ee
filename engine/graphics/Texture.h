#pragma once

#include "engine/Types.h"

#include <cstdint>
#include <span>
#include <string>

namespace engine {

enum class Filter { Smooth, Nearest };

// Pixels on the graphics card, four bytes each, with alpha already multiplied in. Rows go from top to bottom.
class Texture {
public:
    Texture(int width, int height, std::span<const std::uint8_t> pixels, Filter filter = Filter::Smooth);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return _width; }
    int Height() const { return _height; }
    unsigned Id() const { return _id; }

    // Replaces a part, for textures that are made or filled at run time.
    void Write(int x, int y, int width, int height, std::span<const std::uint8_t> pixels);

private:
    int _width;
    int _height;
    unsigned _id = 0;
};

} // namespace engine
