#pragma once

#include "engine/container/Container.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Lifecycle.h"
#include "engine/runtime/FrameClock.h"
#include "engine/testing/TemporaryFolder.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace game {

using namespace engine;

// The services that live as long as the program, with folders, a clock and a device of the test's own:
//     TestProcess process([](Container& container) { container.Add<WinStreakController>(); });
//     process.Get<UserPrefs>().SetInt("Coin", 5);
//     process.Restart();
class TestProcess {
public:
    using Fill = std::function<void(Container&)>;

    enum class Bundles {
        None,
        // The game's own bundles. They have to be packed before the program runs.
        Shipped,
    };

    // Binds what the test needs besides. It is called for each start.
    explicit TestProcess(Fill fill = {}, Bundles bundles = Bundles::None);
    ~TestProcess();

    // Adds a bundle of these files to the game's content, in place of an earlier one. It isn't loaded.
    void ShipBundle(const std::string& name, const std::map<std::string, std::string>& files = {});

    template <class T> T& Get() { return _container->Get<T>(); }
    SignalBus& Bus() { return _container->Signals(); }
    Container& AddScene() { return _container->AddChild("scene"); }

    enum class End { Quit, Killed };
    void Restart(End end = End::Quit)
    {
        Stop(end);
        Start();
    }
    // Ends the program. Only its files are left.
    void Stop(End end = End::Quit);
    void Start();

    // Runs one frame after this time has passed on all clocks.
    void Run(Ticks time = std::chrono::milliseconds(16));
    // Frames in real time, while other threads work. False after ten seconds.
    [[nodiscard]] bool WaitUntil(const std::function<bool()>& condition);

    engine::testing::TemporaryFolder folder;
    Folders folders = Folders::Below(folder.Path());
    // Loading a bundle takes the same number of frames each time.
    FrameClock frameClock{FrameClock::Mode::Virtual};
    VirtualClock clock;
    VirtualDevice device;
    Lifecycle lifecycle;

private:
    Fill _fill;
    std::unique_ptr<Container> _container;
};

} // namespace game
