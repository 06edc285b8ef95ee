#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Nothing, and a line in the log, where the file can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Whoever reads the file, also after a crash or a power cut, finds the old content or the new one, never a
// part. It waits for the disk, so not while somebody plays. False, and a line in the log, where it can't be
// written.
[[nodiscard]] bool WriteFile(const std::filesystem::path& path, std::string_view content);

} // namespace engine
