#pragma once

#include "engine/Container.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Lifecycle.h"
#include "engine/testing/TemporaryFolder.h"

namespace tools {

// A scene with all that the game's components ask for, and a player who has just begun.
class Stage {
public:
    // With the bundles of all that these templates show.
    explicit Stage(const std::vector<std::string>& shown);

    engine::BundleStore& Bundles() { return _process.Get<engine::BundleStore>(); }
    // An empty level in it, which items and effects need.
    engine::Container& Scene() { return *_level; }

private:
    void LoadBundles(std::vector<std::string> shown);

    engine::testing::TemporaryFolder _folder;
    engine::Folders _folders = engine::Folders::Below(_folder.Path());
    engine::VirtualClock _clock;
    engine::VirtualDevice _device;
    engine::Lifecycle _lifecycle;
    engine::Container _process{"process"};
    engine::Container* _scene = nullptr;
    engine::Container* _level = nullptr;
};

} // namespace tools
