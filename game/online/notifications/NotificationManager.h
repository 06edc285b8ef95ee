#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/data/Date.h"
#include "engine/tasks/Task.h"

#include <string_view>
#include <vector>

namespace engine {
struct Notification;
}

namespace game {

class CommonModel;
class FeatureManager;
class LiveopsManager;
class PlayerInventoryModel;
struct ApplicationFocusChangedSignal;
struct BuildData;

// Tells a player who is away what he could come back for: new energy, live events that end soon, or just the
// game. All of it is planned when he leaves and taken back when he returns.
class NotificationManager : public Initializable {
public:
    void Initialize() override;

    bool IsAuthorized() const;
    // Asks the player whether he allows notifications, unless that was done before.
    Task<> RequestAuthorization();

private:
    void OnApplicationFocusChanged(const ApplicationFocusChangedSignal& signal);
    void OnPlayerCame();

    void ScheduleEnergyNotifications();
    void ScheduleLiveopsNotifications();
    void ScheduleReminderNotifications();
    // Subjects that fit what the player can still do.
    std::vector<std::string_view> FindReminderSubjects() const;
    Notification MakeReminder(std::string_view subject) const;
    // Schedules the notification, unless it is due already.
    void SetNotification(const Notification& notification, Ticks delay);
    void SetNotification(const Notification& notification, LocalDate time);

    BuildData& _buildData = inject;
    Clock& _clock = inject;
    CommonModel& _commonModel = inject;
    FeatureManager& _featureManager = inject;
    LiveopsManager& _liveopsManager = inject;
    Localization& _localization = inject;
    Notifications& _notifications = inject;
    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;
};

} // namespace game
