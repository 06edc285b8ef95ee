#include "engine/graphics/Painter.h"

#include "engine/Log.h"
#include "engine/graphics/Texture.h"

#include <GLES3/gl3.h>
#include <cmath>
#include <cstddef>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

namespace engine {

namespace {

const char* const vertexShader = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec4 effects;
uniform mat4 projection;
// From the world to the mask's pixels: scale and offset.
uniform vec4 maskFromWorld;
out highp vec2 pictureUv;
out vec4 pictureTint;
out highp vec2 maskPlace;
flat out mediump vec4 pictureEffects;

void main()
{
    gl_Position = projection * vec4(position, 0.0, 1.0);
    pictureUv = uv;
    pictureTint = tint;
    maskPlace = position * maskFromWorld.xy + maskFromWorld.zw;
    pictureEffects = effects / 4096.0;
}
)";

// Everything has its alpha multiplied in, so the alpha stands where plain colours would have a 1.
const char* const fragmentShader = R"(#version 300 es
precision mediump float;
in highp vec2 pictureUv;
in vec4 pictureTint;
in highp vec2 maskPlace;
flat in vec4 pictureEffects;
uniform sampler2D picture;
uniform sampler2D mask;
// The mask's first pixel in its texture, and its size.
uniform highp vec4 maskInTexture;
// How many pixels of the screen one of the mask's covers.
uniform highp vec2 maskPixel;
out vec4 color;

// The mask's pixels are large squares with sharp but smooth edges.
float InsideMask()
{
    highp vec2 edge = floor(maskPlace + 0.5);
    highp vec2 place = edge + clamp((maskPlace - edge) * maskPixel, -0.5, 0.5);
    highp vec2 beyond = clamp((abs(maskPlace - maskInTexture.zw * 0.5) - maskInTexture.zw * 0.5) * maskPixel + 0.5, 0.0, 1.0);
    place = clamp(place, vec2(0.5), maskInTexture.zw - 0.5) + maskInTexture.xy;
    return texture(mask, place / vec2(textureSize(mask, 0))).a * (1.0 - beyond.x) * (1.0 - beyond.y);
}

void main()
{
    color = texture(picture, pictureUv);
    vec3 glow = color.rgb * pictureEffects.x;
    glow = mix(vec3(dot(glow, vec3(0.299, 0.587, 0.114))), glow, pictureEffects.y);
    glow = (glow - 0.5 * color.a) * pictureEffects.z + 0.5 * color.a;
    color = vec4(clamp(glow, vec3(0.0), vec3(color.a)), color.a) * pictureTint;
    if (pictureEffects.w > 0.5) {
        float inside = InsideMask();
        color *= pictureEffects.w < 1.5 ? inside : 1.0 - inside;
    }
}
)";

unsigned Compile(unsigned program, unsigned kind, const char* source)
{
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    int isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled == 0) {
        std::array<char, 1024> message{};
        glGetShaderInfoLog(shader, message.size(), nullptr, message.data());
        throw std::runtime_error(message.data());
    }
    glAttachShader(program, shader);
    glDeleteShader(shader);
    return shader;
}

const void* At(std::size_t offset)
{
    return reinterpret_cast<const void*>(offset);
}

} // namespace

Painter::Painter() : _program(glCreateProgram())
{
    Compile(_program, GL_VERTEX_SHADER, vertexShader);
    Compile(_program, GL_FRAGMENT_SHADER, fragmentShader);
    glLinkProgram(_program);
    glUseProgram(_program);
    glUniform1i(glGetUniformLocation(_program, "picture"), 0);
    glUniform1i(glGetUniformLocation(_program, "mask"), 1);
    _projection = glGetUniformLocation(_program, "projection");
    _maskFromWorld = glGetUniformLocation(_program, "maskFromWorld");
    _maskInTexture = glGetUniformLocation(_program, "maskInTexture");
    _maskPixel = glGetUniformLocation(_program, "maskPixel");

    glGenVertexArrays(1, &_layout);
    glBindVertexArray(_layout);
    glGenBuffers(1, &_vertices);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glGenBuffers(1, &_indices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    for (unsigned attribute = 0; attribute < 4; ++attribute)
        glEnableVertexAttribArray(attribute);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, Position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, Uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), At(offsetof(Vertex, Tint)));
    glVertexAttribPointer(3, 4, GL_UNSIGNED_SHORT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, Effects)));

    glGenTextures(1, &_blank);
    glBindTexture(GL_TEXTURE_2D, _blank);
    const std::uint32_t white = 0xFFFFFFFF;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &white);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
}

Painter::~Painter()
{
    glDeleteTextures(1, &_blank);
    glDeleteBuffers(1, &_vertices);
    glDeleteBuffers(1, &_indices);
    glDeleteVertexArrays(1, &_layout);
    glDeleteProgram(_program);
}

void Painter::Paint(DrawList& list, Vec2 size, const Color& background)
{
    glViewport(0, 0, static_cast<int>(size.x), static_cast<int>(size.y));
    glDisable(GL_SCISSOR_TEST);
    glClearColor(background.R * background.A, background.G * background.A, background.B * background.A,
                 background.A);
    glClear(GL_COLOR_BUFFER_BIT);

    const std::vector<DrawList::Batch>& batches = list.Arrange();
    if (batches.empty())
        return;
    glUseProgram(_program);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Upload(list);
    UseMask(list.Mask());

    const DrawList::State* last = nullptr;
    for (const DrawList::Batch& batch : batches) {
        const DrawList::State& state = *batch.state;
        if (last == nullptr || last->Order.View != state.Order.View)
            UseView(list, state.Order.View, size);
        if (last == nullptr || last->Clip != state.Clip)
            UseClip(state.Clip);
        glBindTexture(GL_TEXTURE_2D, state.texture != nullptr ? state.texture->Id() : _blank);
        glDrawElements(GL_TRIANGLES, static_cast<int>(batch.IndexCount), GL_UNSIGNED_INT,
                       At(batch.FirstIndex * sizeof(std::uint32_t)));
        last = &state;
    }
}

void Painter::Upload(const DrawList& list)
{
    glBindVertexArray(_layout);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<std::ptrdiff_t>(list.Vertices().size() * sizeof(Vertex)),
                 list.Vertices().data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER,
                 static_cast<std::ptrdiff_t>(list.Indices().size() * sizeof(std::uint32_t)),
                 list.Indices().data(), GL_STREAM_DRAW);
}

void Painter::UseView(const DrawList& list, std::int16_t view, Vec2 size)
{
    const glm::mat4* set = list.FindView(view);
    const glm::mat4 projection = set != nullptr ? *set : glm::ortho(0.0f, size.x, 0.0f, size.y);
    glUniformMatrix4fv(_projection, 1, GL_FALSE, glm::value_ptr(projection));

    // At least one, or the edges of a mask with fine pixels would be blurred.
    const DrawList::MaskPicture& mask = list.Mask();
    if (mask.texture != nullptr) {
        const Vec2 pixels = mask.Uv.Size() * Vec2(mask.texture->Width(), mask.texture->Height());
        const Vec2 perUnit = size * 0.5f * Vec2(projection[0][0], projection[1][1]);
        const Vec2 covered = glm::max(mask.Area.Size() / pixels * perUnit, Vec2(1));
        glUniform2f(_maskPixel, covered.x, covered.y);
    }
}

void Painter::UseMask(const DrawList::MaskPicture& mask)
{
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, mask.texture != nullptr ? mask.texture->Id() : _blank);
    glActiveTexture(GL_TEXTURE0);
    if (mask.texture == nullptr) {
        // Everything lies outside.
        glUniform4f(_maskInTexture, 0, 0, 0, 0);
        glUniform4f(_maskFromWorld, 0, 0, 1, 1);
        glUniform2f(_maskPixel, 1, 1);
        return;
    }
    const Vec2 texture(mask.texture->Width(), mask.texture->Height());
    const Vec2 first = mask.Uv.Min * texture, pixels = mask.Uv.Size() * texture;
    const Vec2 scale = pixels / mask.Area.Size();
    glUniform4f(_maskInTexture, first.x, first.y, pixels.x, pixels.y);
    glUniform4f(_maskFromWorld, scale.x, -scale.y, -mask.Area.Min.x * scale.x, mask.Area.Max.y * scale.y);
}

void Painter::UseClip(const std::optional<Rect>& clip)
{
    if (!clip) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    const Vec2 min = glm::round(clip->Min);
    const Vec2 size = glm::max(glm::round(clip->Max) - min, Vec2(0));
    glEnable(GL_SCISSOR_TEST);
    glScissor(static_cast<int>(min.x), static_cast<int>(min.y), static_cast<int>(size.x),
              static_cast<int>(size.y));
}

} // namespace engine
