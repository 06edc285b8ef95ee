/*
 * Enters an enabled group or mask in the parts of its rectangle and removes it when it is
 * disabled. The parts are where the canvas and IsInteractable() look, so a disabled component has
 * no effect there.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/animation/Property.h"

namespace engine {

REGISTER_COMPONENT(CanvasGroup);
REGISTER_COMPONENT(RectMask);

namespace {

const Property groupAlpha = property<&CanvasGroup::Alpha, &CanvasGroup::SetAlpha>("alpha");

} // namespace

Tween CanvasGroup::FadeTo(float to, Seconds duration, Ease ease)
{
    // The tween works on four components, so the single alpha fills all of them.
    return Tween::To(this, groupAlpha, Vec4(to), duration, ease);
}

bool CanvasGroup::IsInteractable(const RectTransform& rectangle)
{
    // Starts with the rectangle itself; one group that isn't interactable is enough to rule out
    // the whole branch.
    for (const RectTransform* one = &rectangle; one != nullptr; one = one->ParentRectangle())
        if (one->Parts.Group != nullptr && !one->Parts.Group->_isInteractable)
            return false;
    return true;
}

void CanvasGroup::OnEnable()
{
    Rectangle().Parts.Group = this;
    Rectangle().PartsChanged();
}

void CanvasGroup::OnDisable()
{
    Rectangle().Parts.Group = nullptr;
    Rectangle().PartsChanged();
}

void RectMask::OnEnable()
{
    Rectangle().Parts.Mask = this;
    Rectangle().PartsChanged();
}

void RectMask::OnDisable()
{
    Rectangle().Parts.Mask = nullptr;
    Rectangle().PartsChanged();
}

} // namespace engine
