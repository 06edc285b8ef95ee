/*
 * Turns the tree of rectangles below a canvas into two flat lists: the graphics in drawing order,
 * and the scopes with the settings that groups, masks and inner canvases hand down. Update()
 * rebuilds both when the tree version has changed, then recomputes the scopes from the outermost
 * inwards. Draw() and the touch test read a graphic's settings from its scope, so they rely on a
 * preceding Update().
 */
#include "engine/ui/CanvasContents.h"

#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

#include <glm/common.hpp>

namespace engine {

namespace {

// Rectangles that lie apart give an empty result instead of an inverted one: for 0..2 and 5..8 the
// minimum is 5, and the maximum, which would be 2, is raised to 5.
Rect Overlap(const Rect& a, const Rect& b)
{
    const Vec2 min = glm::max(a.Min, b.Min);
    return {min, glm::max(min, glm::min(a.Max, b.Max))};
}

// Rectangles that merely share an edge, such as 0..4 and 4..8, count as apart.
bool IsApart(const Rect& a, const Rect& b)
{
    return a.Max.x <= b.Min.x || b.Max.x <= a.Min.x || a.Max.y <= b.Min.y || b.Max.y <= a.Min.y;
}

// Converts just two corners, which is enough as long as the matrix moves and scales but doesn't
// turn or mirror.
Rect Transformed(const Rect& rect, const glm::mat4& matrix)
{
    return {Vec2(matrix * Vec4(rect.Min, 0, 1)), Vec2(matrix * Vec4(rect.Max, 0, 1))};
}

} // namespace

void CanvasContents::Update(const Canvas& root, const DrawOrder& order)
{
    if (_treeVersion != RectTransform::TreeVersion()) {
        _treeVersion = RectTransform::TreeVersion();
        _scopes.clear();
        _entries.clear();
        _scopes.push_back({.Rectangle = &root.Rectangle(), .Parent = 0});
        Collect(root.Rectangle(), 0);
    }
    const Scope outside{.Rectangle = nullptr, .Parent = 0, .Order = order};
    // Collect() adds a scope before those inside it, so one pass forward finds each parent up to
    // date. The first scope has itself as parent and takes `outside` instead; otherwise its alpha
    // would be multiplied again in each frame.
    for (Scope& scope : _scopes)
        Enter(scope, &scope == &_scopes.front() ? outside : _scopes[scope.Parent]);
}

void CanvasContents::Collect(const RectTransform& rectangle, std::size_t scope)
{
    const RectTransform::UIParts& parts = rectangle.Parts;
    if (!rectangle.object().IsActive() || (parts.Canvas != nullptr && !parts.Canvas->IsEnabled()))
        return;
    // Update() has already made the scope of the root, which mustn't get a second one.
    const bool isRoot = &rectangle == _scopes.front().Rectangle;
    if (!isRoot && (parts.Canvas != nullptr || parts.Group != nullptr || parts.Mask != nullptr)) {
        // Scopes are passed on as indices because the vector may move its elements when it grows.
        _scopes.push_back({.Rectangle = &rectangle, .Parent = scope});
        scope = _scopes.size() - 1;
    }
    const std::size_t firstEntry = _entries.size();
    for (Graphic* graphic : parts.Graphics)
        _entries.push_back({graphic, scope});
    for (const Transform* child : rectangle.Children())
        if (const auto* below = dynamic_cast<const RectTransform*>(child))
            Collect(*below, scope);
    // Only the rectangle that opened the scope sets its count, after its children have added their
    // graphics.
    if (_scopes[scope].Rectangle == &rectangle)
        _scopes[scope].GraphicCount = _entries.size() - firstEntry;
}

void CanvasContents::Enter(Scope& scope, const Scope& parent)
{
    const RectTransform::UIParts& parts = scope.Rectangle->Parts;
    scope.Order = parent.Order;
    scope.Alpha = parent.Alpha;
    scope.Fading = parent.Fading;
    scope.FadeGroup = 0;
    scope.BlocksTouches = parent.BlocksTouches;
    scope.Visible = parent.Visible;
    if (parts.Canvas != nullptr && parts.Canvas->OverridesSorting()) {
        scope.Order.Layer = static_cast<std::int16_t>(parts.Canvas->SortingLayer());
        scope.Order.Order = static_cast<std::int16_t>(parts.Canvas->SortingOrder());
    }
    if (parts.Group != nullptr) {
        const float alpha = parts.Group->Alpha();
        // A group fades as a whole if it has several graphics and no group around it does so
        // already. Otherwise its alpha is multiplied into each graphic: a group of 0.4 inside a
        // fading one of 0.5 gives an Alpha of 0.4, drawn into the fade group of 0.5.
        if (alpha < 1 && scope.Fading == nullptr && scope.GraphicCount > 1)
            scope.Fading = &scope;
        else
            scope.Alpha *= alpha;
        scope.BlocksTouches = scope.BlocksTouches && parts.Group->BlocksTouches();
    }
    if (parts.Mask != nullptr) {
        const Rect mask = scope.Rectangle->WorldRect();
        scope.Visible = scope.Visible ? Overlap(*scope.Visible, mask) : mask;
    }
}

void CanvasContents::Draw(DrawList& list, const glm::mat4& toPixels)
{
    for (const auto& [graphic, place] : _entries) {
        const Scope& scope = _scopes[place];
        const float groupAlpha = scope.Fading != nullptr ? scope.Fading->Rectangle->Parts.Group->Alpha() : 1;
        if (scope.Alpha * groupAlpha <= 0 || (scope.Visible && IsApart(*scope.Visible, graphic->DrawnRect())))
            continue;
        Graphic::Context context{.Order = scope.Order, .Alpha = scope.Alpha};
        if (scope.Fading != nullptr) {
            // The first graphic that is really drawn requests the fade group, and the others in it
            // share its number. Enter() sets it back to 0 for the next frame.
            if (scope.Fading->FadeGroup == 0)
                scope.Fading->FadeGroup = list.AddFadeGroup(groupAlpha);
            context.Order.FadeGroup = scope.Fading->FadeGroup;
        }
        if (scope.Visible)
            context.Clip = Transformed(*scope.Visible, toPixels);
        graphic->Draw(list, context);
    }
}

bool CanvasContents::IsHit(const Entry& entry, Vec2 position) const
{
    const Scope& scope = _scopes[entry.Scope];
    const RectTransform& rectangle = entry.graphic->Rectangle();
    if (!scope.BlocksTouches || (scope.Visible && !scope.Visible->Contains(position)) ||
        rectangle.WorldScale().x == 0)
        return false;
    // Test the full size: a button that shrinks under the finger mustn't lose it.
    const Rect area = rectangle.LocalRect();
    const Vec2 place(rectangle.ToLocal(Vec3(position, 0)));
    const Vec2 margin = entry.graphic->TouchMargin();
    // Pulls the touched point towards the centre by the same factor. With a Squeeze() of 0.92, a
    // point 27 units from the centre counts as 24.84 and still hits a half width of 25.
    return Rect{area.Min - margin, area.Max + margin}.Contains(
        glm::mix(area.Center(), place, rectangle.Squeeze()));
}

} // namespace engine
