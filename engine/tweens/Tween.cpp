/*
 * Implements tweens as handles to nodes that the one TweenRunner keeps. The functions that make a
 * tween add a node, fill it and return its handle. Later calls look the node up again through that
 * handle, and once it is gone they do nothing or answer as for a tween that has ended. Callbacks,
 * paths and shakes are kept in extras beside the node. A sequence is a node too, to which the
 * runner joins others at given times.
 */
#include "engine/tweens/Tween.h"

#include "engine/tweens/TweenRunner.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace engine {

namespace {

using Kind = TweenNode::Kind;

TweenRunner& Runner()
{
    return TweenRunner::Get();
}

// Gives null once the node is gone, which callers have to expect at any time after the tween was
// made.
TweenNode* Find(const Tween& tween)
{
    return Runner().Find(tween);
}

Tween Add(Kind kind, void* target, const Tween::Property& property, const Vec4& amount, Seconds duration,
          Ease ease)
{
    TweenNode& node = Runner().Add(kind, target, property, amount, duration);
    node.ease = ease;
    return TweenRunner::HandleOf(node);
}

// The member pointer tells which callback to set. An action for a tween that is already gone is
// dropped without a call, even one for OnComplete.
void SetAction(const Tween& tween, Tween::Action TweenExtras::* action, Tween::Action value)
{
    if (TweenNode* node = Find(tween))
        Runner().ExtrasOf(*node).Set(action, std::move(value));
}

} // namespace

Tween& Tween::SetEase(Ease ease)
{
    if (TweenNode* node = Find(*this))
        node->ease = ease;
    return *this;
}

Tween& Tween::SetDelay(Seconds delay)
{
    // A negative delay counts as none.
    if (TweenNode* node = Find(*this))
        node->Delay = std::max(delay.count(), 0.0f);
    return *this;
}

Tween& Tween::SetLoops(int count, Loop loop)
{
    if (TweenNode* node = Find(*this)) {
        // A sequence has to know when its parts end in order to place what follows.
        if (count < 0 && node->Parent != nullptr)
            throw std::logic_error("A part of a sequence can't be endless.");
        // Any negative count means endless, and 0 still plays once.
        node->Loops = count < 0 ? Endless : std::max(count, 1);
        node->loop = loop;
    }
    return *this;
}

Tween& Tween::SetTarget(const void* target)
{
    if (TweenNode* node = Find(*this))
        Runner().SetTarget(*node, target);
    return *this;
}

Tween& Tween::OnStart(Action action)
{
    SetAction(*this, &TweenExtras::OnStart, std::move(action));
    return *this;
}

Tween& Tween::OnUpdate(Action action)
{
    SetAction(*this, &TweenExtras::OnUpdate, std::move(action));
    return *this;
}

Tween& Tween::OnComplete(Action action)
{
    SetAction(*this, &TweenExtras::OnComplete, std::move(action));
    return *this;
}

Tween& Tween::OnKill(Action action)
{
    SetAction(*this, &TweenExtras::OnKill, std::move(action));
    return *this;
}

Tween Tween::Then(Tween next)
{
    // The result is the handle of a new sequence, so a SetLoops on it repeats both parts, not just
    // the second.
    return Sequence().Append(*this).Append(next);
}

Tween Tween::With(Tween other)
{
    // Join puts the other one at the start of the part added last instead of at the end, so both
    // run side by side.
    return Sequence().Append(*this).Join(other);
}

bool Tween::IsPlaying() const
{
    return Find(*this) != nullptr;
}

Seconds Tween::Duration() const
{
    const TweenNode* node = Find(*this);
    return Seconds(node != nullptr ? node->Total() : 0);
}

float Tween::Progress() const
{
    const TweenNode* node = Find(*this);
    // A tween that is gone counts as done, not as one that hasn't begun.
    if (node == nullptr)
        return 1;
    if (!node->HasStarted)
        return 0;
    // An endless tween has no total to divide by, so it reports the progress within its current
    // loop. The lower bound avoids a division by zero for tweens without length, such as Call.
    return node->Loops < 0 ? node->MomentAt(node->Time).Progress
                           : node->Time / std::max(node->Total(), 1e-6f);
}

void Tween::Kill()
{
    if (TweenNode* node = Find(*this))
        Runner().Kill(*node);
}

void Tween::Complete()
{
    if (TweenNode* node = Find(*this))
        Runner().Complete(*node);
}

Completion& Tween::End() const
{
    // Shared by all handles whose node is gone. It is completed before it is returned, so waiting
    // for an ended tween doesn't hang.
    static Completion ended;
    ended.Complete();
    TweenNode* node = Find(*this);
    return node != nullptr ? *node->Ended : ended;
}

Completion::Awaiter Tween::operator co_await() const
{
    return {End(), Cancellation::None()};
}

Tween::CancellableWait Tween::Or(const Cancellation& cancellation) const
{
    return {*this, cancellation};
}

void Tween::CancellableWait::await_resume()
{
    // A cancelled wait takes the tween with it. Otherwise it would go on writing to its target
    // after the waiting code has left.
    if (IsCancelled())
        _tween.Kill();
}

void Tween::Kill(const void* target)
{
    Runner().Kill(target);
}

void Tween::Complete(const void* target, Callbacks onComplete)
{
    Runner().Complete(target, onComplete);
}

bool Tween::IsTweening(const void* target)
{
    return Runner().IsTweening(target);
}

void Tween::LoseTarget(const void* target)
{
    Runner().Lose(target);
}

Tween Tween::Pause(Seconds duration)
{
    return TweenRunner::HandleOf(Runner().Add(Kind::Pause, duration));
}

Tween Tween::Call(Action action)
{
    // An action in a sequence is a pause of no length that runs it on completion, so it needs no
    // kind of node of its own.
    return Pause(Seconds(0)).OnComplete(std::move(action));
}

Tween Tween::To(std::function<float()> read, std::function<void(float)> write, float to, Seconds duration,
                Ease ease)
{
    TweenNode& node = Runner().Add(Kind::To, duration);
    TweenExtras& extras = Runner().ExtrasOf(node);
    extras.Read = std::move(read);
    extras.Write = std::move(write);
    // The node's object is its own extras, because the two plain functions below can't capture
    // anything and have to reach Read and Write through the object pointer. The extras must
    // therefore stay at their address while the node lives.
    node.Object = &extras;
    node.property = {
        .Read = [](void* object) { return Vec4(static_cast<TweenExtras*>(object)->Read(), 0, 0, 0); },
        .Write = [](void* object, const Vec4& value) { static_cast<TweenExtras*>(object)->Write(value.x); }};
    // Only x carries a value here, as the reader fills the other components with 0.
    node.Amount.x = to;
    node.ease = ease;
    return TweenRunner::HandleOf(node);
}

Tween Tween::To(void* target, const Property& property, const Vec4& to, Seconds duration, Ease ease)
{
    return Add(Kind::To, target, property, to, duration, ease);
}

Tween Tween::By(void* target, const Property& property, const Vec4& by, Seconds duration, Ease ease)
{
    return Add(Kind::By, target, property, by, duration, ease);
}

Tween Tween::Turn(void* target, const Property& property, float to, Seconds duration, Ease ease)
{
    return Add(Kind::Turn, target, property, Vec4(to, 0, 0, 0), duration, ease);
}

Tween Tween::Along(void* target, const Property& property, std::span<const Vec4> points, Seconds duration,
                   Ease ease)
{
    // The amount stays 0, since the goals are the points of the path.
    TweenNode& node = Runner().Add(Kind::Along, target, property, Vec4(0), duration);
    node.ease = ease;
    for (const Vec4& point : points)
        Runner().ExtrasOf(node).path.Add(point);
    return TweenRunner::HandleOf(node);
}

Tween Tween::Punch(void* target, const Property& property, const Vec4& amount, Seconds duration, int vibrato,
                   float elasticity)
{
    TweenNode& node = Runner().Add(Kind::Punch, target, property, amount, duration);
    TweenExtras& extras = Runner().ExtrasOf(node);
    // Two vibrations make one cycle: a vibrato of 10 over 0.4 seconds gives 2 cycles. Very short
    // punches would round to 0, so there is at least one.
    extras.Cycles =
        std::max(1, static_cast<int>(std::lround(static_cast<float>(vibrato) * duration.count() / 2)));
    extras.Elasticity = elasticity;
    return TweenRunner::HandleOf(node);
}

Tween Tween::Shake(void* target, const Property& property, const ShakeData& shake, Seconds duration)
{
    TweenNode& node = Runner().Add(Kind::Shake, target, property, shake.Strength, duration);
    // Counts its own seeds, since effects must not use up numbers of the game's Random.
    static std::uint32_t shakes = 0;
    // The first shake gets the seed 1 and each later one the next number, so two shakes at once
    // don't move alike.
    Runner().ExtrasOf(node).shaking = Shaking(shake, duration, ++shakes);
    node.ease = Ease::Linear;
    return TweenRunner::HandleOf(node);
}

Sequence::Sequence() : Tween(Pause(Seconds(0)))
{
    // The base has just added a pause of no length, so the node is there and needs no check.
    // Changing its kind makes it an empty sequence.
    Find(*this)->kind = Kind::Sequence;
}

Sequence& Sequence::Insert(Seconds at, Tween tween)
{
    TweenNode* sequence = Find(*this);
    TweenNode* node = Find(tween);
    // If either one is gone, the sequence stays as it is and the chain of calls goes on.
    if (sequence != nullptr && node != nullptr)
        Runner().Join(*sequence, *node, at.count());
    return *this;
}

Sequence& Sequence::Append(Tween tween)
{
    const TweenNode* sequence = Find(*this);
    // Starts the part where the sequence ends at the time of this call, so the order of the calls
    // sets the order of the parts.
    return sequence != nullptr ? Insert(Seconds(sequence->Duration), tween) : *this;
}

Sequence& Sequence::Join(Tween tween)
{
    const TweenNode* sequence = Find(*this);
    // Uses the start of the latest part, so several Joins after one Append all begin with it.
    return sequence != nullptr ? Insert(Seconds(sequence->LastAt), tween) : *this;
}

Sequence& Sequence::AppendInterval(Seconds pause)
{
    return Append(Pause(pause));
}

Sequence& Sequence::AppendCall(Action action)
{
    // The action runs when the sequence gets to its present end. Parts appended later come after
    // it.
    return Append(Call(std::move(action)));
}

} // namespace engine
