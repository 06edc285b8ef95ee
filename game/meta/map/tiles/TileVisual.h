#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/scene/Component.h"
#include "engine/tasks/Task.h"
#include "meta/map/episodes/EpisodeStatusData.h"
#include "meta/map/tiles/TapArea.h"
#include "meta/map/tiles/TileSortingParent.h"

namespace game {

struct TileData;

// A building, a figure of sprites whose clips have fixed names: "lives" is what it does all the time,
// "unlock" is how it is built, "exit" how it leaves, and all that begin with "special" play now and then.
// Whoever awaits an animation goes on when the building is replaced.
class TileVisual : public Component {
public:
    void Awake() override;
    virtual void Init(const TileData& tile, TileStatus status);

    // Ends at once if there is no such clip.
    Task<> PlayAnimation(std::string_view clip);
    // Plays the clip "lives" in a loop.
    virtual void PlayIdleAnimation();
    // `co_await` goes on when the building stands, though parts of it may still move.
    AnimationEvents::Waiter PlayUnlockAnimation();
    Task<> PlayExitAnimation() { return PlayAnimation("exit"); }
    // Plays one of the special animations. Ends at once if there is none.
    Task<> PlaySpecialAnimation();
    bool HasSpecialAnimation() const { return !_specialAnimations.empty(); }
    // Plays the clip `pose` over all others, to change how the building looks from now on.
    void SetPose(std::string_view pose);
    // The idle animation doesn't count.
    bool IsPlayingAnimation() const;

    TileSortingParent& SortingParent() { return _sortingParent; }
    // Whether a touch at this point of the world hits the building.
    bool IsHit(Vec2 point) const;

    template <class Owner, class Class>
    void SubscribeToEvents(Owner* owner, void (Class::*handler)(const AnimationEvent&))
    {
        _skeleton.Subscribe(owner, handler);
    }

protected:
    // A clip that runs all the time lies below those that happen once.
    static constexpr int IdleTrack = 0;
    static constexpr int ActionTrack = 1;
    static constexpr int PoseTrack = 2;

    Skeleton& _skeleton = field("skeleton");

private:
    AwaitedEvent _unlockEffect = awaited("unlock:unlock_effect");
    AwaitedEvent _unlockEnd = awaited("unlock:unlock_end");

    TapArea _tapArea;
    TileSortingParent _sortingParent;
    std::vector<std::string> _specialAnimations;
};

} // namespace game
