#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class UIEffectLoader;

// Something short that flies or bursts over the screens: a coin on its way to its counter, the flash where it
// lands. It comes from the UIEffectLoader, is told what to do by the operations of its class and goes back by
// itself when its flight has ended and its last particle is gone. Its positions are pixels of the screen.
class UIEffectBase : public RectComponent {
public:
    void Awake() override;
    void OnDestroy() override;

    // Ends the effect and returns it to its loader. Tasks that wait for its flight go on.
    void Release();

protected:
    virtual bool IsPlaying() const;
    // Called when the effect is released, to clear what the next use must not find.
    virtual void Reset() {}

    // Ties a tween to the effect: the effect isn't released before the tween ends, and releasing it kills the
    // tween.
    Tween Run(Tween flight);
    void PlayParticles();
    void StopParticles();
    // Pixels per unit of the effect's canvas.
    float CanvasScale() const;

private:
    friend class UIEffectLoader;

    UIEffectLoader& _loader = inject;

    std::vector<ParticleGraphic*> _particles;
};

} // namespace game
