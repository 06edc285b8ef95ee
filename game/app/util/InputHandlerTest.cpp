/*
 * Moves two fingers over a screen with one touch target and compares all answers at each step. Ask
 * packs them into one line, so an answer that is wrongly true shows up as well.
 */
#include "app/util/InputHandler.h"

#include "engine/testing/Touchscreen.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {
namespace {

std::string Ask()
{
    const Vec2 position = InputHandler::RawInputPosition();
    return fmt::format("{}{}{}{}{} {},{}", InputHandler::NoInputExists() ? "none " : "",
                       InputHandler::IsInputStarted() ? "started " : "",
                       InputHandler::IsInputHold() ? "held " : "",
                       InputHandler::IsInputEnded() ? "ended " : "",
                       InputHandler::IsOverUI() ? "UI" : "board", position.x, position.y);
}

TEST(InputHandler, FollowsOneFinger)
{
    engine::testing::Touchscreen screen;
    // Of the points used below, only (100, 50) lies on this target.
    screen.Make(R"({"RectTransform": {"size": [20, 20]}, "Image": {"touchTarget": true}})");
    EXPECT_EQ(Ask(), "none board 0,0");
    screen.Press(1, {10, 20});
    EXPECT_EQ(Ask(), "started board 10,20");
    screen.Move(1, {100, 50});
    EXPECT_EQ(Ask(), "held UI 100,50");
    // A second finger neither begins nor ends a touch.
    screen.Press(2, {30, 20});
    // The first finger is still held and over the UI, but the position is given for a single touch
    // only.
    EXPECT_EQ(Ask(), "held UI 0,0");
    screen.Release(2);
    // The released finger still counts as a touch here, so there is no single one yet.
    EXPECT_EQ(Ask(), "held UI 0,0");
    screen.Move(1, {10, 20});
    EXPECT_EQ(Ask(), "held board 10,20");
    screen.Release(1);
    // A touch that ends is still listed with its position, hence no "none".
    EXPECT_EQ(Ask(), "ended board 10,20");
}

} // namespace
} // namespace game
