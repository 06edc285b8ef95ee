#pragma once

#include <string_view>

namespace game {

// Names of boosters and special items in reports. Empty for others.
std::string_view GetBoosterAnalyticsName(int itemId);

} // namespace game
