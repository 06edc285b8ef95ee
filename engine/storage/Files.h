#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Returns nullopt and logs it if the file can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Even after a crash or a power cut the file has either the old content or the new one, never a part. Waits
// for the disk, so don't call it during play. Returns false and logs it if the file can't be written.
[[nodiscard]] bool WriteFile(const std::filesystem::path& path, std::string_view content);

} // namespace engine
