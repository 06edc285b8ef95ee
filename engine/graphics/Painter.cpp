/*
 * Turns a DrawList into OpenGL calls. Paint() clears the framebuffer, uploads the list's vertices
 * and indices once and then takes its batches in runs with the same fade group. PaintBatches()
 * draws a run directly, while PaintFadeGroup() has it drawn into a texture and lays that over the
 * framebuffer. The private methods rely on the blending, buffers and texture units that Paint()
 * has set up. Colours are blended as premultiplied with alpha.
 */
#include "engine/graphics/Painter.h"

#include "engine/graphics/Texture.h"

#include <GLES3/gl3.h>
#include <algorithm>
#include <cstddef>
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

namespace {

const void* At(std::size_t offset)
{
    return reinterpret_cast<const void*>(offset);
}

// The rectangle is in framebuffer pixels from the bottom left. Its edges are rounded rather than
// its size, so that neighbours share an edge: 10.4 to 20.6 becomes 10 with a width of 11. An
// inverted rectangle gets size 0, as glScissor() refuses negative sizes.
void UseClip(const std::optional<Rect>& clip)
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

// The view leads to coordinates from -1 to 1, which are moved to 0 to 1 and scaled, so 0 becomes
// the middle of the framebuffer. Nothing is divided by w, so the view has to be orthographic.
Rect ToPixels(const Rect& area, const glm::mat4& view, Vec2 size)
{
    const auto place = [&](Vec2 corner) { return (Vec2(view * Vec4(corner, 0, 1)) + 1.0f) * 0.5f * size; };
    return {place(area.Min), place(area.Max)};
}

} // namespace

Painter::Painter()
{
    glGenVertexArrays(1, &_layout);
    glBindVertexArray(_layout);
    glGenBuffers(1, &_vertices);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glGenBuffers(1, &_indices);
    // The vertex array remembers this binding, so Upload() needn't bind the indices again.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    for (unsigned attribute = 0; attribute < 4; ++attribute)
        glEnableVertexAttribArray(attribute);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, Position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, Uv)));
    // Normalised, so that a byte of 255 arrives as 1.0, while the shorts below arrive as their
    // plain numbers.
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), At(offsetof(Vertex, Tint)));
    glVertexAttribPointer(3, 4, GL_UNSIGNED_SHORT, GL_FALSE, sizeof(Vertex), At(offsetof(Vertex, Effects)));

    glGenTextures(1, &_blank);
    glBindTexture(GL_TEXTURE_2D, _blank);
    const std::uint32_t white = 0xFFFFFFFF;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &white);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glGenTextures(1, &_fadePicture);
    glGenFramebuffers(1, &_fadeBuffer);
}

Painter::~Painter()
{
    glDeleteFramebuffers(1, &_fadeBuffer);
    glDeleteTextures(1, &_fadePicture);
    glDeleteTextures(1, &_blank);
    glDeleteBuffers(1, &_vertices);
    glDeleteBuffers(1, &_indices);
    glDeleteVertexArrays(1, &_layout);
}

void Painter::Paint(DrawList& list, Vec2 size, const Color& background)
{
    glViewport(0, 0, static_cast<int>(size.x), static_cast<int>(size.y));
    // glClear() obeys the scissor test, which the last painting may have left on.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(background.R * background.A, background.G * background.A, background.B * background.A,
                 background.A);
    glClear(GL_COLOR_BUFFER_BIT);

    const std::vector<DrawList::Batch>& batches = list.Arrange();
    if (batches.empty())
        return;
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Upload(list);
    const Texture* mask = list.Mask().texture;
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, mask != nullptr ? mask->Id() : _blank);
    // The texture bindings that follow are meant for unit 0, while unit 1 keeps the mask.
    glActiveTexture(GL_TEXTURE0);

    // Groups 0, 0, 3, 3, 0 give three runs, of which only the middle one fades. The first batch
    // matches itself, so a run has at least one batch and the loop ends.
    for (std::span<const DrawList::Batch> rest = batches; !rest.empty();) {
        const std::int16_t group = rest.front().state->Order.FadeGroup;
        const auto end = std::ranges::find_if(
            rest, [group](const DrawList::Batch& batch) { return batch.state->Order.FadeGroup != group; });
        const auto together = rest.first(static_cast<std::size_t>(end - rest.begin()));
        rest = rest.subspan(together.size());
        if (group > 0)
            PaintFadeGroup(list, together, size);
        else
            PaintBatches(list, together, size);
    }
}

void Painter::PaintBatches(const DrawList& list, std::span<const DrawList::Batch> batches, Vec2 size)
{
    // Begins empty on each call, so the first batch sets the shader and the clip, whatever a fade
    // group left behind.
    const DrawList::Batch* last = nullptr;
    for (const DrawList::Batch& batch : batches) {
        const DrawList::State& state = *batch.state;
        if (last == nullptr || last->HasEffects != batch.HasEffects ||
            last->state->Order.View != state.Order.View) {
            const glm::mat4* view = list.FindView(state.Order.View);
            (batch.HasEffects ? _full : _plain)
                .Use(view != nullptr ? *view : glm::ortho(0.0f, size.x, 0.0f, size.y), list.Mask(), size);
        }
        if (last == nullptr || last->state->Clip != state.Clip)
            UseClip(state.Clip);
        glBindTexture(GL_TEXTURE_2D, state.texture != nullptr ? state.texture->Id() : _blank);
        glDrawElements(GL_TRIANGLES, static_cast<int>(batch.IndexCount), GL_UNSIGNED_INT,
                       At(batch.FirstIndex * sizeof(std::uint32_t)));
        last = &batch;
    }
}

void Painter::PaintFadeGroup(const DrawList& list, std::span<const DrawList::Batch> batches, Vec2 size)
{
    const DrawOrder& order = batches.front().state->Order;
    const DrawList::FadeGroup& group = list.FindFadeGroup(order.FadeGroup);
    const glm::mat4* const view = list.FindView(order.View);
    Rect area = view != nullptr ? ToPixels(group.Area, *view, size) : group.Area;
    // The spare pixel on each side outweighs the rounding in UseClip(), which moves an edge by up
    // to half a pixel.
    area = {area.Min - 1.0f, area.Max + 1.0f};

    int screen = 0;
    // Has to be read before PrepareFadePicture(), which may bind another framebuffer.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &screen);
    PrepareFadePicture(size);
    glBindFramebuffer(GL_FRAMEBUFFER, _fadeBuffer);
    UseClip(area);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    PaintBatches(list, batches, size);

    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(screen));
    // PaintBatches() may have changed the clip. Outside the area the picture can hold remains of
    // earlier groups, because only the area was cleared.
    UseClip(area);
    _plain.Use(glm::ortho(0.0f, 1.0f, 0.0f, 1.0f), {}, size);
    glBindTexture(GL_TEXTURE_2D, _fadePicture);
    glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, At(group.FirstIndex * sizeof(std::uint32_t)));
}

void Painter::PrepareFadePicture(Vec2 size)
{
    if (_fadeSize == size)
        return;
    _fadeSize = size;
    glBindTexture(GL_TEXTURE_2D, _fadePicture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, static_cast<int>(size.x), static_cast<int>(size.y), 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, nullptr);
    // The default filter needs mipmaps, without which the texture would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, _fadeBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _fadePicture, 0);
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

} // namespace engine
