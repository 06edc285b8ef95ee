#include "engine/graphics/Renderer.h"

#include "engine/animation/Property.h"

namespace engine {

static const Property sortingOrder = property<&Renderer::SortingOrder, &Renderer::SetSortingOrder>("order");

// Never destroyed: static containers may end their components after it would.
List<Renderer, RendererLink>& Renderer::Enabled()
{
    static auto& renderers = *new List<Renderer, RendererLink>;
    return renderers;
}

void Renderer::OnEnable()
{
    Enabled().Add(*this);
}

void Renderer::OnDisable()
{
    RendererLink::Leave();
}

} // namespace engine
