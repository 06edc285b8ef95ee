#pragma once

#include "liveops/popups/LiveopsPopupData.h"
#include "ui/popups/Popup.h"

namespace game {

class AudioManager;
class BaseLiveopsController;
class LiveopsManager;
class PreLevelInvitation;
class TimerService;
struct LiveopsDeactivatedSignal;

// What the popups of live events have in common: they tell how long the event lasts, and lead into the next
// level.
class LiveopsPopup : public PopupWith<LiveopsPopupData> {
public:
    PopupProperties Properties() const override;

protected:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;

    BaseLiveopsController& Liveops() const;
    // As reports know the event that has opened this popup.
    virtual std::string ReportedName() const;
    // Into the next level, and back to this popup.
    virtual void OnPlayClicked();
    // The event ends while the player looks at it.
    virtual void OnEnded();

    AudioManager& _audioManager = inject;
    LiveopsManager& _liveopsManager = inject;
    Localization& _localization = inject;

private:
    void OnExitClicked() { Launch(Dismiss()); }
    void OnLiveopsDeactivated(const LiveopsDeactivatedSignal& signal);

    PreLevelInvitation& _invitation = inject;
    TimerService& _timerService = inject;

    Label* _time = field("time");
    Button* _playButton = field("playButton");
    Button& _exitButton = field("exitButton");
};

} // namespace game
