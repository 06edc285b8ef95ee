#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class BatteryState { Unknown, Charging, Discharging, NotCharging, Full };

struct Battery {
    BatteryState State = BatteryState::Unknown;
    // From 0 to 1, or -1 if unknown.
    float Level = -1;
};

// The device's functions besides graphics and sound.
class Device {
public:
    // "Unknown" where the system doesn't tell.
    virtual std::string Model() const = 0;
    // Store the result: on a system without an id, each call returns a new one.
    virtual std::string Id() const = 0;
    // Both are 0 if unknown.
    virtual int MemoryMegabytes() const = 0;
    virtual int GraphicsMemoryMegabytes() const = 0;
    virtual Battery battery() const = 0;

    // Opens the address in the player's browser. Returns false if there is no browser or the address doesn't
    // begin with http:// or https://.
    virtual bool OpenWebAddress(std::string_view address) = 0;

protected:
    ~Device() = default;

    static bool IsWebAddress(std::string_view address);
};

class SystemDevice final : public Device {
public:
    std::string Model() const override;
    std::string Id() const override;
    int MemoryMegabytes() const override;
    int GraphicsMemoryMegabytes() const override;
    Battery battery() const override;
    bool OpenWebAddress(std::string_view address) override;
};

// For runs without a window: the same everywhere, and no browser opens.
class VirtualDevice final : public Device {
public:
    std::string Model() const override { return "Virtual"; }
    std::string Id() const override { return CurrentId; }
    int MemoryMegabytes() const override { return 4096; }
    int GraphicsMemoryMegabytes() const override { return 1024; }
    Battery battery() const override { return CurrentBattery; }
    bool OpenWebAddress(std::string_view address) override;

    std::string CurrentId = "virtual";
    Battery CurrentBattery{.State = BatteryState::Full, .Level = 1};
    std::vector<std::string> OpenedAddresses;
};

} // namespace engine
