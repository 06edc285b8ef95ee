/*
 * Compares the static lookups of ItemId with expected values: the goal that an id counts for, the
 * color of an id and the way back, and the combo of two ids.
 */
#include "board/data/ItemId.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ItemId, GoalsOfKindsWithSeveralTiles)
{
    // The boxes are the tiles 31 to 34, so 33 leads to Box1 while 35 is just past them and stays
    // its own goal.
    const struct {
        int id, goal;
    } cases[] = {
        {33,                        ItemId::Box1      },
        {35,                        35                },
        {53,                        ItemId::Biscuit1  },
        {45,                        ItemId::Chocolate1},
        {ItemId::PopsicleProxy,     ItemId::Popsicle  },
        {ItemId::PopsicleProxyDown, ItemId::Popsicle  },
        {ItemId::Rocket,            ItemId::Rocket    },
    };
    for (const auto& [id, goal] : cases)
        EXPECT_EQ(ItemId::GetGoalId(id), goal) << id;
}

TEST(ItemId, ColorsAndBack)
{
    // The ids from Red to Green have to follow each other without a gap.
    for (int id = ItemId::Red; id <= ItemId::Green; ++id)
        EXPECT_EQ(ItemId::GetItemId(ItemId::GetItemColor(id)), id);
    EXPECT_EQ(ItemId::GetItemColor(ItemId::White), ItemColor::White);
    EXPECT_EQ(ItemId::GetItemColor(ItemId::Rocket), ItemColor::None);
    // A mask of two colors belongs to no single item.
    EXPECT_EQ(ItemId::GetItemId(ItemColor::Red | ItemColor::Blue), 0);
}

TEST(ItemId, CombosDontDependOnTheOrder)
{
    EXPECT_EQ(ItemId::GetCombo(ItemId::Rocket, ItemId::TNT), ItemId::TNTRocket);
    EXPECT_EQ(ItemId::GetCombo(ItemId::TNT, ItemId::Rocket), ItemId::TNTRocket);
    EXPECT_EQ(ItemId::GetCombo(ItemId::Rocket, ItemId::Red), 0);
}

} // namespace
} // namespace game
