/*
 * Reads, unpacks and writes zip archives with libzip. Open() adds up the sizes that the entries
 * claim before anything is unpacked, and refuses an archive above LargestContent. Read() returns
 * one entry as a string, and ExtractTo() writes the files through it, after checking their names.
 * Pack() goes the other way, from a folder to a new archive. A failure that the caller sees as an
 * empty optional or false has been logged before.
 */
#include "engine/data/Archive.h"

#include "engine/Log.h"

#include <algorithm>
#include <fstream>
#include <zip.h>

namespace engine {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view Tag = "Archive";

// The total size of the unpacked files. Ours are far smaller, but a damaged or hostile archive may claim
// anything.
constexpr zip_uint64_t LargestContent = 256u << 20;

std::string Explain(int code)
{
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    // Copied, because the message belongs to the zip_error_t and goes with zip_error_fini().
    std::string text = zip_error_strerror(&error);
    zip_error_fini(&error);
    return text;
}

bool StaysInside(const fs::path& name)
{
    // Refuses "/a", "a/../b" and names with a backslash, but not "a..b", since whole path parts
    // are compared.
    return name.is_relative() && name.native().find('\\') == std::string::npos &&
           std::ranges::find(name, "..") == name.end();
}

std::vector<fs::path> FilesBelow(const fs::path& folder)
{
    std::vector<fs::path> files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            files.push_back(entry.path());
    // The iterator's order is unspecified; sorting gives the same files the same order of entries.
    std::ranges::sort(files);
    return files;
}

bool AddFiles(zip* archive, const fs::path& folder)
{
    return std::ranges::all_of(FilesBelow(folder), [&](const fs::path& file) {
        // The file is only read by zip_close(), so it must stay in place until then.
        zip_source_t* source = zip_source_file(archive, file.c_str(), 0, -1);
        const std::string name = file.lexically_relative(folder).generic_string();
        return source != nullptr && zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0;
    });
}

} // namespace

void Archive::Closer::operator()(zip* archive) const
{
    zip_discard(archive);
}

Archive::Archive(std::string path, zip* archive) : _path(std::move(path)), _archive(archive)
{
    const zip_int64_t count = zip_get_num_entries(archive, 0);
    zip_stat_t facts;
    for (zip_int64_t i = 0; i < count; ++i)
        if (zip_stat_index(archive, static_cast<zip_uint64_t>(i), 0, &facts) == 0 &&
            !std::string_view(facts.name).ends_with('/')) {
            _names.emplace_back(facts.name);
            // Two claims of 2^63 bytes would wrap a 64-bit sum to 0. Capped, they give
            // 536,870,914, which is still above the limit of 268,435,456.
            _size += std::min(facts.size, LargestContent + 1);
        }
}

std::optional<Archive> Archive::Open(const fs::path& path)
{
    int code = 0;
    if (zip* opened = zip_open(path.c_str(), ZIP_RDONLY, &code)) {
        Archive archive(path.string(), opened);
        if (archive._size <= LargestContent)
            return archive;
    }
    Log::E(Tag, "Can't open {}: {}", path.string(),
           code != 0 ? Explain(code) : "it would take too much memory");
    return std::nullopt;
}

std::optional<std::string> Archive::Read(const std::string& name) const
{
    zip_stat_t facts;
    zip_file_t* file = nullptr;
    if (zip_stat(_archive.get(), name.c_str(), 0, &facts) == 0)
        file = zip_fopen(_archive.get(), name.c_str(), 0);
    if (file == nullptr) {
        Log::E(Tag, "Can't open {} in {}.", name, _path);
        return std::nullopt;
    }

    std::string content(facts.size, 0);
    const zip_int64_t size = zip_fread(file, content.data(), facts.size);
    // The checksum is only compared by the read that comes to the end.
    char beyond = 0;
    // The second read must return 0: 1 means more data than was claimed, and -1 an error such as a
    // wrong checksum.
    const bool isWhole = size == static_cast<zip_int64_t>(facts.size) && zip_fread(file, &beyond, 1) == 0;
    zip_fclose(file);
    if (isWhole)
        return content;
    Log::E(Tag, "{} in {} is damaged.", name, _path);
    return std::nullopt;
}

bool Archive::ExtractTo(const fs::path& folder) const
{
    // All names are checked before the first file is written. A later failure leaves the files
    // written so far.
    if (const auto name = std::ranges::find_if_not(_names, &StaysInside); name != _names.end()) {
        Log::E(Tag, "{} isn't extracted: {} leads out of the folder.", _path, *name);
        return false;
    }
    for (const std::string& name : _names) {
        const std::optional<std::string> content = Read(name);
        if (!content)
            return false;
        std::error_code error;
        // The error isn't looked at, since without the folder the file can't be opened and the
        // check below fails.
        fs::create_directories((folder / name).parent_path(), error);
        // Without flush() a full disk might only show when the stream is destroyed, where nobody
        // would notice.
        if (!(std::ofstream(folder / name, std::ios::binary) << *content).flush()) {
            Log::E(Tag, "Can't write {}.", (folder / name).string());
            return false;
        }
    }
    return true;
}

bool Archive::Pack(const fs::path& folder, const fs::path& archive)
{
    int code = 0;
    std::unique_ptr<zip, Closer> packed(zip_open(archive.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code));
    try {
        // Closing writes the file. After a failure the archive is still there to be discarded.
        if (packed != nullptr && AddFiles(packed.get(), folder) && zip_close(packed.get()) == 0) {
            // A successful zip_close() has freed the archive, so the Closer must not discard it
            // again.
            packed.release();
            return true;
        }
        Log::E(Tag, "Can't pack {} into {}: {}", folder.string(), archive.string(),
               packed != nullptr ? zip_strerror(packed.get()) : Explain(code));
    } catch (const fs::filesystem_error& error) {
        Log::E(Tag, error.what());
    }
    return false;
}

} // namespace engine
