#pragma once

#include "engine/net/HttpClient.h"
#include "online/ProgressSaver.h"

namespace game {

using namespace engine;

// A request as a command makes it. ServerManager adds the server's address, the account and the time.
struct ServerRequest {
    // Names the request in the log and for the server.
    std::string_view Name;
    HttpMethod MethodType = HttpMethod::Post;
    std::string_view ServicePath;
    std::string_view PathEndpoint;
    std::vector<HttpHeader> HeaderData;
    // A JSON object. Not sent with Get.
    std::string Body = "{}";
    // The save, if the body has the whole progress. Otherwise null.
    ProgressSaver::Save* Save = nullptr;
    // The version that the body tells of. ServerManager sets it when it gets the request.
    std::int64_t InventoryVersion = 0;
};

} // namespace game
