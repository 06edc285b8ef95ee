#pragma once

#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include <nlohmann/json.hpp>

namespace tools {

using Json = nlohmann::ordered_json;
using Path = std::filesystem::path;

// All of these throw what went wrong, with the file's name.
std::string ReadFile(const Path& path);
// The old file stays until the new one is complete.
void WriteFile(const Path& path, std::string_view content);

// Comments are allowed; a key that comes twice is a mistake.
Json ReadJson(const Path& path);

// All files below a folder, in order, without hidden ones. None where there is no such folder.
std::vector<Path> FilesIn(const Path& folder);

// Waits until the program ends well. The variables ("NAME=value") are added to its environment.
void Run(const std::vector<std::string>& command, const std::vector<std::string>& variables = {});

// The order and the borders of the parts count: ("a", "bc") and ("ab", "c") have different hashes.
std::string HashOf(std::initializer_list<std::string_view> parts);

} // namespace tools
