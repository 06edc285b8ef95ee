#pragma once

#include <cstddef>
#include <filesystem>
#include <memory>
#include <string_view>

namespace engine {

// Appends lines to a file without waiting for the disk. If too many lines wait, the oldest of them are
// dropped. A full "events.jsonl" is renamed to "events.1.jsonl", which replaces the one before.
class LineFile {
public:
    // If the file can't be written, that is logged and nothing else happens.
    LineFile(const std::filesystem::path& path, std::size_t largestSize);
    // Waits until all lines are in the file.
    ~LineFile();
    LineFile(const LineFile&) = delete;
    LineFile& operator=(const LineFile&) = delete;

    void Write(std::string_view line);

private:
    class Writer;
    std::unique_ptr<Writer> _writer;
};

} // namespace engine
