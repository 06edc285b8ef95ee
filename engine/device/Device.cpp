/*
 * Answers questions about the device from system files and SDL, and opens web addresses.
 * FirstLine() reads the system files; its empty result means that the system doesn't tell, and
 * each caller turns that into its own fallback: a word, random numbers or 0. Both kinds of device
 * pass an address through IsWebAddress() before they do anything with it.
 */
#include "engine/device/Device.h"

#include "engine/Log.h"
#include "engine/data/Digest.h"

#include <SDL_cpuinfo.h>
#include <SDL_misc.h>
#include <SDL_power.h>
#include <algorithm>
#include <fstream>
#include <random>

namespace engine {

namespace {

// The first of the files that tells anything.
std::string FirstLine(std::initializer_list<const char*> files)
{
    std::string line;
    // A file that is missing or begins with an empty line leads on to the next. Texts of the
    // device tree end with a zero character, which is cut off.
    for (const char* file : files)
        if (std::ifstream stream(file); std::getline(stream, line) && !line.empty())
            return line.substr(0, line.find('\0'));
    return {};
}

} // namespace

bool Device::IsWebAddress(std::string_view address)
{
    const bool isWeb = address.starts_with("https://") || address.starts_with("http://");
    // Allows printable ASCII without spaces. The bytes of other UTF-8 letters fail one of the two
    // comparisons, whether char is signed or not.
    const bool isPlain = std::ranges::all_of(address, [](char c) { return c > ' ' && c < 127; });
    if (!isWeb || !isPlain)
        Log::E("Device", "{} isn't opened: it is no web address.", address);
    return isWeb && isPlain;
}

std::string SystemDevice::Model() const
{
    const std::string model = FirstLine({"/sys/class/dmi/id/product_name", "/proc/device-tree/model"});
    return model.empty() ? "Unknown" : model;
}

std::string SystemDevice::Id() const
{
    std::string id = FirstLine({"/etc/machine-id", "/var/lib/dbus/machine-id"});
    if (std::random_device random; id.empty())
        id = fmt::format("{} {} {} {}", random(), random(), random(), random());
    // The system's id is meant to stay secret, so only a hash of it is returned.
    return Sha256("device " + id).substr(0, 32);
}

int SystemDevice::MemoryMegabytes() const
{
    return SDL_GetSystemRAM();
}

int SystemDevice::GraphicsMemoryMegabytes() const
{
    const std::string bytes = FirstLine({"/sys/class/drm/card0/device/mem_info_vram_total",
                                         "/sys/class/drm/card1/device/mem_info_vram_total"});
    // An empty text gives 0. The shift turns bytes into megabytes: 8589934592 becomes 8192.
    return static_cast<int>(std::strtoll(bytes.c_str(), nullptr, 10) >> 20);
}

Battery SystemDevice::battery() const
{
    int percent = -1;
    const SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
    // percent is negative where SDL knows no charge. Otherwise 55 becomes 0.55.
    const float level = percent < 0 ? -1 : static_cast<float>(percent) / 100;
    switch (state) {
    case SDL_POWERSTATE_ON_BATTERY:
        return {BatteryState::Discharging, level};
    case SDL_POWERSTATE_NO_BATTERY:
        return {BatteryState::NotCharging, level};
    case SDL_POWERSTATE_CHARGING:
        return {BatteryState::Charging, level};
    case SDL_POWERSTATE_CHARGED:
        return {BatteryState::Full, level};
    default:
        return {};
    }
}

bool SystemDevice::OpenWebAddress(std::string_view address)
{
    // SDL needs a zero at the end, which a string_view needn't have, hence the copy. SDL_OpenURL()
    // returns 0 on success.
    return IsWebAddress(address) && SDL_OpenURL(std::string(address).c_str()) == 0;
}

bool VirtualDevice::OpenWebAddress(std::string_view address)
{
    if (!IsWebAddress(address))
        return false;
    OpenedAddresses.emplace_back(address);
    return true;
}

} // namespace engine
