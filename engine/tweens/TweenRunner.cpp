/*
 * Keeps tweens in reused slots and plays them as game time passes. Step() moves the running list
 * through Advance() and Play(), which writes a value or passes the time on to the children of a
 * sequence; a joined tween moves only with its parent. Ending has a fixed order: TakeOut() marks
 * and unlinks the nodes, then Tell() runs callbacks and resumes tasks, unless Silence() rules that
 * out. Callbacks may start or end other tweens, so Hold and Found count users on the root, and
 * Release() frees a tree only when none is left.
 */
#include "engine/tweens/TweenRunner.h"

#include "engine/Time.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine {

// Keeps the whole tree of a node in memory for a scope. The root is counted rather than the node,
// because Free() works from the root down.
class TweenRunner::Hold {
public:
    Hold(TweenRunner& runner, Node& node) : _runner(runner), _root(RootOf(node)) { ++_root.Users; }
    ~Hold() { _runner.Release(_root); }
    Hold(const Hold&) = delete;
    Hold& operator=(const Hold&) = delete;

private:
    TweenRunner& _runner;
    Node& _root;
};

// Leaves out tweens inside a sequence with the same target, since they end with it.
class TweenRunner::Found {
public:
    // Collects the tweens before any of them ends, as ending takes them off the list that is
    // walked here. The runner's one vector serves as a stack: a Found made inside a callback
    // begins where the outer one stops and shrinks the vector back when it goes.
    Found(TweenRunner& runner, const void* target) : _runner(runner), _first(runner._found.size())
    {
        if (target == nullptr)
            return;
        ListOf(runner._byTarget, target).ForEach([&](Node& node) {
            if (node.Target == target && !IsPartOfSame(node))
                Add(node);
        });
    }
    ~Found()
    {
        // A null root was handed over to _lost by Lose(), and Step() releases it.
        for (std::size_t i = _first; i < _end; ++i)
            if (Node* root = _runner._found[i].Root)
                _runner.Release(*root);
        _runner._found.resize(_first);
    }
    Found(const Found&) = delete;
    Found& operator=(const Found&) = delete;

    // Adds tweens that change the object but have another target.
    void AddWithObject(const void* object)
    {
        // LinkTarget() puts a tween on this list only if its object is not its target, so none is
        // added twice.
        ListOf(_runner._byObject, object).ForEach([&](Node& node) {
            if (node.Object == object)
                Add(node);
        });
    }

    template <class Visit> void ForEach(Visit visit)
    {
        // visit() may add to the list and thereby move it.
        for (std::size_t i = _first; i < _end; ++i) {
            Held held = _runner._found[i];
            visit(held);
            // Keeps what visit() changed: Kill() stores the outermost ended sequence for its
            // second pass, and Lose() removes the root.
            _runner._found[i] = held;
        }
    }

private:
    void Add(Node& node)
    {
        Node& root = RootOf(node);
        ++root.Users;
        _runner._found.push_back({&node, &root});
        ++_end;
    }

    static bool IsPartOfSame(const Node& node)
    {
        for (const Node* parent = node.Parent; parent != nullptr; parent = parent->Parent)
            if (parent->Target == node.Target)
                return true;
        return false;
    }

    TweenRunner& _runner;
    std::size_t _first;
    std::size_t _end = _first;
};

// Never destroyed: static containers may end their tweens after it would.
TweenRunner& TweenRunner::Get()
{
    static auto& runner = *new TweenRunner;
    return runner;
}

TweenNode& TweenRunner::Add(Kind kind, Seconds duration)
{
    if (_free.empty()) {
        const auto first = static_cast<std::uint32_t>(_chunks.size()) * chunkSize;
        _chunks.push_back(std::make_unique<Chunk>());
        // Room for every slot there is, so that Free() can return one without allocating.
        _free.reserve(_chunks.size() * chunkSize);
        // Place 0 is never used: it stands for tweens that have ended.
        for (std::uint32_t slot = first + chunkSize; slot-- > std::max(first, 1u);)
            _free.push_back(slot);
    }
    const std::uint32_t number = _free.back();
    _free.pop_back();
    std::optional<Node>& slot = Slot(number);
    // The generation is carried over from the slot's last tween, which TakeOut() has already
    // raised, so old references don't match the new tween.
    Node& node = slot.emplace(number, slot.has_value() ? slot->Generation : 1);
    node.kind = kind;
    node.Duration = std::max(duration.count(), 0.0f);
    node.Ended.emplace();
    _running.Add(node);
    SetOwner(node, Container::Current());
    return node;
}

TweenNode& TweenRunner::Add(Kind kind, void* target, const Tween::Property& property, const Vec4& amount,
                            Seconds duration)
{
    Node& node = Add(kind, duration);
    node.Object = target;
    node.property = property;
    node.Amount = amount;
    // This comes after Object is set, since LinkTarget() compares the two. A container that owns
    // the target takes the place of the current one.
    SetTarget(node, target);
    return node;
}

TweenExtras& TweenRunner::ExtrasOf(Node& node)
{
    if (node.extras != nullptr)
        return *node.extras;
    if (_freeExtras.empty()) {
        _freeExtras.push_back(_extras.emplace_back(std::make_unique<TweenExtras>()).get());
        // As with the slots, returning extras in Free() then needs no allocation.
        _freeExtras.reserve(_extras.capacity());
    }
    node.extras = _freeExtras.back();
    _freeExtras.pop_back();
    return *node.extras;
}

// A reference made with generation 3 finds nothing once TakeOut() has raised the node to 4, even
// if the slot is in use again.
TweenNode* TweenRunner::Find(const Tween& tween) const
{
    if (tween._slot == 0)
        return nullptr;
    Node& node = *Slot(tween._slot);
    return node.Generation == tween._generation ? &node : nullptr;
}

void TweenRunner::LinkTarget(Node& node, const void* target)
{
    node.Target = target;
    node.TargetLink::Leave();
    node.ObjectLink::Leave();
    if (target != nullptr)
        ListOf(_byTarget, target).Add(node);
    // The second list lets Lose() find tweens that write to an object although SetTarget() filed
    // them under another.
    if (node.Object != nullptr && node.Object != target)
        ListOf(_byObject, node.Object).Add(node);
}

void TweenRunner::SetOwner(Node& node, Container* owner)
{
    node.Owner = owner;
    if (owner == nullptr)
        return;
    owner->Own(static_cast<Bound&>(node));
    // A tween that is made after its container was closed never runs.
    if (owner->IsClosed())
        node.StepLink::Leave();
}

void TweenRunner::SetTarget(Node& node, const void* target)
{
    LinkTarget(node, target);
    // From now on Join() leaves the target and the container of a sequence as they are.
    node.HasOwnTarget = true;
    if (Container* owner = Arena::OwnerOf(target))
        SetOwner(node, owner);
}

void TweenRunner::Join(Node& sequence, Node& node, float at)
{
    // The comparison with the root also keeps a sequence from being added to itself or to
    // something inside it, which would close a circle of parents.
    if (node.Parent != nullptr || &RootOf(sequence) == &node)
        throw std::logic_error("A tween can be a part of only one other.");
    if (node.Loops < 0)
        throw std::logic_error("An endless tween can't be a part of another, which would never end.");

    // From here on the parent plays the tween, so it leaves the running list, and time that it has
    // already spent there is forgotten.
    node.StepLink::Leave();
    node.Parent = &sequence;
    node.At = at;
    node.Elapsed = node.Time = 0;
    node.HasStarted = node.KnowsStart = false;
    // The search runs from the back and stops at an equal time, so tweens that begin together stay
    // in the order in which they were added.
    Node* before = sequence.LastChild;
    while (before != nullptr && before->At > at)
        before = before->Previous;
    node.Previous = before;
    node.Next = before != nullptr ? before->Next : sequence.FirstChild;
    (node.Next != nullptr ? node.Next->Previous : sequence.LastChild) = &node;
    (before != nullptr ? before->Next : sequence.FirstChild) = &node;
    sequence.LastAt = at;
    // A tween at 1 with a delay of 0.5 and two loops of 2 seconds makes the sequence at least 5.5
    // long.
    sequence.Duration = std::max(sequence.Duration, at + node.Delay + node.Total());

    // Pauses and the like don't count here, or one without a target would take away the target
    // that the others share.
    if (!node.HasPurpose() || sequence.HasOwnTarget)
        return;
    // The first tween gives the sequence its target. A later one with a different target sets it
    // to null, and there it stays.
    const bool isFirst = !std::exchange(sequence.HasMembers, true);
    if (isFirst || sequence.Target != node.Target)
        LinkTarget(sequence, isFirst ? node.Target : nullptr);
    // A sequence ends with the innermost container whose objects it changes.
    if (node.Owner != nullptr && (isFirst || node.Owner->IsWithin(*sequence.Owner)))
        SetOwner(sequence, node.Owner);
}

TweenNode& TweenRunner::RootOf(Node& node)
{
    Node* root = &node;
    while (root->Parent != nullptr)
        root = root->Parent;
    return *root;
}

// An ended root with a parent is left alone, because the Free() of that parent deals with it.
void TweenRunner::Release(Node& root)
{
    if (--root.Users == 0 && root.IsOver && root.Parent == nullptr)
        Free(root);
}

void TweenRunner::Free(Node& node)
{
    for (Node* next = node.FirstChild; next != nullptr;) {
        Node& child = *std::exchange(next, next->Next);
        child.Parent = nullptr;
        // A tween that joined the sequence while it was in use is freed by Release().
        if (child.Users == 0)
            Free(child);
    }
    node.FirstChild = node.LastChild = nullptr;
    if (node.extras != nullptr) {
        node.extras->Clear();
        _freeExtras.push_back(std::exchange(node.extras, nullptr));
    }
    // The node itself stays in the slot until Add() replaces it, since its generation is needed
    // then.
    _free.push_back(node.Slot);
}

void TweenRunner::Step()
{
    // Only the tweens lost before this call are woken. A resumed task may destroy further targets,
    // and those wait for the next step. Indexing is needed since _lost may grow and move
    // meanwhile.
    const std::size_t lost = _lost.size();
    for (std::size_t i = 0; i < lost; ++i) {
        Wake(*_lost[i].Tween);
        Release(*_lost[i].Root);
    }
    _lost.erase(_lost.begin(), _lost.begin() + static_cast<std::ptrdiff_t>(lost));

    const float delta = Time::Delta().count();
    _running.ForEach([&](Node& node) { Advance(node, delta); });
}

void TweenRunner::Advance(Node& node, float delta)
{
    node.Elapsed += delta;
    float time = node.Elapsed - node.Delay;
    if (time < 0)
        return;
    const Hold hold(*this, node);
    // Take two loops off an endless tween, since a yoyo repeats after two: a small time stays exact.
    const bool hasLaps = node.Loops < 0 && node.loop != Loop::Incremental && node.Duration > 0;
    // With duration 1, an elapsed 2.25 becomes 0.25. Time and CurrentLoop move by the same two
    // loops, so Play() still sees time going forward and the same direction of a yoyo.
    if (hasLaps && time >= 2 * node.Duration) {
        node.Elapsed -= 2 * node.Duration;
        node.Time -= 2 * node.Duration;
        node.CurrentLoop -= 2;
        time -= 2 * node.Duration;
    }
    const float total = node.Total();
    // Clamping to the total makes the last frame write the exact end, however long the frame was.
    Play(node, std::min(time, total));
    // Callbacks in Play() may have killed the tween, which has then been told already.
    if (node.IsOver || time < total)
        return;
    TakeOut(node);
    Tell(node, Ending::Completed);
}

// The order matters: OnStart may still change the value or kill the tween, then the start is read
// once, then the value is written, and OnUpdate sees the result.
void TweenRunner::Play(Node& node, float time)
{
    if (!node.HasStarted) {
        node.HasStarted = true;
        node.Call(&TweenExtras::OnStart);
        if (node.IsOver)
            return;
    }
    if (!std::exchange(node.KnowsStart, true))
        node.ReadStart();
    // An equal time counts as forward, so that the first call at time 0 plays the beginning.
    const bool isForward = time >= node.Time;
    node.Time = time;
    const Node::Moment moment = node.MomentAt(time);
    if (node.kind == Kind::Sequence)
        PlaySequence(node, moment, isForward);
    else
        node.Write(moment.Progress, moment.InLoop);
    if (!node.IsOver)
        node.Call(&TweenExtras::OnUpdate);
}

void TweenRunner::PlaySequence(Node& sequence, const Node::Moment& moment, bool isForward)
{
    // Each loop on the way is played to its end, so that none of its actions is left out.
    while (isForward && sequence.CurrentLoop < moment.InLoop) {
        if (sequence.IsBackwards(sequence.CurrentLoop))
            PlayBackward(sequence, 0);
        else
            PlayForward(sequence, sequence.Duration);
        if (sequence.IsOver)
            return;
        // After a loop, Restart puts the old values back, Incremental lets the children start from
        // the present ones, and Yoyo needs neither, as the next loop runs back from here.
        ++sequence.CurrentLoop;
        if (sequence.loop == Loop::Restart)
            Rewind(sequence);
        else if (sequence.loop == Loop::Incremental)
            BeginAgain(sequence);
    }
    sequence.CurrentLoop = moment.InLoop;
    const bool isBackwards = sequence.IsBackwards(moment.InLoop);
    // At the end the exact duration is taken, which PlayForward() recognizes as the end.
    const float position = moment.Progress >= 1 ? sequence.Duration : moment.Position;
    // The position rises when time runs forward in a forward loop or backward in a backward one.
    // With a yoyo of duration 3, time 4 is loop 1 at position 1, so the children are played back
    // to 2.
    if (isForward != isBackwards)
        PlayForward(sequence, isBackwards ? sequence.Duration - position : position);
    else
        PlayBackward(sequence, isBackwards ? sequence.Duration - position : position);
}

void TweenRunner::PlayForward(Node& sequence, float position)
{
    const bool isAtEnd = position >= sequence.Duration;
    for (Node* child = sequence.FirstChild; child != nullptr; child = child->Next) {
        const float total = child->Total();
        // The sum of all times may be a hair shorter than each of them.
        const float time = isAtEnd ? total : position - child->At - child->Delay;
        // The loop goes on past a child that is still waiting, because children are sorted without
        // their delays and a later one may begin sooner.
        if (child->IsOver || child->HasArrived || time < 0)
            continue;
        Play(*child, std::min(time, total));
        if (!child->IsOver && time >= total) {
            // The child isn't taken out, since another loop may play it again. Until then the flag
            // keeps it from being played or reported as completed a second time.
            child->HasArrived = true;
            if (!child->SkipsCompletion)
                child->Call(&TweenExtras::OnComplete);
            child->Ended->Complete();
        }
        if (sequence.IsOver)
            return;
    }
}

// Actions happen only on the way forward.
void TweenRunner::PlayBackward(Node& sequence, float position)
{
    for (Node* child = sequence.LastChild; child != nullptr; child = child->Previous) {
        const float time = position - child->At - child->Delay;
        if (child->IsOver || !child->KnowsStart || time >= child->Total())
            continue;
        // A child that had not arrived and stands at time 0 is already at its start, so there is
        // nothing to undo.
        if (!std::exchange(child->HasArrived, false) && child->Time <= 0)
            continue;
        if (child->Duration > 0)
            Play(*child, std::max(time, 0.0f));
        else
            child->Write(0, 0);
        if (sequence.IsOver)
            return;
    }
}

// The last one first, so that each value ends as it was before the first one that changed it.
void TweenRunner::Rewind(Node& sequence)
{
    for (Node* child = sequence.LastChild; child != nullptr; child = child->Previous) {
        // HasStarted and KnowsStart stay set, so the next loop neither calls OnStart again nor
        // reads a new start value.
        if (child->IsOver || !child->KnowsStart)
            continue;
        child->HasArrived = false;
        child->Time = 0;
        child->CurrentLoop = 0;
        if (child->kind == Kind::Sequence)
            Rewind(*child);
        else
            child->Write(0, 0);
    }
}

// Clearing KnowsStart makes each child read its start anew: a change by 10 goes from 0 to 10 in
// the first loop and from 10 to 20 in the next. OnStart is called again too.
void TweenRunner::BeginAgain(Node& sequence)
{
    for (Node* child = sequence.FirstChild; child != nullptr; child = child->Next) {
        child->HasStarted = child->KnowsStart = child->HasArrived = false;
        child->Time = 0;
        child->CurrentLoop = 0;
        BeginAgain(*child);
    }
}

// Runs no callbacks, so several tweens can be taken out before the first callback sees any of
// them. A node that is already over can be skipped with its children, as they were taken out along
// with it.
void TweenRunner::TakeOut(Node& node)
{
    if (std::exchange(node.IsOver, true))
        return;
    ++node.Generation;
    node.Bound::Leave();
    node.StepLink::Leave();
    node.TargetLink::Leave();
    node.ObjectLink::Leave();
    for (Node* child = node.FirstChild; child != nullptr; child = child->Next)
        TakeOut(*child);
}

// Killing the only fade in a sequence of a fade and a pause ends the sequence as well; with a
// second fade it plays on. Returns the outermost node that ended, from which Tell() reaches all
// the others. Killing a mere pause never ends its parents.
TweenNode& TweenRunner::TakeOutWithEmptySequences(Node& node)
{
    Node* outermost = &node;
    const bool hadPurpose = node.HasPurpose();
    TakeOut(node);
    for (Node* parent = node.Parent; hadPurpose && parent != nullptr && !parent->HasPurpose();
         parent = parent->Parent) {
        TakeOut(*parent);
        outermost = parent;
    }
    return *outermost;
}

// IsTold makes this happen once, even if a callback ends the same tween again. OnComplete comes
// first, then the children are told, then OnKill, and tasks resume last. HasArrived means that
// PlayForward() has called OnComplete already.
void TweenRunner::Tell(Node& node, Ending ending)
{
    if (std::exchange(node.IsTold, true))
        return;
    if (ending == Ending::Completed && !node.SkipsCompletion && !node.HasArrived)
        node.Call(&TweenExtras::OnComplete);
    for (Node* child = node.FirstChild; child != nullptr; child = child->Next)
        Tell(*child, Ending::Killed);
    node.Call(&TweenExtras::OnKill);
    node.Ended->Complete();
}

// A later Tell() does nothing after this. Waiting tasks aren't resumed here; for lost targets,
// Wake() does that in Step().
void TweenRunner::Silence(Node& node)
{
    node.IsTold = true;
    for (Node* child = node.FirstChild; child != nullptr; child = child->Next)
        Silence(*child);
}

void TweenRunner::Wake(Node& node)
{
    for (Node* child = node.FirstChild; child != nullptr; child = child->Next)
        Wake(*child);
    node.Ended->Complete();
}

void TweenRunner::Kill(Node& node)
{
    const Hold hold(*this, node);
    Tell(TakeOutWithEmptySequences(node), Ending::Killed);
}

// The loops are made finite first, or there would be no end to jump to. A child that has arrived
// in its sequence isn't played again. The sequence around it goes on and passes over it.
void TweenRunner::Complete(Node& node)
{
    const Hold hold(*this, node);
    node.MakeFinite();
    if (!node.HasArrived)
        Play(node, node.Total());
    if (node.IsOver)
        return;
    TakeOut(node);
    Tell(node, Ending::Completed);
}

// Reached through TweenNode::End(), so neither callbacks nor tasks run from here.
void TweenRunner::Drop(Node& node)
{
    const Hold hold(*this, node);
    TakeOut(node);
    Silence(node);
}

void TweenRunner::Kill(const void* target)
{
    Found found(*this, target);
    // All are taken out before the first callback runs, so a callback finds none of them still
    // playing, and tweens that it makes aren't in the list. Two tweens may lead to the same
    // sequence, which Tell() handles once.
    found.ForEach([](Held& held) { held.Tween = &TakeOutWithEmptySequences(*held.Tween); });
    found.ForEach([](Held& held) { Tell(*held.Tween, Ending::Killed); });
}

void TweenRunner::Complete(const void* target, Tween::Callbacks onComplete)
{
    Found found(*this, target);
    found.ForEach([&](Held& held) {
        // An earlier one's callbacks may have ended it.
        if (held.Tween->IsOver)
            return;
        if (onComplete == Tween::Callbacks::Skip)
            held.Tween->SkipCompletion();
        Complete(*held.Tween);
    });
}

void TweenRunner::Lose(const void* target)
{
    // A quick way out for objects without tweens, before anything is collected.
    if (ListOf(_byTarget, target).IsEmpty() && ListOf(_byObject, target).IsEmpty())
        return;
    Found found(*this, target);
    // Tweens filed under another target must end too, since they would go on writing to the
    // destroyed object.
    found.AddWithObject(target);
    found.ForEach([&](Held& held) {
        Node& outermost = TakeOutWithEmptySequences(*held.Tween);
        Silence(outermost);
        // The user count of the root passes to _lost and keeps the tree in memory until Step() has
        // resumed the tasks.
        _lost.push_back({&outermost, std::exchange(held.Root, nullptr)});
    });
}

bool TweenRunner::IsTweening(const void* target) const
{
    bool isTweening = false;
    if (target != nullptr)
        ListOf(_byTarget, target).ForEach([&](const Node& node) {
            // A child that has arrived stays on the list until its sequence ends, but no longer
            // counts.
            isTweening = isTweening || (node.Target == target && !node.HasArrived);
        });
    return isTweening;
}

} // namespace engine
