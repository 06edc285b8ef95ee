#include "ui/kit/GoalIcons.h"

#include "board/data/ItemId.h"
#include "engine/graphics/Sprite.h"
#include "engine/testing/Content.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

TEST(GoalIcons, EveryGoalHasOne)
{
    struct : AssetSource {
        void* FindAsset(TypeTag, std::string_view key) override { return &Pictures[std::string(key)]; }

        std::map<std::string, Sprite> Pictures;
    } assets;
    AssetFile file = engine::testing::ReadContent("bundles/common/goal_icons.goals.json");
    file.Content = nlohmann::json::parse(file.Content, nullptr, true, true).dump();
    const GoalIcons icons(file, assets);

    for (int id = 0; id < 100; ++id)
        if (!ItemId::GetName(id).empty())
            EXPECT_EQ(icons.Find(id) != nullptr, ItemId::IsGoalItem(id)) << ItemId::GetName(id);
    EXPECT_EQ(icons.Find(ItemId::Red), &assets.Pictures["tomato"]);
}

} // namespace
} // namespace game
