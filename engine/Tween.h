#pragma once

#include "engine/Completion.h"
#include "engine/Ease.h"
#include "engine/Types.h"

#include <cstdint>
#include <functional>
#include <span>

namespace engine {

enum class Loop { Restart, Yoyo, Incremental };

inline constexpr int Endless = -1;

// Refers to a change of values over game time, which runs by itself from the frame in which it was made.
// Letting go of the tween doesn't end it; it ends with the container of its target. It reads its start values
// when it starts, after its delay. Of two that change one value, the one made later writes last.
//
// Awaiting a tween ends when it is completed or killed, within the call that kills it. Where the target
// itself is destroyed, its tweens end without their callbacks, and who awaited them goes on in the next
// frame.
class Tween {
public:
    using Action = std::function<void()>;

    // One that has ended.
    Tween() = default;

    // The setters answer the tween itself, and do nothing to one that has ended.
    Tween& SetEase(Ease ease);
    Tween& SetDelay(Seconds delay);
    Tween& SetLoops(int count, Loop loop = Loop::Restart);
    // What Kill and its like by target object mean by this tween.
    Tween& SetTarget(const void* target);
    Tween& OnStart(Action action);
    Tween& OnUpdate(Action action);
    Tween& OnComplete(Action action);
    // Also when completed.
    Tween& OnKill(Action action);

    // A sequence of this one and the next.
    Tween Then(Tween next);
    // Both at the same time.
    Tween With(Tween other);

    bool IsPlaying() const;
    // With all loops, but without the delay.
    Seconds Duration() const;
    // From 0 to 1, with all loops.
    float Progress() const;

    // Stops where it stands.
    void Kill();
    // Jumps to the end, with its callbacks.
    void Complete();

    Completion::Awaiter operator co_await() const;
    // Cancelling kills the tween.
    class CancellableWait;
    CancellableWait Or(const Cancellation& cancellation) const;

    enum class Callbacks { Run, Skip };

    // All tweens of a target, those inside sequences too; a sequence of which nothing else is left goes with
    // them. First they are all taken out, then their awaiters go on; what these start stays.
    static void Kill(const void* target);
    static void Complete(const void* target, Callbacks onComplete = Callbacks::Run);
    static bool IsTweening(const void* target);
    // All of a container and those below it; their awaiters never go on.
    static void Drop(const Container& container);

    // Nothing but time: a pause in a sequence, or something to await.
    static Tween Pause(Seconds duration);
    // An action at its point of a sequence.
    static Tween Call(Action action);
    // Any value. The functions run in every frame, so that captures beyond two words cost an allocation once.
    // For whole numbers beyond some millions, tween the way to them from 0 to 1.
    static Tween To(std::function<float()> read, std::function<void(float)> write, float to, Seconds duration,
                    Ease ease = {});

    // For the engine's components, without allocation: up to four floats that belong to the target.
    struct Property {
        Vec4 (*Read)(void* target);
        void (*Write)(void* target, const Vec4& value);
    };
    static Tween To(void* target, const Property& property, const Vec4& to, Seconds duration, Ease ease = {});
    // The end is relative to the value at the start, also past it: a turn by 720 degrees.
    static Tween By(void* target, const Property& property, const Vec4& by, Seconds duration, Ease ease = {});
    // To an angle in degrees, the short way round.
    static Tween Turn(void* target, const Property& property, float to, Seconds duration, Ease ease = {});
    // From where it is through all points at an even speed, on a Catmull-Rom curve.
    static Tween Along(void* target, const Property& property, std::span<const Vec4> points, Seconds duration,
                       Ease ease = {});
    // Springs out by the amount and swings back, vibrato times a second, but at least out and back.
    // Elasticity from 0 to 1 is how far it swings to the other side.
    static Tween Punch(void* target, const Property& property, const Vec4& amount, Seconds duration,
                       int vibrato = 10, float elasticity = 1);

    // Harmonic swings go from side to side with the same strength; full ones are chance in both.
    enum class Randomness { Full, Harmonic };
    enum class Fading { Off, On };
    struct ShakeData {
        Vec4 Strength{1, 1, 0, 0};
        // Swings a second.
        int Vibrato = 10;
        // How far each swing may turn away from the last one's line.
        float RandomnessDegrees = 90;
        Fading fading = Fading::On;
        Randomness randomness = Randomness::Full;
    };
    static Tween Shake(void* target, const Property& property, const ShakeData& shake, Seconds duration);

    // For the engine's own parts: the target is being destroyed.
    static void LoseTarget(const void* target);

protected:
    friend class TweenRunner;
    Tween(std::uint32_t place, std::uint32_t generation) : _place(place), _generation(generation) {}

    Completion& End() const;

    std::uint32_t _place = 0;
    std::uint32_t _generation = 0;
};

class Tween::CancellableWait : public Completion::Awaiter {
public:
    CancellableWait(const Tween& tween, const Cancellation& cancellation)
        : Awaiter(tween.End(), cancellation), _tween(tween)
    {
    }
    void await_resume();

private:
    Tween _tween;
};

// Tweens one after the other or side by side, itself a tween. Those that join it no longer run by themselves;
// their delays and loops count as they are then, and none may be endless.
class Sequence : public Tween {
public:
    Sequence();

    Sequence& Append(Tween tween);
    // Together with the one appended last.
    Sequence& Join(Tween tween);
    Sequence& Insert(Seconds at, Tween tween);
    Sequence& AppendInterval(Seconds pause);
    Sequence& AppendCall(Action action);
};

} // namespace engine
