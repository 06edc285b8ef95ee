/*
 * Puts enabled graphics into the list of their rectangle and takes disabled ones out, and lets
 * tweens change tint and alpha. A change of the preferred size is passed on to the layouts around.
 */
#include "engine/ui/Graphic.h"

#include "engine/animation/Property.h"
#include "engine/scene/Object.h"
#include "engine/ui/Layout.h"

#include <algorithm>

namespace engine {

static const Property graphicTint = property<&Graphic::Tint, &Graphic::SetTint>("tint");
// Goes through SetTint(), so overrides of it see fades too.
static const Property graphicAlpha =
    property<[](const Graphic& graphic) { return graphic.Tint().A; }, &Graphic::SetAlpha>("alpha");

Tween Graphic::FadeTo(float to, Seconds duration, Ease ease)
{
    return Tween::To(this, graphicAlpha, Vec4(to), duration, ease);
}

Tween Graphic::TintTo(const Color& to, Seconds duration, Ease ease)
{
    // Moves the alpha along with the colour, while FadeTo() leaves the colour alone.
    return Tween::To(this, graphicTint, {to.R, to.G, to.B, to.A}, duration, ease);
}

void Graphic::OnEnable()
{
    std::vector<Graphic*>& graphics = Rectangle().Parts.Graphics;
    graphics.push_back(this);
    // Several on one object are drawn in the order of its components.
    if (graphics.size() > 1)
        std::ranges::sort(graphics, {}, [&](const Graphic* graphic) {
            // One that is enabled again was added last, whatever its place among the components.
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
