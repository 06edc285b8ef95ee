#include "app/util/QualityTiers.h"

#include "app/persistence/Prefs.h"
#include "engine/device/Device.h"

namespace game {

namespace {

constexpr std::string_view TierKey = "mem_tier";
constexpr int Undecided = -1;
constexpr int LargestLowMemory = 2000;

} // namespace

void QualityTiers::Initialize()
{
    if (_globalPrefs.GetInt(TierKey, Undecided) == Undecided) {
        const bool isHigh = _device.MemoryMegabytes() > LargestLowMemory;
        _globalPrefs.SetInt(TierKey, static_cast<int>(isHigh ? Memory::High : Memory::Low));
    }
    _memoryTier = static_cast<Memory>(_globalPrefs.GetInt(TierKey));
}

} // namespace game
