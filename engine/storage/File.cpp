/*
 * Wraps one descriptor, opened by the constructor and closed by the destructor. A failed open
 * stays as a negative number, which callers find with IsOpen(). Read() and Write() pass their own
 * offsets, so each call starts at the first byte wherever the descriptor's position is.
 */
#include "engine/storage/File.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine::detail {

File::File(const std::filesystem::path& path, int flags, unsigned mode)
    : _number(open(path.c_str(), flags | O_CLOEXEC, mode))
{
}

File::~File()
{
    if (IsOpen())
        close(_number);
}

bool File::Lock() const
{
    return flock(_number, LOCK_EX | LOCK_NB) == 0;
}

bool File::Read(std::string& content) const
{
    struct stat facts;
    if (fstat(_number, &facts) != 0)
        return false;
    // One more than the size, so that the last read finds the end.
    content.resize(static_cast<std::size_t>(facts.st_size) + 1);
    std::size_t length = 0;
    while (const ssize_t count =
               pread(_number, content.data() + length, content.size() - length, static_cast<off_t>(length))) {
        if (count < 0)
            return false;
        length += static_cast<std::size_t>(count);
        // A file of 10 bytes gets a buffer of 11. If it has grown and fills that, the buffer
        // doubles to 22; a full buffer would make pread() return 0, which looks like the end.
        if (length == content.size())
            content.resize(2 * length);
    }
    content.resize(length);
    return true;
}

bool File::Write(std::string_view content) const
{
    for (std::size_t length = 0; length < content.size();) {
        const ssize_t count =
            pwrite(_number, content.data() + length, content.size() - length, static_cast<off_t>(length));
        if (count < 0)
            return false;
        length += static_cast<std::size_t>(count);
    }
    // Drops the tail of longer old content: 3 bytes written over 10 would otherwise leave 7 old
    // ones behind.
    return ftruncate(_number, static_cast<off_t>(content.size())) == 0;
}

bool File::Sync() const
{
    return fsync(_number) == 0;
}

} // namespace engine::detail
