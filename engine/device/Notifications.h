#pragma once

#include "engine/Task.h"
#include "engine/device/Clock.h"
#include "engine/device/Folders.h"

#include <optional>
#include <string>
#include <utility>

namespace engine {

// Shown by the device while the player is away.
struct Notification {
    std::string Title;
    std::string Body;
    // Comes back when the player opens the game by it.
    std::string Identifier;
};

class Notifications {
public:
    virtual void Schedule(const Notification& notification, Ticks delay) = 0;
    // Also those that are shown already.
    virtual void CancelAll() = 0;

    virtual bool IsAllowed() const = 0;
    // Asks the player, unless that was done before.
    virtual Task<> AskPermission() = 0;
    // The identifier of the one by which the player has opened the game. It is told once.
    virtual std::optional<std::string> TakeOpenedBy() = 0;

protected:
    ~Notifications() = default;
};

// For devices that show none: writes the scheduled ones to "notifications.txt" in the data folder, a line for
// each.
class NotificationList final : public Notifications {
public:
    void Schedule(const Notification& notification, Ticks delay) override;
    void CancelAll() override;

    bool IsAllowed() const override { return true; }
    Task<> AskPermission() override { co_return; }
    std::optional<std::string> TakeOpenedBy() override { return std::exchange(OpenedBy, std::nullopt); }

    // As if the player had touched that one.
    std::optional<std::string> OpenedBy;

private:
    std::filesystem::path File() const { return _folders.Data / "notifications.txt"; }

    Folders& _folders = inject;
    Clock& _clock = inject;
};

} // namespace engine
