/*
 * Keeps a picture in an OpenGL texture, or only its size when no screen was open at construction.
 * An id of 0 marks that second case, and the methods that upload or delete check for it. The
 * constructor sets the sampling and leaves the upload to Resize(); Write() later replaces a part.
 */
#include "engine/graphics/Texture.h"

#include "engine/graphics/Screen.h"

#include <GLES3/gl3.h>
#include <cassert>

namespace engine {

Texture::Texture(int width, int height, std::span<const std::uint8_t> pixels, Filter filter) : _filter(filter)
{
    if (Screen::IsOpen()) {
        glGenTextures(1, &_id);
        glBindTexture(GL_TEXTURE_2D, _id);
        // OpenGL's default for shrinking reads mipmaps, and a texture that lacks them would be
        // incomplete. So the mipmap filter goes only with Scaled, for which they are generated
        // after each upload.
        const int smallest = filter == Filter::Scaled    ? GL_LINEAR_MIPMAP_LINEAR
                             : filter == Filter::Nearest ? GL_NEAREST
                                                         : GL_LINEAR;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smallest);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER,
                        filter == Filter::Nearest ? GL_NEAREST : GL_LINEAR);
        // Keeps smooth sampling at one edge from blending in the opposite edge.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        // Smaller mipmaps would mix neighbouring pictures of an atlas.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 3);
    }
    Resize(width, height, pixels);
}

Texture::~Texture()
{
    // Deleting needs a live OpenGL context, which may have gone with the screen before this object
    // does.
    if (_id != 0 && Screen::IsOpen())
        glDeleteTextures(1, &_id);
}

void Texture::Resize(int width, int height, std::span<const std::uint8_t> pixels)
{
    _width = width;
    _height = height;
    if (_id == 0)
        return;
    // Four bytes a pixel: 2 x 2 pixels need 16. Rows are thus multiples of 4 bytes, as OpenGL's
    // default row alignment expects.
    assert(pixels.size() == static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    if (_filter == Filter::Scaled)
        glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Write(int x, int y, int width, int height, std::span<const std::uint8_t> pixels)
{
    // Checked before the id, so a wrong range shows up without a screen too.
    assert(pixels.size() == static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
    assert(x >= 0 && y >= 0 && x + width <= _width && y + height <= _height);
    if (_id == 0)
        return;
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    if (_filter == Filter::Scaled)
        glGenerateMipmap(GL_TEXTURE_2D);
}

} // namespace engine
