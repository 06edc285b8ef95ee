/*
 * Checks the two goal icon files of the content against the item table. The common file must have
 * icons for exactly the goal items, the next-item file for exactly the goal items that aren't
 * match items. The asset source here makes a picture for whatever name it is asked for, so a
 * misspelt picture name goes unnoticed, except for the one compared at the end.
 */
#include "ui/kit/GoalIcons.h"

#include "board/data/ItemId.h"
#include "engine/graphics/Sprite.h"
#include "engine/testing/Content.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

struct Pictures : AssetSource {
    void* FindAsset(TypeTag, std::string_view key) override { return &All[std::string(key)]; }

    // A map keeps its elements in place as it grows, so the addresses handed out stay valid.
    std::map<std::string, Sprite> All;
};

GoalIcons ReadIcons(const char* path, Pictures& pictures)
{
    AssetFile file = engine::testing::ReadContent(path);
    // The last argument lets the parser skip comments, and dump() writes the JSON without them.
    file.Content = nlohmann::json::parse(file.Content, nullptr, true, true).dump();
    return {file, pictures};
}

TEST(GoalIcons, EveryGoalHasOne)
{
    Pictures pictures;
    const GoalIcons goals = ReadIcons("bundles/common/goal_icons.goals.json", pictures);
    const GoalIcons next = ReadIcons("bundles/gameplay_common/next_item_icons.goals.json", pictures);

    for (int id = 0; id < 100; ++id) {
        if (ItemId::GetName(id).empty())
            continue;
        EXPECT_EQ(goals.Find(id) != nullptr, ItemId::IsGoalItem(id)) << ItemId::GetName(id);
        // The next new item is always an obstacle.
        const bool isObstacle = ItemId::IsGoalItem(id) && !ItemId::IsMatchItem(id);
        EXPECT_EQ(next.Find(id) != nullptr, isObstacle) << ItemId::GetName(id);
    }
    EXPECT_EQ(goals.Find(ItemId::Red), &pictures.All["tomato"]);
}

} // namespace
} // namespace game
