/*
 * Keeps a request, its libcurl handle and its response in one object, so that what the handle
 * points to lives as long as it does. The owner waits for IsDone before it calls TakeResponse.
 */
#pragma once

#include "engine/net/HttpClient.h"

#include <array>
#include <atomic>
#include <curl/curl.h>
#include <fstream>

namespace engine {

// A single request. From its start until it is done, only the thread that runs it may touch it.
class HttpTransfer {
public:
    explicit HttpTransfer(HttpRequest request);
    ~HttpTransfer();
    // The handle stores this object's address and that of _error, so the object must stay where it
    // is.
    HttpTransfer(const HttpTransfer&) = delete;
    HttpTransfer& operator=(const HttpTransfer&) = delete;

    CURL* Handle() const { return _handle; }
    void Finish(CURLcode result);

    bool IsDone() const { return _isDone; }
    // Moves the response out, so it can be taken once.
    HttpResponse TakeResponse() { return std::move(_response); }

private:
    // libcurl reads the value as a variadic argument without converting it, so numbers must be
    // passed as long, like 1L.
    template <class T> void Set(CURLoption option, T value) { curl_easy_setopt(_handle, option, value); }
    void SetAddress();
    void SetHeaders();
    void SetBody();

    static std::size_t OnBody(const char* data, std::size_t, std::size_t size, HttpTransfer* transfer);
    static std::size_t OnHeader(const char* data, std::size_t, std::size_t size, HttpTransfer* transfer);
    bool HasRoomFor(std::size_t size);

    HttpRequest _request;
    HttpResponse _response;
    std::ofstream _saved;
    std::size_t _received = 0;
    CURL* _handle = curl_easy_init();
    curl_slist* _headers = nullptr;
    curl_mime* _form = nullptr;
    std::array<char, CURL_ERROR_SIZE> _error{};
    std::atomic<bool> _isDone = false;
};

} // namespace engine
