#pragma once

#include <cstddef>
#include <filesystem>
#include <memory>
#include <string_view>

namespace engine {

// A file that grows by lines, for those who can't wait for the disk. Once it is full it makes room for a new
// one, and stays beside it until that is full, too: "events.jsonl" becomes "events.1.jsonl".
class LineFile {
public:
    // Where the file can't be written there is a line in the log, and nothing else happens.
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
