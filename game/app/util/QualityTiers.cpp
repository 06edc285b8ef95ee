/*
 * Picks the memory tier at the first start and keeps it in the global prefs, so later starts read
 * it back instead of measuring.
 */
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
    const int known = _globalPrefs.GetInt(TierKey, Undecided);
    // Any stored number that isn't a tier is treated like none.
    for (const Memory tier : {Memory::Low, Memory::High})
        if (known == static_cast<int>(tier)) {
            _memoryTier = tier;
            return;
        }
    // Exactly 2000 still counts as low.
    _memoryTier = _device.MemoryMegabytes() > LargestLowMemory ? Memory::High : Memory::Low;
    _globalPrefs.SetInt(TierKey, static_cast<int>(_memoryTier));
}

} // namespace game
