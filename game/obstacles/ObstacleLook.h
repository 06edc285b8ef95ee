#pragma once

#include "engine/Component.h"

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

// What is seen and heard of an obstacle that loses layer after layer. It is a member of the obstacle, whose
// template lists the layers and begins with the one that goes last:
//
//     "skeleton": "visual/body",
//     "layers": [{"effect": "box1_pop_effect", "sounds": ["sfx_box_layer1"]}, ...]
//
// With two layers left the skeleton stands in the pose "2_left". A hit that leaves two plays the clip
// "hit_2", or "hit" where that is the same for all; "idle" plays all the time. None of them has to be there.
class ObstacleLook {
public:
    int LayerCount() const { return static_cast<int>(_layers.size()); }
    std::vector<std::string_view> Effects() const;

    // When the item knows its health.
    void OnSpawn(const Item& item);
    // When the item has lost a layer.
    void OnHit(const Item& item);
    // For the next use of the item.
    void Reset();

    // Shows the item above those around it until the clip is over. Null where there is no such clip.
    TrackEntry* Play(std::string_view clip, const Item& item);
    void ShowPose(std::string_view pose);

private:
    struct Layer {
        KeyOf<game::Effect> Effect = field("effect", "");
        // The middle of the item where nothing is said.
        Transform* At = field("at");
        // Each time one of them.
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
