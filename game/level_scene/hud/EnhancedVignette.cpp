#include "engine/container/Hooks.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "level_scene/GameplayCameraManager.h"
#include "specials/enhanced/EnhancedSignals.h"

namespace game {

// The edges of the screen light up when the special items are about to be charged, and sparks run along them
// until the charge is spent.
class EnhancedVignette : public RectComponent, public Tickable {
public:
    // Fills the screen also while the camera zooms.
    void Tick() override
    {
        if (const Camera* const camera = Camera::Main())
            Rectangle().SetLocalScale(camera->Size() /
                                      GameplayCameraManager::OrthographicSizeFor(Screen::Size()));
    }

private:
    void Awake() override { _bus.Subscribe(this, &EnhancedVignette::OnPhaseChanged); }

    void OnPhaseChanged(const EnhancedPhaseChangedSignal& signal)
    {
        const bool isCharged = signal.Phase >= EnhancedPhase::Zapping;
        Tween::Kill(&_edges);
        _edges.FadeTo(isCharged ? 1.0f : signal.Phase == EnhancedPhase::Ready ? 0.5f : 0.0f, 0.3s);
        for (ParticleGraphic* const sparks : _sparks)
            isCharged ? sparks->Play() : sparks->Stop();
    }

    SignalBus& _bus = inject;

    Image& _edges = field("edges");
    std::vector<ParticleGraphic*> _sparks = field("sparks");
};

REGISTER_COMPONENT(EnhancedVignette);

} // namespace game
