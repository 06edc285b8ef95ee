/*
 * Works out for a single tween which loop and progress a time stands for, and which value to write
 * for them. ReadStart() must have set From and To before Write() can go between them, and
 * MomentAt() supplies what Write() takes. Ending is left to the runner, since a node can have
 * children and users that still need it.
 */
#include "engine/tweens/TweenNode.h"

#include "engine/tweens/TweenRunner.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

// All actions share one owner: Call() runs each of them with the container that was current at the
// latest Set().
void TweenExtras::Set(Tween::Action TweenExtras::* action, Tween::Action value)
{
    this->*action = std::move(value);
    _owner = Container::Current();
    if (_owner != nullptr)
        _owner->Own(*this);
}

void TweenExtras::Call(const Tween::Action TweenExtras::* action) const
{
    if (_isSilent || !(this->*action))
        return;
    const Container::Running running(_owner);
    (this->*action)();
}

// The object goes to another tween afterwards, so no callback, accessor or point may remain.
void TweenExtras::Clear()
{
    Leave();
    _owner = nullptr;
    _isSilent = false;
    OnStart = OnUpdate = OnComplete = OnKill = nullptr;
    Read = nullptr;
    Write = nullptr;
    path.Clear();
}

void TweenNode::End()
{
    TweenRunner::Get().Drop(*this);
}

// Infinity lets the runner compare and clamp an endless tween like any other, as no time reaches
// it.
float TweenNode::Total() const
{
    return Loops < 0 ? std::numeric_limits<float>::infinity() : Duration * static_cast<float>(Loops);
}

// At time 5 with a duration of 2, the third loop is playing, so Loops becomes 3 and Total() 6.
void TweenNode::MakeFinite()
{
    if (Loops < 0)
        Loops = Duration > 0 ? static_cast<int>(std::max(Time, 0.0f) / Duration) + 1 : CurrentLoop + 1;
}

void TweenNode::SkipCompletion()
{
    SkipsCompletion = true;
    for (TweenNode* child = FirstChild; child != nullptr; child = child->Next)
        child->SkipCompletion();
}

// With duration 2 and 3 loops, time 5 is loop 2 at position 1. Time 6 stays in loop 2 with
// progress 1, or the value would jump back to the start.
TweenNode::Moment TweenNode::MomentAt(float time) const
{
    if (Duration <= 0)
        return {.InLoop = Loops < 0 ? CurrentLoop + 1 : Loops - 1, .Position = 0, .Progress = 1};
    const int inLoop = static_cast<int>(time / Duration);
    if (Loops >= 0 && inLoop >= Loops)
        return {.InLoop = Loops - 1, .Position = Duration, .Progress = 1};
    const float position = std::max(time - static_cast<float>(inLoop) * Duration, 0.0f);
    return {.InLoop = inLoop, .Position = position, .Progress = position / Duration};
}

bool TweenNode::HasPurpose() const
{
    if (IsOver || kind != Kind::Sequence)
        return !IsOver && kind != Kind::Pause;
    for (const TweenNode* child = FirstChild; child != nullptr; child = child->Next)
        if (child->HasPurpose())
            return true;
    return false;
}

void TweenNode::ReadStart()
{
    if (property.Read == nullptr)
        return;
    From = property.Read(Object);
    To = kind == Kind::By ? From + Amount : Amount;
    // From 350 to 10 degrees the remainder is 20, so From becomes -10, which is the same angle,
    // and the value rises by 20.
    if (kind == Kind::Turn)
        From.x = To.x - std::remainder(To.x - From.x, 360.0f);
    if (kind == Kind::Along)
        extras->path.Begin(From);
}

void TweenNode::Write(float progress, int inLoop) const
{
    if (property.Write == nullptr)
        return;
    // The progress is mirrored before easing, so a yoyo goes back along the curve it came by.
    const float eased = ease(IsBackwards(inLoop) ? 1 - progress : progress);
    Vec4 value;
    switch (kind) {
    case Kind::Punch:
        value = From + Amount * PunchAt(eased, extras->Cycles, extras->Elasticity);
        break;
    case Kind::Shake:
        value = From + Amount * extras->shaking.At(eased);
        break;
    case Kind::Along:
        value = extras->path.At(eased);
        break;
    default:
        // Some curves end a hair beside 1, where an alpha of 1 is expected.
        value = std::abs(eased - 1) < 1e-6f ? To : From + (To - From) * eased;
        // From 0 to 10, the middle of loop 2 gives 5 + 20.
        if (loop == Loop::Incremental)
            value += (To - From) * static_cast<float>(inLoop);
    }
    property.Write(Object, value);
}

} // namespace engine
