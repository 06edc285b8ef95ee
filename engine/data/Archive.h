#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

struct zip;

namespace engine {

// A zip file, open for reading by one thread at a time. Errors are logged with the name of the file.
class Archive {
public:
    static std::optional<Archive> Open(const std::filesystem::path& path);

    // In the order of the archive.
    const std::vector<std::string>& Names() const { return _names; }
    std::optional<std::string> Read(const std::string& name) const;
    // Writes nothing at all if one of the names leads out of the folder.
    [[nodiscard]] bool ExtractTo(const std::filesystem::path& folder) const;

    // All files of the folder and those below it. An older archive is replaced.
    [[nodiscard]] static bool Pack(const std::filesystem::path& folder, const std::filesystem::path& archive);

private:
    struct Closer {
        void operator()(zip* archive) const;
    };

    Archive(std::string path, zip* archive);

    std::string _path;
    std::unique_ptr<zip, Closer> _archive;
    std::vector<std::string> _names;
    std::uint64_t _size = 0;
};

} // namespace engine
