#pragma once

#include "engine/tasks/Task.h"

#include <chrono>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct HttpHeader {
    std::string Name;
    std::string Value;
};

enum class HttpMethod { Get, Post, Put };

struct HttpRequest {
    HttpMethod Method = HttpMethod::Get;
    // http:, https:, file: or the path of a local file.
    std::string Address;
    // Sent in this order.
    std::vector<HttpHeader> Headers;
    std::string Body;
    // The limit for the whole request. Without it only LongestSilence ends the request, as is right for large
    // downloads.
    std::optional<std::chrono::milliseconds> Timeout;
    // The request fails once it has been slower than a kilobyte a second for this long.
    std::chrono::seconds LongestSilence{20};
    // In bytes, with the headers and the unpacked body. A larger answer makes the request fail.
    std::size_t LargestAnswer = 16 << 20;

    // A file sent as a field of a form, in place of the body. It is read while it is sent.
    struct FormFile {
        std::string Field;
        std::filesystem::path Path;
    };
    std::optional<FormFile> File;

    // The file that gets the answer's body. It is only there if the answer is a good one.
    std::optional<std::filesystem::path> SaveTo;

    // Whether redirections are followed; the new address gets the request's headers, too. With Refuse the
    // redirection itself is the answer.
    enum class Redirection { Follow, Refuse };
    Redirection Redirections = Redirection::Follow;
    // The certificate of a developer's server. If it is set, all others are refused.
    std::filesystem::path Certificate;
};

struct HttpResponse {
    // The HTTP status. 0 if no complete answer arrived, 200 for a local file.
    int Status = 0;
    std::vector<HttpHeader> Headers;
    std::string Body;
    // Why there is no answer.
    std::string Error;

    bool HasAnswer() const { return Status != 0; }
    bool IsGood() const { return Status >= 200 && Status < 400; }
    // The first of that name, whatever its case, or null.
    const std::string* Header(std::string_view name) const;
};

// Sends requests, several at a time, without holding up the game. The answers come in the update phase. The
// certificates of https servers are checked.
class HttpClient {
public:
    HttpClient();
    // Drops what is still on its way.
    ~HttpClient();

    // Doesn't throw if the request fails: HasAnswer() is false then, and Error says why.
    Task<HttpResponse> Send(HttpRequest request);

private:
    class Worker;

    std::unique_ptr<Worker> _worker;
};

} // namespace engine
