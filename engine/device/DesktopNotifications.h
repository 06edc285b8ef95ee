#pragma once

#include "engine/device/Notifications.h"

#include <functional>
#include <map>
#include <memory>

namespace engine {

// Shows notifications on the player's desktop. Only a running game can do that: when it ends, so do the ones
// that are still to come.
class DesktopNotifications final : public Notifications {
public:
    // A touch on a notification calls `showGame`, which should bring the window to the front.
    DesktopNotifications(std::string program, const Clock& clock, std::function<void()> showGame);
    ~DesktopNotifications();
    DesktopNotifications(const DesktopNotifications&) = delete;
    DesktopNotifications& operator=(const DesktopNotifications&) = delete;

    void Schedule(const Notification& notification, Ticks delay) override;
    void CancelAll() override;

    // Always true: programs can't read whether the desktop's settings allow notifications.
    bool IsAllowed() const override { return true; }
    Task<> AskPermission() override { return {}; }
    std::optional<std::string> TakeOpenedBy() override { return std::exchange(_openedBy, std::nullopt); }

    // Shows the notifications that are due and handles touches on them. Call this regularly, also while the
    // game is hidden.
    void Update();

private:
    class Desktop;

    std::string _program;
    const Clock& _clock;
    std::function<void()> _showGame;

    std::multimap<Date, Notification> _planned;
    // Null until a notification is shown, and after CancelAll().
    std::unique_ptr<Desktop> _desktop;
    std::optional<std::string> _openedBy;
};

} // namespace engine
