/*
 * Checks that a registered base class's properties are found by name in the derived class, and
 * that numeric and asset access reach the same component. A property found with Of() is given the
 * target that TargetIn() returns, while one found with OfObject() takes the object itself.
 */
#include "engine/animation/Property.h"

#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

class Sticker : public Component {
public:
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { _tint = tint; }
    const std::string* Text() const { return _text; }
    void SetText(const std::string* text) { _text = text; }

private:
    Color _tint;
    const std::string* _text = nullptr;
};

class Price : public Sticker {};
REGISTER_COMPONENT(Price, Sticker);

const Property tint = property<&Sticker::Tint, &Sticker::SetTint>("tint");
// Writing replaces the whole colour, while reading gives one number in x and zeros elsewhere, so
// 0.5 reads as (0.5, 0, 0, 0).
const Property red = property<[](const Sticker& it) { return it.Tint().R; },
                              [](Sticker& it, float r) { it.SetTint({r, 0, 0, 1}); }>("red");
const Property text = property<&Sticker::Text, &Sticker::SetText>("text");

TEST(Property, ReachesValuesByNameAlsoThroughABase)
{
    Container container;
    Object& object = Object::Make(container, "price");
    Price& price = object.Add<Price>();

    const Property& found = *Property::Of(price.Class(), "tint");
    found.Write(found.TargetIn(price), {0.5f, 0.25f, 0, 1});
    EXPECT_EQ(price.Tint(), (Color{0.5f, 0.25f, 0, 1}));
    EXPECT_EQ(red.Read(&price), Vec4(0.5f, 0, 0, 0));

    std::string words = "free";
    text.ForAsset().Write(&price, &words);
    EXPECT_EQ(price.Text(), &words);
    EXPECT_EQ(text.ForAsset().Read(&price), &words);

    const Property& active = *Property::OfObject("active");
    active.Write(&object, {0, 0, 0, 0});
    EXPECT_FALSE(object.IsActive());

    // The lookup covers the component's class, not the other components of its object, so the
    // Transform must be asked itself.
    EXPECT_EQ(Property::Of(price.Class(), "position"), nullptr);
    EXPECT_NE(Property::Of(object.transform().Class(), "position"), nullptr);
}

} // namespace
} // namespace engine
