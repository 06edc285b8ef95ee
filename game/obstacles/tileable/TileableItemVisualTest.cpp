/*
 * Builds a layer from the template in the game's content, gives it a sheet of 22 pictures and
 * checks which of them Show picks. Pictures are told apart by their address, so the numbers
 * expected are places in the sheet: the set of sides for the main tile, and 16 plus the place of
 * the flag for a corner.
 */
#include "obstacles/tileable/TileableItemVisual.h"

#include "engine/container/Container.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/testing/Content.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

struct Surface : AssetSource {
    // Enough for 16 tiles and 6 corners. The sheet points into this vector, so it mustn't grow
    // afterwards.
    std::vector<Sprite> Pictures{22};
    SpriteSheet Sheet;

    Surface()
    {
        for (Sprite& picture : Pictures)
            Sheet.Sprites.push_back(&picture);
    }
    // Gives the same sheet for whatever name is asked.
    void* FindAsset(TypeTag, std::string_view) override { return &Sheet; }
};

TEST(TileableItemVisual, ShowsThePiecesOfItsSheet)
{
    Surface surface;
    auto content = nlohmann::ordered_json::parse(
        engine::testing::ReadContent("bundles/basic_items/tileable_layer.json").Content, nullptr, true, true);
    content["TileableItemVisual"]["sheet"] = "surface";
    const Template layer("layer", content, surface);
    Container container;
    container.Open();
    auto& visual = layer.Make<TileableItemVisual>(container);
    const auto corner = [&](std::string_view name) {
        const Sprite* const sprite = visual.transform().Find(name)->object().Get<SpriteRenderer>().sprite();
        return sprite != nullptr ? sprite - surface.Pictures.data() : -1;
    };

    using enum TileableCorners;
    // Bottom 4 and Left 8 make tile 12. The two corners are flags 2 and 5, hence 18 and 21.
    visual.Show(TileableSides::BottomLeft, InsideBottomLeft | MergedTopLeft);
    EXPECT_EQ(visual.Main().sprite(), &surface.Pictures[12]);
    EXPECT_EQ(corner("inside_bottom_left"), 18);
    EXPECT_EQ(corner("merged_top_left"), 21);
    EXPECT_EQ(corner("inside_top_right"), -1);

    // The second call also has to clear the corners that the first one has set.
    visual.Show(TileableSides::TopRight, InsideTopRight);
    EXPECT_EQ(visual.Main().sprite(), &surface.Pictures[3]);
    EXPECT_EQ(corner("inside_top_right"), 16);
    EXPECT_EQ(corner("inside_bottom_left"), -1);
    EXPECT_EQ(corner("merged_top_left"), -1);
}

} // namespace
} // namespace game
