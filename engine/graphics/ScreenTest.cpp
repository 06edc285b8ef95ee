/*
 * Checks that pictures reach the disk, and that the screen keeps a usable size and recovers after
 * a picture that was too large.
 */
#include "engine/graphics/Screen.h"

#include "engine/testing/CaughtLog.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Screen, SavesPictures)
{
    testing::OpenScreen(8, 8);
    const testing::TemporaryFolder folder;
    EXPECT_TRUE(Screen::TakePicture().Save(folder / "frame.png"));
    EXPECT_TRUE(exists(folder / "frame.png"));
    const testing::CaughtLog log;
    // The folder "missing" doesn't exist and isn't created, so writing fails.
    EXPECT_FALSE(Screen::TakePicture().Save(folder / "missing/frame.png"));
}

TEST(Screen, AlwaysHasASize)
{
    testing::OpenScreen(0, -5);
    EXPECT_EQ(Screen::Size(), Vec2(1, 1));
    EXPECT_EQ(Screen::TakePicture().Pixels.size(), 4u);

    // Beyond what the graphics card can do there is no picture, and the next one is fine again.
    Screen::Resize(1000000, 1000000);
    {
        const testing::CaughtLog log;
        EXPECT_TRUE(Screen::TakePicture().Pixels.empty());
    }
    Screen::Resize(540, 960);
    Screen::SetSafeInsets({0, 30, 0, 60});
    // y grows upwards: the area starts at the bottom inset, 30, and ends at 960 - 60 = 900.
    EXPECT_EQ(Screen::SafeArea(), (Rect{
                                      {0,   30 },
                                      {540, 900}
    }));
    // The insets outlive this test in the shared state, so they are reset.
    Screen::SetSafeInsets(Vec4(0));
    EXPECT_EQ(Screen::TakePicture().Height, 960);
}

} // namespace
} // namespace engine
