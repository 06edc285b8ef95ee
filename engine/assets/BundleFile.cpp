/*
 * Opens the archive of a bundle with libzip and reads files and atlases from it. The constructor
 * loads the index first and then lists the remaining files, leaving out the atlases that the index
 * names. Read() is the way to all content, and ReadAtlas() decodes what it returns.
 */
#include "engine/assets/BundleFile.h"

#include <algorithm>
#include <stdexcept>
#include <zip.h>

#define QOI_NO_STDIO
#define QOI_IMPLEMENTATION
#include <qoi.h>

namespace engine {

namespace {

// No file of ours comes near it, but a damaged archive may promise anything.
constexpr zip_uint64_t largestFile = 256u << 20;

} // namespace

BundleFile::BundleFile(const std::filesystem::path& path)
{
    int code = 0;
    _archive = zip_open(path.c_str(), ZIP_RDONLY, &code);
    if (_archive == nullptr) {
        zip_error_t error;
        zip_error_init_with_code(&error, code);
        // The text belongs to the error object, so it is copied before zip_error_fini frees it.
        const std::string message = zip_error_strerror(&error);
        zip_error_fini(&error);
        throw std::runtime_error("it can't be opened: " + message);
    }
    try {
        _index = BundleIndex::Read(Read(std::string(BundleIndex::FileName)));
        const zip_int64_t count = zip_get_num_entries(_archive, 0);
        for (zip_int64_t i = 0; i < count; ++i) {
            const char* name = zip_get_name(_archive, static_cast<zip_uint64_t>(i), 0);
            if (name != nullptr && name != BundleIndex::FileName &&
                std::ranges::find(_index.Atlases, name, &BundleIndex::Atlas::File) == _index.Atlases.end())
                _names.emplace_back(name);
        }
    } catch (...) {
        // The destructor doesn't run for an object whose constructor throws, so the archive has to
        // be closed here.
        zip_discard(_archive);
        throw;
    }
}

BundleFile::~BundleFile()
{
    // Closes the archive without writing anything back.
    zip_discard(_archive);
}

std::string BundleFile::Read(const std::string& name) const
{
    zip_stat_t facts;
    zip_file_t* file = nullptr;
    // The size is only a claim of the archive. It is tested before the string of that size is
    // allocated, and a file over 256 MiB is treated like one that can't be opened.
    if (zip_stat(_archive, name.c_str(), 0, &facts) == 0 && facts.size <= largestFile)
        file = zip_fopen(_archive, name.c_str(), 0);
    if (file == nullptr)
        throw std::runtime_error(name + " can't be opened");

    std::string content(facts.size, '\0');
    const zip_int64_t size = zip_fread(file, content.data(), facts.size);
    // The checksum is compared at the end of the file, which only a further read comes to.
    char beyond = 0;
    // The second read must return 0: a positive number would mean more data than promised, and -1
    // an error such as a wrong checksum. An empty file passes with two reads of 0.
    const bool isWhole = size == static_cast<zip_int64_t>(facts.size) && zip_fread(file, &beyond, 1) == 0;
    zip_fclose(file);
    if (!isWhole)
        throw std::runtime_error(name + " is damaged");
    return content;
}

std::vector<std::uint8_t> BundleFile::ReadAtlas(const BundleIndex::Atlas& atlas) const
{
    const std::string content = Read(atlas.File);
    // Four bytes per pixel, so an atlas of 2048 x 1024 takes 8,388,608 bytes.
    const std::size_t size =
        static_cast<std::size_t>(atlas.Width) * static_cast<std::size_t>(atlas.Height) * 4;

    // The size comes first in the file, so nothing is decoded that wouldn't fit.
    const auto sizeAt = [&](std::size_t place) {
        // Puts the bytes together from the highest down: 0, 0, 4, 0 become 4 << 8 = 1024. It stops
        // at the end of a short file, whose size then doesn't match.
        unsigned value = 0;
        for (std::size_t i = 0; i < 4 && place + i < content.size(); ++i)
            value = value << 8 | static_cast<std::uint8_t>(content[place + i]);
        return static_cast<int>(value);
    };
    qoi_desc facts;
    // In a QOI header the width stands at byte 4 and the height at byte 8. Both must equal the
    // index, because the copy below takes its length from the index and would otherwise run past
    // the decoded pixels.
    void* pixels = sizeAt(4) == atlas.Width && sizeAt(8) == atlas.Height
                       ? qoi_decode(content.data(), static_cast<int>(content.size()), &facts, 4)
                       : nullptr;
    if (pixels == nullptr)
        throw std::runtime_error(atlas.File + " is no picture of the right size");
    const auto* bytes = static_cast<const std::uint8_t*>(pixels);
    std::vector<std::uint8_t> result(bytes, bytes + size);
    std::free(pixels);
    return result;
}

} // namespace engine
