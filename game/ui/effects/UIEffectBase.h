#pragma once

#include "engine/Tween.h"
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

    // Over or not, it goes back. Whoever awaits its flight goes on.
    void Release();

protected:
    virtual bool IsPlaying() const;
    // The next use must find nothing of this one.
    virtual void Reset() {}

    // The effect lasts at least as long, and ends this when it is released.
    Tween Run(Tween flight);
    void PlayParticles();
    void StopParticles();
    // What a unit of its canvas is in pixels.
    float CanvasScale() const;

private:
    friend class UIEffectLoader;

    UIEffectLoader& _loader = inject;

    std::vector<ParticleGraphic*> _particles;
};

} // namespace game
