#pragma once

#include "engine/graphics/DrawList.h"

namespace engine {

// Draws lists with OpenGL ES into the framebuffer that is bound. One shader does everything.
class Painter {
public:
    Painter();
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // The size is that of the framebuffer.
    void Paint(DrawList& list, Vec2 size, const Color& background);

private:
    void Upload(const DrawList& list);
    void UseView(const DrawList& list, std::int16_t view, Vec2 size);
    void UseMask(const DrawList::MaskPicture& mask);
    void UseClip(const std::optional<Rect>& clip);

    unsigned _program;
    unsigned _layout = 0;
    unsigned _vertices = 0;
    unsigned _indices = 0;
    // White, for what has no picture.
    unsigned _blank = 0;
    int _projection;
    int _maskFromWorld;
    int _maskInTexture;
    int _maskPixel;
};

} // namespace engine
