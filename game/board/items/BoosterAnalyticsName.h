#pragma once

#include <string_view>

namespace game {

// What reports call boosters and special items. Empty for all else.
std::string_view GetBoosterAnalyticsName(int itemId);

} // namespace game
