/*
 * Builds small templates, lets the layouts run and compares the children's places, written as
 * text, with the expected ones. Room prepares the canvases once, so the first Places() already
 * sees the children arranged. After a later change, the new places show only once
 * Canvas::Prepare() or LayOutNow() has run. The height of Words depends on their width, so widths
 * have to be settled before heights.
 */
#include "engine/ui/Layout.h"

#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

// Words of 10 units each, which wrap.
class Words : public Graphic {
public:
    void SetCount(int count)
    {
        _count = count;
        // Without this call the groups around the words would keep the places for the old count.
        PreferredSizeChanged();
    }
    float PreferredWidth() const override { return static_cast<float>(_count) * 10; }
    // Rounds up to whole rows: 20 words take 200 units, which are 2.5 rows in a width of 80, so
    // the height is 30.
    float PreferredHeight(float width) const override { return std::ceil(PreferredWidth() / width) * 10; }
    void Draw(DrawList&, const Context&) override {}

private:
    int _count = field("count", 1);
};
REGISTER_COMPONENT(Words, Graphic);

struct NoAssets : AssetSource {
    void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
};

// A template's children, and where they come to lie in a parent of 100 x 60.
struct Room {
    explicit Room(const std::string& content)
        : room(Template("room", nlohmann::ordered_json::parse(content), assets)
                   .Make(container)
                   .Get<RectTransform>())
    {
        Canvas::Prepare();
    }

    std::string Places(const char* path = "")
    {
        const Transform& parent = *path == 0 ? room : *room.Find(path);
        std::string places;
        for (const Transform* child : parent.Children()) {
            if (!child->object().IsActive())
                continue;
            const Rect place = dynamic_cast<const RectTransform&>(*child).WorldRect();
            // The root's pivot is its middle and lies at 0, 0. The shift moves the lower left
            // corner of a 100 x 60 room to the origin, also for the children of a deeper path.
            places += fmt::format("{:.4g},{:.4g} {:.4g}x{:.4g}; ", place.Min.x + 50, place.Min.y + 30,
                                  place.Size().x, place.Size().y);
        }
        return places;
    }

    // The room is made from the assets and the container, so both have to be declared before it.
    NoAssets assets;
    Container container;
    RectTransform& room;
};

TEST(Layout, ArrangesChildren)
{
    // In the first case, padding leaves the room from 1, 2 to 97, 56: a has its bottom at 56 - 10
    // = 46, and b starts at 1 + 20 + 5 = 26. With Fill, a and b prefer 40 and 20, and each gets
    // half of the remaining 40. In a room of only 20, both shrink to a third.
    const struct {
        const char* name;
        const char* layout;
        const char* places;
    } cases[] = {
        {"as they are, from the top left",                      R"("HorizontalLayout": {"spacing": 5, "padding": [1, 2, 3, 4]})",
         "1,46 20x10; 26,36 10x20; "                                                                                                                                         },
        {"in the middle",                                       R"("HorizontalLayout": {"alignment": "Center"})",                       "35,25 20x10; 55,20 10x20; "         },
        {"reversed",                                            R"("HorizontalLayout": {"reversed": true, "alignment": "BottomLeft"})",
         "10,0 20x10; 0,0 10x20; "                                                                                                                                           },
        {"as they like, sharing the rest",
         R"("HorizontalLayout": {"childWidth": "Fill", "childHeight": "Fill"})",                                                        "0,0 60x60; 60,0 40x60; "            },
        {"as they like, with too little room",
         R"("HorizontalLayout": {"childWidth": "Fill", "padding": [55, 0, 25, 0]})",                                                    "55,50 13.33x10; 68.33,40 6.667x20; "},
        {"below each other",                                    R"("VerticalLayout": {"spacing": 5, "alignment": "TopRight"})",
         "80,50 20x10; 90,25 10x20; "                                                                                                                                        },
        {"below each other, filled",
         R"("VerticalLayout": {"childWidth": "Fill", "childHeight": "Preferred"})",                                                     "0,50 100x10; 0,40 100x10; "         },
        {"in a grid",
         R"("GridLayout": {"cell": [30, 20], "spacing": [2, 2], "columns": 1, "alignment": "Bottom"})",                                 "35,22 30x20; 35,0 30x20; "          },
        {"in a grid with as many columns as there is room for", R"("GridLayout": {"cell": [30, 20]})",
         "0,40 30x20; 30,40 30x20; "                                                                                                                                         },
    };
    for (const auto& [name, layout, places] : cases) {
        SCOPED_TRACE(name);
        // The different pivots of a and b show that a layout places corners, not pivots. The
        // inactive child must take no room.
        Room it(std::string(R"({"RectTransform": {"size": [100, 60]}, )") + layout + R"(, "children": {
            "a": {"RectTransform": {"size": [20, 10], "pivot": [0, 1]}, "Words": {"count": 4}},
            "b": {"RectTransform": {"size": [10, 20]}, "Words": {"count": 2}},
            "off": {"active": false}
        }})");
        EXPECT_EQ(it.Places(), places);
    }
}

// A list of speech bubbles that are as high as their words need.
constexpr const char* Bubbles = R"({
    "RectTransform": {"size": [100, 60]}, "VerticalLayout": {"childWidth": "Fill"},
    "children": {
        "bubble": {
            "VerticalLayout": {"childWidth": "Fill", "childHeight": "Preferred", "padding": [10, 5, 10, 5]},
            "SizeFitter": {"height": true},
            "children": {"words": {"Words": {"count": 3}}}
        },
        "picture": {"RectTransform": {"size": [5, 20]}},
        "pin": {"RectTransform": {"size": [4, 4]}, "LayoutItem": {"ignored": true}}
    }
})";

// If a level asked the one below it twice, this would take for ever.
TEST(Layout, CanBeNestedDeeply)
{
    std::string inner = R"({"Words": {"count": 3}})";
    for (int i = 0; i < 50; ++i)
        inner = fmt::format(
            R"({{"{}Layout": {{"childWidth": "Preferred", "childHeight": "Preferred"}}, "children": {{"in": {}}}}})",
            i % 2 == 0 ? "Vertical" : "Horizontal", inner);
    // The outermost object has the default size of 100 x 100. Its top is at 50, so the words'
    // bottom is at 40, and the shift of 30 in Places() makes it 70.
    EXPECT_EQ(Room(inner).Places(), "0,70 30x10; ");
}

TEST(Layout, FollowsWhatChangesInside)
{
    Room it(Bubbles);
    // One row of 10 and padding of 5 above and below make the bubble 20 high. The pin stays in the
    // middle, where its default anchors put it.
    EXPECT_EQ(it.Places(), "0,40 100x20; 0,20 100x20; 48,28 4x4; ");
    EXPECT_EQ(it.Places("bubble"), "10,45 80x10; ");

    it.room.Find("bubble/words")->object().Get<Words>().SetCount(20);
    EXPECT_EQ(it.Places("bubble"), "10,45 80x10; ");
    Canvas::Prepare();
    EXPECT_EQ(it.Places("bubble"), "10,25 80x30; ");
    EXPECT_EQ(it.Places(), "0,20 100x40; 0,0 100x20; 48,28 4x4; ");

    // LayOutNow() doesn't wait for the next frame.
    it.room.Find("bubble/words")->object().SetActive(false);
    // Without words the bubble is only its padding, 10 high. The picture moves up too, because the
    // call also reaches the parent group.
    it.room.Find("bubble")->object().Get<LayoutGroup>().LayOutNow();
    EXPECT_EQ(it.Places(), "0,50 100x10; 0,30 100x20; 48,28 4x4; ");

    // While it is off, everything stays where it is put.
    it.room.object().Get<LayoutGroup>().SetEnabled(false);
    // This puts the picture's pivot in the middle of the room, so its bottom is at 30 - 10 = 20.
    it.room.Find("picture")->SetLocalPosition({0, 0, 0});
    it.room.Find("bubble")->object().SetActive(false);
    Canvas::Prepare();
    EXPECT_EQ(it.Places(), "0,20 100x20; 48,28 4x4; ");
    // Enabling the group is enough to have it laid out again at the next Prepare().
    it.room.object().Get<LayoutGroup>().SetEnabled(true);
    Canvas::Prepare();
    EXPECT_EQ(it.Places(), "0,40 100x20; 48,28 4x4; ");
}

} // namespace
} // namespace engine
