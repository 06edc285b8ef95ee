#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine::detail {

// A file of the system. Where an operation answers false, errno says why.
class File {
public:
    // Takes the arguments of the system's open(). The mode is for a new file.
    File(const std::filesystem::path& path, int flags, unsigned mode = 0644);
    ~File();
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    bool IsOpen() const { return _number >= 0; }
    // Locks the file until it is closed, against programs that lock it, too. Returns false instead of
    // waiting.
    bool Lock() const;

    bool Read(std::string& content) const;
    // Replaces the content. A crash may leave only a part of the new one.
    bool Write(std::string_view content) const;
    // Waits until it is on the disk.
    bool Sync() const;

private:
    int _number;
};

} // namespace engine::detail
