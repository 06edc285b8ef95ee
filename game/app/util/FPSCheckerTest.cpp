/*
 * Plays a scene with known frame times and compares the report with figures worked out by hand.
 * The container gets the checker and a listener that keeps the reports, so what is tested is the
 * signal that others would receive.
 */
#include "app/util/FPSChecker.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace std::chrono;

struct Analytics : Initializable {
    SignalBus& bus = inject;
    std::vector<AnalyticsFPSSignal> reports;

    void Initialize() override { bus.Subscribe(this, &Analytics::OnReport); }
    void OnReport(const AnalyticsFPSSignal& report) { reports.push_back(report); }
};

TEST(FPSChecker, ReportsOnceForEachScene)
{
    TestProcess process([](Container& container) {
        container.Signals().Declare<AnalyticsFPSSignal>();
        container.Add<FPSChecker>();
        container.Add<Analytics>();
    });
    auto& checker = process.Get<FPSChecker>();
    const auto& reports = process.Get<Analytics>().reports;
    process.device.CurrentBattery = {.State = BatteryState::Discharging, .Level = 0.573f};

    // No scene has been shown yet, so nothing is fired.
    checker.CalculateFPS({.Scene = "meta"});
    EXPECT_TRUE(reports.empty());

    process.Bus().Fire(SceneChangedSignal{.Next = SceneType::Game});
    // Two seconds of 100 frames, one of 20, and a frame that takes half a second.
    for (int i = 0; i < 200; ++i)
        process.Run(10ms);
    // The fast frames gave 8 samples of 100. These give 4 of 20, five frames in each 250 ms, and
    // the long frame gives one of 2.
    for (int i = 0; i < 20; ++i)
        process.Run(50ms);
    process.Run(500ms);
    process.lifecycle.SetFocused(false);
    // This hour must show up neither in the time nor in the samples.
    process.Run(1h);
    process.lifecycle.SetFocused(true);
    checker.CalculateFPS({.Scene = "gameplay", .IsWin = true});
    checker.CalculateFPS({.Scene = "gameplay"});
    ASSERT_EQ(reports.size(), 1u);
    const AnalyticsFPSSignal& report = reports.front();
    EXPECT_EQ(report.Scene, "gameplay");
    EXPECT_TRUE(report.IsWin);
    // 2 s, 1 s and 0.5 s make 3.5, cut to whole seconds.
    EXPECT_EQ(report.TimeSpent, 3);
    EXPECT_EQ(report.Min, 2);
    // Of 13 sorted samples the one at index 6 counts: after the 2 and four 20s it is a 100.
    EXPECT_EQ(report.Median, 100);
    EXPECT_EQ(report.Under45, 5);
    EXPECT_EQ(report.Battery, "57.3(Discharging)");

    process.Bus().Fire(SceneChangedSignal{.Next = SceneType::Meta});
    // The samples of the scene before are gone, and no frame has passed since.
    checker.CalculateFPS({.Scene = "meta"});
    EXPECT_EQ(reports.back().Median, AnalyticsFPSSignal::NoSample);
}

} // namespace
} // namespace game
