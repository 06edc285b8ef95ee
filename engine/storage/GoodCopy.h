#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine::detail {

// A backup of a file as it was when it was last in order. It lies beside the file, with the ending ".copy",
// and ends with a digest.
class GoodCopy {
public:
    explicit GoodCopy(const std::filesystem::path& original);

    struct Copied {
        std::string Content;
        // The program ended between MarkOutdated() and Write().
        bool IsOutdated = false;
    };
    // nullopt if there is no copy or it is damaged itself.
    std::optional<Copied> Read() const;
    [[nodiscard]] bool Write(std::string_view content) const;
    // Call this before the original changes.
    void MarkOutdated() const;
    void Remove() const;

private:
    bool Exists() const;
    std::string Sign(std::string_view content) const;

    std::filesystem::path _path;
};

} // namespace engine::detail
