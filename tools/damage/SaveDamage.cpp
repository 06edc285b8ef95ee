/*
 * Builds a list of named damages from the files that a save holds now, without touching them. Each
 * entry carries a function that does its damage later, to whatever folder it is given, so that one
 * list serves many copies of the save. The functions own copies of the file names and places that
 * they need, and so outlive the object that builds them.
 */
#include "damage/SaveDamage.h"

#include "engine/storage/Files.h"

#include <algorithm>
#include <fmt/format.h>
#include <optional>

namespace tools {

namespace {

namespace fs = std::filesystem;

using Change = std::function<void(std::string& content)>;

class Damages {
public:
    explicit Damages(const fs::path& save)
    {
        std::vector<fs::path> files;
        for (const fs::directory_entry& file : fs::directory_iterator(save))
            if (file.path().filename().string().find(".db") != std::string::npos && file.file_size() > 0)
                files.push_back(file.path());
        // A folder is listed in no fixed order. Sorting keeps the list alike from run to run,
        // which matters as Choose() picks by position.
        std::ranges::sort(files);
        for (const fs::path& file : files)
            AddAll(file.filename(), file_size(file));
        for (const std::string ending : {"", ".copy", "-wal"})
            All.push_back({.Kind = "swapped",
                           .Name = fmt::format("user.db{0} and global.db{0} swapped", ending),
                           .Do = [ending](const fs::path& save) { Swap(save, ending); },
                           .IsInLog = ending == "-wal"});
    }

    std::vector<SaveDamage> All;

private:
    void AddAll(const std::string& file, std::size_t size)
    {
        // A log begins with a head of its own, and has one before each page.
        const bool isLog = file.ends_with("-wal");
        // A write-ahead log of SQLite has 32 bytes at its start and 24 before each page, so the
        // steps begin at 32, 4152 and 8272, while those of a database begin at 0, 4096 and 8192.
        const std::size_t first = isLog ? 32 : 0, step = isLog ? 24 + 4096 : 4096;
        constexpr std::size_t head = 24;
        Add(file, "is gone", {}, {});
        Add(file, "is empty", {}, [](std::string& content) { content.clear(); });
        Add(file, "holds something else", {}, [](std::string& content) { content = "soup"; });
        for (std::size_t page = first; page < size; page += step) {
            Add(file, "is cut at", page, [=](std::string& content) { content.resize(page); });
            // The last page may be short: the fill stops at the end of the file, whose length
            // stays.
            Add(file, "is blank from", page, [=](std::string& content) {
                std::fill_n(content.begin() + static_cast<std::ptrdiff_t>(page), std::min(step, size - page),
                            0);
            });
            for (std::size_t byte = page; byte < std::min(page + head, size); ++byte)
                AddScratch(file, byte);
            // One byte in the middle stands for the rest of the page: 6144 for the page from 4096
            // to 8192.
            AddScratch(file, (page + std::min(page + step, size)) / 2);
        }
    }
    void AddScratch(const std::string& file, std::size_t byte)
    {
        // Inverting all eight bits makes sure that the byte changes, whatever it was.
        Add(file, "has another byte at", byte,
            [byte](std::string& content) { content.at(byte) = static_cast<char>(~content.at(byte)); });
    }
    // A null change deletes the file.
    void Add(const std::string& file, const std::string& kind, std::optional<std::size_t> place,
             const Change& change)
    {
        const auto damage = [file, change](const fs::path& save) {
            if (!change) {
                fs::remove(save / file);
                return;
            }
            std::string content = engine::ReadFile(save / file).value();
            change(content);
            if (!engine::WriteFile(save / file, content))
                throw std::runtime_error("The save can't be damaged.");
        };
        All.push_back({.Kind = kind,
                       .Name = fmt::format("{} {}{}", file, kind, place ? fmt::format(" {}", *place) : ""),
                       .Do = damage,
                       .IsInLog = file.ends_with("-wal")});
    }

    static void Swap(const fs::path& save, const std::string& ending)
    {
        const fs::path user = save / ("user.db" + ending), global = save / ("global.db" + ending);
        // A rename can replace a file that has the new name, so one of the two waits under a third
        // name.
        fs::rename(user, save / "swapped");
        fs::rename(global, user);
        fs::rename(save / "swapped", global);
    }
};

} // namespace

std::vector<SaveDamage> ListDamages(const fs::path& save)
{
    return Damages(save).All;
}

} // namespace tools
