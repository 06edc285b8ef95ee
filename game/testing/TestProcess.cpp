/*
 * Starts and stops the program's long-lived services inside a test, on a virtual clock and device.
 * Folders, clocks, device and lifecycle are members that are lent to the container, so they
 * survive Stop, while what the container itself holds is built anew by Start. Time passes only
 * through Run, or where a test moves the clock itself.
 */
#include "testing/TestProcess.h"

#include "app/AppServices.h"
#include "engine/Frame.h"
#include "engine/assets/BundleIndex.h"
#include "engine/assets/BundleStore.h"
#include "engine/data/Archive.h"
#include "engine/device/Notifications.h"
#include "engine/storage/Files.h"

#include <fstream>
#include <stdexcept>
#include <thread>

namespace game {

TestProcess::TestProcess(Fill fill, Bundles bundles) : _fill(std::move(fill))
{
    if (bundles == Bundles::Shipped) {
        folders.Content = BundleStore::ShippedFolder();
    } else {
        // Without the shipped bundles the content is a folder of the test's own, with two empty
        // JSON objects as its data files.
        folders.Content = folder / "content";
        std::filesystem::create_directory(folders.Content);
        for (const char* file : {"build_data.json", "client_catalog.json"})
            std::ofstream(folders.Content / file) << "{}";
    }
    Start();
}

TestProcess::~TestProcess() = default;

void TestProcess::ShipBundle(const std::string& name, const std::map<std::string, std::string>& files)
{
    const std::filesystem::path source = folder / (name + "_files");
    // Files of an earlier bundle with this name would otherwise be packed again.
    std::filesystem::remove_all(source);
    std::filesystem::create_directory(source);
    bool isWritten = WriteFile(source / BundleIndex::FileName, "{}");
    for (const auto& [file, content] : files)
        isWritten = isWritten && WriteFile(source / file, content);
    if (!isWritten || !Archive::Pack(source, folders.Content / name))
        throw std::runtime_error("Can't write the bundle " + name + ".");
}

void TestProcess::Start()
{
    _container = std::make_unique<Container>("process");
    _container->AddExisting(folders);
    _container->AddExisting(frameClock);
    _container->AddExisting<VirtualClock, Clock>(clock);
    _container->AddExisting<VirtualDevice, Device>(device);
    _container->AddExisting(lifecycle);
    _container->Add<NotificationList, Notifications>();
    BindAppServices(*_container);
    // It comes after the app's services and before Open, so its additions are there when the
    // container opens.
    if (_fill)
        _fill(*_container);
    _container->Open();
}

void TestProcess::Stop(End end)
{
    if (end == End::Quit) {
        // Only an orderly end passes through a loss of focus, so whatever reacts to that gets its
        // turn before the container goes. A killed program skips it.
        lifecycle.SetFocused(false);
        lifecycle.SetFocused(true);
    }
    _container.reset();
}

void TestProcess::Run(Ticks time)
{
    clock.Advance(time);
    Frame::Run(std::chrono::duration_cast<Seconds>(time));
}

bool TestProcess::WaitUntil(const std::function<bool()>& condition)
{
    // Each round moves the clock by 1 ms and also sleeps 1 ms to give other threads time. A
    // condition that holds at once runs no frame.
    for (int i = 0; i < 10'000 && !condition(); ++i) {
        Run(std::chrono::milliseconds(1));
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Asked once more, so that success in the last frame counts.
    return condition();
}

} // namespace game
