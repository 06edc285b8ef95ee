/*
 * Follows one item through a diagonal fall and checks its layer, drawing order and angle, during
 * the slide and after it.
 */
#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "board/sorting/VisualParent.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ItemDropLookSystem, WhatSlidesAsideLiesOverTheOthersAndLeans)
{
    // Y blocks the way down, so R has to slide to the free cell at {1, 1}.
    TestBoard board({.Board = "RX\n"
                              "Y.\n"});
    const Item& sliding = *board.At({0, 0}).item;
    const VisualParent& visualParent = sliding.visualParent();
    const Transform& visual = sliding.visualRoot().transform();
    bool wasRaised = false;
    float tilt = 0;
    while (board.At({1, 1}).item != &sliding || board.At({1, 1}).State != ItemState::Idle) {
        board.Run();
        wasRaised = wasRaised || visualParent.Layer() == SortingLayer::GroundParticles;
        // The minimum, because a slide to the right leans to negative angles.
        tilt = std::min(tilt, visual.LocalAngles().z);
    }
    EXPECT_TRUE(wasRaised);
    EXPECT_LT(tilt, -1);

    // The item is still swinging upright when it becomes Idle.
    board.Run(20);
    EXPECT_EQ(visualParent.Layer(), SortingLayer::Ground);
    EXPECT_EQ(visualParent.Order(), SortingSystem::GetOrder({1, 1}));
    EXPECT_NEAR(visual.LocalAngles().z, 0, 1e-4);
}

} // namespace
} // namespace game
