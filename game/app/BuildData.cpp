/*
 * Fills the shared BuildData from JSON, first from the game's content and then from a file named
 * on the command line.
 */
#include "app/BuildData.h"

#include "engine/Log.h"
#include "engine/data/Json.h"
#include "engine/device/Folders.h"
#include "engine/runtime/Options.h"
#include "engine/storage/Files.h"

#include <nlohmann/json.hpp>

namespace game {

void BuildDataReader::Initialize()
{
    // The order matters: what is read second replaces what the first file set.
    Read(_folders.Content / "build_data.json");
    if (const std::string* const servers = _options != nullptr ? _options->Find("--servers") : nullptr)
        Read(*servers);
}

void BuildDataReader::Read(const std::filesystem::path& file)
{
    const std::optional<std::string> text = ReadFile(file);
    // A file that can't be read is passed over silently, while one with broken JSON is logged.
    // Neither stops the start of the game.
    if (!text)
        return;
    try {
        ColumnsFromJson(ParseJson(*text), _buildData);
    } catch (const JsonError& error) {
        Log::E("BuildData", "{}: {}", file.string(), error.what());
    }
}

} // namespace game
