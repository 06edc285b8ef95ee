/*
 * Tests DesktopNotifications against a stand-alone desktop that plays both the bus and the
 * notification service on a Unix socket, and once without any desktop. An environment variable
 * leads the connection to that socket. Both sides run in one thread and never block: Hear() gives
 * them turns, OnCall() answers calls and writes them into _heard, and Touch() sends the signal of
 * a touch.
 */
#include "engine/device/DesktopNotifications.h"

#include "engine/Types.h"
#include "engine/testing/TemporaryFolder.h"

#include <cstdlib>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <systemd/sd-bus.h>
#include <unistd.h>

namespace engine {
namespace {

// A desktop that shows notifications, and the bus that leads there. It writes down what it is asked for.
class Desktop {
public:
    Desktop() : _listener(socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0))
    {
        const std::string path = (_folder / "bus").string();
        sockaddr_un address{.sun_family = AF_UNIX};
        path.copy(address.sun_path, sizeof address.sun_path - 1);
        EXPECT_EQ(bind(_listener, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        EXPECT_EQ(listen(_listener, 1), 0);
        // This must happen before a notification is due, because the first due one opens the
        // connection.
        setenv("DBUS_SESSION_BUS_ADDRESS", ("unix:path=" + path).c_str(), 1);
    }
    ~Desktop()
    {
        sd_bus_close_unref(_bus);
        close(_listener);
        unsetenv("DBUS_SESSION_BUS_ADDRESS");
    }
    Desktop(const Desktop&) = delete;
    Desktop& operator=(const Desktop&) = delete;

    // Handles all messages of both sides.
    std::string Hear(DesktopNotifications& notifications)
    {
        // Neither side can wait for the other in one thread. Connecting, greeting and calling take
        // several turns, so a fixed number of rounds takes the place of waiting.
        for (int i = 0; i < 100; ++i) {
            notifications.Update();
            if (_bus == nullptr)
                Accept();
            while (_bus != nullptr && sd_bus_process(_bus, nullptr) > 0) {
            }
        }
        return std::exchange(_heard, "");
    }

    void Touch(std::uint32_t number)
    {
        sd_bus_emit_signal(_bus, Place, Service, "ActionInvoked", "us", number, "default");
    }

private:
    static constexpr const char* Service = "org.freedesktop.Notifications";
    static constexpr const char* Place = "/org/freedesktop/Notifications";

    void Accept()
    {
        const int connection = accept4(_listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
        if (connection < 0)
            return;
        sd_id128_t id;
        sd_id128_randomize(&id);
        sd_bus_new(&_bus);
        // One socket serves for both input and output. The settings here have to be made before
        // sd_bus_start().
        sd_bus_set_fd(_bus, connection, connection);
        sd_bus_set_server(_bus, 1, id);
        // No real bus stands between the two sides to add a sender to each message, so this side
        // names itself.
        sd_bus_set_sender(_bus, ":1.9");
        sd_bus_add_filter(_bus, nullptr, &OnCall, this);
        EXPECT_GE(sd_bus_start(_bus), 0);
    }

    static int OnCall(sd_bus_message* call, void* desktop, sd_bus_error*)
    {
        auto& self = *static_cast<Desktop*>(desktop);
        // A client greets the bus with Hello and expects its own name on the bus as the answer.
        if (sd_bus_message_is_method_call(call, "org.freedesktop.DBus", "Hello") != 0)
            return sd_bus_reply_method_return(call, "s", ":1.1");
        if (sd_bus_message_is_method_call(call, Service, "CloseNotification") != 0) {
            std::uint32_t number = 0;
            sd_bus_message_read(call, "u", &number);
            self._heard += fmt::format("close {};", number);
        } else if (sd_bus_message_is_method_call(call, Service, "Notify") != 0) {
            const char *program = "", *icon = "", *title = "", *body = "";
            std::uint32_t replaced = 0;
            sd_bus_message_read(call, "susss", &program, &replaced, &icon, &title, &body);
            self._heard += fmt::format("{}: {}, {};", program, title, body);
            // Counting begins with 1, because DesktopNotifications takes 0 for a notification
            // without an answer.
            return sd_bus_reply_method_return(call, "u", ++self._count);
        }
        // CloseNotification and other calls, such as the one that subscribes to the signal, get an
        // empty answer.
        return sd_bus_reply_method_return(call, "");
    }

    testing::TemporaryFolder _folder;
    int _listener;
    sd_bus* _bus = nullptr;
    std::uint32_t _count = 0;
    std::string _heard;
};

TEST(DesktopNotifications, ComeInTimeAndTellWhichOneLedBack)
{
    Desktop desktop;
    VirtualClock clock;
    int shown = 0;
    DesktopNotifications notifications("Simmer", clock, [&] { ++shown; });
    notifications.Schedule({.Title = "Hello", .Body = "Chef", .Identifier = "reminder_1"}, 24h);
    notifications.Schedule({.Title = "Full", .Body = "Salt & <pepper>", .Identifier = "Energy Full"}, 20min);
    EXPECT_EQ(desktop.Hear(notifications), "");
    clock.Advance(20min);
    // A notification is due at exactly its date, not only after it. The one for 24 hours was
    // scheduled first but doesn't hold this one up.
    EXPECT_EQ(desktop.Hear(notifications), "Simmer: Full, Salt &amp; &lt;pepper>;");

    // The second is another program's.
    desktop.Touch(1);
    desktop.Touch(2);
    desktop.Hear(notifications);
    // Only the touch on number 1 counts. The identifier can be taken once, then it is gone.
    EXPECT_EQ(notifications.TakeOpenedBy(), "Energy Full");
    EXPECT_EQ(notifications.TakeOpenedBy(), std::nullopt);
    EXPECT_EQ(shown, 1);

    notifications.CancelAll();
    // This passes the 24 hours of the first notification. It would be heard now if CancelAll() had
    // left it in the plan.
    clock.Advance(48h);
    EXPECT_EQ(desktop.Hear(notifications), "close 1;");
}

TEST(DesktopNotifications, DoNoHarmWithoutADesktop)
{
    // Nothing listens at this path, so no connection comes about, and the calls below must cope
    // without one.
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere", 1);
    VirtualClock clock;
    DesktopNotifications notifications("Simmer", clock, [] {});
    notifications.Schedule({.Title = "Hello", .Body = "Chef", .Identifier = "reminder_1"}, 1s);
    clock.Advance(1s);
    notifications.Update();
    notifications.CancelAll();
    EXPECT_EQ(notifications.TakeOpenedBy(), std::nullopt);
    // The environment belongs to the whole process, so later tests would see the address too.
    unsetenv("DBUS_SESSION_BUS_ADDRESS");
}

} // namespace
} // namespace engine
