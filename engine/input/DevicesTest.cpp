/*
 * Feeds hand-made SDL events to Devices and looks at the touches that Input shows after running a
 * frame. The input state outlives a test, so each one runs frames until its touches are gone.
 */
#include "engine/input/Devices.h"

#include "engine/Frame.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"

#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

// The window id stays 0, which names no SDL window, so positions are taken as screen pixels
// without scaling.
SDL_Event MouseButton(std::uint32_t type, int x, int y)
{
    SDL_Event event{};
    event.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = x, .y = y};
    return event;
}

SDL_Event Control(std::uint32_t type)
{
    SDL_Event event{};
    event.key = {.type = type, .keysym = {.sym = SDLK_LCTRL}};
    return event;
}

// Events handled before this call show up in the frame it runs. The positions are copied, because
// the touches change with the next frame.
std::vector<Vec2> TouchesOfNextFrame()
{
    Frame::Run(16ms);
    std::vector<Vec2> positions;
    for (const Touch& touch : Input::Touches())
        positions.push_back(touch.Position);
    return positions;
}

TEST(Devices, ControlMakesASecondFingerOppositeTheMouse)
{
    Screen::Resize(100, 200);
    Devices::Handle(MouseButton(SDL_MOUSEBUTTONDOWN, 10, 20));
    // The middle of pixel (10, 20) from the top: 10.5 across and 200 - 20.5 = 179.5 up.
    EXPECT_EQ(TouchesOfNextFrame(), (std::vector<Vec2>{
                                        {10.5f, 179.5f}
    }));
    Devices::Handle(Control(SDL_KEYDOWN));
    EXPECT_EQ(TouchesOfNextFrame(), (std::vector<Vec2>{
                                        {10.5f, 179.5f},
                                        {89.5f, 20.5f }
    }));
    Devices::Handle(Control(SDL_KEYUP));
    Devices::Handle(MouseButton(SDL_MOUSEBUTTONUP, 10, 20));
    // Both releases are only queued, so the last frame's touches still stand. The next frame shows
    // them as ended, and the one after has none.
    EXPECT_EQ(Input::Touches().size(), 2u);
    TouchesOfNextFrame();
    EXPECT_TRUE(TouchesOfNextFrame().empty());
}

TEST(Devices, AFingerOnTheRimTouchesTheOutermostPixel)
{
    Screen::Resize(100, 200);
    SDL_Event finger{};
    finger.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 1, .x = 0, .y = 0};
    Devices::Handle(finger);
    EXPECT_EQ(TouchesOfNextFrame(), (std::vector<Vec2>{
                                        {0.5f, 199.5f}
    }));
    // The move and the release that this makes both fit into one frame, since the touch began in
    // an earlier one.
    finger.tfinger = {.type = SDL_FINGERUP, .fingerId = 1, .x = 1, .y = 1};
    Devices::Handle(finger);
    EXPECT_EQ(TouchesOfNextFrame(), (std::vector<Vec2>{
                                        {99.5f, 0.5f}
    }));
    TouchesOfNextFrame();
}

TEST(Devices, AWindowThatChangesItsShapeLosesTheFingers)
{
    Devices::Handle(MouseButton(SDL_MOUSEBUTTONDOWN, 10, 20));
    // Lets the touch begin first. Otherwise the cancellation would have to wait a frame longer.
    TouchesOfNextFrame();
    SDL_Event resize{};
    resize.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_SIZE_CHANGED};
    Devices::Handle(resize);
    TouchesOfNextFrame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches().front().Phase, TouchPhase::Cancelled);
    EXPECT_TRUE(TouchesOfNextFrame().empty());
}

} // namespace
} // namespace engine
