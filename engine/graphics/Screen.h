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
        int Width = 540;
        int Height = 960;
        Mode mode = Mode::Window;
    };

    // False, with a line in the log, where there is no way to draw; the game runs on without. One that is
    // open already only takes on the size.
    [[nodiscard]] static bool Open(const Settings& settings);
    // At the program's end: textures don't come back.
    static void Close();
    static bool IsOpen();

    // In pixels, the same for the whole frame and never nothing.
    static Vec2 Size();
    static void Resize(int width, int height);
    // What no notch or rounded corner covers. The insets are left, bottom, right and top.
    static Rect SafeArea();
    static void SetSafeInsets(const Vec4& insets);

    static void SetBackground(const Color& color);

    // Attached by those who have something to show (cameras, canvases); asked once for each frame that is
    // drawn, in order. The answer is for static initializers.
    static bool AttachSource(void (*draw)(DrawList& list));
    // With all that a frame shows, also without a screen.
    static void Fill(DrawList& list);

    struct Picture {
        int Width = 0;
        int Height = 0;
        // Red, green, blue, alpha; rows from top to bottom.
        std::vector<std::uint8_t> Pixels;

        // As PNG. False, with a line in the log, where that fails.
        [[nodiscard]] bool Save(const std::string& path) const;
    };
    // In a hidden screen a frame is only drawn when somebody wants its picture: the next one to be drawn.
    static void SavePicture(std::string path);
    // Draws now, whatever the frame. Empty without a screen.
    static Picture TakePicture();
};

} // namespace engine
