#pragma once

union SDL_Event;

namespace engine {

// Turns what the system reports of touch screen, mouse and keyboard into input. The left mouse button is a
// finger. While control is held there is a second one, opposite as seen from the middle of the screen.
class Devices {
public:
    static void Handle(const SDL_Event& event);
};

} // namespace engine
