#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace tools {

// Something that a disk, a crash or another program can do to the files of a save.
struct SaveDamage {
    std::string Kind;
    std::string Name;
    std::function<void(const std::filesystem::path& save)> Do;
    // It hits changes that are nowhere else yet: those since the game was last in order.
    bool IsInLog = false;
};

// Each byte of each page's head, each page, and whole files.
std::vector<SaveDamage> ListDamages(const std::filesystem::path& save);

} // namespace tools
