#pragma once

#include "engine/graphics/DrawList.h"

namespace engine {

// The shader that draws everything. Its plain form is for what neither glows nor is masked, which is most of
// the screen.
class Shader {
public:
    enum class Form { Plain, Full };

    explicit Shader(Form form);
    ~Shader();
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    // For the next draw calls. The size is the screen's.
    void Use(const glm::mat4& projection, const DrawList::MaskPicture& mask, Vec2 size) const;

private:
    void UseMask(const glm::mat4& projection, const DrawList::MaskPicture& mask, Vec2 size) const;

    unsigned _program;
    int _projection;
    // The plain form has none of these, and OpenGL ignores what it is told of them.
    int _maskFromWorld;
    int _maskInTexture;
    int _maskPixel;
};

} // namespace engine
