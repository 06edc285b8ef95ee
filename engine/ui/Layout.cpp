/*
 * Sizes and places rectangles under layout groups and size fitters. Changes are collected first:
 * NoteChange() marks the outermost rectangle that depends on the change, and LayOutChanged() later
 * runs one LayoutPass for each that is still marked. A pass goes from the outside to the inside,
 * while the preferred sizes it asks for are measured from the inside. Widths are settled before
 * heights, because a height may depend on the width. Groups, fitters and items are found through
 * the Parts of their rectangle, where they enter themselves while enabled.
 */
#include "engine/ui/Layout.h"

#include "engine/scene/Object.h"
#include "engine/ui/Graphic.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

REGISTER_COMPONENT(HorizontalLayout, LayoutGroup);
REGISTER_COMPONENT(VerticalLayout, LayoutGroup);
REGISTER_COMPONENT(GridLayout, LayoutGroup);
REGISTER_COMPONENT(SizeFitter);
REGISTER_COMPONENT(LayoutItem);

// Lays a rectangle and all below it, from the outside to the inside.
class LayoutPass {
public:
    static constexpr float Endless = std::numeric_limits<float>::infinity();

    static bool IsRunning() { return _isRunning; }

    static void Run(RectTransform& top)
    {
        _isRunning = true;
        LayOut(top);
        _isRunning = false;
    }

    // The outermost of the groups and fitters that depend on each other there. Null where there are none.
    static RectTransform* TopOf(RectTransform& rectangle)
    {
        // Goes up as long as there are groups or fitters without a gap. The start may be neither,
        // as with a text in a group. For a text in a column in a row on a plain panel it returns
        // the row.
        RectTransform* top = nullptr;
        for (RectTransform* one = &rectangle; one != nullptr; one = one->ParentRectangle()) {
            if (one->Parts.Layout != nullptr || one->Parts.Fitter != nullptr)
                top = one;
            else if (one != &rectangle)
                break;
        }
        return top;
    }

    // The preferred width if the group or the item's own fitter asks for it, otherwise the present
    // one. The present one also stays if nothing in the item has a wish, which a negative number
    // stands for.
    static float WidthOf(const RectTransform& item, ChildSize choice)
    {
        const SizeFitter* fitter = item.Parts.Fitter;
        const bool isPreferred = choice != ChildSize::Keep || (fitter != nullptr && fitter->_fitsWidth);
        const float wish = isPreferred ? PreferredWidth(item) : Graphic::AnySize;
        return wish < 0 ? item.Size().x : wish;
    }

    static float HeightOf(const RectTransform& item, ChildSize choice, float width)
    {
        const SizeFitter* fitter = item.Parts.Fitter;
        const bool isPreferred = choice != ChildSize::Keep || (fitter != nullptr && fitter->_fitsHeight);
        const float wish = isPreferred ? PreferredHeight(item, width) : Graphic::AnySize;
        return wish < 0 ? item.Size().y : wish;
    }

private:
    static void LayOut(RectTransform& rectangle)
    {
        if (rectangle.Parts.Fitter != nullptr) {
            // Set before the height is asked for, since a text may need more lines when it gets
            // narrower.
            rectangle.SetSize({WidthOf(rectangle, ChildSize::Keep), rectangle.Size().y});
            rectangle.SetSize({rectangle.Size().x, HeightOf(rectangle, ChildSize::Keep, rectangle.Size().x)});
        }
        // Gives the children their sizes before the loop below visits them, so groups inside
        // already know their room.
        if (LayoutGroup* group = rectangle.Parts.Layout)
            group->Arrange(group->Items(), group->RoomIn(rectangle.Size()));
        for (Transform* child : rectangle.Children())
            if (auto* below = dynamic_cast<RectTransform*>(child))
                LayOut(*below);
    }

    static float PreferredWidth(const RectTransform& item)
    {
        // A size set on the LayoutItem beats the content, even if it is 0. A negative one leaves
        // the choice to the content.
        if (item.Parts.Item != nullptr && item.Parts.Item->PreferredSize().x >= 0)
            return item.Parts.Item->PreferredSize().x;
        // The largest wish counts, and AnySize loses against any real one.
        float wish = item.Parts.Layout != nullptr ? item.Parts.Layout->PreferredWidth() : Graphic::AnySize;
        for (const Graphic* graphic : item.Parts.Graphics)
            wish = std::max(wish, graphic->PreferredWidth());
        return wish;
    }

    static float PreferredHeight(const RectTransform& item, float width)
    {
        if (item.Parts.Item != nullptr && item.Parts.Item->PreferredSize().y >= 0)
            return item.Parts.Item->PreferredSize().y;
        float wish =
            item.Parts.Layout != nullptr ? item.Parts.Layout->PreferredHeight(width) : Graphic::AnySize;
        for (const Graphic* graphic : item.Parts.Graphics)
            wish = std::max(wish, graphic->PreferredHeight(width));
        return wish;
    }

    static inline bool _isRunning = false;
};

namespace {

std::vector<Handle<RectTransform>>& Changed()
{
    // Never deleted, so it can still be used while static objects are destroyed at the end of the
    // program.
    static auto& changed = *new std::vector<Handle<RectTransform>>;
    return changed;
}

} // namespace

void LayoutGroup::NoteChange(RectTransform& rectangle)
{
    // A pass handles its own changes.
    if (LayoutPass::IsRunning())
        return;
    RectTransform* top = LayoutPass::TopOf(rectangle);
    // The mark keeps a rectangle from being queued again while it waits, however many changes
    // there are.
    if (top == nullptr || top->Parts.IsLayoutOld)
        return;
    top->Parts.IsLayoutOld = true;
    Changed().push_back(top);
}

void LayoutGroup::LayOutChanged()
{
    for (std::size_t i = 0; i < Changed().size(); ++i)
        if (RectTransform* top = Changed()[i].Get(); top != nullptr && top->Parts.IsLayoutOld) {
            top->Parts.IsLayoutOld = false;
            LayoutPass::Run(*top);
        }
    Changed().clear();
}

void LayoutGroup::LayOutNow()
{
    // Starts at the outermost one, because the size of this group may depend on what is around it.
    RectTransform* top = LayoutPass::TopOf(Rectangle());
    if (top == nullptr)
        return;
    // The entry stays in the list, but without the mark LayOutChanged() passes over it.
    top->Parts.IsLayoutOld = false;
    LayoutPass::Run(*top);
}

void LayoutGroup::SetReversed(bool isReversed)
{
    _isReversed = isReversed;
    NoteChange();
}

float LayoutGroup::PreferredWidth() const
{
    // The padding is left, bottom, right and top, in x, y, z and w.
    return MeasureWidth(Items()) + _padding.x + _padding.z;
}

float LayoutGroup::PreferredHeight(float width) const
{
    // Measures with endless height, so nothing is stretched or squeezed to fit.
    return Measure(Items(), RoomIn({width, LayoutPass::Endless})).y + _padding.y + _padding.w;
}

void LayoutGroup::OnEnable()
{
    Rectangle().Parts.Layout = this;
    NoteChange();
}

void LayoutGroup::OnDisable()
{
    Rectangle().Parts.Layout = nullptr;
}

std::vector<RectTransform*> LayoutGroup::Items() const
{
    std::vector<RectTransform*> items;
    // Inactive children and ignored ones take no room and aren't moved.
    for (Transform* child : transform().Children())
        if (auto* item = dynamic_cast<RectTransform*>(child);
            item != nullptr && item->object().IsActive() &&
            (item->Parts.Item == nullptr || !item->Parts.Item->IsIgnored()))
            items.push_back(item);
    if (_isReversed)
        std::ranges::reverse(items);
    return items;
}

Vec2 LayoutGroup::RoomIn(Vec2 size) const
{
    // Endless room stays endless without the padding.
    return size - Vec2(_padding.x + _padding.z, _padding.y + _padding.w);
}

Vec2 LayoutGroup::Align(Vec2 size, Vec2 room) const
{
    // Nine places in rows of three, from the top left to the bottom right. Place 5 is column 2 of
    // row 1, so with 40 by 20 to spare it gives (40, 10): at the right edge, halfway up.
    const auto place = static_cast<int>(_alignment);
    return (room - size) * Vec2(static_cast<float>(place % 3), static_cast<float>(2 - place / 3)) * 0.5f;
}

void LayoutGroup::Put(RectTransform& item, Vec2 corner) const
{
    // The corner is counted from the bottom left inside the padding, but a position is where the
    // pivot is. The item needs its final size before this call, or the pivot is off.
    const Vec2 place = Rectangle().LocalRect().Min + Vec2(_padding) + corner + item.Pivot() * item.Size();
    item.SetLocalPosition(Vec3(place, item.LocalPosition().z));
}

void LayoutGroup::NoteChange()
{
    NoteChange(Rectangle());
}

std::vector<Vec2> LineLayout::WidthsOf(const std::vector<RectTransform*>& items, float room) const
{
    std::vector<Vec2> sizes(items.size(), Vec2(0));
    for (std::size_t i = 0; i < items.size(); ++i) {
        // The heights stay 0 until SizesOf() fills them in.
        sizes[i].x = LayoutPass::WidthOf(*items[i], _childWidth);
        // In a column the width is limited by the room, and Fill takes all of it. When the room is
        // endless, as in MeasureWidth(), the preferred width remains.
        if (_axis == Vertical && _childWidth != ChildSize::Keep)
            sizes[i].x = std::min(sizes[i].x, room);
        if (_axis == Vertical && _childWidth == ChildSize::Fill && std::isfinite(room))
            sizes[i].x = room;
    }
    // In a row the items share the room instead, once all their widths are known.
    if (_axis == Horizontal && _childWidth == ChildSize::Fill)
        Share(sizes, room);
    return sizes;
}

std::vector<Vec2> LineLayout::SizesOf(const std::vector<RectTransform*>& items, Vec2 room) const
{
    std::vector<Vec2> sizes = WidthsOf(items, room.x);
    for (std::size_t i = 0; i < items.size(); ++i) {
        // Needs the final width from above.
        sizes[i].y = LayoutPass::HeightOf(*items[i], _childHeight, sizes[i].x);
        if (_axis == Horizontal && _childHeight == ChildSize::Fill && std::isfinite(room.y))
            sizes[i].y = room.y;
    }
    if (_axis == Vertical && _childHeight == ChildSize::Fill)
        Share(sizes, room.y);
    return sizes;
}

// Adds spare room in equal parts. Takes missing room in proportion to the sizes.
void LineLayout::Share(std::vector<Vec2>& sizes, float room) const
{
    // Endless room can't be shared out, so the sizes stay as they are when a group is measured.
    if (!std::isfinite(room) || sizes.empty())
        return;
    const float spacing = _spacing * static_cast<float>(sizes.size() - 1);
    // Sum() counts the gaps too, which can't grow or shrink. Sizes 20 and 40 with a spacing of 10
    // want 60. In a room of 100 they have 90 and get 15 more each, and in a room of 40 they have
    // 30 and are halved.
    const float wanted = Sum(sizes)[_axis] - spacing;
    const float available = std::max(room - spacing, 0.0f);
    for (Vec2& size : sizes)
        if (available < wanted)
            size[_axis] *= available / wanted;
        else
            size[_axis] += (available - wanted) / static_cast<float>(sizes.size());
}

Vec2 LineLayout::Sum(const std::vector<Vec2>& sizes) const
{
    // Adds up along the axis, with gaps between the items, and takes the largest across it.
    Vec2 sum{0};
    if (!sizes.empty())
        sum[_axis] = _spacing * static_cast<float>(sizes.size() - 1);
    for (const Vec2& size : sizes) {
        sum[_axis] += size[_axis];
        sum[1 - _axis] = std::max(sum[1 - _axis], size[1 - _axis]);
    }
    return sum;
}

Vec2 LineLayout::Measure(const std::vector<RectTransform*>& items, Vec2 room) const
{
    return Sum(SizesOf(items, room));
}

float LineLayout::MeasureWidth(const std::vector<RectTransform*>& items) const
{
    return Sum(WidthsOf(items, LayoutPass::Endless)).x;
}

void LineLayout::Arrange(const std::vector<RectTransform*>& items, Vec2 room)
{
    const std::vector<Vec2> sizes = SizesOf(items, room);
    const Vec2 whole = Sum(sizes);
    Vec2 next = Align(whole, room);
    // Y goes upwards, so a column starts at its top edge and works down. With items 30 and 20
    // high, a spacing of 10 and a room of 100 aligned to the top, it starts at 100 and the lower
    // edges are at 70 and 40.
    if (_axis == Vertical)
        next.y += whole.y;
    for (std::size_t i = 0; i < items.size(); ++i) {
        // Before Put(), which reads the size.
        items[i]->SetSize(sizes[i]);
        // Aligns each item by itself across the axis.
        const Vec2 aligned = Align(sizes[i], room);
        if (_axis == Horizontal) {
            Put(*items[i], {next.x, aligned.y});
            next.x += sizes[i].x + _spacing;
        } else {
            Put(*items[i], {aligned.x, next.y - sizes[i].y});
            next.y -= sizes[i].y + _spacing;
        }
    }
}

int GridLayout::ColumnsIn(float width, std::size_t items) const
{
    if (_columns > 0)
        return _columns;
    const auto most = static_cast<float>(std::max<std::size_t>(items, 1));
    // The last column needs no gap after it, hence the added spacing: a width of 100 with cells of
    // 30 and gaps of 5 has 105 / 35 = 3 columns. The limits give at least one column, and turn an
    // endless width into one column per item before the cast.
    return static_cast<int>(std::clamp((width + _spacing.x) / (_cellSize.x + _spacing.x), 1.0f, most));
}

Vec2 GridLayout::Measure(const std::vector<RectTransform*>& items, Vec2 room) const
{
    // Without items there would be no columns to divide by.
    if (items.empty())
        return Vec2(0);
    const int count = static_cast<int>(items.size());
    // A fixed number of columns may be more than there are items.
    const int columns = std::min(ColumnsIn(room.x, items.size()), count);
    // Rounds the rows up: 7 items in 3 columns need 3 rows.
    const Vec2 cells(static_cast<float>(columns), static_cast<float>((count + columns - 1) / columns));
    return cells * (_cellSize + _spacing) - _spacing;
}

float GridLayout::MeasureWidth(const std::vector<RectTransform*>& items) const
{
    // Everything in one row, unless the number of columns is fixed.
    return Measure(items, Vec2(LayoutPass::Endless)).x;
}

void GridLayout::Arrange(const std::vector<RectTransform*>& items, Vec2 room)
{
    const int count = static_cast<int>(items.size()), columns = ColumnsIn(room.x, items.size());
    const Vec2 step = _cellSize + _spacing;
    const float height = Measure(items, room).y;
    for (int i = 0; i < count; ++i) {
        // The last row may be shorter, and is aligned by itself.
        const int row = i / columns, inRow = std::min(columns, count - row * columns);
        // Of 7 items in 3 columns the last row has one, which is aligned as a row one cell wide.
        // The height is that of the whole grid, so all rows count from the same lower edge.
        const Vec2 corner = Align({static_cast<float>(inRow) * step.x - _spacing.x, height}, room);
        RectTransform& item = *items[static_cast<std::size_t>(i)];
        item.SetSize(_cellSize);
        // The first row is at the top, one cell below the upper edge.
        Put(item, corner + Vec2(static_cast<float>(i % columns) * step.x,
                                height - _cellSize.y - static_cast<float>(row) * step.y));
    }
}

void SizeFitter::OnEnable()
{
    // Entered before the change is noted, because TopOf() looks for fitters there.
    Rectangle().Parts.Fitter = this;
    LayoutGroup::NoteChange(Rectangle());
}

void SizeFitter::OnDisable()
{
    Rectangle().Parts.Fitter = nullptr;
}

void LayoutItem::OnEnable()
{
    Rectangle().Parts.Item = this;
    LayoutGroup::NoteChange(Rectangle());
}

void LayoutItem::OnDisable()
{
    Rectangle().Parts.Item = nullptr;
    // Its preferred size and its wish to be ignored no longer count, so the groups around have to
    // be laid again.
    LayoutGroup::NoteChange(Rectangle());
}

} // namespace engine
