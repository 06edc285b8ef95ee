#pragma once

#include "engine/assets/AssetType.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace engine::testing {

// The root folder of the project, in which the running program lies.
inline std::filesystem::path FindProject()
{
    std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe");
    while (!exists(folder / "content/package.json")) {
        if (folder == folder.root_path())
            throw std::runtime_error("This program doesn't lie in the project.");
        folder = folder.parent_path();
    }
    return folder;
}

// A file of the content's sources, by its path there.
inline AssetFile ReadContent(const std::filesystem::path& file)
{
    std::ifstream stream(FindProject() / "content" / file, std::ios::binary);
    if (!stream)
        throw std::runtime_error("There is no " + file.string() + ". Were the content's packages installed?");
    return {
        .Key = file.stem(), .Content = {std::istreambuf_iterator<char>(stream), {}}
    };
}

} // namespace engine::testing
