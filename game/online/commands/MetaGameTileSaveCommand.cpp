/*
 * Posts the record of one live event to the "save" endpoint of the liveops service and turns the
 * reply into a bool, moving both arguments into the request.
 */
#include "online/commands/MetaGameTileSaveCommand.h"

namespace game {

namespace {

struct MetaGameTileSaveRequest {
    std::string LiveopsName = column("name");
    // JSON within the JSON.
    std::string Data = column("details");
};

} // namespace

Task<bool> MetaGameTileSaveCommand::Execute(std::string liveopsId, std::string record)
{
    co_return IsSuccess(co_await Post(
        ServerCatalog::Liveops, "save",
        MetaGameTileSaveRequest{.LiveopsName = std::move(liveopsId), .Data = std::move(record)}));
}

} // namespace game
