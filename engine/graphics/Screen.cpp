/*
 * Keeps the one window with its OpenGL ES context and painter, and draws frames and pictures with
 * them. OpenWindow() sets up video, window, context and painter in this order, because each needs
 * the one before, and Close() takes them down in reverse. The attached sources fill a draw list,
 * which DrawFrame() paints into the window and TakePicture() into a buffer of its own. All of them
 * share the state behind TheScreen(), and the screen counts as open while there is a painter.
 */
#include "engine/graphics/Screen.h"

#include "engine/Log.h"
#include "engine/graphics/Painter.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <algorithm>
#include <memory>

#define STB_IMAGE_WRITE_STATIC
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>

namespace engine {

namespace {

struct ScreenState {
    SDL_Window* Window = nullptr;
    SDL_GLContext Context = nullptr;
    std::unique_ptr<Painter> painter;
    Screen::Mode Mode = Screen::Mode::Hidden;
    Vec2 Size{540, 960};
    Vec4 SafeInsets{0};
    Color Background = Black;

    DrawList List;
    std::vector<void (*)(DrawList& list)> Sources;
    // Kept because its memory is costly to get anew for each picture.
    Screen::Picture Picture;
};

// Sources attach themselves before main begins.
ScreenState& TheScreen()
{
    // Made by the first call, so static initializers can attach sources in whatever order they
    // run. It is never deleted, so nothing in it is torn down at exit; only Close() releases the
    // window.
    static auto& state = *new ScreenState;
    return state;
}

bool FailToOpen(const char* what)
{
    // The error is read before Close(), whose own SDL calls could replace it.
    Log::E("Screen", "{}: {}", what, SDL_GetError());
    Screen::Close();
    return false;
}

// A window that is taller than the display can neither be moved nor played in.
void FitDisplay(Screen::Settings& settings)
{
    constexpr int TitleBar = 40;
    SDL_Rect room;
    if (settings.mode == Screen::Mode::Hidden || SDL_GetDisplayUsableBounds(0, &room) != 0)
        return;
    // Never more than 1, so a small window isn't enlarged. With 1920 x 760 usable, a window of 540
    // x 960 gets (760 - 40) / 960 = 0.75 and becomes 405 x 720.
    const float share =
        std::min({1.0f, static_cast<float>(room.w) / static_cast<float>(settings.Width),
                  static_cast<float>(room.h - TitleBar) / static_cast<float>(settings.Height)});
    settings.Width = static_cast<int>(static_cast<float>(settings.Width) * share);
    settings.Height = static_cast<int>(static_cast<float>(settings.Height) * share);
}

bool OpenWindow(Screen::Settings& settings)
{
    ScreenState& state = TheScreen();
    state.Mode = settings.mode;
    // SDL chooses its video driver during initialisation, so the hint has to come first.
    if (settings.mode == Screen::Mode::Hidden)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return FailToOpen("There is no display");
    // Needs the video system, which knows the display. It changes the caller's settings, so the
    // Resize() at the end of Open() uses the reduced size and doesn't undo it.
    FitDisplay(settings);

    // These attributes count only for windows and contexts that are created afterwards.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    state.Window = SDL_CreateWindow(settings.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                    settings.Width, settings.Height,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (state.Window == nullptr)
        return FailToOpen("There is no window");
    state.Context = SDL_GL_CreateContext(state.Window);
    if (state.Context == nullptr)
        return FailToOpen("There is no OpenGL ES 3");
    SDL_GL_SetSwapInterval(1);
    // The new context is already current, so the painter can use OpenGL in its constructor. If
    // that throws, the half-opened screen is closed again and the caller just gets false.
    try {
        state.painter = std::make_unique<Painter>();
    } catch (const std::exception& error) {
        Log::Ex("Screen", error);
        Screen::Close();
        return false;
    }
    return true;
}

bool IsVisible()
{
    const ScreenState& state = TheScreen();
    return state.Mode == Screen::Mode::Window &&
           (SDL_GetWindowFlags(state.Window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) == 0;
}

// Paints what Fill() has put into the list, in the screen's size, without touching the window's
// own buffer.
void PaintPicture(Screen::Picture& picture)
{
    ScreenState& state = TheScreen();
    picture.Width = static_cast<int>(state.Size.x);
    picture.Height = static_cast<int>(state.Size.y);

    unsigned buffer = 0, framebuffer = 0;
    glGenRenderbuffers(1, &buffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, picture.Width, picture.Height);
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, buffer);
    // A size beyond the graphics card's limit gets no storage, which shows here as an incomplete
    // framebuffer.
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) {
        state.painter->Paint(state.List, state.Size, state.Background);

        // Four bytes per pixel make each row a multiple of 4, which is OpenGL's default alignment,
        // so there is no padding between rows.
        const std::size_t row = static_cast<std::size_t>(picture.Width) * 4;
        picture.Pixels.resize(row * static_cast<std::size_t>(picture.Height));
        glReadPixels(0, 0, picture.Width, picture.Height, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
        // The lowest row comes first.
        std::uint8_t* top = picture.Pixels.data();
        std::uint8_t* bottom = top + picture.Pixels.size() - row;
        // Swaps rows from the outside in. Of three rows, 0 and 2 change places, then both pointers
        // are at row 1 and the loop ends. A single row stays as it is.
        for (; top < bottom; top += row, bottom -= row)
            std::swap_ranges(top, top + row, bottom);
    } else {
        Log::E("Screen", "A picture of {} x {} pixels is too large", picture.Width, picture.Height);
        picture = {};
    }
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteRenderbuffers(1, &buffer);
}

} // namespace

bool Screen::Open(Settings settings)
{
    // OpenWindow() may shrink the settings, and Resize() then gets the result. If the screen is
    // open already, the new title and mode are ignored.
    if (!IsOpen() && !OpenWindow(settings))
        return false;
    Resize(settings.Width, settings.Height);
    return true;
}

void Screen::Close()
{
    ScreenState& state = TheScreen();
    // The painter goes while its context still exists, as OpenGL calls need one. The exchanges
    // below leave null behind, so closing twice, or after a failed opening, releases nothing a
    // second time.
    state.painter.reset();
    SDL_GL_DeleteContext(std::exchange(state.Context, nullptr));
    if (state.Window != nullptr)
        SDL_DestroyWindow(std::exchange(state.Window, nullptr));
    if (SDL_WasInit(SDL_INIT_VIDEO) != 0)
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Screen::IsOpen()
{
    return TheScreen().painter != nullptr;
}

Vec2 Screen::Size()
{
    return TheScreen().Size;
}

void Screen::Resize(int width, int height)
{
    ScreenState& state = TheScreen();
    if (state.Window != nullptr && state.Mode == Mode::Window) {
        // SDL takes window units, while Size() is in pixels, so the result is read back from the
        // window. Where a unit is two pixels wide, 540 x 960 becomes 1080 x 1920. A hidden or
        // unopened screen takes the numbers as pixels directly.
        SDL_SetWindowSize(state.Window, std::max(width, 1), std::max(height, 1));
        FollowWindow();
    } else {
        state.Size = Vec2(std::max(width, 1), std::max(height, 1));
    }
}

Rect Screen::SafeArea()
{
    const Vec4& insets = TheScreen().SafeInsets;
    return {
        {insets.x, insets.y},
        Size() - Vec2(insets.z, insets.w)
    };
}

void Screen::SetSafeInsets(const Vec4& insets)
{
    TheScreen().SafeInsets = insets;
}

void Screen::SetBackground(const Color& color)
{
    TheScreen().Background = color;
}

bool Screen::AttachSource(void (*draw)(DrawList& list))
{
    // Sources draw in the order in which they were attached, and one that is attached twice draws
    // twice.
    TheScreen().Sources.push_back(draw);
    return true;
}

void Screen::Fill(DrawList& list)
{
    list.Clear();
    for (void (*draw)(DrawList& list) : TheScreen().Sources)
        draw(list);
}

// A minimised window has no size, and the game still wants one.
void Screen::FollowWindow()
{
    ScreenState& state = TheScreen();
    // A hidden screen keeps the size that Resize() gave it, whatever its window says.
    if (state.Window == nullptr || state.Mode == Mode::Hidden)
        return;
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(state.Window, &width, &height);
    if (width > 0 && height > 0)
        state.Size = Vec2(width, height);
}

void Screen::DrawFrame()
{
    // IsOpen() has to come first, because IsVisible() asks SDL about the window.
    if (!IsOpen() || !IsVisible())
        return;
    ScreenState& state = TheScreen();
    Fill(state.List);
    state.painter->Paint(state.List, state.Size, state.Background);
    SDL_GL_SwapWindow(state.Window);
}

const Screen::Picture& Screen::TakePicture()
{
    ScreenState& state = TheScreen();
    // Without an open screen this leaves no pixels of an earlier picture, and Save() then refuses.
    // clear() keeps the memory for the next picture. Callers share this one object, so a later
    // call overwrites what they hold.
    state.Picture.Pixels.clear();
    if (IsOpen()) {
        Fill(state.List);
        PaintPicture(state.Picture);
    }
    return state.Picture;
}

bool Screen::Picture::Save(const std::string& path) const
{
    // The last argument is the length of a row in bytes. stb returns 0 if it can't write the file.
    if (!Pixels.empty() && stbi_write_png(path.c_str(), Width, Height, 4, Pixels.data(), Width * 4) != 0)
        return true;
    Log::E("Screen", "No picture was written to {}", path);
    return false;
}

} // namespace engine
