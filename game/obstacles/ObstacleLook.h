#pragma once

#include "engine/scene/Component.h"

#include <string_view>

namespace engine {
class Skeleton;
class TrackEntry;
} // namespace engine

namespace game {

using namespace engine;

class AudioManager;
class Effect;
class EffectsManager;
class Item;

// The look and sounds of an obstacle that loses layer after layer. It is a member of the obstacle, whose
// template lists the layers, starting with the one that is lost last:
//
//     "skeleton": "visual/body",
//     "layers": [{"effect": "box1_pop_effect", "sounds": ["sfx_box_layer1"]}, ...]
//
// With two layers left, the skeleton has the pose "2_left". A hit that leaves two plays the clip "hit_2", or
// "hit" if there is none; "land" plays after a fall, and "idle" all the time. All of them are optional.
class ObstacleLook {
public:
    int LayerCount() const { return static_cast<int>(_layers.size()); }
    std::vector<std::string_view> Effects() const;

    // Call this in the item's OnSpawn.
    void OnSpawn(const Item& item);
    // Call this in the item's OnDropFinished.
    void OnLanded();
    // Call this in the item's OnHit, after that of its base class has lowered the health.
    void OnHit(const Item& item);

    // Draws the item over its neighbours until the clip is over. Null if there is no such clip.
    TrackEntry* Play(std::string_view clip, const Item& item);
    void ShowPose(std::string_view pose);

private:
    struct Layer {
        KeyOf<game::Effect> Effect = field("effect", "");
        // Where the effect plays. Null for the middle of the item.
        Transform* At = field("at");
        // One of them is played, by chance.
        std::vector<KeyOf<Sound>> Sounds = field("sounds");
    };

    std::vector<Layer> _layers = field("layers");
    // Obstacles of the same group that break together make one sound.
    std::string _soundGroup = field("soundGroup", std::string());
    Skeleton* _skeleton = field("skeleton");

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
};

} // namespace game
