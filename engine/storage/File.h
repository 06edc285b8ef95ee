#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine::detail {

// A file of the system. Where an operation answers false, errno says why.
class File {
public:
    // As for the system's own function. The mode says who may use a new file.
    File(const std::filesystem::path& path, int flags, unsigned mode = 0644);
    ~File();
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    bool IsOpen() const { return _number >= 0; }
    // Against other programs that ask for it, too, until the file is closed.
    bool Lock() const;

    bool Read(std::string& content) const;
    // In the place of what it held. A crash may leave a part of it.
    bool Write(std::string_view content) const;
    // Waits until it is on the disk.
    bool Sync() const;

private:
    int _number;
};

} // namespace engine::detail
