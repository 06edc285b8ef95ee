#pragma once

#include "engine/Transform.h"

#include <vector>

namespace engine {

class LayoutItem;
class RectMask;
class SizeFitter;

// A rectangle under a canvas, in its units, y upwards. The anchors are points of the parent's rectangle, from
// 0 to 1: where both are the same the size is fixed, else it follows the parent. What is made below a
// rectangle is one as well.
class RectTransform final : public Transform {
public:
    // Relative to the pivot, which lies at the position.
    Rect LocalRect() const { return {-_pivot * _size, (Vec2(1) - _pivot) * _size}; }
    Vec2 Size() const { return _size; }
    // The upright one around it. Under a screen's canvas that is in pixels.
    Rect WorldRect() const;
    // A point of the screen, in pixels, as one of this space.
    Vec2 FromScreen(Vec2 position) const;

    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    Vec2 Pivot() const { return _pivot; }
    void SetPivot(Vec2 pivot);

    // The pivot's place relative to its point between the anchors.
    Vec2 AnchoredPosition() const;
    void SetAnchoredPosition(Vec2 position);
    // What the size is beyond the distance of the anchors.
    Vec2 SizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vec2 delta);
    // The corners' distances from the anchors.
    Vec2 OffsetMin() const { return AnchoredPosition() - _pivot * _sizeDelta; }
    void SetOffsetMin(Vec2 offset) { SetOffsets(offset, OffsetMax()); }
    Vec2 OffsetMax() const { return AnchoredPosition() + (Vec2(1) - _pivot) * _sizeDelta; }
    void SetOffsetMax(Vec2 offset) { SetOffsets(OffsetMin(), offset); }
    void SetOffsets(Vec2 min, Vec2 max);
    // Whatever the anchors are.
    void SetSize(Vec2 size) { SetSizeDelta(_sizeDelta + size - _size); }
    // Covers its parent.
    void Fill();

    // Makes it look smaller about its middle, on top of its own scale, which others may change meanwhile.
    float Squeeze() const { return _squeeze; }
    void SetSqueeze(float squeeze);

    Tween AnchoredMoveTo(Vec2 position, Seconds duration, Ease ease = {});
    Tween AnchoredMoveXTo(float x, Seconds duration, Ease ease = {});
    Tween AnchoredMoveYTo(float y, Seconds duration, Ease ease = {});
    Tween SizeDeltaTo(Vec2 delta, Seconds duration, Ease ease = {});

    // The nearest rectangle above, or null.
    RectTransform* ParentRectangle() const { return dynamic_cast<RectTransform*>(Parent()); }

    // What stands on this object and matters to its canvas. These note themselves here while they are
    // enabled, and call PartsChanged().
    struct UIParts {
        std::vector<Graphic*> Graphics;
        engine::Canvas* Canvas = nullptr;
        CanvasGroup* Group = nullptr;
        RectMask* Mask = nullptr;
        LayoutGroup* Layout = nullptr;
        SizeFitter* Fitter = nullptr;
        LayoutItem* Item = nullptr;
        bool IsLayoutOld = false;
    };
    UIParts Parts;
    void PartsChanged();
    // Grows whenever a rectangle or one of these parts comes, goes or changes its place in the tree.
    static unsigned TreeVersion() { return _treeVersion; }

private:
    void Awake() override { Place(); }
    void OnEnable() override;
    void OnDisable() override;
    void Deform(glm::mat4& toWorld) const override;
    void OnParentChanged(Placement placement) override;
    void OnChildrenChanged() override;

    // Finds position and size anew from the parent's.
    void Place();
    void PlaceChildren();

    Vec2 _anchorMin = field("anchorMin", Vec2(0.5f));
    Vec2 _anchorMax = field("anchorMax", Vec2(0.5f));
    Vec2 _pivot = field("pivot", Vec2(0.5f));
    Vec2 _anchoredPosition = field("anchored", Vec2(0));
    Vec2 _sizeDelta = field("size", Vec2(100));
    Vec2 _size = _sizeDelta;
    // Where Place put it. Whoever moves it by its local or world position moves it from there.
    Vec2 _placed{0};
    float _squeeze = 1;

    static inline unsigned _treeVersion = 0;
};

// A component whose object is a rectangle.
class RectComponent : public Component {
public:
    using TransformType = RectTransform;

    RectTransform& Rectangle() const { return static_cast<RectTransform&>(transform()); }
};

} // namespace engine
