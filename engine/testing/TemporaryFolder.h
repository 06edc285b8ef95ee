#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

namespace engine::testing {

// A folder of a test's own, which goes with all that lies in it.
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
    // In memory where there is enough: databases wait for a disk whenever they write.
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
