#include "engine/text/Label.h"

namespace engine {

REGISTER_COMPONENT(Label, Graphic, TextBlock);

void Label::Awake()
{
    Begin();
}

float Label::CanvasScale() const
{
    const RectTransform* top = &Rectangle();
    while (const RectTransform* above = top->ParentRectangle())
        top = above;
    return top->WorldScale().y;
}

void Label::Draw(DrawList& list, const Context& context)
{
    Paint(list, {.Order = context.Order, .Clip = context.Clip},
          {.ToWorld = transform().ToWorld(),
           .ExpectedScale = CanvasScale(),
           .Tint = Tint().WithAlpha(Tint().A * context.Alpha),
           .Effects = Vertex::Pack(Glow())});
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
