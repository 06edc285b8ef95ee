#pragma once

#include "engine/animation/Skeleton.h"
#include "liveops/popups/LiveopsPopup.h"

namespace game {

// Introduces a live event: its tile is built before the player's eyes. Its id is that of the event with
// "_starter".
class LiveopsStarterPopup : public LiveopsPopup {
public:
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    // Ignored until the introduction has played to its end.
    Task<> RequestDismissOnBlockerTouch() override;

protected:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override;
    void OnDismissed() override;
    std::string ReportedName() const override;

private:
    Task<> Introduce();
    void OnAnimationEvent(const AnimationEvent& event);
    Task<> PlayFireworks();

    Skeleton& _stage = field("stage");
    std::vector<ParticleGraphic*> _fireworks = field("fireworks");

    AwaitedEvent _built = awaited("unlock:unlock_effect");
    bool _isIntroduced = false;
};

} // namespace game
