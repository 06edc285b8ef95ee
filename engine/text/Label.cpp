/*
 * Joins a text block to the canvas: painting hands the block its place, tint and clip, and the
 * layout gets the sizes that the block measures.
 */
#include "engine/text/Label.h"

namespace engine {

REGISTER_COMPONENT(Label, Graphic, TextBlock);

void Label::Awake()
{
    Begin();
}

float Label::RestingScale() const
{
    // The topmost rectangle counts, so a label that pops up from scale 0.1 still reports its
    // canvas' scale.
    const RectTransform* top = &Rectangle();
    while (const RectTransform* above = top->ParentRectangle())
        top = above;
    return top->WorldScale().y;
}

void Label::Draw(DrawList& list, const Context& context)
{
    Paint(list, {.Order = context.Order, .Clip = context.Clip},
          {.ToWorld = transform().ToWorld(),
           .Tint = Tint().WithAlpha(Tint().A * context.Alpha),
           .Saturation = _saturation,
           .Effects = Vertex::Pack(Glow())});
}

// Letters, outlines and shadows may reach out a little.
Rect Label::DrawnRect() const
{
    // One font size in world units on each side: size 20 at scale 2 gives 40.
    const Vec2 margin(FontSize() * Rectangle().WorldScale().y);
    const Rect rectangle = Rectangle().WorldRect();
    return {rectangle.Min - margin, rectangle.Max + margin};
}

float Label::PreferredWidth() const
{
    return Measure(Text()).x;
}

float Label::PreferredHeight(float width) const
{
    return Measure(Text(), width).y;
}

} // namespace engine
