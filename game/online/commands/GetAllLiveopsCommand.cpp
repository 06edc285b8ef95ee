/*
 * Loads the live events with one request and reads the answer in two steps: first the list as raw
 * texts, then each text by itself. A failed request or an unreadable list gives nullopt, whereas a
 * readable list without usable records gives an empty map, so callers can tell the two apart.
 */
#include "online/commands/GetAllLiveopsCommand.h"

#include "engine/Log.h"

namespace game {

namespace {

struct LiveopsStatus {
    // Becomes the key of the returned map.
    std::string Name = column("name");
    // JSON within the JSON.
    std::string Details = column("details");
};

struct GetAllLiveopsResponse {
    // Each is read by itself, so that a damaged one doesn't affect the others.
    std::vector<JsonText> Liveops = column("lops");
};

} // namespace

Task<std::optional<std::map<std::string, std::string>>> GetAllLiveopsCommand::Execute()
{
    const HttpResponse answer = co_await Get("GetAllLiveopsRequest", ServerCatalog::Liveops, "load");
    if (!IsSuccess(answer))
        co_return std::nullopt;
    const auto response = Read<GetAllLiveopsResponse>(answer);
    if (!response)
        co_return std::nullopt;
    std::map<std::string, std::string> records;
    for (const JsonText& text : response->Liveops) {
        // A record that can't be read is logged and skipped. If two have the same name, the later
        // one replaces the earlier.
        Result<LiveopsStatus> liveops = FromJson<LiveopsStatus>(text.Text, "A live event");
        if (liveops)
            records[liveops->Name] = std::move(liveops->Details);
        else
            Log::E("GetAllLiveopsCommand", liveops.Error());
    }
    co_return records;
}

} // namespace game
