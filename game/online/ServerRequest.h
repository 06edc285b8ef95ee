#pragma once

#include "engine/net/HttpClient.h"

namespace game {

using namespace engine;

// What a command sends. The ServerManager adds the rest: where to, who sends it and when.
struct ServerRequest {
    // By it the log and the server know what was sent.
    std::string_view Name;
    HttpMethod MethodType = HttpMethod::Post;
    std::string_view ServicePath;
    std::string_view PathEndpoint;
    std::vector<HttpHeader> HeaderData;
    // A JSON object. What is only asked for has none.
    std::string Body = "{}";
};

} // namespace game
