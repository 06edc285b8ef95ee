#include "engine/storage/GoodCopy.h"

#include "engine/data/Digest.h"
#include "engine/storage/Files.h"

#include <fstream>

namespace engine::detail {

namespace {

constexpr std::size_t DigestLength = 64;
constexpr char OutdatedMark = '+';

} // namespace

GoodCopy::GoodCopy(const std::filesystem::path& original) : _path(original.string() + ".copy") {}

bool GoodCopy::Exists() const
{
    std::error_code ignored;
    return exists(_path, ignored);
}

// The digest covers the file's name, too, so that the copy of another file isn't accepted.
std::string GoodCopy::Sign(std::string_view content) const
{
    return Sha256(Sha256(content) + _path.filename().string());
}

std::optional<GoodCopy::Copied> GoodCopy::Read() const
{
    std::optional<std::string> content = Exists() ? ReadFile(_path) : std::nullopt;
    if (!content)
        return std::nullopt;
    const bool isOutdated = content->ends_with(OutdatedMark);
    const std::size_t end = content->find_last_not_of(OutdatedMark) + 1;
    if (end < DigestLength)
        return std::nullopt;
    const std::string digest = content->substr(end - DigestLength, DigestLength);
    content->resize(end - DigestLength);
    if (digest != Sign(*content))
        return std::nullopt;
    return Copied{.Content = std::move(*content), .IsOutdated = isOutdated};
}

bool GoodCopy::Write(std::string_view content) const
{
    return WriteFile(_path, std::string(content) + Sign(content));
}

void GoodCopy::MarkOutdated() const
{
    if (Exists())
        std::ofstream(_path, std::ios::app) << OutdatedMark;
}

void GoodCopy::Remove() const
{
    std::error_code ignored;
    // Empty the copy first, so that it is ignored if it can't be deleted.
    std::filesystem::resize_file(_path, 0, ignored);
    std::filesystem::remove(_path, ignored);
}

} // namespace engine::detail
