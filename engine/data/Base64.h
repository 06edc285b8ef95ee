#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

std::string ToBase64(std::span<const std::uint8_t> bytes);
// Skips line breaks. Returns nullopt if the text isn't Base64.
std::optional<std::vector<std::uint8_t>> FromBase64(std::string_view text);

} // namespace engine
