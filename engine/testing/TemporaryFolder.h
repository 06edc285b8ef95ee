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
        std::string name = std::filesystem::temp_directory_path() / "simmer-test-XXXXXX";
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
    std::filesystem::path _path;
};

} // namespace engine::testing
