#pragma once

#include "engine/Enumerators.h"
#include "engine/Types.h"

#include <array>
#include <cstdint>
#include <glm/mat4x4.hpp>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

class Texture;

// How a picture glows: 1, 1, 1 shows it as it was drawn. Saturation 0 is greyscale.
struct Glow {
    float Brightness = 1;
    float Saturation = 1;
    float Contrast = 1;

    bool operator==(const Glow&) const = default;
};

enum class MaskInteraction { None, VisibleInsideMask, VisibleOutsideMask };

// Glow, mask and additive drawing are stored in the vertices, so that pictures that differ in them can share
// a batch.
struct Vertex {
    Vec2 Position;
    Vec2 Uv;
    // Red, green, blue, alpha, with alpha multiplied in. Additive pictures have an alpha of 0.
    std::array<std::uint8_t, 4> Tint;
    // Brightness, saturation, contrast, mask, each in steps of 1/4096.
    std::array<std::uint16_t, 4> Effects;

    static std::array<std::uint8_t, 4> Pack(const Color& color, bool isAdditive = false);
    static std::array<std::uint16_t, 4> Pack(const Glow& glow, MaskInteraction mask = MaskInteraction::None);
};

// Layers are drawn from the back to the front in the order in which they were defined; "Default" is the
// first.
class SortingLayers {
public:
    static void Define(std::span<const std::string_view> names);
    // Defines the values of an enumeration as layers. Code writes `SetSortingLayer(SortingLayer::Roof)`,
    // templates use the names.
    template <class Layers> static void Define() { Define(EnumeratorsOf<Layers>()); }
    template <class Layers> static constexpr int Number(Layers layer) { return static_cast<int>(layer) + 1; }
    // Returns the number of "Default" for an unknown name.
    static int Find(std::string_view name);
    static std::string_view Name(int layer);
};

// Compared by View, then Layer, then Order. What is equal is drawn in the order in which it was added.
struct DrawOrder {
    // Positions in this view are pixels of the screen.
    static constexpr std::int16_t ScreenView = 1000;

    // The camera's depth, or ScreenView: lower ones are drawn first, whatever the layers.
    std::int16_t View = 0;
    std::int16_t Layer = 0;
    std::int16_t Order = 0;
    // A group that fades as a whole: a number from DrawList::AddFadeGroup(), or 0. It doesn't affect the
    // order.
    std::int16_t FadeGroup = 0;

    auto operator<=>(const DrawOrder&) const = default;
};

// All that one frame shows. What has the same texture and clipping and lies side by side in the order becomes
// one batch.
class DrawList {
public:
    struct State {
        // Null draws the tint of the vertices alone.
        const Texture* texture;
        DrawOrder Order;
        // In pixels of the screen, y upwards: nothing shows outside.
        std::optional<Rect> Clip;

        bool operator==(const State&) const = default;
    };

    // Adds quads of four vertices each: bottom left, top left, top right, bottom right. Positions are world
    // units in a camera's view and pixels in ScreenView. Fill the result before the next call, which may move
    // it.
    std::span<Vertex> AddQuads(const State& state, std::size_t count);
    // Adds a single quad. The z of `toWorld` is ignored.
    void AddSprite(const State& state, const Rect& area, const Rect& uv, const glm::mat4& toWorld,
                   std::array<std::uint8_t, 4> color, std::array<std::uint16_t, 4> effects);

    // Returns the number of a new group for DrawOrder::FadeGroup. The group is drawn into a picture first,
    // which is then shown with this alpha, so that its members don't show through each other.
    std::int16_t AddFadeGroup(float alpha);

    // For cameras. `projection` maps to -1..1 on the screen.
    void SetView(std::int16_t view, const glm::mat4& projection);

    struct MaskPicture {
        const Texture* texture = nullptr;
        Rect Uv;
        // In world units. Everything outside this area is outside the mask.
        Rect Area;
    };
    // There is only one mask: the last call counts. Its opaque pixels are inside.
    void SetMask(const MaskPicture& mask) { _mask = mask; }

    // The following members are for the Painter.
    struct Batch {
        const State* state;
        std::size_t FirstIndex;
        std::size_t IndexCount;
        // Whether something in it glows or is masked.
        bool HasEffects;
    };
    // Sorts all quads and joins them to batches, which are valid until the list changes.
    const std::vector<Batch>& Arrange();
    struct FadeGroup {
        // The first of the six indices of the quad with which the group is drawn onto the screen.
        std::size_t FirstIndex;
        // The bounds of the group, in the units of its view.
        Rect Area;
    };
    const FadeGroup& FindFadeGroup(std::int16_t number) const
    {
        return _fadeGroups[static_cast<std::size_t>(number) - 1];
    }
    const std::vector<Vertex>& Vertices() const { return _vertices; }
    // Six for each quad.
    const std::vector<std::uint32_t>& Indices() const { return _indices; }
    // Null if SetView() wasn't called for the view.
    const glm::mat4* FindView(std::int16_t view) const;
    const MaskPicture& Mask() const { return _mask; }
    void Clear();

private:
    void FindFadeGroupAreas();

    struct Item {
        State state;
        std::uint32_t FirstVertex;
        std::uint32_t QuadCount;
    };
    struct Place {
        std::uint64_t Order;
        std::uint32_t Item;

        auto operator<=>(const Place&) const = default;
    };
    struct View {
        std::int16_t Number;
        glm::mat4 Projection;
    };

    std::vector<Vertex> _vertices;
    std::vector<Item> _items;
    std::vector<Place> _sorted;
    std::vector<std::uint32_t> _indices;
    std::vector<Batch> _batches;
    std::vector<View> _views;
    std::vector<FadeGroup> _fadeGroups;
    // The first vertex of each group's quad.
    std::vector<std::uint32_t> _fadeGroupQuads;
    MaskPicture _mask;
};

} // namespace engine
