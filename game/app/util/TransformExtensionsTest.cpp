/*
 * Flies two cans with the same throw, destroys one on the way and checks the path and the callback
 * of the other.
 */
#include "app/util/TransformExtensions.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(TransformExtensions, ThrownThingsFallOffTheBoard)
{
    Container container;
    int fallen = 0;
    const auto throwCan = [&](Transform& can) {
        can.SetPosition({4, 5, 0});
        return SimulateProjectileThrow(can, {2, 10, 0}, [&] { ++fallen; }, -40);
    };
    Transform& can = Object::Make(container, "can").transform();
    Transform& taken = Object::Make(container, "taken").transform();
    const Task<> flight = throwCan(can);
    Launch(throwCan(taken));
    // Destroying a can ends its flight.
    taken.object().Destroy();

    float highest = 0;
    while (!flight.IsFinished()) {
        Frame::Run(10ms);
        highest = std::max(highest, can.Position().y);
    }
    // A quarter of a second up, as high as 10 * 10 / (2 * 40).
    EXPECT_NEAR(highest, 6.25f, 0.01f);
    // From y = 5 down to -40 takes about 1.77 s, which brings x to about 4 + 2 * 1.77 = 7.5.
    EXPECT_GT(can.Position().x, 6);
    // The destroyed can never gets to its callback, so the count is 1 and not 2.
    EXPECT_EQ(fallen, 1);
}

} // namespace
} // namespace game
