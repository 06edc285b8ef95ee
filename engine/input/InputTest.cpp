/*
 * Checks how queued fingers, keys and text reach the game frame by frame. The tests report events
 * to InputQueue, let PlayFrames run frames of 16 ms, and compare what Input then shows. Queue and
 * settings are shared by the whole process, so the fixture has to bring them back to rest after
 * each test.
 */
#include "engine/input/Input.h"

#include "engine/Frame.h"
#include "engine/input/InputQueue.h"

#include <gtest/gtest.h>

#include <fmt/format.h>

namespace engine {
namespace {

// The touches of the next frame as "phase x,y", a frame a line.
std::string PlayFrames(int count)
{
    // Indexed with the number of the touch's phase, so the order has to match that of TouchPhase.
    constexpr std::array phases{"began", "moved", "stationary", "ended", "cancelled"};
    std::string frames;
    for (int i = 0; i < count; ++i) {
        Frame::Run(16ms);
        std::string frame;
        for (const Touch& touch : Input::Touches())
            frame += fmt::format("{}{} {},{}", frame.empty() ? "" : "; ",
                                 phases[static_cast<std::size_t>(touch.Phase)], touch.Position.x,
                                 touch.Position.y);
        // A frame without touches leaves an empty line. That is why expectations end in "\n\n"
        // where a touch must be gone.
        frames += frame + "\n";
    }
    return frames;
}

class InputTest : public testing::Test {
protected:
    // A press that is still queued needs one frame to begin and a second one to be cancelled,
    // hence two frames.
    ~InputTest() override
    {
        InputQueue::LetGo();
        PlayFrames(2);
        Input::SetMultiTouch(true);
        Input::StopTyping();
    }
};

TEST_F(InputTest, ATouchLastsFromItsBeginningToTheFrameInWhichItEnds)
{
    InputQueue::Press(7, {10, 20});
    EXPECT_EQ(PlayFrames(2), "began 10,20\nstationary 10,20\n");
    InputQueue::Move(7, {11, 20});
    // Both moves fall into one frame and show as a single one, at the later place.
    InputQueue::Move(7, {12, 20});
    EXPECT_EQ(PlayFrames(1), "moved 12,20\n");
    InputQueue::Move(7, {13, 20});
    InputQueue::Release(7);
    EXPECT_EQ(PlayFrames(2), "ended 13,20\n\n");
}

// Beginning and end of a finger never share a frame, but a move is absorbed by the end that
// follows it: 5,1 shows only in "ended". The second press of finger 7 waits for the third frame.
TEST_F(InputTest, WhatHappensWithinAFrameIsSpreadOverSeveral)
{
    InputQueue::Press(7, {1, 1});
    InputQueue::Move(7, {5, 1});
    InputQueue::Release(7);
    InputQueue::Press(7, {9, 9});
    InputQueue::Cancel(7);
    EXPECT_EQ(PlayFrames(5), "began 1,1\nended 5,1\nbegan 9,9\ncancelled 9,9\n\n");
}

TEST_F(InputTest, TapsThatPiledUpWhileTheDeviceHungAreForgotten)
{
    for (int i = 0; i < 20; ++i) {
        InputQueue::Press(7, {i, 0});
        InputQueue::Release(7);
    }
    // Twenty taps of two frames each would take 40 frames. As 50 are played, a tap that is missing
    // was dropped and isn't merely late.
    const std::string frames = PlayFrames(50);
    EXPECT_TRUE(frames.starts_with("began 0,0\nended 0,0\nbegan 1,0\nended 1,0\n"));
    EXPECT_EQ(frames.find("began 12,0"), std::string::npos);
    InputQueue::Press(7, {5, 5});
    EXPECT_EQ(PlayFrames(1), "began 5,5\n");
}

TEST_F(InputTest, WithoutMultiTouchOnlyTheFirstFingerCounts)
{
    InputQueue::Press(1, {1, 1});
    InputQueue::Press(2, {2, 2});
    EXPECT_EQ(PlayFrames(1), "began 1,1; began 2,2\n");
    Input::SetMultiTouch(false);
    EXPECT_EQ(PlayFrames(2), "stationary 1,1; cancelled 2,2\nstationary 1,1\n");

    InputQueue::Press(3, {3, 3});
    EXPECT_EQ(PlayFrames(1), "stationary 1,1\n");
    // The next finger never shares a frame with the end of the last one.
    InputQueue::Release(1);
    InputQueue::Press(4, {4, 4});
    // Finger 3, pressed while finger 1 was down, doesn't turn up later either.
    EXPECT_EQ(PlayFrames(2), "ended 1,1\nbegan 4,4\n");
}

TEST_F(InputTest, LettingGoCancelsFingersAndReleasesKeys)
{
    InputQueue::Press(1, {1, 1});
    InputQueue::PressKey(Key('d'));
    InputQueue::LetGo();
    EXPECT_EQ(PlayFrames(1), "began 1,1\n");
    // The key went down and up within one frame, so all three are true at once, for this frame
    // only.
    EXPECT_TRUE(Input::IsPressed(Key('d')) && Input::IsHeld(Key('d')) && Input::IsReleased(Key('d')));
    EXPECT_EQ(PlayFrames(1), "cancelled 1,1\n");
    EXPECT_FALSE(Input::IsPressed(Key('d')) || Input::IsHeld(Key('d')) || Input::IsReleased(Key('d')));

    // Also a finger that was lifted in the same frame.
    InputQueue::Press(2, {2, 2});
    PlayFrames(1);
    InputQueue::Release(2);
    InputQueue::LetGo();
    EXPECT_EQ(PlayFrames(2), "cancelled 2,2\n\n");
}

TEST_F(InputTest, TextAndEditingKeysComeInTheirOrder)
{
    InputQueue::Type("nobody asked for this");
    PlayFrames(1);
    EXPECT_TRUE(Input::Typed().empty());

    Input::StartTyping({});
    InputQueue::PressKey(Key::Delete);
    InputQueue::PressKey(Key::Backspace);
    // A repeated stroke counts as a keystroke of its own.
    InputQueue::PressKey(Key::Backspace, InputQueue::Stroke::Repeated);
    InputQueue::Type("é");
    PlayFrames(1);
    const std::span<const Keystroke> typed = Input::Typed();
    // Stops the test here if the count is wrong, as the lines below would read past the end.
    ASSERT_EQ(typed.size(), 4u);
    EXPECT_TRUE(typed[0].key == Key::Delete && typed[1].key == Key::Backspace);
    EXPECT_TRUE(typed[2].key == Key::Backspace);
    EXPECT_EQ(typed[3].Text, "é");
}

} // namespace
} // namespace engine
