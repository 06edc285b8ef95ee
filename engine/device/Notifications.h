#pragma once

#include "engine/device/Clock.h"
#include "engine/device/Folders.h"
#include "engine/tasks/Task.h"

#include <optional>
#include <string>
#include <utility>

namespace engine {

// Shown by the device while the player is away.
struct Notification {
    std::string Title;
    std::string Body;
    // Returned by TakeOpenedBy() if the player opens the game with this notification.
    std::string Identifier;
};

// Plans notifications that the device shows to a player who is away.
class Notifications {
public:
    virtual void Schedule(const Notification& notification, Ticks delay) = 0;
    // Also removes the notifications that are shown.
    virtual void CancelAll() = 0;

    virtual bool IsAllowed() const = 0;
    // Asks the player, unless that was done before.
    virtual Task<> AskPermission() = 0;
    // The identifier of the notification with which the player opened the game. It is returned only once.
    virtual std::optional<std::string> TakeOpenedBy() = 0;

protected:
    ~Notifications() = default;
};

// For devices without notifications: writes them to "notifications.txt" in the data folder, one per line.
class NotificationList final : public Notifications {
public:
    void Schedule(const Notification& notification, Ticks delay) override;
    void CancelAll() override;

    bool IsAllowed() const override { return true; }
    Task<> AskPermission() override { co_return; }
    std::optional<std::string> TakeOpenedBy() override { return std::exchange(OpenedBy, std::nullopt); }

    // For tests: the identifier that TakeOpenedBy() returns.
    std::optional<std::string> OpenedBy;

private:
    std::filesystem::path File() const { return _folders.Data / "notifications.txt"; }

    Folders& _folders = inject;
    Clock& _clock = inject;
};

} // namespace engine
