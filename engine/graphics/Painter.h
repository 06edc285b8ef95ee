#pragma once

#include "engine/graphics/Shader.h"

namespace engine {

// Draws lists with OpenGL ES into the framebuffer that is bound.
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
    void PaintBatches(const DrawList& list, std::span<const DrawList::Batch> batches, Vec2 size);
    // Draws a fade group into a picture of its own, and that onto the rest.
    void PaintFadeGroup(const DrawList& list, std::span<const DrawList::Batch> batches, Vec2 size);
    void PrepareFadePicture(Vec2 size);

    Shader _plain{Shader::Form::Plain};
    Shader _full{Shader::Form::Full};
    unsigned _layout = 0;
    unsigned _vertices = 0;
    unsigned _indices = 0;
    // A white texture, for batches without one.
    unsigned _blank = 0;
    unsigned _fadeBuffer = 0;
    unsigned _fadePicture = 0;
    Vec2 _fadeSize{0};
};

} // namespace engine
