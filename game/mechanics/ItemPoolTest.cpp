/*
 * Checks that items return to the pool without traces of their last use, with the content that the
 * game ships. What an item went through before Despawn must not show when it is spawned again.
 */
#include "mechanics/ItemPool.h"

#include "board/data/ItemId.h"
#include "board/items/MatchItem.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "testing/PlayedLevel.h"
#include "testing/TestBoard.h"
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
    // Taken straight from the pool, so it never gets a cell on the board.
    Item& item = pool.Spawn(ItemId::Red);
    item.OnSpawn(SpawnSource::Spawner);
    pool.Despawn(item);
    // Despawn has made the object inactive, so the search must include inactive ones or it could
    // check nothing at all.
    for (const Renderer* const renderer : item.object().AllBelow<Renderer>(/*alsoInactive*/ true))
        EXPECT_EQ(renderer->Mask(), MaskInteraction::None);
}

TEST(ItemPool, GivesBackPiecesThatStandStill)
{
    TestBoard board({.Board = "RY\n"}, TestBoard::Content::Shipped);
    auto& struck = dynamic_cast<MatchItem&>(*board.At({0, 0}).item);
    auto& merging = dynamic_cast<MatchItem&>(*board.At({1, 0}).item);
    struck.StartZapAnimation();
    merging.StartMergingAnimation();
    // Gives both animations time to leave the idle state, without which the check below would
    // prove little.
    board.Run(30);
    for (MatchItem* const piece : {&struck, &merging}) {
        board.Get<ItemPool>().Despawn(*piece);
        EXPECT_EQ(piece->object().FindBelow<Animator>(/*alsoInactive*/ true)->State(), "idle");
    }
}

} // namespace
} // namespace game
