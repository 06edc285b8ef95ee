/*
 * Sends a log to a loopback server that refuses it, then checks the results, the archive and what
 * is left on the disk. Two listeners of WillSendLogsSignal join the process, and what one of them
 * logs has to be in the archive although the other throws. The server's callback keeps the body
 * and headers of the request, from which the test cuts out the zip and compares its one file with
 * the log that went on growing.
 */
#include "app/logging/LogService.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Archive.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/LoopbackServer.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using engine::testing::LoopbackServer;

// Writes down where the game stands before the log is sent.
struct Reporter : Initializable {
    SignalBus& bus = inject;

    void Initialize() override { bus.Subscribe<WillSendLogsSignal>(this, &Reporter::Report); }
    void Report() { Log::I("Reporter", "level 12"); }
};

struct FaultyReporter : Initializable {
    SignalBus& bus = inject;

    void Initialize() override { bus.Subscribe<WillSendLogsSignal>(this, &FaultyReporter::Report); }
    void Report() { throw std::runtime_error("there is no level"); }
};

TEST(LogService, SendsTheLogAndGoesOnWithIt)
{
    // One listener of the signal throws.
    const engine::testing::CaughtLog log;
    std::string sent, headers;
    const LoopbackServer server([&](const LoopbackServer::Request& request) -> LoopbackServer::Answer {
        sent = request.Body;
        headers = request.Headers;
        // The delay keeps the first request under way while the test makes its third call, and the
        // status makes the first result false.
        return {.Status = 500, .Delay = 50ms};
    });
    TestProcess process([](Container& container) {
        container.Add<FaultyReporter>();
        container.Add<Reporter>();
    });
    auto& logs = process.Get<LogService>();
    const HttpRequest request{.Address = server.Address("/save?accountId=7"),
                              .Headers = {{"zr-device-id", "tablet"}}};

    Log::I("Test", "before");
    // The archive holds the log as it stands at this call, so the next line must be missing from
    // it.
    const Task<bool> sending = logs.SendLogs(request);
    Log::I("Test", "meanwhile");
    // The result is read without running the process, so the refusal has to be there at once.
    EXPECT_FALSE(logs.SendLogs(request).Result());
    const std::filesystem::path packed = process.folders.Cache / "Logs.zip";
    ASSERT_TRUE(process.WaitUntil([&] { return exists(packed); }));
    EXPECT_FALSE(logs.SendLogs(request).Result());
    // A call that is turned away must not delete the archive of the one under way.
    EXPECT_TRUE(exists(packed));
    ASSERT_TRUE(process.WaitUntil([&] { return sending.IsFinished(); }));
    // The server doesn't take it.
    EXPECT_FALSE(sending.Result());
    EXPECT_FALSE(exists(packed));
    process.Stop();

    EXPECT_NE(headers.find("zr-device-id: tablet"), std::string::npos);
    // A zip begins with these four bytes. It ends before the last line break with two dashes,
    // where the closing boundary of the multipart body starts.
    const std::size_t begin = sent.find("PK\3\4");
    ASSERT_NE(begin, std::string::npos);
    ASSERT_TRUE(WriteFile(process.folder / "sent.zip", sent.substr(begin, sent.rfind("\r\n--") - begin)));
    const std::optional<Archive> archive = Archive::Open(process.folder / "sent.zip");
    ASSERT_TRUE(archive && archive->Names().size() == 1);
    const std::string name = archive->Names().front();
    const std::string before = *archive->Read(name);
    EXPECT_NE(before.find("[Test] before"), std::string::npos) << before;
    EXPECT_NE(before.find("[Reporter] level 12"), std::string::npos) << before;
    EXPECT_EQ(before.find("meanwhile"), std::string::npos);

    const std::string all = *ReadFile(process.folders.Data / "Logs" / name);
    EXPECT_TRUE(all.starts_with(before));
    EXPECT_LT(all.find("[Test] meanwhile"), all.find("answered with 500")) << all;
}

} // namespace
} // namespace game
