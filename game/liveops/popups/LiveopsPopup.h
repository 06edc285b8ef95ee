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

// Base of the popups of live events: shows how long the event lasts, and leads into the next level.
class LiveopsPopup : public PopupWith<LiveopsPopupData> {
public:
    PopupProperties Properties() const override;

protected:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;

    BaseLiveopsController& Liveops() const;
    // Name of the event in this popup's reports.
    virtual std::string ReportedName() const;
    // Opens the popup before the next level. If the player closes that one, the event's popup comes back.
    virtual void OnPlayClicked();
    // Called when the event ends while this popup is open.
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
