#pragma once

#include "engine/tweens/TweenNode.h"

#include <array>
#include <memory>
#include <vector>

namespace engine {

// Runs all tweens, in the order in which they were made, and wakes who waits for them. Callbacks and awaiting
// tasks may do anything to any tween meanwhile.
class TweenRunner {
public:
    using Node = TweenNode;
    using Kind = TweenNode::Kind;

    static TweenRunner& Get();

    Node& Add(Kind kind, Seconds duration);
    Node& Add(Kind kind, void* target, const Tween::Property& property, const Vec4& amount, Seconds duration);
    TweenExtras& ExtrasOf(Node& node);
    static Tween HandleOf(const Node& node) { return Tween(node.Slot, node.Generation); }
    // Null if the tween has ended.
    Node* Find(const Tween& tween) const;

    void SetTarget(Node& node, const void* target);
    void Join(Node& sequence, Node& node, float at);

    void Kill(Node& node);
    void Complete(Node& node);
    // Ends the tween without callbacks. Tasks that await it never resume.
    void Drop(Node& node);

    void Kill(const void* target);
    void Complete(const void* target, Tween::Callbacks onComplete);
    void Lose(const void* target);
    bool IsTweening(const void* target) const;

    void Step();

private:
    // Keeps a tween in memory, and the sequence around it.
    class Hold;
    // The tweens of a target as they are now.
    class Found;

    std::optional<Node>& Slot(std::uint32_t slot) const
    {
        return (*_chunks[slot / chunkSize])[slot % chunkSize];
    }
    template <class Lists> static auto& ListOf(const Lists& lists, const void* address)
    {
        const auto number = reinterpret_cast<std::uintptr_t>(address);
        return lists[(number * 0x9E3779B97F4A7C15ull >> 32) % listCount];
    }
    void LinkTarget(Node& node, const void* target);
    static void SetOwner(Node& node, Container* owner);
    static Node& RootOf(Node& node);
    void Release(Node& root);
    void Free(Node& node);

    void Advance(Node& node, float delta);
    static void Play(Node& node, float time);
    static void PlaySequence(Node& sequence, const Node::Moment& moment, bool isForward);
    static void PlayForward(Node& sequence, float position);
    static void PlayBackward(Node& sequence, float position);
    static void Rewind(Node& sequence);
    static void BeginAgain(Node& sequence);

    static void TakeOut(Node& node);
    // Also takes out the sequences that have nothing left to do without the tween. Returns the outermost one
    // that was taken out.
    static Node& TakeOutWithEmptySequences(Node& node);
    enum class Ending { Killed, Completed };
    static void Tell(Node& node, Ending ending);
    static void Silence(Node& node);
    static void Wake(Node& node);

    static constexpr std::uint32_t chunkSize = 256;
    static constexpr std::size_t listCount = 1024;

    using Chunk = std::array<std::optional<Node>, chunkSize>;
    std::vector<std::unique_ptr<Chunk>> _chunks;
    std::vector<std::uint32_t> _free;
    std::vector<std::unique_ptr<TweenExtras>> _extras;
    std::vector<TweenExtras*> _freeExtras;

    List<Node, StepLink> _running;
    std::unique_ptr<List<Node, TargetLink>[]> _byTarget{new List<Node, TargetLink>[listCount]};
    // Tweens whose target is not the object that they change, by that object.
    std::unique_ptr<List<Node, ObjectLink>[]> _byObject{new List<Node, ObjectLink>[listCount]};

    struct Held {
        Node* Tween;
        Node* Root;
    };
    // The tweens of all Found objects, as a stack: those of the innermost one come last.
    std::vector<Held> _found;
    // Tweens whose target was destroyed. Tasks that await them resume in the next step.
    std::vector<Held> _lost;
};

} // namespace engine
