#pragma once

#include "engine/Task.h"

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
    // For everything together, from the look-up of the name to the last byte. Without it only the silence
    // counts, as is right for large things, of which nobody knows how long they take.
    std::optional<std::chrono::milliseconds> Timeout;
    // Gives up once less than a kilobyte a second has come or gone for so long.
    std::chrono::seconds LongestSilence{20};
    // In bytes, unpacked and with its headers. A larger answer counts as none.
    std::size_t LargestAnswer = 16 << 20;

    // A file sent as a field of a form, in place of the body. It is read while it is sent.
    struct FormFile {
        std::string Field;
        std::filesystem::path Path;
    };
    std::optional<FormFile> File;

    // The file that gets the answer's body. It is only there if the answer is a good one.
    std::optional<std::filesystem::path> SaveTo;

    // Whether an answer may lead to another address, which gets the same headers. Else it is the answer.
    enum class Redirection { Follow, Refuse };
    Redirection Redirections = Redirection::Follow;
    // Of a server for developers, which the device doesn't know. Then no other one will do.
    std::filesystem::path Certificate;
};

struct HttpResponse {
    // Of the server's answer, whatever it says. 0 where none arrived in full. A local file answers 200.
    int Status = 0;
    std::vector<HttpHeader> Headers;
    std::string Body;
    // Why there is no answer.
    std::string Error;

    bool HasAnswer() const { return Status != 0; }
    // There is an answer, and it is no refusal.
    bool IsGood() const { return Status >= 200 && Status < 400; }
    // The first of that name, whatever its case, or null.
    const std::string* Header(std::string_view name) const;
};

// Sends requests, several at a time, without holding up the game. The answers come in the update phase.
// Servers must prove who they are.
class HttpClient {
public:
    HttpClient();
    // Drops what is still on its way.
    ~HttpClient();

    Task<HttpResponse> Send(HttpRequest request);

private:
    class Worker;

    std::unique_ptr<Worker> _worker;
};

} // namespace engine
