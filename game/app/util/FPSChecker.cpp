/*
 * Measures the frame rate of a scene and reports it once. A scene change starts the measurement,
 * Tick counts frames and closes a sample after at least 250 ms, and CalculateFPS sums the samples
 * up and stops. Losing the focus halts the counting until it returns.
 */
#include "app/util/FPSChecker.h"

#include "app/Signals.h"
#include "app/util/QualityTiers.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <fmt/format.h>
#include <numeric>
#include <utility>

namespace game {

namespace {

constexpr auto SampleTime = 250ms;
// At 250 ms or more each, these cover at least the latest 64 seconds.
constexpr std::size_t MostSamples = 256;
constexpr float Fluent = 45;

std::string ToText(const Battery& battery)
{
    // The names are indexed by the value of the battery's state, so their order must match the
    // enum.
    constexpr std::array states{"Unknown", "Charging", "Discharging", "NotCharging", "Full"};
    return fmt::format("{}({})", std::round(battery.Level * 1000) / 10,
                       states[static_cast<std::size_t>(battery.State)]);
}

} // namespace

void FPSChecker::Initialize()
{
    _bus.Subscribe(this, &FPSChecker::OnSceneChanged);
    _bus.Subscribe(this, &FPSChecker::OnFocusChanged);
}

void FPSChecker::OnSceneChanged(const SceneChangedSignal&)
{
    _isActive = true;
    _start = _clock.SinceBoot();
    _samples.clear();
    _nextSample = 0;
    BeginSample();
}

void FPSChecker::BeginSample()
{
    _sampleStart = _clock.SinceBoot();
    _frames = 0;
}

void FPSChecker::OnFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    if (!signal.IsFocused) {
        _pauseStart = _clock.SinceBoot();
    } else if (_pauseStart) {
        // Moving the start on by the length of the pause keeps it out of TimeSpent. The sample
        // that was interrupted is thrown away.
        _start += _clock.SinceBoot() - *std::exchange(_pauseStart, std::nullopt);
        BeginSample();
    }
}

void FPSChecker::Tick()
{
    if (!_isActive || _pauseStart)
        return;
    _frames += Frame::IsShown();
    const std::chrono::milliseconds now = _clock.SinceBoot();
    if (now - _sampleStart < SampleTime)
        return;
    // Divides by the time that really passed, which may be far over 250 ms: one frame in 500 ms
    // gives 2, not 4.
    const float sample =
        static_cast<float>(_frames) / std::chrono::duration<float>(now - _sampleStart).count();
    if (_samples.size() < MostSamples)
        _samples.push_back(sample);
    else
        _samples[_nextSample++ % MostSamples] = sample;
    BeginSample();
}

void FPSChecker::CalculateFPS(AnalyticsFPSSignal report)
{
    // Clearing the flag here is what makes a second call do nothing.
    if (!std::exchange(_isActive, false))
        return;
    Measure(report);
    _bus.TryFire(report);
}

void FPSChecker::Measure(AnalyticsFPSSignal& report) const
{
    // The division of durations is one of integers and drops the fraction: 3.5 s gives 3.
    report.TimeSpent = static_cast<float>((_clock.SinceBoot() - _start) / 1s);
    report.QualityTier = static_cast<int>(_qualityTiers.MemoryTier());
    report.Battery = ToText(_device.battery());
    // Without samples Avg stays 0, and Min and Median stay NoSample.
    if (_samples.empty())
        return;

    // A copy is sorted, since the ring needs its order of time.
    std::vector<float> sorted = _samples;
    std::ranges::sort(sorted);
    const auto round = [](float value) { return static_cast<int>(std::nearbyint(value)); };
    report.Avg =
        round(std::accumulate(sorted.begin(), sorted.end(), 0.0f) / static_cast<float>(sorted.size()));
    report.Min = round(sorted.front());
    report.Median = round(sorted[sorted.size() / 2]);
    // The position of the first sample of 45 or more equals the number below it.
    report.Under45 = static_cast<int>(std::ranges::lower_bound(sorted, Fluent) - sorted.begin());
}

} // namespace game
