#pragma once

#include "ui/effects/UIEffectBase.h"

namespace game {

class AudioManager;

// A token that pops out of a tile of the map, waits and dives into a progress bar.
class UIProgressTokenEffect : public UIEffectBase {
public:
    // Lets the token pop out of `position`. The tween ends when it is out; then it waits for Collect().
    Tween Play(const Vec3& position);
    // Ends when it arrives.
    Tween Collect(const Vec3& destination);

private:
    bool IsPlaying() const override { return _isWaiting || UIEffectBase::IsPlaying(); }
    void Reset() override { _isWaiting = false; }

    AudioManager& _audioManager = inject;

    Transform& _token = field("token");
    // In units of the canvas.
    Vec2 _popOut = field("popOut", Vec2(250));
    // In degrees, while it dives.
    float _turn = field("turn", 0.0f);

    bool _isWaiting = false;
};

} // namespace game
