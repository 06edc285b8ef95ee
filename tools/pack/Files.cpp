/*
 * Gives the packer its ways to read and write files, start programs and hash texts. Failures leave
 * as exceptions, so a caller needs no return codes. ReadJson builds on ReadFile and adds a check
 * for repeated keys and a place for syntax errors. FilesIn and HashOf give the same result for the
 * same input, which lets hashes decide what has changed.
 */
#include "tools/pack/Files.h"

#include "engine/data/Digest.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

namespace tools {

namespace {

// The line and column of a place in a text.
std::string Locate(std::string_view text, std::size_t place)
{
    const std::string_view before = text.substr(0, place);
    const auto line = std::ranges::count(before, '\n') + 1;
    // Without a line break before the place, rfind gives npos, and npos + 1 wraps to 0. In
    // "ab\ncd" place 4 has the line break at 2, so the column is 4 - 3 + 1 = 2.
    const std::size_t column = before.size() - (before.rfind('\n') + 1) + 1;
    return std::to_string(line) + ":" + std::to_string(column);
}

} // namespace

std::string ReadFile(const Path& path)
{
    std::ifstream file(path, std::ios::binary);
    std::string content(std::istreambuf_iterator<char>(file), {});
    // The iterators read from the stream's buffer and leave its state alone, so reaching the end
    // isn't taken for an error, while a failed opening shows here.
    if (!file)
        throw std::runtime_error(path.string() + ": can't be read");
    return content;
}

void WriteFile(const Path& path, std::string_view content)
{
    const Path unfinished = path.string() + ".part";
    std::ofstream file(unfinished, std::ios::binary);
    file.write(content.data(), static_cast<std::streamsize>(content.size()));
    // Closing writes out what is still buffered, so the check has to come after it. After a
    // failure the old file is untouched, because only the renaming replaces it.
    file.close();
    if (!file)
        throw std::runtime_error(path.string() + ": can't be written");
    std::filesystem::rename(unfinished, path);
}

Json ReadJson(const Path& path)
{
    const std::string text = ReadFile(path);
    // The keys seen so far in each object that is still open, the innermost last.
    std::vector<std::set<std::string>> keys;
    const auto check = [&](int, Json::parse_event_t event, Json& parsed) {
        if (event == Json::parse_event_t::object_start)
            keys.emplace_back();
        if (event == Json::parse_event_t::object_end)
            keys.pop_back();
        // The parser would quietly keep one of the two values. This exception isn't a parse_error,
        // so it passes the catch below unchanged.
        if (event == Json::parse_event_t::key && !keys.back().insert(parsed.get<std::string>()).second)
            throw std::runtime_error(path.string() + ": '" + parsed.get<std::string>() + "' comes twice");
        return true;
    };
    try {
        return Json::parse(text, check, /*allow_exceptions*/ true, /*ignore_comments*/ true);
    } catch (const Json::parse_error& error) {
        const std::string what = error.what();
        // The parser counts bytes from 1 and Locate from 0. The library's own introduction, up to
        // the first ": ", is cut off because the place already stands in front.
        throw std::runtime_error(path.string() + ":" + Locate(text, error.byte == 0 ? 0 : error.byte - 1) +
                                 ": " + what.substr(what.find(": ") + 2));
    }
}

std::vector<Path> FilesIn(const Path& folder)
{
    std::vector<Path> files;
    if (std::filesystem::exists(folder))
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.is_regular_file() && !entry.path().filename().string().starts_with('.'))
                files.push_back(entry.path());
    // Folders are listed in no particular order, and hashes over these files depend on it.
    std::ranges::sort(files);
    return files;
}

void Run(const std::vector<std::string>& command, const std::vector<std::string>& variables)
{
    std::vector<char*> arguments, environment;
    const auto add = [](std::vector<char*>& list, const std::vector<std::string>& texts) {
        // The list borrows the texts, which have to live until the program is started.
        for (const std::string& text : texts)
            list.push_back(const_cast<char*>(text.c_str()));
    };
    add(arguments, command);
    arguments.push_back(nullptr);
    // These come first, because the first of two values for a variable counts.
    add(environment, variables);
    for (char** variable = environ; *variable != nullptr; ++variable)
        environment.push_back(*variable);
    environment.push_back(nullptr);

    pid_t process = 0;
    int status = 0;
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environment.data()) != 0)
        throw std::runtime_error(command[0] + " can't be started: is it installed?");
    // The status is 0 only if the program ended by itself with exit code 0; a signal gives another
    // value.
    if (waitpid(process, &status, 0) != process || status != 0)
        throw std::runtime_error(command[0] + " failed");
}

std::string HashOf(std::initializer_list<std::string_view> parts)
{
    std::string all;
    // The length in front marks the borders: ("a", "bc") becomes "1:a2:bc" and ("ab", "c") becomes
    // "2:ab1:c".
    for (const std::string_view part : parts)
        all.append(std::to_string(part.size())).append(":").append(part);
    return engine::Sha256(all).substr(0, 32);
}

} // namespace tools
