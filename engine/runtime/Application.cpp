/*
 * Carries a game from its command line to its exit code. Run() parses the options and hands them
 * to a Program, which chooses folders, opens devices, fills the process container and runs frames
 * until the Lifecycle quits. For each picture the FrameClock says how many frames are due; events
 * are handled first, then those frames run and the last of them is shown. A headless run takes the
 * same path with a virtual clock and device. Failures on the way to the first frame travel as
 * exceptions and end in exit code 1.
 */
#include "engine/runtime/Application.h"

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/Container.h"
#include "engine/device/Clock.h"
#include "engine/device/DesktopNotifications.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Lifecycle.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Devices.h"
#include "engine/input/InputQueue.h"
#include "engine/input/TouchScript.h"
#include "engine/runtime/ErrorCounter.h"
#include "engine/runtime/FrameClock.h"
#include "engine/runtime/PictureTaker.h"
#include "engine/sound/Speaker.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cctype>
#include <fstream>
#include <random>
#include <sstream>

namespace engine {

namespace {

// A folder that is gone when the run is over.
class PassingFolder {
public:
    PassingFolder()
    {
        std::string name = (std::filesystem::temp_directory_path() / "run-XXXXXX").string();
        // mkdtemp writes the chosen letters over the X's in place, so Path can take the name only
        // afterwards.
        if (mkdtemp(name.data()) == nullptr)
            throw std::runtime_error("there is no place for temporary files.");
        Path = name;
    }
    ~PassingFolder()
    {
        // A destructor must not throw, so a folder that can't be removed is left behind silently.
        std::error_code ignored;
        std::filesystem::remove_all(Path, ignored);
    }
    PassingFolder(const PassingFolder&) = delete;
    PassingFolder& operator=(const PassingFolder&) = delete;

    std::filesystem::path Path;
};

// Without a display SDL chooses a driver that shows nothing. That is only right if the hint names it.
bool IsVisible()
{
    // Needs a running video driver: without one SDL gives null, from which no string_view can be
    // made.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    // SDL_GetHint also looks at the environment, so SDL_VIDEODRIVER=dummy counts as a deliberate
    // choice.
    return SDL_GetHint(SDL_HINT_VIDEODRIVER) != nullptr || (driver != "offscreen" && driver != "dummy");
}

void ShowWindow()
{
    // Without a current OpenGL window there is nothing to raise, and the call does nothing.
    if (SDL_Window* const window = SDL_GL_GetCurrentWindow())
        SDL_RaiseWindow(window);
}

class Program {
public:
    // The frame clock reads the member _options, since the parameter has been moved from by then.
    // So _options must stay declared before _frameClock.
    Program(const Game& game, Options options)
        : _game(game), _options(std::move(options)),
          _frameClock(_options.IsHeadless ? FrameClock::Mode::Virtual : FrameClock::Mode::RealTime)
    {
        if (_options.Start) {
            _systemClock.SetNow(*_options.Start);
            _virtualClock.SetNow(*_options.Start);
        }
    }
    // Leaves the Screen open: when the program ends, the system frees the window faster than libraries do.
    ~Program() { Speaker::Close(); }

    int Run();

private:
    void OpenDevices();
    void ReadTouches();
    void ChooseFolders();
    void FillContainer(Container& process);
    void HandleEvents();
    void HandleWindow(const SDL_WindowEvent& event);
    void RunFrames();
    static void RunFrame(Frame::Picture picture);

    const Game& _game;
    Options _options;
    FrameClock _frameClock;
    SystemClock _systemClock;
    VirtualClock _virtualClock;
    Lifecycle _lifecycle;
    // Takes the system clock, which therefore has to be declared above it.
    DesktopNotifications _notifications{_game.Title, _systemClock, &ShowWindow};
    std::optional<PassingFolder> _passingFolder;
    Folders _folders;
    std::optional<TouchScript> _touches;
    bool _isMinimized = false;
};

void Program::OpenDevices()
{
    // Devices handles touches and the mouse by itself: if SDL turned one into the other, each would count
    // twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_Init(SDL_INIT_EVENTS);

    const Screen::Mode mode = _options.IsHeadless ? Screen::Mode::Hidden : Screen::Mode::Window;
    // A headless run that saves no pictures needs no OpenGL at all, just a size for the game to
    // lay itself out in. With pictures it opens a hidden screen.
    if (_options.IsHeadless && _options.Pictures.empty())
        Screen::Resize(_options.Width, _options.Height);
    else if (!Screen::Open(
                 {.Title = _game.Title, .Width = _options.Width, .Height = _options.Height, .mode = mode}))
        throw std::runtime_error("there is no OpenGL ES 3 to draw with.");
    // Can be asked only now, because SDL has chosen its driver by the time the screen is open.
    if (!_options.IsHeadless && !IsVisible())
        throw std::runtime_error("there is no display. With --headless it runs without.");
    // Text is typed only where the game asks for it.
    SDL_StopTextInput();
    if (!_options.IsHeadless && !_options.IsMuted)
        Speaker::Open();
}

void Program::ReadTouches()
{
    if (_options.TouchFile.empty())
        return;
    std::ifstream file(_options.TouchFile);
    std::ostringstream text;
    text << file.rdbuf();
    if (file)
        _touches = TouchScript::Parse(text.str(), _options.TouchFile);
    // Covers both a file that couldn't be opened and one whose text isn't a valid script: either
    // way _touches is still empty.
    if (!_touches)
        throw std::runtime_error(fmt::format("the touches in '{}' can't be read.", _options.TouchFile));
}

void Program::ChooseFolders()
{
    // A named folder wins even in a trial run, whose progress would otherwise go to a temporary
    // folder and vanish with the Program.
    if (!_options.DataFolder.empty()) {
        _folders = Folders::Below(_options.DataFolder);
    } else if (_options.IsTrial()) {
        _passingFolder.emplace();
        _folders = Folders::Below(_passingFolder->Path);
    } else {
        std::string name = _game.Title;
        // Takes an unsigned char, since std::tolower isn't defined for negative values, which a
        // plain char can have.
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        _folders = Folders::OfPlayer(name);
    }
    // Comes after the branches, because each of them replaces _folders as a whole.
    _folders.Content = BundleStore::ShippedFolder();
}

void Program::FillContainer(Container& process)
{
    process.AddExisting(_lifecycle);
    process.AddExisting(_frameClock);
    process.AddExisting(_folders);
    process.AddExisting(_options);
    // Both branches bind the same three interfaces, so the game's services needn't know which kind
    // of run they are in.
    if (_options.IsHeadless) {
        process.AddExisting<VirtualClock, Clock>(_virtualClock);
        process.Add<VirtualDevice, Device>();
        process.Add<NotificationList, Notifications>();
    } else {
        process.AddExisting<SystemClock, Clock>(_systemClock);
        process.Add<SystemDevice, Device>();
        process.AddExisting<DesktopNotifications, Notifications>(_notifications);
    }
    _game.Fill(process);
}

void Program::HandleWindow(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
    case SDL_WINDOWEVENT_FOCUS_LOST:
        _lifecycle.SetFocused(event.event == SDL_WINDOWEVENT_FOCUS_GAINED);
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_RESTORED:
        // RunFrames reads this flag and runs no frames while it is set.
        _isMinimized = event.event == SDL_WINDOWEVENT_MINIMIZED;
        Speaker::SetPaused(_isMinimized);
        break;
    }
}

// While minimized, waits up to a second for an event but leaves it in the queue for the loop
// below. So notifications are updated about once a second without keeping the processor busy.
void Program::HandleEvents()
{
    // Like on a phone, the game stands still while nobody can see it. Only its notifications go on.
    if (_isMinimized)
        SDL_WaitEventTimeout(nullptr, 1000);
    _notifications.Update();
    for (SDL_Event event; SDL_PollEvent(&event) != 0;) {
        Devices::Handle(event);
        if (event.type == SDL_QUIT)
            _lifecycle.Quit();
        else if (event.type == SDL_WINDOWEVENT)
            HandleWindow(event.window);
    }
}

void Program::RunFrames()
{
    PictureTaker pictures(_options.Pictures);
    for (int frame = 1; !_lifecycle.IsQuitting();) {
        // May be 0 on a fast screen: then events are handled but no frame runs.
        int due = _frameClock.Next();
        // Handles events at least once for each picture, and stays here while the window is
        // minimized.
        do
            HandleEvents();
        while (_isMinimized && !_lifecycle.IsQuitting());
        // Comes after the events and before the frames, so that touches gathered during a long
        // picture are shared out among the frames due for it.
        InputQueue::SpreadTouches(due);
        for (; due > 0 && !_lifecycle.IsQuitting(); --due, ++frame) {
            if (_touches)
                _touches->Play(frame, Screen::Size());
            // Advances by one frame's length, whatever time really passed, so a headless game
            // reads the same times in each run.
            _virtualClock.Advance(std::chrono::round<Ticks>(Time::FrameLength));
            // With 3 frames due, the first two are left out and the third is shown.
            RunFrame(due == 1 ? Frame::Picture::Shown : Frame::Picture::LeftOut);
            pictures.OnFrame(frame);
            if (frame == _options.Frames)
                _lifecycle.Quit();
        }
    }
}

// A fault in one frame doesn't take the game away from the player.
void Program::RunFrame(Frame::Picture picture)
{
    try {
        Frame::Run(Time::FrameLength, picture);
    } catch (const std::exception& error) {
        // The game goes on, but the logged error still makes a headless run end with 1.
        Log::Ex("Application", error);
    }
}

int Program::Run()
{
    // Files and folders come before the devices, so that an unreadable touch file is reported
    // before a window appears.
    ReadTouches();
    ChooseFolders();
    OpenDevices();
    _frameClock.SetRate(_options.Rate);
    // Runs without a window have the same seed unless one is given.
    const int seed =
        _options.Seed.value_or(_options.IsHeadless ? 1 : static_cast<int>(std::random_device()()));
    // Both generators are seeded before the container is filled, so that services which draw
    // numbers while they are created also repeat.
    Random::Seed(seed);
    SideRandom::Seed(seed);

    // Being local, the container is gone before the Program's members to which it refers.
    Container process("process");
    FillContainer(process);
    process.Open();
    RunFrames();
    return _lifecycle.ExitCode();
}

} // namespace

int Run(const Game& game, int argumentCount, char** arguments)
{
    Options options;
    try {
        options = Options::Parse(argumentCount, arguments, game.Options);
    } catch (const std::invalid_argument& error) {
        // 2 stands for wrong arguments, 1 for a run that failed.
        fmt::print(stderr, "{}\n", error.what());
        return 2;
    }
    if (options.WantsHelp) {
        fmt::print("{}", Options::Help(game.Title, game.Options));
        return 0;
    }
    // Begins before the Program exists and outlives it, so errors logged while it is set up or
    // torn down count too.
    const ErrorCounter errors;
    int exitCode = 0;
    try {
        // The Program is a temporary with its own copy of the options. Its destructor has run by
        // the end of this statement, before the errors are counted.
        exitCode = Program(game, options).Run();
    } catch (const std::exception& error) {
        fmt::print(stderr, "{} can't run: {}\n", game.Title, error.what());
        return 1;
    }
    // Only a run without a window fails because of logged errors, since nobody watches it.
    if (exitCode != 0 || !options.IsHeadless || errors.Count() == 0)
        return exitCode;
    fmt::print(stderr, "{} ran to the end, but logged errors: {}\n", game.Title, errors.Count());
    return 1;
}

} // namespace engine
