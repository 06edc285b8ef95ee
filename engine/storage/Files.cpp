#include "engine/storage/Files.h"

#include "engine/Log.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

class File {
public:
    File(const std::filesystem::path& path, int flags) : _number(open(path.c_str(), flags | O_CLOEXEC, 0644))
    {
    }
    ~File()
    {
        if (_number >= 0)
            close(_number);
    }
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    bool IsOpen() const { return _number >= 0; }

    bool Read(std::string& content) const
    {
        struct stat facts;
        if (fstat(_number, &facts) != 0)
            return false;
        // One more than the size, so that the last read finds the end.
        content.resize(static_cast<std::size_t>(facts.st_size) + 1);
        std::size_t length = 0;
        while (const ssize_t count = read(_number, content.data() + length, content.size() - length)) {
            if (count < 0)
                return false;
            length += static_cast<std::size_t>(count);
            if (length == content.size())
                content.resize(2 * length);
        }
        content.resize(length);
        return true;
    }
    bool Write(std::string_view content) const
    {
        while (!content.empty()) {
            const ssize_t count = write(_number, content.data(), content.size());
            if (count < 0)
                return false;
            content.remove_prefix(static_cast<std::size_t>(count));
        }
        return true;
    }
    bool Sync() const { return fsync(_number) == 0; }

private:
    int _number;
};

bool Replace(const std::filesystem::path& path, std::string_view content)
{
    std::filesystem::path temporary = path;
    temporary += ".new";
    {
        const File file(temporary, O_WRONLY | O_CREAT | O_TRUNC);
        if (!file.IsOpen() || !file.Write(content) || !file.Sync())
            return false;
    }
    if (rename(temporary.c_str(), path.c_str()) != 0)
        return false;
    // The new name is safe once its folder is.
    const std::filesystem::path folder = path.parent_path();
    return File(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY).Sync();
}

} // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path)
{
    std::string content;
    if (const File file(path, O_RDONLY); file.IsOpen() && file.Read(content))
        return content;
    Log::E("Files", "Can't read {}: {}", path.string(), std::strerror(errno));
    return std::nullopt;
}

bool WriteFile(const std::filesystem::path& path, std::string_view content)
{
    if (Replace(path, content))
        return true;
    Log::E("Files", "Can't write {}: {}", path.string(), std::strerror(errno));
    return false;
}

} // namespace engine
