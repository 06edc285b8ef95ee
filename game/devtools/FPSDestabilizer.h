#pragma once

#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Task.h"

namespace engine {
class FrameClock;
}

namespace game {

using namespace engine;

class GlobalPrefs;

// Makes frames come irregularly, to show how the game copes: slow ones for a while, then the usual ones, then
// slow ones again. The limits are stored on the device. With the default limits the frame rate changes in
// each frame.
class FPSDestabilizer {
public:
    static constexpr int DefaultFPS = 60;

    // Always off after a restart.
    bool IsActive() const { return _isActive; }
    void SetActive(bool isActive);

    int MinUnstableFPS() const;
    int MaxUnstableFPS() const;
    void SetUnstableFPS(int min, int max);

    // A duration in game time, drawn anew between Min and Max for each phase.
    struct Range {
        Seconds Min{0};
        Seconds Max{0};
    };
    Range UnstableDuration() const;
    Range StableDuration() const;
    void SetUnstableDuration(Range range);
    void SetStableDuration(Range range);

private:
    Task<> Destabilize(Cancellation end);
    Range GetRange(std::string_view minKey, std::string_view maxKey) const;
    void SetRange(std::string_view minKey, std::string_view maxKey, Range range);

    FrameClock& _frameClock = inject;
    GlobalPrefs& _globalPrefs = inject;

    bool _isActive = false;
    CancellationSource _end;
};

} // namespace game
