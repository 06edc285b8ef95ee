#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

#include <chrono>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Clock;
class Device;
} // namespace engine

namespace game {

class QualityTiers;
struct ApplicationFocusChangedSignal;
struct SceneChangedSignal;

// How smoothly a scene ran, in frames a second.
struct AnalyticsFPSSignal {
    static constexpr int NoSample = 999;

    // "gameplay" or "meta".
    std::string Scene;
    bool IsWin = false;
    bool IsNextEpisode = false;

    // Whole seconds.
    float TimeSpent = 0;
    int Avg = 0;
    int Min = NoSample;
    int Median = NoSample;
    // Number of samples below 45 frames a second.
    int Under45 = 0;
    int QualityTier = 0;
    std::string Battery;
};

// Takes samples of the frame rate while a scene is shown. The time in which the player is elsewhere doesn't
// count.
class FPSChecker : public Initializable, public Tickable {
public:
    void Initialize() override;
    void Tick() override;

    // Ends the measurement and fires `report`, completed with the measured values. Further calls do nothing
    // until the next scene is shown.
    void CalculateFPS(AnalyticsFPSSignal report);

private:
    void OnSceneChanged(const SceneChangedSignal&);
    void OnFocusChanged(const ApplicationFocusChangedSignal& signal);
    void BeginSample();
    void Measure(AnalyticsFPSSignal& report) const;

    SignalBus& _bus = inject;
    Clock& _clock = inject;
    Device& _device = inject;
    QualityTiers& _qualityTiers = inject;

    bool _isActive = false;
    // When the game lost the focus. Empty while it has the focus.
    std::optional<std::chrono::milliseconds> _pauseStart;
    // Times of the Clock, because game time cuts long frames short.
    std::chrono::milliseconds _start{0};
    std::chrono::milliseconds _sampleStart{0};
    int _frames = 0;
    // The latest ones, in a ring.
    std::vector<float> _samples;
    std::size_t _nextSample = 0;
};

} // namespace game
