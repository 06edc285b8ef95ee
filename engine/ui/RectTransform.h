#pragma once

#include "engine/scene/Transform.h"

#include <vector>

namespace engine {

class LayoutItem;
class RectMask;
class SizeFitter;

// A rectangle under a canvas, in its units, y upwards. The anchors are points of the parent's rectangle, from
// 0 to 1: if both are the same, the size is fixed, else it follows the parent. Objects that are made as
// children of a rectangle are rectangles, too.
class RectTransform final : public Transform {
public:
    // Relative to the pivot, which lies at the position.
    Rect LocalRect() const { return {-_pivot * _size, (Vec2(1) - _pivot) * _size}; }
    Vec2 Size() const { return _size; }
    // The bounding rectangle in world space, which is pixels under a canvas of the screen.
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
    // The size minus the distance of the anchors.
    Vec2 SizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vec2 delta);
    // The distances of the lower left and the upper right corner from their anchors.
    void SetOffsets(Vec2 min, Vec2 max);
    // Works with any anchors.
    void SetSize(Vec2 size) { SetSizeDelta(_sizeDelta + size - _size); }
    // Covers its parent.
    void Fill();

    // An extra scale about the middle, for buttons under a finger. It leaves LocalScale() free for tweens.
    float Squeeze() const { return _squeeze; }
    void SetSqueeze(float squeeze);

    Tween AnchoredMoveTo(Vec2 position, Seconds duration, Ease ease = {});
    Tween AnchoredMoveXTo(float x, Seconds duration, Ease ease = {});
    Tween AnchoredMoveYTo(float y, Seconds duration, Ease ease = {});
    Tween SizeDeltaTo(Vec2 delta, Seconds duration, Ease ease = {});

    // Null if the parent isn't a rectangle.
    RectTransform* ParentRectangle() const { return dynamic_cast<RectTransform*>(Parent()); }

    // The UI components on this object, so that canvases and layouts needn't search for them. Each component
    // enters and removes itself.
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
    // The position that Place() has set. Later moves by LocalPosition or Position count as changes of the
    // anchored position.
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
