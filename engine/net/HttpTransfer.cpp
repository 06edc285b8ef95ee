/*
 * Turns an HttpRequest into a configured libcurl handle and turns what comes back into an
 * HttpResponse. The constructor sets the options but sends nothing; whoever drives the handle
 * makes libcurl call OnHeader and OnBody, and then passes the result to Finish. Both callbacks add
 * to one count of received bytes, which can end the transfer early and by which Finish later tells
 * an oversized answer from other failures. Finish settles the response and the saved file before
 * it raises the done flag.
 */
#include "engine/net/HttpTransfer.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace engine {

namespace {

std::string AddressOf(const std::filesystem::path& file)
{
    CURLU* parts = curl_url();
    curl_url_set(parts, CURLUPART_SCHEME, "file", 0);
    curl_url_set(parts, CURLUPART_PATH, std::filesystem::absolute(file).c_str(), CURLU_URLENCODE);
    char* whole = nullptr;
    curl_url_get(parts, CURLUPART_URL, &whole, 0);
    std::string address = whole != nullptr ? whole : "";
    curl_free(whole);
    curl_url_cleanup(parts);
    return address;
}

} // namespace

HttpTransfer::HttpTransfer(HttpRequest request) : _request(std::move(request))
{
    SetAddress();
    SetHeaders();
    SetBody();
    // Without a timeout of its own, a request may take as long as it likes, provided that data
    // keeps flowing as the next two options demand.
    if (_request.Timeout)
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(_request.Timeout->count()));
    Set(CURLOPT_LOW_SPEED_LIMIT, 1000L);
    // Fewer than 1000 bytes a second over this many seconds end the transfer.
    Set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(_request.LongestSilence.count()));
    if (_request.SaveTo)
        _saved.open(*_request.SaveTo, std::ios::binary | std::ios::trunc);
    // Any compression that the library knows.
    Set(CURLOPT_ACCEPT_ENCODING, "");

    Set(CURLOPT_WRITEFUNCTION, &HttpTransfer::OnBody);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_HEADERFUNCTION, &HttpTransfer::OnHeader);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_ERRORBUFFER, _error.data());
    Set(CURLOPT_NOSIGNAL, 1L);
    // The program ends at once, even while a name is looked up.
    Set(CURLOPT_QUICK_EXIT, 1L);
}

HttpTransfer::~HttpTransfer()
{
    // The handle goes first, because it still refers to the list and the form. Both may be null,
    // which libcurl accepts.
    curl_easy_cleanup(_handle);
    curl_slist_free_all(_headers);
    curl_mime_free(_form);
}

void HttpTransfer::SetAddress()
{
    const bool isPath = _request.Address.find("://") == std::string::npos;
    // The temporary string lives until the end of this statement. That is enough, since libcurl
    // copies the URL.
    Set(CURLOPT_URL, (isPath ? AddressOf(_request.Address) : _request.Address).c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https,file");
    // A server must not lead to the player's own files.
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    // If redirections aren't followed, an answer like 302 is itself the response.
    Set(CURLOPT_FOLLOWLOCATION, _request.Redirections == HttpRequest::Redirection::Follow ? 1L : 0L);
    Set(CURLOPT_MAXREDIRS, 10L);
    if (!_request.Certificate.empty())
        Set(CURLOPT_CAINFO, _request.Certificate.c_str());
}

void HttpTransfer::SetHeaders()
{
    for (const HttpHeader& header : _request.Headers) {
        // A header without a value needs a semicolon, or the library leaves it out.
        std::string line = header.Name + (header.Value.empty() ? ";" : ": " + header.Value);
        // A line break within a value would begin another header: "a\r\nB: 1" is sent as "aB: 1".
        std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });
        _headers = curl_slist_append(_headers, line.c_str());
    }
    // Don't ask a server whether it wants the body: many never answer that.
    _headers = curl_slist_append(_headers, "Expect:");
    // libcurl keeps the pointer and doesn't copy the list, so the list has to live as long as the
    // handle uses it.
    Set(CURLOPT_HTTPHEADER, _headers);
}

void HttpTransfer::SetBody()
{
    // A file takes precedence over Body and is sent as one field of a multipart form.
    if (_request.File) {
        _form = curl_mime_init(_handle);
        curl_mimepart* part = curl_mime_addpart(_form);
        curl_mime_name(part, _request.File->Field.c_str());
        curl_mime_filedata(part, _request.File->Path.c_str());
        Set(CURLOPT_MIMEPOST, _form);
    } else if (_request.Method != HttpMethod::Get) {
        // The explicit size lets a body contain zero bytes. The body isn't copied, so _request
        // must stay unchanged until the transfer is over.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_request.Body.size()));
        Set(CURLOPT_POSTFIELDS, _request.Body.c_str());
    }
    // Replaces only the verb; the body stays as it was set up for a POST.
    if (_request.Method == HttpMethod::Put)
        Set(CURLOPT_CUSTOMREQUEST, "PUT");
}

void HttpTransfer::Finish(CURLcode result)
{
    if (result == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(_handle, CURLINFO_RESPONSE_CODE, &status);
        // A file address has no status code, so libcurl reports 0. Reading it without an error
        // counts as 200.
        _response.Status = status != 0 ? static_cast<int>(status) : 200;
    } else if (!HasRoomFor(0)) {
        // Adding 0 bytes merely asks whether the limit was passed. libcurl itself would report no
        // more than a failed write.
        _response = {.Error = fmt::format("The answer is larger than {} bytes", _request.LargestAnswer)};
    } else {
        // The buffer holds the more exact text, but libcurl doesn't fill it for each error.
        _response = {.Error = _error.front() != 0 ? _error.data() : curl_easy_strerror(result)};
    }
    if (_request.SaveTo) {
        // Closing writes out what is still buffered, so a full disk may show only now. That is why
        // the stream is checked afterwards, and an earlier error is kept.
        _saved.close();
        if (_saved.fail() && _response.IsGood())
            _response = {.Error = "Can't write " + _request.SaveTo->string()};
        if (std::error_code ignored; !_response.IsGood())
            std::filesystem::remove(*_request.SaveTo, ignored);
    }
    // Has to come last: another thread that sees the flag may take the response at once.
    _isDone = true;
}

bool HttpTransfer::HasRoomFor(std::size_t size)
{
    // Headers count too, those of redirections included, and the body counts unpacked. With a
    // limit of 100, pieces of 60 and 40 fit, and one byte more is refused.
    _received += size;
    return _received <= _request.LargestAnswer;
}

// Returning less than `size` ends the transfer with an error.
std::size_t HttpTransfer::OnBody(const char* data, std::size_t, std::size_t size, HttpTransfer* transfer)
{
    if (!transfer->HasRoomFor(size))
        return 0;
    if (!transfer->_request.SaveTo)
        transfer->_response.Body.append(data, size);
    else if (!transfer->_saved.write(data, static_cast<std::streamsize>(size)))
        return 0;
    return size;
}

std::size_t HttpTransfer::OnHeader(const char* data, std::size_t, std::size_t size, HttpTransfer* transfer)
{
    if (!transfer->HasRoomFor(size))
        return 0;
    std::vector<HttpHeader>& headers = transfer->_response.Headers;
    const std::string_view line(data, size);
    const std::size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) {
        // The answer to a redirected request begins anew.
        headers.clear();
    } else if (colon != std::string_view::npos) {
        // In "Age:  5\r\n" the value runs from 6 to 7. In "A: \r\n" begin is 3 but end is 2, just
        // behind the colon; without the max below, the length would wrap around to a huge number.
        const std::size_t begin = std::min(line.find_first_not_of(" \t", colon + 1), line.size());
        const std::size_t end = line.find_last_not_of(" \t\r\n") + 1;
        headers.push_back({.Name = std::string(line.substr(0, colon)),
                           .Value = std::string(line.substr(begin, std::max(begin, end) - begin))});
    }
    return size;
}

} // namespace engine
