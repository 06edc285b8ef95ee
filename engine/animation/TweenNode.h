#pragma once

#include "engine/Container.h"
#include "engine/Tween.h"
#include "engine/animation/TweenCurves.h"

#include <optional>

namespace engine {

struct StepLink : Link {};
struct TargetLink : Link {};
struct ObjectLink : Link {};

// What only few tweens have. Callbacks end with the container whose code set them.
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
    Curve curve;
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

    TweenNode(std::uint32_t place, std::uint32_t generation) : Place(place), Generation(generation) {}

    void End() override;

    // Infinite for an endless one.
    float Total() const;
    // An endless one ends with the loop that it is in.
    void MakeFinite();
    void SkipCompletion();
    struct Moment {
        int InLoop;
        // Since the loop began, and as a part of it.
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
    // After the callback of the start, which may still move things.
    bool KnowsStart = false;
    // In a sequence: it is at the end of its own time.
    bool HasArrived = false;
    bool IsOver = false;
    // Its callbacks know that it is over, or will never know.
    bool IsTold = false;
    bool SkipsCompletion = false;

    float Elapsed = 0, Delay = 0, Duration = 0;
    // What it was played to, without the delay.
    float Time = 0;
    int Loops = 1;
    Ease ease;
    void* Object = nullptr;
    Tween::Property property{};
    Vec4 From{0}, To{0};
    // What it was asked for, from which the end follows when it starts.
    Vec4 Amount{0};

    const void* Target = nullptr;
    Container* Owner = nullptr;
    TweenExtras* extras = nullptr;
    std::optional<Completion> Ended;

    TweenNode *Parent = nullptr, *FirstChild = nullptr, *LastChild = nullptr;
    TweenNode *Next = nullptr, *Previous = nullptr;
    // When it begins in its sequence.
    float At = 0;

    // Of a sequence: the loop that it is in, and where the one appended last begins. It has the target and
    // the container of what it changes, unless it was given a target.
    int CurrentLoop = 0;
    float LastAt = 0;
    bool HasMembers = false;
    bool HasOwnTarget = false;

    std::uint32_t Place;
    std::uint32_t Generation;
    // How many on the stack work with it.
    int Users = 0;
};

} // namespace engine
