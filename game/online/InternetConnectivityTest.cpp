/*
 * Runs InternetConnectivity against a local server whose status the test changes from 204 to 500
 * to 200. The Listener writes down the signals in their order, and the server counts the requests,
 * so the test sees both how often the device asks and what it tells.
 */
#include "online/InternetConnectivity.h"

#include "app/BuildData.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/LoopbackServer.h"
#include "online/OnlineSignals.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

#include <atomic>

namespace game {
namespace {

using engine::testing::LoopbackServer;

struct Listener {
    explicit Listener(SignalBus& bus)
    {
        bus.Subscribe(this, &Listener::OnChanged);
        bus.Subscribe<InternetConnectivityRestoredOnApplicationFocusSignal>(this, &Listener::OnRestored);
    }
    void OnChanged(const InternetConnectivityStatusChangedSignal& signal)
    {
        Changes += signal.IsOnline ? "online " : "offline ";
    }
    void OnRestored() { Changes += "restored "; }

    std::string Changes;
};

TEST(InternetConnectivity, LooksOnceAMinuteAndWhenThePlayerComesBack)
{
    const engine::testing::CaughtLog log;
    std::atomic<int> looks = 0, status = 204;
    const LoopbackServer server([&](const LoopbackServer::Request&) -> LoopbackServer::Answer {
        ++looks;
        return {.Status = status};
    });
    TestProcess process;
    // Needed before the first frame: with an empty address the first check would end without a
    // request, and the next one would come a minute later.
    process.Get<BuildData>().ConnectivityCheck = server.Address("/");
    Listener listener(process.Bus());
    const auto& connectivity = process.Get<InternetConnectivity>();
    const auto runUntil = [&](bool isOnline) {
        return process.WaitUntil([&] { return connectivity.IsOnline() == isOnline; });
    };

    EXPECT_FALSE(connectivity.IsOnline());
    ASSERT_TRUE(runUntil(true));
    EXPECT_EQ(looks, 1);
    status = 500;
    process.lifecycle.SetFocused(false);
    process.lifecycle.SetFocused(true);
    ASSERT_TRUE(runUntil(false));
    EXPECT_EQ(looks, 2);
    status = 200;
    // 700 steps of 100 ms are 70 s: more than one interval of 60 s, less than two, so exactly one
    // more request.
    for (int i = 0; i < 700; ++i)
        process.Run(std::chrono::milliseconds(100));
    ASSERT_TRUE(runUntil(true));
    EXPECT_EQ(looks, 3);
    process.lifecycle.SetFocused(false);
    process.lifecycle.SetFocused(true);
    // The return with status 500 gives only "offline", and the last one only "restored", because
    // the state was already online.
    EXPECT_TRUE(process.WaitUntil([&] { return listener.Changes == "online offline online restored "; }))
        << listener.Changes;
}

} // namespace
} // namespace game
