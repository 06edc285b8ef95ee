#pragma once

#include "engine/Types.h"
#include "engine/tasks/Completion.h"
#include "engine/tweens/Ease.h"

#include <cstdint>
#include <functional>
#include <span>

namespace engine {

enum class Loop { Restart, Yoyo, Incremental };

inline constexpr int Endless = -1;

// A change of a value over game time:
//
//     transform().ScaleTo(1.2f, 0.3s, Ease::OutBack()).SetDelay(0.1s);
//     co_await _label.FadeTo(0, 0.2s);
//
// A tween runs by itself from the frame in which it was made; a `Tween` only refers to it, so it needn't be
// kept. It reads its start value when it starts, after its delay. Of two tweens that change the same value,
// the one made later wins.
//
// Tasks that await a tween resume when it is completed or killed, within the call that kills it. When the
// target is destroyed, its tweens end without callbacks, and tasks that await them resume in the next frame.
class Tween {
public:
    using Action = std::function<void()>;

    // A tween that has ended.
    Tween() = default;

    // The setters do nothing to a tween that has ended.
    Tween& SetEase(Ease ease);
    Tween& SetDelay(Seconds delay);
    Tween& SetLoops(int count, Loop loop = Loop::Restart);
    // The object by which Kill(target), Complete(target) and IsTweening(target) find this tween. By default
    // it is the object that the tween changes.
    Tween& SetTarget(const void* target);
    Tween& OnStart(Action action);
    Tween& OnUpdate(Action action);
    Tween& OnComplete(Action action);
    // Called when the tween is killed and when it is completed.
    Tween& OnKill(Action action);

    // A sequence of this tween and the next.
    Tween Then(Tween next);
    // Plays both at the same time.
    Tween With(Tween other);

    bool IsPlaying() const;
    // Includes all loops, but not the delay.
    Seconds Duration() const;
    // From 0 to 1 over all loops.
    float Progress() const;

    // Ends the tween. The value stays as it is now.
    void Kill();
    // Jumps to the end, with its callbacks.
    void Complete();

    Completion::Awaiter operator co_await() const;
    // Cancelling kills the tween.
    class CancellableWait;
    CancellableWait Or(const Cancellation& cancellation) const;

    enum class Callbacks { Run, Skip };

    // Ends all tweens of a target, also those inside sequences, and sequences that have nothing left to do.
    // Tasks that await them resume after all have ended; tweens that they start keep running.
    static void Kill(const void* target);
    static void Complete(const void* target, Callbacks onComplete = Callbacks::Run);
    static bool IsTweening(const void* target);

    // A tween that changes nothing: for a pause in a sequence, or to be awaited.
    static Tween Pause(Seconds duration);
    // A tween that only calls the action, for a sequence.
    static Tween Call(Action action);
    // Changes any value by two functions, which are called in every frame. A float holds whole numbers only
    // up to some millions; for larger ones, tween the way to them from 0 to 1.
    static Tween To(std::function<float()> read, std::function<void(float)> write, float to, Seconds duration,
                    Ease ease = {});

    // Reads and writes up to four floats of the target, without the allocations of std::function.
    struct Property {
        Vec4 (*Read)(void* target);
        void (*Write)(void* target, const Vec4& value);
    };
    static Tween To(void* target, const Property& property, const Vec4& to, Seconds duration, Ease ease = {});
    // Adds to the value that the target has at the start: a turn by 720 degrees.
    static Tween By(void* target, const Property& property, const Vec4& by, Seconds duration, Ease ease = {});
    // To an angle in degrees, the short way round.
    static Tween Turn(void* target, const Property& property, float to, Seconds duration, Ease ease = {});
    // From the current value through all points at constant speed (Catmull-Rom).
    static Tween Along(void* target, const Property& property, std::span<const Vec4> points, Seconds duration,
                       Ease ease = {});
    // Springs out by the amount and swings back, vibrato times a second, but at least out and back.
    // Elasticity from 0 to 1 is how far it swings to the other side.
    static Tween Punch(void* target, const Property& property, const Vec4& amount, Seconds duration,
                       int vibrato = 10, float elasticity = 1);

    // Harmonic swings are all equally strong; the strength of Full ones varies by chance.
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

    // For the engine only, when the target is being destroyed.
    static void LoseTarget(const void* target);

protected:
    friend class TweenRunner;
    Tween(std::uint32_t slot, std::uint32_t generation) : _slot(slot), _generation(generation) {}

    Completion& End() const;

    std::uint32_t _slot = 0;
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

// Tweens one after the other or side by side; itself a tween. Set the delay and loops of a tween before
// adding it. Adding an endless tween throws.
class Sequence : public Tween {
public:
    Sequence();

    Sequence& Append(Tween tween);
    // Starts the tween together with the one that was added last.
    Sequence& Join(Tween tween);
    Sequence& Insert(Seconds at, Tween tween);
    Sequence& AppendInterval(Seconds pause);
    Sequence& AppendCall(Action action);
};

} // namespace engine
