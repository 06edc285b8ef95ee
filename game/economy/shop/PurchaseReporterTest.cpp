/*
 * Checks in a simulated game that purchase reports survive a failing server and a restart. While
 * the server answers with 500, sending ends without success, and both purchases arrive in order
 * once it works again.
 */
#include "economy/shop/PurchaseReporter.h"

#include "economy/shop/PurchaseLedger.h"
#include "engine/testing/CaughtLog.h"
#include "testing/GameServer.h"
#include "testing/TestGame.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(PurchaseReporter, TellsEachPurchaseUntilTheServerAnswers)
{
    engine::testing::CaughtLog quiet;
    GameServer server;
    TestGame game(server.Content());
    game.BeginAtLevel(5);
    ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));

    server.Order("trouble 500 consume");
    // The rewards may be empty, since the reports carry just the id and the time.
    for (const char* id : {"first", "second"})
        game.Scene().Get<PurchaseLedger>().Give(id, {});
    const Task<> sending = game.Scene().Get<PurchaseReporter>().SendPending();
    ASSERT_TRUE(game.WaitUntil([&] { return sending.IsFinished(); }));
    EXPECT_EQ(server.Order("purchases"), "done");

    // Purchases are sent when the store answers after a restart.
    server.Order("trouble");
    game.Restart();
    EXPECT_TRUE(game.WaitUntil([&] { return server.Order("purchases") == "first second"; }));
}

} // namespace
} // namespace game
