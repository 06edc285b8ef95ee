/*
 * Answers HTTP requests over a loopback socket, so that a client can be tested against delays,
 * slow transfers and broken connections. One thread accepts connections and starts another for
 * each, which reads one request, passes it to the handler, writes the answer and closes the
 * connection. Handlers can overlap, so they must guard what they share. The destructor waits for
 * all these threads, so a handler that doesn't return holds it up.
 */
#pragma once

#include "engine/Types.h"
#include "engine/net/HttpClient.h"

#include <arpa/inet.h>
#include <functional>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace engine::testing {

// An HTTP server of a test's own, on a free port of this machine. It can be as bad as servers are: slow, cut
// short, or gone.
class LoopbackServer {
public:
    struct Request {
        std::string Method;
        // With its query.
        std::string Path;
        // As received, one per line.
        std::string Headers;
        std::string Body;
    };
    struct Answer {
        int Status = 200;
        std::vector<HttpHeader> Headers;
        std::string Body;
        std::chrono::milliseconds Delay{0};
        // The connection ends after so many bytes of the body.
        std::size_t CutAfter = std::string::npos;
        // 0 is no limit.
        std::size_t BytesPerSecond = 0;
    };
    // Runs on threads of the server, for several requests at once.
    using Handler = std::function<Answer(const Request&)>;

    explicit LoopbackServer(Handler handler) : _handler(std::move(handler))
    {
        // Requests to this server bypass the machine's proxy.
        setenv("no_proxy", "127.0.0.1", 1);
        // The port is left at 0, so the system picks a free one in bind() and getsockname() tells
        // which.
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        listen(_socket, 100);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        _port = ntohs(address.sin_port);
        _thread = std::thread([this] { Run(); });
    }
    ~LoopbackServer()
    {
        // Set before the joins, so that connections in a delay or a slow transfer leave their
        // loops early.
        _isStopped = true;
        // Wakes the thread from its wait.
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }
    LoopbackServer(const LoopbackServer&) = delete;
    LoopbackServer& operator=(const LoopbackServer&) = delete;

    std::string Address(std::string_view path) const
    {
        return "http://127.0.0.1:" + std::to_string(_port) + std::string(path);
    }

private:
    void Run()
    {
        std::vector<std::thread> connections;
        // Once the destructor has shut the socket down, accept() fails and the loop ends.
        for (int connection; (connection = accept(_socket, nullptr, nullptr)) >= 0;)
            connections.emplace_back([this, connection] {
                Serve(connection);
                close(connection);
            });
        for (std::thread& connection : connections)
            connection.join();
    }

    void Serve(int connection) const
    {
        const std::optional<Request> request = Read(connection);
        if (!request)
            return;
        const Answer answer = _handler(*request);
        // Sleeps in short steps to notice a stop. A delay of 12 ms takes three steps, so about 15
        // ms.
        for (auto waited = 0ms; waited < answer.Delay && !_isStopped; waited += 5ms)
            std::this_thread::sleep_for(5ms);

        std::string text = "HTTP/1.1 " + std::to_string(answer.Status) + " Answer\r\nConnection: close\r\n";
        // The size of the whole body, even if CutAfter shortens it: with 10 bytes cut after 4, the
        // client is promised 10, gets 4 and sees the connection end.
        text += "Content-Length: " + std::to_string(answer.Body.size()) + "\r\n";
        for (const HttpHeader& header : answer.Headers)
            text += header.Name + ": " + header.Value + "\r\n";
        text += "\r\n" + answer.Body.substr(0, answer.CutAfter);
        // 1000 bytes a second make portions of 1000 / 10 + 1 = 101 bytes. The added 1 keeps a
        // portion from being empty at rates below 10. The headers are slowed as well.
        for (std::string_view rest = text; !rest.empty() && !_isStopped;) {
            // Ten portions a second.
            const std::string_view part =
                answer.BytesPerSecond > 0 ? rest.substr(0, answer.BytesPerSecond / 10 + 1) : rest;
            // MSG_NOSIGNAL makes a lost client an error here, not a SIGPIPE that would end the
            // test program. Less may be sent than was given, so the rest is cut by `sent`.
            const ssize_t sent = send(connection, part.data(), part.size(), MSG_NOSIGNAL);
            if (sent <= 0)
                return;
            rest.remove_prefix(static_cast<std::size_t>(sent));
            if (answer.BytesPerSecond > 0)
                std::this_thread::sleep_for(100ms);
        }
    }

    // nullopt if the client left before it had asked.
    static std::optional<Request> Read(int connection)
    {
        std::string text;
        std::array<char, 65536> part;
        std::size_t end = std::string::npos;
        std::size_t length = 0;
        // `end` is npos until the headers are complete. Then it is where the body begins, and
        // `length` is the size of body to wait for.
        while (end == std::string::npos || text.size() < end + length) {
            const ssize_t count = recv(connection, part.data(), part.size(), 0);
            if (count <= 0)
                return std::nullopt;
            text.append(part.data(), static_cast<std::size_t>(count));
            if (end != std::string::npos || text.find("\r\n\r\n") == std::string::npos)
                continue;
            end = text.find("\r\n\r\n") + 4;
            // `place < end` rules out both npos and a match within the body. Without the header,
            // no body is awaited.
            if (const std::size_t place = text.find("Content-Length: "); place < end)
                length = std::stoul(text.substr(place + 16));
        }
        // In "GET /a?b=1 HTTP/1.1" this is 4: the method is the 3 characters before the space, the
        // path the 6 up to the next one.
        const std::size_t path = text.find(' ') + 1;
        const std::size_t headers = text.find("\r\n") + 2;
        return Request{.Method = text.substr(0, path - 1),
                       .Path = text.substr(path, text.find(' ', path) - path),
                       .Headers = text.substr(headers, end - 2 - headers),
                       .Body = text.substr(end)};
    }

    Handler _handler;
    int _socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int _port = 0;
    std::atomic<bool> _isStopped = false;
    std::thread _thread;
};

} // namespace engine::testing
