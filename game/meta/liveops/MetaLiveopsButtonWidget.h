#pragma once

#include "engine/container/Listeners.h"
#include "engine/data/Date.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AudioManager;
class RewardTrackerWidget;
class TimerService;

// The round button of a live event or of the city tour, beside the map. Its template takes over
// "liveops_button", and MetaLiveopsButtons makes it. The button is locked until Activate() is called. It goes
// with the map, so keep it by a Handle, as LiveopsButtons does.
class MetaLiveopsButtonWidget : public RectComponent {
public:
    // Told only while the button is active. A locked button tells the player why it is locked.
    Listeners<> Clicked;

    void Activate();
    bool IsLocked() const { return _isLocked; }
    // Tells on the locked button that its event begins in the second city.
    void SetAsFirstLevelDemo();

    // The ribbon tells how long the event lasts, and then that it is over.
    void CountDownTo(Date end);
    void SetIcon(const Sprite* icon);

    enum class NotificationStyle { Hidden, Red, Green };
    // Marks the button's corner, because something waits for the player.
    void SetNotification(NotificationStyle style, const std::string& text = {});

    // Call this when the first token arrives. `progress` is the value of all tokens that fly. Ends when the
    // progress bar has shown them.
    Task<> OnFirstRewardIconHit(int progress);
    // The button's progress bar. Null if the template has none.
    RewardTrackerWidget* Tracker() const { return _tracker; }

    // Buttons with smaller priorities stand higher up.
    int ButtonPriority() const { return _priority; }
    bool IsInLeftColumn() const { return _isInLeftColumn; }

private:
    void Awake() override;

    void OnPointerClicked();
    void OnTrackerClosed();
    enum class RibbonStyle { Hidden, Blue, Red };
    void SetRibbon(RibbonStyle style, const std::string& text = {});

    AudioManager& _audioManager = inject;
    Localization& _localization = inject;
    SignalBus& _bus = inject;
    TimerService& _timerService = inject;

    int _priority = field("priority", 100);
    bool _isInLeftColumn = field("isInLeftColumn", false);
    bool _isLocked = field("locked", true);

    Button& _button = field("button");
    Image& _icon = field("icon");
    Color _lockedColor = field("lockedColor", Color{0.58f, 0.67f, 0.85f});
    Image& _lock = field("lock");
    ParticleGraphic& _glow = field("glow");
    Image& _ribbon = field("ribbon");
    Label& _ribbonLabel = field("ribbonLabel");
    Sprite& _blueRibbon = field("blueRibbon");
    Sprite& _redRibbon = field("redRibbon");
    Image& _notification = field("notification");
    Label& _notificationLabel = field("notificationLabel");
    Sprite& _redNotification = field("redNotification");
    Sprite& _greenNotification = field("greenNotification");
    RewardTrackerWidget* _tracker = field("tracker");

    bool _isFirstLevelDemo = false;
    int _timer = -1;
};

} // namespace game
