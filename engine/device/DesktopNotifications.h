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

    // Who doesn't want them tells the desktop, which keeps that to itself.
    bool IsAllowed() const override { return true; }
    Task<> AskPermission() override { return {}; }
    std::optional<std::string> TakeOpenedBy() override { return std::exchange(_openedBy, std::nullopt); }

    // Shows those whose time has come, and hears what the player touches. To be called all the time, also
    // while nobody can see the game.
    void Update();

private:
    class Desktop;

    std::string _program;
    const Clock& _clock;
    std::function<void()> _showGame;

    std::multimap<Date, Notification> _planned;
    // Only while something is shown.
    std::unique_ptr<Desktop> _desktop;
    std::optional<std::string> _openedBy;
};

} // namespace engine
