/*
 * Tests the client against small servers on the same machine, from plain requests to broken
 * answers, files and many requests at once. Each server gets a function that turns a request into
 * an answer, often chosen by path, and can delay, cut or slow it down. Network holds a client in
 * an open container and runs frames until the answers are in. Servers are declared before the
 * network, so the client goes first at the end of a test.
 */
#include "engine/net/HttpClient.h"

#include "engine/Frame.h"
#include "engine/storage/Files.h"
#include "engine/testing/LoopbackServer.h"
#include "engine/testing/TemporaryFolder.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <latch>

namespace engine {
namespace {

using testing::LoopbackServer;

struct Network {
    // Declared before the client, whose initializer uses it.
    Container container;
    HttpClient& client = container.Add<HttpClient>();

    Network() { container.Open(); }

    // Answers arrive only while frames run, so waiting has to run them. The short sleep leaves the
    // processor to the other threads.
    static void WaitFor(const std::vector<Task<HttpResponse>>& tasks)
    {
        while (!std::ranges::all_of(tasks, &Task<HttpResponse>::IsFinished)) {
            Frame::Run(1ms);
            std::this_thread::sleep_for(1ms);
        }
    }
    HttpResponse Send(HttpRequest request)
    {
        std::vector<Task<HttpResponse>> tasks;
        tasks.push_back(client.Send(std::move(request)));
        WaitFor(tasks);
        return tasks.front().Result();
    }
};

TEST(HttpClient, SendsAndReceives)
{
    // Tells what arrived.
    const LoopbackServer server([](const LoopbackServer::Request& request) -> LoopbackServer::Answer {
        return {
            .Status = request.Path == "/missing" ? 404 : 200,
            .Headers = {{"zr-code", "S0000"}, {"ZR-Code", "second"}, {"Empty", ""}},
            .Body = request.Method + " " + request.Path + "\n" + request.Headers + "\n" + request.Body
        };
    });
    Network network;

    const HttpResponse got = network.Send({
        .Address = server.Address("/load?accountId=%C3%A9"),
        .Headers = {{"zr-b", "2"}, {"zr-a", "é\r\nevil: 1"}, {"zr-none", ""}}
    });
    EXPECT_EQ(got.Status, 200) << got.Error;
    EXPECT_TRUE(got.Body.starts_with("GET /load?accountId=%C3%A9\n")) << got.Body;
    // Headers arrive in the given order, and the one without a value is sent, too. The line break
    // inside zr-a has been dropped, so that "evil: 1" stays part of the value and doesn't become a
    // header.
    EXPECT_NE(got.Body.find("zr-b: 2\r\nzr-a: éevil: 1\r\nzr-none:\r\n"), std::string::npos) << got.Body;
    EXPECT_EQ(*got.Header("Zr-Code"), "S0000");
    EXPECT_EQ(*got.Header("empty"), "");
    EXPECT_EQ(got.Header("zr-time"), nullptr);

    // Three megabytes don't fit into one packet or buffer, and the accent shows that bytes, not
    // characters, are counted.
    const std::string body = "{\"dish\":\"crème\"}" + std::string(3'000'000, 'x');
    for (const auto& [method, name] : {
             std::pair(HttpMethod::Post, "POST"), {HttpMethod::Put, "PUT"}
    }) {
        const HttpResponse sent = network.Send({.Method = method,
                                                .Address = server.Address("/missing"),
                                                .Headers = {{"Content-Type", "application/json"}},
                                                .Body = body});
        EXPECT_EQ(sent.Status, 404);
        // A 404 is an answer all the same, just not a good one.
        EXPECT_TRUE(sent.HasAnswer());
        EXPECT_FALSE(sent.IsGood());
        EXPECT_TRUE(sent.Body.starts_with(std::string(name) + " /missing"));
        EXPECT_NE(sent.Body.find("Content-Type: application/json\r\n"), std::string::npos);
        EXPECT_TRUE(sent.Body.ends_with(body));
    }
}

TEST(HttpClient, TellsNoAnswerFromABadOne)
{
    const testing::TemporaryFolder folder;
    const LoopbackServer server([&](const LoopbackServer::Request& request) -> LoopbackServer::Answer {
        // Far longer than the 100 ms that this request gets below.
        if (request.Path == "/slow")
            return {.Delay = 10s};
        // Two of four bytes arrive. The response must then be empty and not contain "so".
        if (request.Path == "/short")
            return {.Body = "soup", .CutAfter = 2};
        // Leads to a path that gets the 500 below, which shows that the redirection was followed.
        if (request.Path == "/moved")
            return {.Status = 302, .Headers = {{"Location", "/here"}}};
        // A file: address is fine if the game asks for it, but a server must not lead there.
        if (request.Path == "/to-file")
            return {.Status = 302, .Headers = {{"Location", "file:///etc/hostname"}}};
        return {.Status = 500, .Body = "sorry"};
    });
    // The server is a temporary and ends with this statement, so nobody listens at its address any
    // more.
    const std::string gone =
        LoopbackServer([](const auto&) { return LoopbackServer::Answer(); }).Address("/");
    Network network;
    const struct {
        std::string address;
        int status;
        const char* body;
    } cases[] = {
        {server.Address("/slow"),        0,   ""     },
        {server.Address("/short"),       0,   ""     },
        {server.Address("/moved"),       500, "sorry"},
        {server.Address("/to-file"),     0,   ""     },
        {gone,                           0,   ""     },
        {"http://no-such-name.invalid/", 0,   ""     },
        {"ftp://127.0.0.1/",             0,   ""     },
        {folder / "missing",             0,   ""     },
    };
    // All are sent before the first wait, so their delays overlap instead of adding up.
    std::vector<Task<HttpResponse>> tasks;
    for (const auto& test : cases)
        tasks.push_back(network.client.Send(
            {.Address = test.address, .Timeout = test.address.ends_with("/slow") ? 100ms : 5000ms}));
    Network::WaitFor(tasks);
    for (std::size_t i = 0; i < tasks.size(); ++i) {
        SCOPED_TRACE(cases[i].address);
        const HttpResponse response = tasks[i].Result();
        EXPECT_EQ(response.Status, cases[i].status);
        EXPECT_EQ(response.Body, cases[i].body);
        // Error is set exactly when there is no answer. The 500 has none.
        EXPECT_EQ(response.Error.empty(), response.HasAnswer());
    }
    // Requests with secrets can refuse redirections.
    EXPECT_EQ(
        network.Send({.Address = server.Address("/moved"), .Redirections = HttpRequest::Redirection::Refuse})
            .Status,
        302);
}

TEST(HttpClient, SendsManyAtOnceWithoutHoldingUpTheGame)
{
    // Answers wait until all requests are there.
    std::latch everybody(20);
    const LoopbackServer server([&](const LoopbackServer::Request& request) -> LoopbackServer::Answer {
        // Must come before the latch, which is used up by then and may not be counted down again.
        if (request.Path == "/last")
            return {.Delay = 10s};
        everybody.arrive_and_wait();
        return {.Body = request.Path};
    });
    Network network;
    std::vector<Task<HttpResponse>> tasks;
    for (int i = 0; i < 20; ++i)
        tasks.push_back(network.client.Send({.Address = server.Address("/" + std::to_string(i))}));
    Network::WaitFor(tasks);
    // Each answer has to reach the task that asked for it, in whatever order they come.
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(tasks[static_cast<std::size_t>(i)].Result().Body, "/" + std::to_string(i));

    // Ends at once with a request on its way.
    Launch(network.client.Send({.Address = server.Address("/last")}));
}

TEST(HttpClient, ReadsAndSendsFiles)
{
    const testing::TemporaryFolder folder;
    // Full of characters that mean something in an address. As a plain path they have to be taken
    // literally, even the "%20".
    const std::filesystem::path path = folder / "a %20 é#?.zip";
    // Starts with a zero byte and with what looks like the beginning of a form's boundary. The
    // length of 5 is given because the string would otherwise end at the zero.
    const std::string content = std::string("\0\r\n--", 5) + std::string(2'000'000, 'z');
    ASSERT_TRUE(WriteFile(path, content));
    const LoopbackServer server([](const LoopbackServer::Request& request) -> LoopbackServer::Answer {
        return {.Body = request.Headers + request.Body};
    });
    Network network;

    EXPECT_EQ(network.Send({.Address = path}).Body, content);
    EXPECT_EQ(network.Send({.Address = path}).Status, 200);
    // The same file as an escaped address: "%2520" becomes the "%20" in its name.
    EXPECT_EQ(network.Send({.Address = "file://" + (folder / "a%20%2520%20%C3%A9%23%3F.zip").string()}).Body,
              content);

    const HttpResponse sent = network.Send({.Method = HttpMethod::Post,
                                            .Address = server.Address("/logs"),
                                            .File = {{.Field = "files", .Path = path}}});
    EXPECT_NE(sent.Body.find("multipart/form-data; boundary="), std::string::npos);
    EXPECT_NE(sent.Body.find("name=\"files\"; filename=\"a %20 é#?.zip\"\r\n"), std::string::npos);
    // The content lies unchanged between the blank line after the part's headers and the closing
    // boundary.
    EXPECT_NE(sent.Body.find("\r\n\r\n" + content + "\r\n--"), std::string::npos);
    // A file that can't be read fails in Send, before a transfer is made.
    EXPECT_FALSE(network
                     .Send({.Method = HttpMethod::Post,
                            .Address = server.Address("/logs"),
                            .File = {{.Field = "files", .Path = folder / "missing"}}})
                     .HasAnswer());
}

TEST(HttpClient, SavesOnlyWhatCameInFull)
{
    const testing::TemporaryFolder folder;
    const std::string content(2'000'000, 'z');
    const LoopbackServer server([&](const LoopbackServer::Request& request) -> LoopbackServer::Answer {
        if (request.Path == "/short")
            return {.Body = content, .CutAfter = 1'000'000};
        if (request.Path == "/silent")
            return {.Delay = 10s};
        // 100 bytes a second are below the kilobyte that counts as silence, so this fails after
        // about a second, although data keeps coming.
        if (request.Path == "/dripping")
            return {.Body = content, .BytesPerSecond = 100};
        // Four megabytes against a limit of three.
        if (request.Path == "/endless")
            return {.Body = content + content};
        return {.Status = request.Path == "/good" ? 200 : 404, .Body = content};
    });
    Network network;
    // The good one comes first and leaves a file behind. The next request saves to the same path,
    // so it also has to see to it that the old file is gone.
    for (const char* path : {"/good", "/missing", "/short", "/silent", "/dripping", "/endless"}) {
        SCOPED_TRACE(path);
        const bool isGood = std::string_view(path) == "/good";
        const HttpResponse response = network.Send({.Address = server.Address(path),
                                                    .LongestSilence = 1s,
                                                    .LargestAnswer = 3'000'000,
                                                    .SaveTo = folder / "answer"});
        EXPECT_EQ(response.IsGood(), isGood);
        // With SaveTo the body goes to the file, so it is empty even for the good answer.
        EXPECT_EQ(response.Body, "");
        EXPECT_EQ(exists(folder / "answer"), isGood);
        if (isGood)
            EXPECT_EQ(ReadFile(folder / "answer"), content);
    }
    // The answer itself is good here, but its folder doesn't exist. Failing to save has to be
    // reported as an error.
    EXPECT_NE(network.Send({.Address = server.Address("/good"), .SaveTo = folder / "no/folder"}).Error, "");
}

} // namespace
} // namespace engine
