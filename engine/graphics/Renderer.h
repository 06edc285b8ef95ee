#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/scene/Component.h"

#include <type_traits>

namespace engine {

struct RendererLink : Link {};

// A component that shows something in the world. Cameras that see its object's layer call Draw() while it is
// enabled.
class Renderer : public Component, public RendererLink {
public:
    // Overrides have to call these.
    void OnEnable() override;
    void OnDisable() override;

    int SortingLayer() const { return _layer; }
    void SetSortingLayer(int layer) { _layer = static_cast<std::int16_t>(layer); }
    void SetSortingLayer(std::string_view name) { SetSortingLayer(SortingLayers::Find(name)); }
    // For enumerations that were given to SortingLayers::Define().
    template <class Layers>
        requires std::is_enum_v<Layers>
    void SetSortingLayer(Layers layer)
    {
        SetSortingLayer(SortingLayers::Number(layer));
    }
    int SortingOrder() const { return _order; }
    void SetSortingOrder(int order) { _order = static_cast<std::int16_t>(order); }

    MaskInteraction Mask() const { return _mask; }
    virtual void SetMask(MaskInteraction mask) { _mask = mask; }

    virtual void Draw(DrawList& list, std::int16_t view) = 0;
    // In world units. What lies outside the camera's view isn't drawn. Return Everywhere to draw always.
    virtual Rect Bounds() const = 0;

    // In the order in which they were enabled, which is also the drawing order of renderers with equal layer
    // and order.
    static List<Renderer, RendererLink>& Enabled();

protected:
    DrawOrder OrderIn(std::int16_t view) const { return {.View = view, .Layer = _layer, .Order = _order}; }

private:
    static std::int16_t FindLayer(const std::string& name)
    {
        return static_cast<std::int16_t>(SortingLayers::Find(name));
    }

    std::int16_t _layer = FindLayer(field("layer", std::string("Default")));
    std::int16_t _order = static_cast<std::int16_t>(static_cast<int>(field("order", 0)));
    MaskInteraction _mask = field("mask", MaskInteraction::None);
};

} // namespace engine
