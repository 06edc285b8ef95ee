#include "engine/ui/Graphic.h"

#include "engine/Object.h"
#include "engine/animation/Property.h"
#include "engine/ui/Layout.h"

#include <algorithm>

namespace engine {

static const Property tint = property<&Graphic::Tint, &Graphic::SetTint>("tint");
static const Property alpha =
    property<[](const Graphic& graphic) { return graphic.Tint().A; }, &Graphic::SetAlpha>("alpha");

void Graphic::OnEnable()
{
    std::vector<Graphic*>& graphics = Rectangle().Parts.Graphics;
    graphics.push_back(this);
    // Several on one object are drawn in the order of its components.
    if (graphics.size() > 1)
        std::ranges::sort(graphics, {}, [&](const Graphic* graphic) {
            return std::ranges::find(object().Components(), graphic) - object().Components().begin();
        });
    Rectangle().PartsChanged();
}

void Graphic::OnDisable()
{
    std::erase(Rectangle().Parts.Graphics, this);
    Rectangle().PartsChanged();
}

void Graphic::PreferredSizeChanged()
{
    LayoutGroup::NoteChange(Rectangle());
}

} // namespace engine
