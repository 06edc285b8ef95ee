#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine::detail {

// What a file held when it was last in order: a file of its own beside it, ".copy", which ends with a digest.
class GoodCopy {
public:
    explicit GoodCopy(const std::filesystem::path& original);

    struct Copied {
        std::string Content;
        // The program ended while it brought the original up to date.
        bool IsOutdated = false;
    };
    // Nothing where there is none, or it is damaged itself.
    std::optional<Copied> Read() const;
    [[nodiscard]] bool Write(std::string_view content) const;
    // Before the original changes.
    void MarkOutdated() const;
    void Remove() const;

private:
    bool Exists() const;
    std::string Sign(std::string_view content) const;

    std::filesystem::path _path;
};

} // namespace engine::detail
