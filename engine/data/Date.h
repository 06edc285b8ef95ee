#pragma once

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
// A moment in universal time.
using Date = std::chrono::sys_time<Ticks>;
// A date and time of day in some time zone.
using LocalDate = std::chrono::local_time<Ticks>;

// "2026-12-18T09:52:22.123Z", the form in which dates travel. Parts of a millisecond are cut off.
std::string FormatDate(Date date);
// Takes other offsets, too: "2026-12-18T11:52:22+02:00". Without one the time is universal.
std::optional<Date> ParseDate(std::string_view text);

} // namespace engine
