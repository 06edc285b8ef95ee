/*
 * Plays a building's clips on separate tracks and answers for its touches and drawing order.
 * Awake() collects the tap area, the renderers and the names of the special clips; Init() relies
 * on that when it puts the renderers in the cell's place.
 */
#include "meta/map/tiles/TileVisual.h"

#include "app/util/SkeletonAnimationUtilities.h"
#include "engine/Random.h"
#include "engine/scene/Transform.h"
#include "meta/map/episodes/EpisodeData.h"

namespace game {

REGISTER_COMPONENT(TileVisual);

void TileVisual::Awake()
{
    _tapArea = TapArea(object());
    _sortingParent = TileSortingParent(object());
    for (const Animation::Clip& clip : _skeleton.animation().Clips())
        if (clip.Name.starts_with("special"))
            _specialAnimations.push_back(clip.Name);
}

void TileVisual::Init(const TileData& tile, TileStatus)
{
    _sortingParent.SetSortingOrder(tile.tileIndex);
}

bool TileVisual::IsHit(Vec2 point) const
{
    // The tap area is kept in the building's own space, so the point has to be brought there
    // first. This way it still fits after the building has been moved or scaled.
    return _tapArea.Contains(Vec2(transform().ToLocal(Vec3(point, 0))));
}

Task<> TileVisual::PlayAnimation(std::string_view clip)
{
    return _skeleton.Find(clip) != nullptr ? UntilPlayed(_skeleton.Play(clip, {.Track = ActionTrack}))
                                           : Task<>();
}

void TileVisual::PlayIdleAnimation()
{
    if (_skeleton.Find("lives") != nullptr)
        _skeleton.Play("lives", {.IsLooping = true, .Track = IdleTrack});
}

AnimationEvents::Waiter TileVisual::PlayUnlockAnimation()
{
    // Waits for the event "unlock_end" inside the clip, not for the clip's last frame.
    return PlayUntilEvent(_skeleton, "unlock", _unlockEnd, {.Track = ActionTrack});
}

Task<> TileVisual::PlaySpecialAnimation()
{
    if (!HasSpecialAnimation())
        return {};
    const int next = SideRandom::Range(0, static_cast<int>(_specialAnimations.size()));
    return PlayAnimation(_specialAnimations[static_cast<std::size_t>(next)]);
}

void TileVisual::SetPose(std::string_view pose)
{
    _skeleton.Play(pose, {.Track = PoseTrack});
}

bool TileVisual::IsPlayingAnimation() const
{
    // An entry can still be on the track after its clip has ended, so its presence alone doesn't
    // mean that something is playing.
    const TrackEntry* const playing = _skeleton.Playing(ActionTrack);
    return playing != nullptr && !playing->IsComplete();
}

} // namespace game
