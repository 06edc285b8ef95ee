#include "mechanics/ItemPool.h"

#include "board/data/ItemId.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "testing/PlayedLevel.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ItemPool, ForgetsThatAnItemWasHalfBehindTheEdge)
{
    TestProcess process(&PlayedLevel::Fill, TestProcess::Bundles::Shipped);
    auto& level = process.Get<PlayedLevel>();
    const Task<bool> start = level.Start(1);
    ASSERT_TRUE(process.WaitUntil([&] { return start.IsFinished(); }) && start.Result());

    // The item is collected before it has wholly entered the board.
    auto& pool = level.Get<ItemPool>();
    Item& item = pool.Spawn(ItemId::Red);
    item.OnSpawn(SpawnSource::Spawner);
    pool.Despawn(item);
    for (const Renderer* const renderer : item.object().AllBelow<Renderer>(/*alsoInactive*/ true))
        EXPECT_EQ(renderer->Mask(), MaskInteraction::None);
}

} // namespace
} // namespace game
