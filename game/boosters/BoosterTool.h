#pragma once

#include "board/effects/Effect.h"
#include "engine/animation/Skeleton.h"

namespace game {

// A cook's tool, shown over the board. It plays one clip, whose event tells when the tool works:
//     if (auto* const mallet = _effectsManager.PlayAt<BoosterTool>("hammer_strike", position))
//         co_await mallet->Works();
class BoosterTool : public Effect {
public:
    AnimationEvents::Waiter Works() { return _skeleton.Raised(_works); }
    // Ends with the clip.
    Task<> Finish();

protected:
    void Play() override;
    bool IsPlaying() const override;
    void Reset() override;

private:
    AwaitedEvent _works = awaited("works");

    Skeleton& _skeleton = field("skeleton");
    std::string _clip = field("clip", std::string());
};

} // namespace game
