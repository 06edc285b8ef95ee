#pragma once

#include "engine/ui/Alignment.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// Arranges the active children of its object. Changes take effect before the next frame is drawn, or with
// LayOutNow().
class LayoutGroup : public RectComponent {
public:
    void SetReversed(bool isReversed);

    // Also lays out the groups among its parents and children.
    void LayOutNow();

    // The size for all children, with padding.
    float PreferredWidth() const;
    float PreferredHeight(float width) const;

    // Call this after a rectangle's size, preferred size, components or children have changed. The groups
    // that depend on it are laid out before the next frame is drawn.
    static void NoteChange(RectTransform& rectangle);
    // Lays out all groups for which NoteChange() was called. Canvases call this before they draw.
    static void LayOutChanged();

protected:
    void OnEnable() override;
    void OnDisable() override;

    // The active children in the order of the layout, without those that a LayoutItem excludes.
    std::vector<RectTransform*> Items() const;
    // The size that the items take in this room, which may be infinite. Padding isn't included.
    virtual Vec2 Measure(const std::vector<RectTransform*>& items, Vec2 room) const = 0;
    // The width that the items take in infinite room. Don't measure heights here: they depend on widths, so
    // each level of nested groups would double the cost.
    virtual float MeasureWidth(const std::vector<RectTransform*>& items) const = 0;
    // In a room whose lower left corner is 0, 0.
    virtual void Arrange(const std::vector<RectTransform*>& items, Vec2 room) = 0;

    // The lower left corner of something of this size, aligned in the room.
    Vec2 Align(Vec2 size, Vec2 room) const;
    void Put(RectTransform& item, Vec2 corner) const;
    void NoteChange();

private:
    friend class LayoutPass;

    Vec2 RoomIn(Vec2 size) const;

    Alignment _alignment = field("alignment", Alignment::TopLeft);
    // Left, bottom, right, top.
    Vec4 _padding = field("padding", Vec4(0));
    bool _isReversed = field("reversed", false);
};

// How a group chooses the size of its children.
enum class ChildSize {
    Keep,
    Preferred,
    Fill, // Their preferred size, and an equal share of what is left over.
};

// Base of the two layouts that put all children in one line.
class LineLayout : public LayoutGroup {
protected:
    enum Axis { Horizontal, Vertical };
    explicit LineLayout(Axis axis) : _axis(axis) {}

private:
    Vec2 Measure(const std::vector<RectTransform*>& items, Vec2 room) const override;
    float MeasureWidth(const std::vector<RectTransform*>& items) const override;
    void Arrange(const std::vector<RectTransform*>& items, Vec2 room) override;

    // Returns sizes whose heights are still 0.
    std::vector<Vec2> WidthsOf(const std::vector<RectTransform*>& items, float room) const;
    std::vector<Vec2> SizesOf(const std::vector<RectTransform*>& items, Vec2 room) const;
    void Share(std::vector<Vec2>& sizes, float room) const;
    Vec2 Sum(const std::vector<Vec2>& sizes) const;

    Axis _axis;
    float _spacing = field("spacing", 0.0f);
    ChildSize _childWidth = field("childWidth", ChildSize::Keep);
    ChildSize _childHeight = field("childHeight", ChildSize::Keep);
};

class HorizontalLayout : public LineLayout {
public:
    HorizontalLayout() : LineLayout(Horizontal) {}
};

class VerticalLayout : public LineLayout {
public:
    VerticalLayout() : LineLayout(Vertical) {}
};

// Cells of one size, row by row from the top.
class GridLayout : public LayoutGroup {
private:
    Vec2 Measure(const std::vector<RectTransform*>& items, Vec2 room) const override;
    float MeasureWidth(const std::vector<RectTransform*>& items) const override;
    void Arrange(const std::vector<RectTransform*>& items, Vec2 room) override;

    int ColumnsIn(float width, std::size_t items) const;

    Vec2 _cellSize = field("cell", Vec2(100));
    Vec2 _spacing = field("spacing", Vec2(0));
    // 0 is as many as there is room for.
    int _columns = field("columns", 0);
};

// Gives its own object the size that its text, picture or layout prefers.
class SizeFitter : public RectComponent {
private:
    friend class LayoutPass;

    void OnEnable() override;
    void OnDisable() override;

    bool _fitsWidth = field("width", false);
    bool _fitsHeight = field("height", false);
};

// The layout settings of an object in a group.
class LayoutItem : public RectComponent {
public:
    // If true, layout groups leave the object where it is.
    bool IsIgnored() const { return _isIgnored; }
    // Overrides the preferred size of the object's other components. Negative values are ignored.
    Vec2 PreferredSize() const { return _preferredSize; }

private:
    void OnEnable() override;
    void OnDisable() override;

    bool _isIgnored = field("ignored", false);
    Vec2 _preferredSize = field("size", Vec2(-1));
};

} // namespace engine
