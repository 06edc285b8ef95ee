/*
 * Takes five items from a queue of two, to show that it runs out by default and goes round when
 * repeated.
 */
#include "board/data/LevelSpawnData.h"

#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(LevelSpawnData, AQueueCanBeRepeated)
{
    for (const bool isRepeated : {false, true}) {
        TestBoard board({.Board = "Y\n"
                                  "R\n"
                                  "=\n"
                                  "N\n"});
        auto& spawnData = board.Get<LevelSpawnData>();
        if (isRepeated)
            spawnData.RepeatQueue(0);
        std::string brought;
        for (int i = 0; i < 5; ++i)
            if (const std::optional<SpawnItem> next = spawnData.TakeNextQueueItem(0))
                brought += ToLetter(next->ItemId);
        // The lower item, R, comes out first. Without repetition the last three calls return
        // nothing and add no letter.
        EXPECT_EQ(brought, isRepeated ? "RYRYR" : "RY");
        EXPECT_EQ(spawnData.HasQueueAt(0), isRepeated);
    }
}

} // namespace
} // namespace game
