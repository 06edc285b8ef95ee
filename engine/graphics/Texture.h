#pragma once

#include "engine/Types.h"

#include <cstdint>
#include <span>
#include <string>

namespace engine {

// Scaled is smooth too, and stays so where a picture is drawn much smaller than it is.
enum class Filter { Smooth, Nearest, Scaled };

// Pixels on the graphics card, four bytes each, with alpha already multiplied in. Rows go from top to bottom.
// Without an open screen it has a size only.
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
    void Resize(int width, int height, std::span<const std::uint8_t> pixels);

private:
    int _width = 0;
    int _height = 0;
    Filter _filter;
    unsigned _id = 0;
};

} // namespace engine
