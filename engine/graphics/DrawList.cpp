/*
 * Gathers the quads of a frame and arranges them into few batches. AddQuads() and AddSprite()
 * append vertices and note in _items which state they need. Arrange() then sorts the items, not
 * the vertices, and writes indices in the sorted order, joining neighbours that can be drawn
 * together. Fade groups have quads of their own, whose indices follow those of all items. Clear()
 * empties what was added, ready for new quads.
 */
#include "engine/graphics/DrawList.h"

#include <algorithm>
#include <glm/common.hpp>
#include <limits>
#include <string>

namespace engine {

namespace {

std::vector<std::string>& LayerNames()
{
    // "Default" stays at index 0, which Find() also returns for unknown names.
    static auto& names = *new std::vector<std::string>{"Default"};
    return names;
}

std::uint8_t ToByte(float value)
{
    // The half rounds to the nearest: 0.5 becomes 128.
    return static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255.0f + 0.5f);
}

std::uint16_t ToSteps(float value)
{
    // 1.0 is 4096 steps, so values up to almost 16 fit. Larger ones are cut off there.
    return static_cast<std::uint16_t>(std::clamp(value * 4096.0f + 0.5f, 0.0f, 65535.0f));
}

std::uint64_t ToKey(const DrawOrder& order)
{
    // Moves signed values into the unsigned range in the same order: -1 becomes 32767 and 0
    // becomes 32768. Otherwise negative ones would be sorted last.
    const auto part = [](std::int16_t value) { return static_cast<std::uint64_t>(value + 32768); };
    // The view has the highest bits and decides first, then the layer, then the order within it.
    return part(order.View) << 32 | part(order.Layer) << 16 | part(order.Order);
}

} // namespace

std::array<std::uint8_t, 4> Vertex::Pack(const Color& color, bool isAdditive)
{
    // The colour is multiplied by its alpha beforehand. In premultiplied blending an alpha of 0
    // then adds the colour without hiding what is behind it.
    return {ToByte(color.R * color.A), ToByte(color.G * color.A), ToByte(color.B * color.A),
            isAdditive ? std::uint8_t(0) : ToByte(color.A)};
}

std::array<std::uint16_t, 4> Vertex::Pack(const Glow& glow, MaskInteraction mask)
{
    return {ToSteps(glow.Brightness), ToSteps(glow.Saturation), ToSteps(glow.Contrast),
            static_cast<std::uint16_t>(static_cast<int>(mask) * 4096)};
}

void SortingLayers::Define(std::span<const std::string_view> names)
{
    // Starts afresh, so a second call replaces the layers of the first. "Default" is skipped in
    // the loop because it is there already.
    LayerNames() = {"Default"};
    for (const std::string_view name : names)
        if (name != "Default")
            LayerNames().emplace_back(name);
}

int SortingLayers::Find(std::string_view name)
{
    const auto found = std::ranges::find(LayerNames(), name);
    return found == LayerNames().end() ? 0 : static_cast<int>(found - LayerNames().begin());
}

std::string_view SortingLayers::Name(int layer)
{
    // A negative number becomes a huge one here, so a single comparison catches both ends.
    const auto index = static_cast<std::size_t>(layer);
    return index < LayerNames().size() ? LayerNames()[index] : LayerNames().front();
}

std::span<Vertex> DrawList::AddQuads(const State& state, std::size_t count)
{
    // The returned span points into _vertices. Fill it before anything else is added, because the
    // vector may move when it grows.
    const std::size_t first = _vertices.size();
    _vertices.resize(first + count * 4);
    if (!_items.empty() && _items.back().state == state)
        _items.back().QuadCount += static_cast<std::uint32_t>(count);
    else
        _items.push_back({state, static_cast<std::uint32_t>(first), static_cast<std::uint32_t>(count)});
    return std::span(_vertices).subspan(first);
}

void DrawList::AddSprite(const State& state, const Rect& area, const Rect& uv, const glm::mat4& toWorld,
                         std::array<std::uint8_t, 4> color, std::array<std::uint16_t, 4> effects)
{
    // The columns of the matrix: where the origin goes and where one unit to the right and up
    // leads. Only x and y are used.
    const Vec2 origin(toWorld[3]), right(toWorld[0]), up(toWorld[1]);
    const auto place = [&](float x, float y) { return origin + right * x + up * y; };
    const std::span<Vertex> quad = AddQuads(state, 1);
    // The corners go from bottom left over top left and top right to bottom right, which the
    // indices in Arrange() rely on. The lower corners get the larger v, since v runs downwards in
    // `uv`.
    quad[0] = {
        place(area.Min.x, area.Min.y), {uv.Min.x, uv.Max.y},
          color, effects
    };
    quad[1] = {
        place(area.Min.x, area.Max.y), {uv.Min.x, uv.Min.y},
          color, effects
    };
    quad[2] = {
        place(area.Max.x, area.Max.y), {uv.Max.x, uv.Min.y},
          color, effects
    };
    quad[3] = {
        place(area.Max.x, area.Min.y), {uv.Max.x, uv.Max.y},
          color, effects
    };
}

// The quad covers 0 to 1 in position and texture and isn't an item, so it is never sorted. Groups
// are numbered from 1, because 0 stands for no group.
std::int16_t DrawList::AddFadeGroup(float alpha)
{
    const auto first = static_cast<std::uint32_t>(_vertices.size());
    for (const Vec2& corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)})
        _vertices.push_back({corner, corner, Vertex::Pack(White.WithAlpha(alpha)), Vertex::Pack(Glow{})});
    _fadeGroupQuads.push_back(first);
    return static_cast<std::int16_t>(_fadeGroupQuads.size());
}

void DrawList::SetView(std::int16_t view, const glm::mat4& projection)
{
    _views.push_back({view, projection});
}

const glm::mat4* DrawList::FindView(std::int16_t view) const
{
    const auto found = std::ranges::find(_views, view, &View::Number);
    return found == _views.end() ? nullptr : &found->Projection;
}

const std::vector<DrawList::Batch>& DrawList::Arrange()
{
    _sorted.clear();
    // The index travels with the key, to find the item again after sorting.
    for (std::size_t i = 0; i < _items.size(); ++i)
        _sorted.push_back({ToKey(_items[i].state.Order), static_cast<std::uint32_t>(i)});
    std::ranges::sort(_sorted);

    // Six indices for every four vertices. The quads of fade groups are in _vertices too, so there
    // is room for theirs at the end.
    _indices.resize(_vertices.size() / 4 * 6);
    _batches.clear();
    std::uint32_t* index = _indices.data();
    const auto addQuad = [&index](std::uint32_t corner) {
        for (const std::uint32_t offset : {0u, 1u, 2u, 0u, 2u, 3u})
            *index++ = corner + offset;
    };
    const State* last = nullptr;
    const std::array<std::uint16_t, 4> plain = Vertex::Pack(Glow{});
    for (const Place& place : _sorted) {
        const Item& item = _items[place.Item];
        // Layer and Order may differ within a batch, since the indices already follow them. A
        // change of texture, view, fade group or clip starts a new one.
        const bool continues = last != nullptr && last->texture == item.state.texture &&
                               last->Order.View == item.state.Order.View &&
                               last->Order.FadeGroup == item.state.Order.FadeGroup &&
                               last->Clip == item.state.Clip;
        if (!continues) {
            last = &item.state;
            // The batch points to a state inside _items, so it is only valid until quads are added
            // or the list is cleared.
            _batches.push_back(
                {.state = last, .FirstIndex = static_cast<std::size_t>(index - _indices.data())});
        }
        Batch& batch = _batches.back();
        for (std::uint32_t quad = 0; quad < item.QuadCount; ++quad) {
            const std::uint32_t corner = item.FirstVertex + quad * 4;
            // One quad with effects marks the whole batch. Only its first corner is looked at, as
            // AddSprite() gives all four the same effects.
            batch.HasEffects |= _vertices[corner].Effects != plain;
            addQuad(corner);
        }
        batch.IndexCount += item.QuadCount * 6;
    }

    _fadeGroups.clear();
    for (const std::uint32_t quad : _fadeGroupQuads) {
        _fadeGroups.push_back({.FirstIndex = static_cast<std::size_t>(index - _indices.data())});
        addQuad(quad);
    }
    // Comes after the loop above, because it looks the groups up by their number.
    FindFadeGroupAreas();
    return _batches;
}

void DrawList::FindFadeGroupAreas()
{
    // The area starts inside out, so the first vertex sets both corners. A group without quads
    // keeps its Min above its Max.
    constexpr float far = std::numeric_limits<float>::max();
    for (FadeGroup& group : _fadeGroups)
        group.Area = {Vec2(far), Vec2(-far)};
    for (const Item& item : _items)
        if (item.state.Order.FadeGroup > 0) {
            Rect& area = _fadeGroups[static_cast<std::size_t>(item.state.Order.FadeGroup) - 1].Area;
            for (const Vertex& vertex :
                 std::span(_vertices).subspan(item.FirstVertex, std::size_t{item.QuadCount} * 4)) {
                area.Min = glm::min(area.Min, vertex.Position);
                area.Max = glm::max(area.Max, vertex.Position);
            }
        }
}

void DrawList::Clear()
{
    // Clearing a vector keeps its memory, so the next frame can fill it without allocating anew.
    _vertices.clear();
    _items.clear();
    _views.clear();
    _fadeGroupQuads.clear();
    _mask = {};
}

} // namespace engine
