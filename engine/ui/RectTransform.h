#pragma once

#include "engine/Transform.h"

namespace engine {

// A rectangle under a canvas, in its units, y upwards. The anchors are points of the parent's rectangle, from 0
// to 1: where both are the same the size is fixed, else it follows the parent.
class RectTransform : public Transform {
public:
    // Relative to the pivot.
    Rect LocalRect() const;
    Vec2 Size() const { return LocalRect().Size(); }
    // In pixels of the screen.
    Rect ScreenRect() const;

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
    Vec2 OffsetMin() const;
    void SetOffsetMin(Vec2 offset);
    Vec2 OffsetMax() const;
    void SetOffsetMax(Vec2 offset);
    // Whatever the anchors are.
    void SetSize(Vec2 size);

    Tween AnchoredMoveTo(Vec2 position, Seconds duration, Ease ease = {});
    Tween AnchoredMoveXTo(float x, Seconds duration, Ease ease = {});
    Tween AnchoredMoveYTo(float y, Seconds duration, Ease ease = {});
    Tween SizeDeltaTo(Vec2 delta, Seconds duration, Ease ease = {});

private:
    Vec2 _anchorMin = field("anchorMin", Vec2(0.5f));
    Vec2 _anchorMax = field("anchorMax", Vec2(0.5f));
    Vec2 _pivot = field("pivot", Vec2(0.5f));
    Vec2 _anchoredPosition = field("anchored", Vec2(0));
    Vec2 _sizeDelta = field("size", Vec2(100));
};

} // namespace engine
