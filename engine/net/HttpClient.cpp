/*
 * Runs HTTP transfers with libcurl on one worker thread while the game goes on. Send makes a
 * transfer, hands it to the worker and waits, frame by frame, until it is done. The worker adds it
 * to its curl handle, drives all transfers together and finishes each as curl reports it. Only the
 * list of new transfers is shared under the mutex.
 */
#include "engine/net/HttpClient.h"

#include "engine/Frame.h"
#include "engine/net/HttpTransfer.h"

#include <algorithm>
#include <mutex>
#include <strings.h>
#include <thread>
#include <unistd.h>

namespace engine {

const std::string* HttpResponse::Header(std::string_view name) const
{
    const auto header = std::ranges::find_if(Headers, [name](const HttpHeader& candidate) {
        // Sizes are compared first, as a string_view has no terminating zero at which strncasecmp
        // would stop.
        return candidate.Name.size() == name.size() &&
               strncasecmp(candidate.Name.data(), name.data(), name.size()) == 0;
    });
    return header != Headers.end() ? &header->Value : nullptr;
}

// The thread on which the transfers run. It starts with the first of them.
class HttpClient::Worker {
public:
    ~Worker()
    {
        if (!_thread.joinable())
            return;
        // The flag has to be set before the wakeup, or the thread could look at it too early and
        // sleep on, for up to a minute.
        _isStopped = true;
        curl_multi_wakeup(_transfers);
        _thread.join();
    }

    // Only _new is guarded, so calls must come from one thread at a time.
    void Start(std::shared_ptr<HttpTransfer> transfer)
    {
        if (!_thread.joinable()) {
            curl_global_init(CURL_GLOBAL_DEFAULT);
            _transfers = curl_multi_init();
            _thread = std::thread([this] { Run(); });
        }
        const std::scoped_lock lock(_mutex);
        _new.push_back(std::move(transfer));
        curl_multi_wakeup(_transfers);
    }

private:
    void Run()
    {
        while (!_isStopped) {
            AddNew();
            int running = 0;
            curl_multi_perform(_transfers, &running);
            FinishDone();
            // Sleeps until a transfer has something to do or Start or the destructor wakes it. A
            // wakeup that comes before the poll isn't lost: the poll then returns at once.
            curl_multi_poll(_transfers, nullptr, 0, 60'000, nullptr);
        }
        // Handles have to leave before curl_multi_cleanup and before the transfers that own them
        // go.
        for (const std::shared_ptr<HttpTransfer>& transfer : _running)
            curl_multi_remove_handle(_transfers, transfer->Handle());
        _running.clear();
        curl_multi_cleanup(_transfers);
    }

    void AddNew()
    {
        const std::scoped_lock lock(_mutex);
        for (std::shared_ptr<HttpTransfer>& transfer : _new) {
            curl_multi_add_handle(_transfers, transfer->Handle());
            _running.push_back(std::move(transfer));
        }
        _new.clear();
    }

    void FinishDone()
    {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(_transfers, &left)) {
            // Copied first, because the message is no longer valid once its handle is removed.
            const CURLcode result = message->data.result;
            const auto transfer = std::ranges::find(_running, message->easy_handle, &HttpTransfer::Handle);
            curl_multi_remove_handle(_transfers, message->easy_handle);
            (*transfer)->Finish(result);
            _running.erase(transfer);
        }
    }

    std::thread _thread;
    std::atomic<bool> _isStopped = false;
    CURLM* _transfers = nullptr;
    // Touched only by the worker's thread, thus without a lock.
    std::vector<std::shared_ptr<HttpTransfer>> _running;

    std::mutex _mutex;
    std::vector<std::shared_ptr<HttpTransfer>> _new;
};

HttpClient::HttpClient() : _worker(std::make_unique<Worker>()) {}

// Defined here, where Worker is complete, as the unique_ptr needs that to delete it.
HttpClient::~HttpClient() = default;

Task<HttpResponse> HttpClient::Send(HttpRequest request)
{
    // A server may answer before the library notices that there is nothing to send.
    if (request.File && access(request.File->Path.c_str(), R_OK) != 0)
        co_return HttpResponse{.Error = "Can't read " + request.File->Path.string()};
    // Shared, as both this coroutine and the worker hold on to it.
    const auto transfer = std::make_shared<HttpTransfer>(std::move(request));
    _worker->Start(transfer);
    co_await Until([&] { return transfer->IsDone(); });
    co_return transfer->TakeResponse();
}

} // namespace engine
