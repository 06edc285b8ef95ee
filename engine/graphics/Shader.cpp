/*
 * Builds the OpenGL program for textured, tinted triangles, with glow and mask compiled in only
 * for the full form. The constructor compiles both stages from shared texts, links them and looks
 * up the uniforms. Use() then selects the program and passes on the projection and the mask, which
 * UseMask() converts from texture and world coordinates to mask pixels. An OpenGL context has to
 * be current from the constructor to the destructor.
 */
#include "engine/graphics/Shader.h"

#include "engine/graphics/Texture.h"

#include <GLES3/gl3.h>
#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

namespace engine {

namespace {

// GLSL wants the version ahead of everything else, even the define, so it is a text of its own.
const char* const version = "#version 300 es\n";

// The locations have to match the vertex attributes set up for drawing. In `effects`, 4096 stands
// for 1. They are passed on flat, so the mask mode in w reaches the fragments as it is and is
// never blended between corners.
const char* const vertexShader = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
uniform mat4 projection;
out highp vec2 pictureUv;
out vec4 pictureTint;

#ifdef EFFECTS
layout(location = 3) in vec4 effects;
// Scale and offset from the world to mask pixels.
uniform vec4 maskFromWorld;
out highp vec2 maskPlace;
flat out mediump vec4 pictureEffects;
#endif

void main()
{
    gl_Position = projection * vec4(position, 0.0, 1.0);
    pictureUv = uv;
    pictureTint = tint;
#ifdef EFFECTS
    maskPlace = position * maskFromWorld.xy + maskFromWorld.zw;
    pictureEffects = effects / 4096.0;
#endif
}
)";

// All colours have their alpha multiplied in, so the largest value of a channel is the alpha, not 1.
const char* const fragmentShader = R"(
precision mediump float;
in highp vec2 pictureUv;
in vec4 pictureTint;
uniform sampler2D picture;
out vec4 color;

#ifdef EFFECTS
in highp vec2 maskPlace;
flat in vec4 pictureEffects;
uniform sampler2D mask;
// The mask's first pixel in its texture, and its size.
uniform highp vec4 maskInTexture;
// How many pixels of the screen one of the mask's covers.
uniform highp vec2 maskPixel;

vec4 Glow(vec4 seen)
{
    vec3 light = seen.rgb * pictureEffects.x;
    light = mix(vec3(dot(light, vec3(0.299, 0.587, 0.114))), light, pictureEffects.y);
    light = (light - 0.5 * seen.a) * pictureEffects.z + 0.5 * seen.a;
    return vec4(clamp(light, vec3(0.0), vec3(seen.a)), seen.a);
}

// The mask's pixels are large squares with sharp but smooth edges.
float InsideMask()
{
    highp vec2 edge = floor(maskPlace + 0.5);
    highp vec2 place = edge + clamp((maskPlace - edge) * maskPixel, -0.5, 0.5);
    highp vec2 middle = maskInTexture.zw * 0.5;
    highp vec2 beyond = clamp((abs(maskPlace - middle) - middle) * maskPixel + 0.5, 0.0, 1.0);
    place = clamp(place, vec2(0.5), maskInTexture.zw - 0.5) + maskInTexture.xy;
    return textureLod(mask, place / vec2(textureSize(mask, 0)), 0.0).a * (1.0 - beyond.x) * (1.0 - beyond.y);
}
#endif

void main()
{
    // Half a mipmap level sharper than the graphics card would choose.
    color = texture(picture, pictureUv, -0.5);
#ifdef EFFECTS
    color = Glow(color);
    if (pictureEffects.w > 0.5)
        color *= pictureEffects.w < 1.5 ? InsideMask() : 1.0 - InsideMask();
#endif
    color *= pictureTint;
}
)";

void Compile(unsigned program, unsigned kind, const char* form, const char* text)
{
    const unsigned shader = glCreateShader(kind);
    // The three texts are compiled as one: version, the define or nothing, then the source.
    const std::array texts{version, form, text};
    glShaderSource(shader, texts.size(), texts.data(), nullptr);
    glCompileShader(shader);
    int isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled == 0) {
        std::array<char, 1024> message{};
        glGetShaderInfoLog(shader, message.size(), nullptr, message.data());
        throw std::runtime_error(message.data());
    }
    glAttachShader(program, shader);
    // The program still holds the shader, so this only marks it; it goes together with the
    // program.
    glDeleteShader(shader);
}

} // namespace

Shader::Shader(Form form) : _program(glCreateProgram())
{
    const char* const parts = form == Form::Full ? "#define EFFECTS\n" : "";
    Compile(_program, GL_VERTEX_SHADER, parts, vertexShader);
    Compile(_program, GL_FRAGMENT_SHADER, parts, fragmentShader);
    glLinkProgram(_program);
    // glUniform1i writes to the program in use, so this has to come first. The texture units stay
    // with the program and are set just once: the picture in 0, the mask in 1.
    glUseProgram(_program);
    glUniform1i(glGetUniformLocation(_program, "picture"), 0);
    glUniform1i(glGetUniformLocation(_program, "mask"), 1);
    _projection = glGetUniformLocation(_program, "projection");
    _maskFromWorld = glGetUniformLocation(_program, "maskFromWorld");
    _maskInTexture = glGetUniformLocation(_program, "maskInTexture");
    _maskPixel = glGetUniformLocation(_program, "maskPixel");
}

Shader::~Shader()
{
    glDeleteProgram(_program);
}

void Shader::Use(const glm::mat4& projection, const DrawList::MaskPicture& mask, Vec2 size) const
{
    glUseProgram(_program);
    glUniformMatrix4fv(_projection, 1, GL_FALSE, glm::value_ptr(projection));
    UseMask(projection, mask, size);
}

void Shader::UseMask(const glm::mat4& projection, const DrawList::MaskPicture& mask, Vec2 size) const
{
    if (mask.texture == nullptr) {
        // Everything lies outside.
        glUniform4f(_maskInTexture, 0, 0, 0, 0);
        // Every point lands on (1, 1) of a mask with size 0. There `beyond` is 1, so InsideMask()
        // gives 0 whatever texture is bound: what keeps inside the mask vanishes, what keeps
        // outside shows fully.
        glUniform4f(_maskFromWorld, 0, 0, 1, 1);
        glUniform2f(_maskPixel, 1, 1);
        return;
    }
    const Vec2 texture(mask.texture->Width(), mask.texture->Height());
    const Vec2 first = mask.Uv.Min * texture, pixels = mask.Uv.Size() * texture;
    const Vec2 scale = pixels / mask.Area.Size();
    glUniform4f(_maskInTexture, first.x, first.y, pixels.x, pixels.y);
    // y is turned over, because mask pixels count from the top. For 8 x 8 pixels over the area (0,
    // 0) to (4, 4), the scale is 2 and the offset (0, 8), so the world's (1, 3) becomes pixel (2,
    // 2).
    glUniform4f(_maskFromWorld, scale.x, -scale.y, -mask.Area.Min.x * scale.x, mask.Area.Max.y * scale.y);

    // At least one, or the edges of a mask with fine pixels would be blurred.
    const Vec2 screenUnit = size * 0.5f * Vec2(projection[0][0], projection[1][1]);
    // With 960 pixels of height and a projection[1][1] of 0.2, a world unit covers 96 screen
    // pixels. At 2 mask pixels per unit each covers 48. InsideMask() multiplies by this, so the
    // step from one mask pixel to the next is one screen pixel wide.
    const Vec2 covered = glm::max(screenUnit / scale, Vec2(1));
    glUniform2f(_maskPixel, covered.x, covered.y);
}

} // namespace engine
