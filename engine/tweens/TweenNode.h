#pragma once

#include "engine/container/Container.h"
#include "engine/tweens/Tween.h"
#include "engine/tweens/TweenCurves.h"

#include <optional>

namespace engine {

struct StepLink : Link {};
struct TargetLink : Link {};
struct ObjectLink : Link {};

// Data that only few tweens need. Callbacks end with the container whose code set them.
class TweenExtras final : public Bound {
public:
    void Set(Tween::Action TweenExtras::* action, Tween::Action value);
    void Call(const Tween::Action TweenExtras::* action) const;
    void Clear();
    // The callback that closes the container may be one of these, so they are only silenced.
    void End() override { _isSilent = true; }

    Tween::Action OnStart, OnUpdate, OnComplete, OnKill;
    std::function<float()> Read;
    std::function<void(float)> Write;
    TweenPath path;
    Shaking shaking;
    int Cycles = 1;
    float Elasticity = 1;

private:
    Container* _owner = nullptr;
    bool _isSilent = false;
};

// A tween as it runs. Those of a sequence are its children, sorted by when they begin.
class TweenNode final : public Bound, public StepLink, public TargetLink, public ObjectLink {
public:
    enum class Kind : std::uint8_t { Pause, To, By, Turn, Punch, Shake, Along, Sequence };

    TweenNode(std::uint32_t slot, std::uint32_t generation) : Slot(slot), Generation(generation) {}

    void End() override;

    // Infinite for an endless one.
    float Total() const;
    // Lets an endless tween end with its present loop.
    void MakeFinite();
    void SkipCompletion();
    struct Moment {
        int InLoop;
        // The time since the loop began, and the same from 0 to 1.
        float Position;
        float Progress;
    };
    Moment MomentAt(float time) const;
    bool IsBackwards(int inLoop) const { return loop == Loop::Yoyo && (inLoop & 1) != 0; }
    // Whether it, or something in it, still changes a value.
    bool HasPurpose() const;

    void ReadStart();
    void Write(float progress, int inLoop) const;
    void Call(const Tween::Action TweenExtras::* action) const
    {
        if (extras != nullptr)
            extras->Call(action);
    }

    Kind kind = Kind::Pause;
    Loop loop = Loop::Restart;
    bool HasStarted = false;
    // Whether From is set. It is read after OnStart, which may still change it.
    bool KnowsStart = false;
    // In a sequence: whether the tween has reached its end. The next loop plays it again.
    bool HasArrived = false;
    bool IsOver = false;
    // Whether the callbacks of the end have run or must never run.
    bool IsTold = false;
    bool SkipsCompletion = false;

    float Elapsed = 0, Delay = 0, Duration = 0;
    // The time up to which the tween was played, without the delay.
    float Time = 0;
    int Loops = 1;
    Ease ease;
    void* Object = nullptr;
    Tween::Property property{};
    Vec4 From{0}, To{0};
    // The value or change that the caller gave. To is computed from it at the start.
    Vec4 Amount{0};

    const void* Target = nullptr;
    Container* Owner = nullptr;
    TweenExtras* extras = nullptr;
    std::optional<Completion> Ended;

    TweenNode *Parent = nullptr, *FirstChild = nullptr, *LastChild = nullptr;
    TweenNode *Next = nullptr, *Previous = nullptr;
    // The time in its sequence at which the tween begins.
    float At = 0;

    // For a sequence: the current loop, and the start of the tween added last. Unless SetTarget() was called,
    // a sequence has the target that all its tweens share, or none, and their innermost container.
    int CurrentLoop = 0;
    float LastAt = 0;
    bool HasMembers = false;
    bool HasOwnTarget = false;

    std::uint32_t Slot;
    std::uint32_t Generation;
    // How many users keep this node in memory after its end.
    int Users = 0;
};

} // namespace engine
