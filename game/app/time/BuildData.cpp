/*
 * Fills the injected BuildData from a JSON file in the content folder when the game starts.
 */
#include "app/time/BuildData.h"

#include "engine/Log.h"
#include "engine/data/Json.h"
#include "engine/device/Folders.h"
#include "engine/storage/Files.h"

namespace game {

void BuildDataReader::Initialize()
{
    const std::optional<std::string> text = ReadFile(_folders.Content / "build_data.json");
    // A missing file is passed over silently, while one that can't be parsed is logged.
    if (!text)
        return;
    if (Result<BuildData> read = FromJson<BuildData>(*text, "build_data.json"))
        _buildData = std::move(*read);
    else
        Log::E("BuildData", read.Error());
}

} // namespace game
