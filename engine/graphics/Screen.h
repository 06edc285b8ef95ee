#pragma once

#include "engine/graphics/DrawList.h"

#include <string>
#include <vector>

namespace engine {

// The window, or without a display the picture that it would show.
class Screen {
public:
    enum class Mode { Window, Hidden };

    struct Settings {
        std::string Title;
        // A window that is too large for the display shrinks, but keeps its proportions.
        int Width = 540;
        int Height = 960;
        Mode mode = Mode::Window;
    };

    // Returns false and logs the reason if drawing isn't possible. If the screen is already open, only its
    // size changes.
    [[nodiscard]] static bool Open(Settings settings);
    // Call this only at the end of the program, because all textures are lost.
    static void Close();
    static bool IsOpen();

    // In pixels, and never 0. If the player resizes the window, this changes with the next frame.
    static Vec2 Size();
    static void Resize(int width, int height);
    // The area without notches and rounded corners. Insets are left, bottom, right, top.
    static Rect SafeArea();
    static void SetSafeInsets(const Vec4& insets);

    static void SetBackground(const Color& color);

    // Registers a function that adds to the list of each drawn frame. Always returns true, so that static
    // initializers can call it.
    static bool AttachSource(void (*draw)(DrawList& list));
    // Replaces the list's content by all that the frame shows. Works without an open screen, too.
    static void Fill(DrawList& list);

    struct Picture {
        int Width = 0;
        int Height = 0;
        // Red, green, blue, alpha; rows from top to bottom.
        std::vector<std::uint8_t> Pixels;

        // Writes a PNG file. Returns false and logs it if that fails.
        [[nodiscard]] bool Save(const std::string& path) const;
    };
    // Draws a picture at once, without waiting for a frame. It is empty if no screen is open, and stays as it
    // is until the next picture is taken.
    static const Picture& TakePicture();

    // Called once a frame by Frame::Run(): FollowWindow() takes over the window's size, DrawFrame() shows the
    // frame in the window. A hidden screen draws only what TakePicture() wants.
    static void FollowWindow();
    static void DrawFrame();
};

} // namespace engine
