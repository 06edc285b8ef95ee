#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

namespace engine::testing {

// A folder for one test. The destructor deletes it with all that it holds.
class TemporaryFolder {
public:
    TemporaryFolder()
    {
        std::string name = Place() / "engine-test-XXXXXX";
        if (mkdtemp(name.data()) == nullptr)
            throw std::runtime_error("Can't make a temporary folder.");
        _path = name;
    }
    ~TemporaryFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(_path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }
    std::filesystem::path operator/(const std::filesystem::path& name) const { return _path / name; }

private:
    // In memory if there is enough: opening and closing a database waits for the disk.
    static std::filesystem::path Place()
    {
        const std::filesystem::path memory = "/dev/shm";
        std::error_code error;
        const std::uintmax_t left = std::filesystem::space(memory, error).available;
        return !error && left > 1'000'000'000 ? memory : std::filesystem::temp_directory_path();
    }

    std::filesystem::path _path;
};

} // namespace engine::testing
