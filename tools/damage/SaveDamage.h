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
    // Whether the damage hits a write-ahead log. Logs hold the only copy of the latest changes, which may be
    // lost then.
    bool IsInLog = false;
};

// All damages to try on a save: to every byte of each page's header, to whole pages and to whole files.
std::vector<SaveDamage> ListDamages(const std::filesystem::path& save);

} // namespace tools
