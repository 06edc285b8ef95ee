/*
 * Shows the state of an obstacle by the number of its layers left, which selects the pose, the
 * effect, the sounds and the hit clip. Poses, idling and hits run on separate tracks, so that a
 * hit can play over the others. Without a skeleton only effects and sounds remain.
 */
#include "obstacles/ObstacleLook.h"

#include "board/effects/EffectsManager.h"
#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "board/sorting/VisualParent.h"
#include "engine/animation/Skeleton.h"
#include "ui/audio/AudioManager.h"

#include <cmath>

namespace game {

namespace {

// Later ones on top.
enum ObstacleTrack { PoseTrack, IdleTrack, HitTrack };

std::string PoseOf(int layersLeft)
{
    return std::to_string(layersLeft) + "_left";
}

} // namespace

std::vector<std::string_view> ObstacleLook::Effects() const
{
    std::vector<std::string_view> effects;
    for (const Layer& layer : _layers)
        if (!layer.Effect.empty())
            effects.emplace_back(layer.Effect);
    return effects;
}

void ObstacleLook::OnSpawn(const Item& item)
{
    ShowPose(PoseOf(item.CurrentHealth()));
    if (_skeleton == nullptr || _skeleton->Find("idle") == nullptr)
        return;
    // Each obstacle starts at another point of the clip, so that neighbours don't move in step.
    TrackEntry& idle = _skeleton->Play("idle", {.IsLooping = true, .Track = IdleTrack});
    // The fraction of this number is the share of the clip to skip. Index 5 gives 1.85, so its
    // clip starts at 85% of its length.
    const float start = 0.37f * static_cast<float>(item.Index());
    idle.SetTime(idle.Duration() * (start - std::floor(start)));
}

void ObstacleLook::OnLanded()
{
    if (_skeleton != nullptr && _skeleton->Find("land") != nullptr)
        _skeleton->Play("land", {.Track = HitTrack});
}

void ObstacleLook::OnHit(const Item& item)
{
    const int left = item.CurrentHealth();
    // Indexed by what is left after the hit: going from 3 to 2 uses entry 2, and the last hit uses
    // entry 0.
    const Layer& layer = _layers[static_cast<std::size_t>(left)];
    if (!layer.Effect.empty())
        _effectsManager.PlayAt(layer.Effect,
                               (layer.At != nullptr ? *layer.At : item.visualRoot().transform()).Position());
    _audioManager.PlayRandom(layer.Sounds, 0s, _soundGroup);
    ShowPose(PoseOf(left));
    // With two layers left this tries "hit_2" first and then the common "hit". At 0 no clip plays.
    if (left > 0 && Play("hit_" + std::to_string(left), item) == nullptr)
        Play("hit", item);
}

void ObstacleLook::ShowPose(std::string_view pose)
{
    if (_skeleton != nullptr)
        _skeleton->Freeze(pose, 1, PoseTrack);
}

// Returns null if there is no skeleton or no such clip, which lets OnHit() fall back to another
// name.
TrackEntry* ObstacleLook::Play(std::string_view clip, const Item& item)
{
    if (_skeleton == nullptr || _skeleton->Find(clip) == nullptr)
        return nullptr;
    VisualParent& visualParent = item.visualParent();
    // Changes the sorting for as long as the clip plays. The callback below holds a reference, so
    // the visual parent has to outlive the clip.
    visualParent.Snap(SnappingType::Ceiling);
    TrackEntry& entry = _skeleton->Play(clip, {.Track = HitTrack});
    entry.OnComplete([&visualParent] { visualParent.ResetSorting(); });
    return &entry;
}

} // namespace game
