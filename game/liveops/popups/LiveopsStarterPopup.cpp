/*
 * Plays the introduction of a live event and lets a touch on the blocker close the popup only
 * afterwards. _isIntroduced governs this: OnPreShow sets it from the trigger, OnShown launches the
 * animation if it is false, and Introduce sets it once the animation has ended.
 */
#include "liveops/popups/LiveopsStarterPopup.h"

#include "engine/Frame.h"
#include "engine/ui/ParticleGraphic.h"
#include "liveops/BaseLiveopsController.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(LiveopsStarterPopup, Popup);

Task<> LiveopsStarterPopup::OnPopulated()
{
    _stage.Subscribe(this, &LiveopsStarterPopup::OnAnimationEvent);
    return LiveopsPopup::OnPopulated();
}

Task<> LiveopsStarterPopup::OnPreShow()
{
    // The player has just seen it.
    _isIntroduced = _data.Trigger == LiveopsPopupData::BackFromPreLevel;
    // 1 freezes the animation at its end and 0 at its start, so a player who comes back sees the
    // finished stage.
    _stage.Freeze("unlock", _isIntroduced ? 1 : 0);
    co_await LiveopsPopup::OnPreShow();
    // The player may have put the game aside for days while the tile was built.
    if (Liveops().State() == LiveopsState::Ended)
        OnEnded();
}

void LiveopsStarterPopup::OnShown()
{
    if (!_isIntroduced)
        Launch(Introduce());
}

Task<> LiveopsStarterPopup::Introduce()
{
    _audioManager.PlayOnce("sfx_liveops_reward_title");
    _audioManager.PlayOnce("sfx_liveops_reward_ribbon", 0.65s);
    co_await _stage.Play("unlock");
    _isIntroduced = true;
}

void LiveopsStarterPopup::OnAnimationEvent(const AnimationEvent& event)
{
    if (event.Name == _built.Name && _data.Trigger == LiveopsPopupData::TileUnlock)
        Launch(PlayFireworks());
}

Task<> LiveopsStarterPopup::PlayFireworks()
{
    // The effects start 150 ms apart without waiting for each other to finish: three of them begin
    // at 0, 150 and 300 ms.
    for (ParticleGraphic* const effect : _fireworks) {
        effect->Play();
        co_await Delay(150ms);
    }
}

Task<> LiveopsStarterPopup::RequestDismissOnBlockerTouch()
{
    if (_isIntroduced)
        Launch(Dismiss());
    return {};
}

void LiveopsStarterPopup::OnDismissed()
{
    // Other triggers are left out, so closing the popup again after a return from the pre-level
    // popup tells the controller nothing.
    if (_data.Trigger == LiveopsPopupData::TileUnlock)
        Liveops().OnStarterPopupDismissed();
}

std::string LiveopsStarterPopup::ReportedName() const
{
    return std::string(Liveops().Traits().AnalyticsShortName);
}

} // namespace game
