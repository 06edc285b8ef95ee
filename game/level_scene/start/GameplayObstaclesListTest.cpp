/*
 * Checks the lookups on, between and past the entries, and that unusable content throws.
 */
#include "level_scene/start/GameplayObstaclesList.h"

#include "board/data/ItemId.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(GameplayObstaclesList, TheOneOfThisLevelIsStillToCome)
{
    const GameplayObstaclesList empty({.Content = "{}"});
    EXPECT_FALSE(empty.FindNext(1));
    EXPECT_EQ(empty.GetLastUnlockLevel(1), 1);

    const GameplayObstaclesList list({.Content = R"({"bush": 12, "box": 5})"});
    EXPECT_EQ(list.FindNext(5)->ItemId, ItemId::Box1);
    EXPECT_EQ(list.GetLastUnlockLevel(5), 1);
    EXPECT_EQ(list.FindNext(6)->ItemId, ItemId::Bush);
    EXPECT_EQ(list.GetLastUnlockLevel(6), 5);
    EXPECT_FALSE(list.FindNext(13));

    // The number doesn't fit into an int, so reading the JSON has to fail instead of giving a
    // wrong level.
    EXPECT_THROW(GameplayObstaclesList({.Content = R"({"box": 99999999999})"}), std::runtime_error);
}

} // namespace
} // namespace game
