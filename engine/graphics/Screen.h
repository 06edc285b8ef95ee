#pragma once

#include "engine/graphics/DrawList.h"

#include <functional>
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

    // False, with a line in the log, where there is no way to draw.
    [[nodiscard]] static bool Open(const Settings& settings);
    static void Close();
    static bool IsOpen();

    // In pixels.
    static Vec2 Size();
    static void Resize(int width, int height);
    // What no notch or rounded corner covers. The insets are left, bottom, right and top.
    static Rect SafeArea();
    static void SetSafeInsets(const Vec4& insets);

    static void SetBackground(const Color& color);

    // Attached by those who have something to show (cameras, canvases); asked once a frame, in order.
    static bool AttachSource(void (*draw)(DrawList& list));

    // In a hidden screen a frame is only drawn when somebody wants its picture: the next one to be drawn.
    static void SavePicture(std::string path);
    struct Picture {
        int Width;
        int Height;
        // Red, green, blue, alpha; rows from top to bottom.
        std::vector<std::uint8_t> Pixels;
    };
    // Draws now, whatever the frame.
    static Picture TakePicture();
};

} // namespace engine
