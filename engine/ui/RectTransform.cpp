/*
 * Keeps a rectangle's position and size in step with its parent's. The setters for anchors, pivot,
 * position and size store their value and end in Place(), which derives both anew. If the size has
 * changed, Place() goes on to the children and tells the layout groups. Moves made through the
 * plain Transform are found by comparing the local position with the one that Place() set last.
 */
#include "engine/ui/RectTransform.h"

#include "engine/animation/Property.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

#include <glm/common.hpp>
#include <utility>

namespace engine {

REGISTER_COMPONENT(RectTransform, Transform);

namespace {

const Property anchored =
    property<&RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition>("anchored");
const Property sizeDelta = property<&RectTransform::SizeDelta, &RectTransform::SetSizeDelta>("size");

// The other axis may be tweened at the same time.
template <int axis>
const Tween::Property anchoredAxis =
    property<[](const RectTransform& it) { return it.AnchoredPosition()[axis]; },
             [](RectTransform& it, float value) {
                 Vec2 position = it.AnchoredPosition();
                 position[axis] = value;
                 it.SetAnchoredPosition(position);
             }>();

Rect AnchorsIn(const RectTransform* parent, Vec2 min, Vec2 max)
{
    // Without a parent rectangle the anchors have no distance, so the size is just the size delta.
    if (parent == nullptr)
        return {};
    const Rect space = parent->LocalRect();
    return {space.Min + min * space.Size(), space.Min + max * space.Size()};
}

} // namespace

Rect RectTransform::WorldRect() const
{
    const Rect local = LocalRect();
    const Vec2 corner(ToWorld(Vec3(local.Min, 0)));
    Rect world{corner, corner};
    // Under a rotation any corner can be the outermost, so all four count.
    for (const Vec2& other : {local.Max, Vec2(local.Min.x, local.Max.y), Vec2(local.Max.x, local.Min.y)}) {
        const Vec2 point(ToWorld(Vec3(other, 0)));
        world = {glm::min(world.Min, point), glm::max(world.Max, point)};
    }
    return world;
}

Vec2 RectTransform::FromScreen(Vec2 position) const
{
    // The nearest canvas counts, starting with this object. Without one, the position is taken as
    // a point in world space.
    const RectTransform* one = this;
    while (one != nullptr && one->Parts.Canvas == nullptr)
        one = one->ParentRectangle();
    const Vec2 world = one != nullptr ? one->Parts.Canvas->ToWorld(position) : position;
    return Vec2(ToLocal(Vec3(world, 0)));
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max)
{
    _anchorMin = min;
    _anchorMax = max;
    Place();
}

void RectTransform::SetPivot(Vec2 pivot)
{
    _pivot = pivot;
    Place();
    // Place() reaches the children only if the size changes, but a new pivot shifts LocalRect(),
    // and with it their anchors, at the same size.
    PlaceChildren();
}

Vec2 RectTransform::AnchoredPosition() const
{
    return _anchoredPosition + Vec2(LocalPosition()) - _placed;
}

void RectTransform::SetAnchoredPosition(Vec2 position)
{
    _anchoredPosition = position;
    // Forgets moves since the last Place(), which would otherwise be added to the new position.
    _placed = Vec2(LocalPosition());
    Place();
}

void RectTransform::SetSizeDelta(Vec2 delta)
{
    _sizeDelta = delta;
    Place();
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max)
{
    // Has to come first, as the next call places with it. With offsets of 10 and -10 and a pivot
    // of 0.5, the delta is -20 and the anchored position 10 - 10 = 0.
    _sizeDelta = max - min;
    SetAnchoredPosition(min + _pivot * _sizeDelta);
}

void RectTransform::Fill()
{
    SetAnchors(Vec2(0), Vec2(1));
    SetOffsets(Vec2(0), Vec2(0));
}

void RectTransform::SetSqueeze(float squeeze)
{
    if (std::exchange(_squeeze, squeeze) != squeeze)
        Changed();
}

void RectTransform::Deform(glm::mat4& toWorld) const
{
    if (_squeeze == 1)
        return;
    const Vec2 middle = LocalRect().Center();
    // Keeps the middle in place, and needs the axes before they are scaled. For a middle at 10 and
    // a squeeze of 0.9, the origin moves by 1, and 1 + 9 is 10 again.
    toWorld[3] += (toWorld[0] * middle.x + toWorld[1] * middle.y) * (1 - _squeeze);
    toWorld[0] *= _squeeze;
    toWorld[1] *= _squeeze;
}

Tween RectTransform::AnchoredMoveTo(Vec2 position, Seconds duration, Ease ease)
{
    return Tween::To(this, anchored, Vec4(position, 0, 0), duration, ease);
}

Tween RectTransform::AnchoredMoveXTo(float x, Seconds duration, Ease ease)
{
    return Tween::To(this, anchoredAxis<0>, Vec4(x), duration, ease);
}

Tween RectTransform::AnchoredMoveYTo(float y, Seconds duration, Ease ease)
{
    return Tween::To(this, anchoredAxis<1>, Vec4(y), duration, ease);
}

Tween RectTransform::SizeDeltaTo(Vec2 delta, Seconds duration, Ease ease)
{
    return Tween::To(this, sizeDelta, Vec4(delta, 0, 0), duration, ease);
}

void RectTransform::Place()
{
    const Rect anchors = AnchorsIn(ParentRectangle(), _anchorMin, _anchorMax);
    // Takes in moves made since the last call, so it must run before _placed is overwritten.
    _anchoredPosition = AnchoredPosition();
    _placed = glm::mix(anchors.Min, anchors.Max, _pivot) + _anchoredPosition;
    if (Vec2(LocalPosition()) != _placed)
        SetLocalPosition(Vec3(_placed, LocalPosition().z));

    const Vec2 size = anchors.Size() + _sizeDelta;
    if (size == _size)
        return;
    // The children read the new size through LocalRect(), so it is stored before they are placed.
    _size = size;
    PlaceChildren();
    LayoutGroup::NoteChange(*this);
}

void RectTransform::PlaceChildren()
{
    for (Transform* child : Children())
        if (auto* rectangle = dynamic_cast<RectTransform*>(child))
            rectangle->Place();
}

void RectTransform::OnEnable()
{
    PartsChanged();
}

void RectTransform::OnDisable()
{
    PartsChanged();
}

void RectTransform::OnParentChanged(Placement placement)
{
    // Keeps the size under the new parent: a width of 50 between anchors that are 200 apart needs
    // a delta of -150.
    if (placement == Placement::KeepWorld)
        _sizeDelta = _size - AnchorsIn(ParentRectangle(), _anchorMin, _anchorMax).Size();
    Place();
}

void RectTransform::OnChildrenChanged()
{
    PartsChanged();
}

void RectTransform::PartsChanged()
{
    // The count is shared by all rectangles, so a change in one tree also raises it for the
    // others.
    ++_treeVersion;
    LayoutGroup::NoteChange(*this);
}

} // namespace engine
