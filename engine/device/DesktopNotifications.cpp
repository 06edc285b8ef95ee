/*
 * Keeps planned notifications sorted by due date and hands the due ones to the desktop over D-Bus.
 * Update() drives this: it opens the connection when the first one is due, sends the due ones, and
 * lets Listen() run the callbacks. OnShown() stores the number that the desktop gives a
 * notification, and OnTouched() uses that number to find the identifier, which goes to _openedBy
 * before _showGame is called. After CancelAll(), the next due notification opens a new connection.
 */
#include "engine/device/DesktopNotifications.h"

#include "engine/Log.h"

#include <algorithm>
#include <cstring>
#include <list>
#include <systemd/sd-bus.h>

namespace engine {

namespace {

constexpr std::string_view Tag = "Notifications";

// The standard D-Bus names of the notification service, its object and its interface.
constexpr const char* Service = "org.freedesktop.Notifications";
constexpr const char* Place = "/org/freedesktop/Notifications";

struct Release {
    void operator()(sd_bus* bus) const { sd_bus_close_unref(bus); }
    void operator()(sd_bus_slot* slot) const { sd_bus_slot_unref(slot); }
};

// Desktops take the text for markup.
std::string Escape(std::string_view text)
{
    std::string escaped;
    // Each letter is looked at once, so the '&' of a new "&lt;" isn't escaped again: "a<b" becomes
    // "a&lt;b".
    for (const char letter : text)
        if (letter == '&')
            escaped += "&amp;";
        else if (letter == '<')
            escaped += "&lt;";
        else
            escaped += letter;
    return escaped;
}

} // namespace

// The connection to the desktop. No call waits for an answer. The destructor removes the notifications that
// are shown.
class DesktopNotifications::Desktop {
public:
    explicit Desktop(std::function<void(std::string)> onTouched) : _onTouched(std::move(onTouched))
    {
        sd_bus* bus = nullptr;
        const int result = sd_bus_open_user(&bus);
        // If opening failed, this is null, and Show() and Listen() do nothing for as long as this
        // Desktop lives.
        _bus.reset(bus);
        if (result >= 0)
            sd_bus_match_signal_async(bus, nullptr, Service, Place, Service, "ActionInvoked", &OnTouched,
                                      nullptr, this);
        else
            Log::I(Tag, "There is no desktop that could show them: {}", std::strerror(-result));
    }
    ~Desktop()
    {
        // Read pending answers first: they hold the numbers by which notifications are closed.
        Listen();
        for (const Shown& shown : _shown)
            if (shown.Number != 0)
                sd_bus_call_method_async(_bus.get(), nullptr, Service, Place, Service, "CloseNotification",
                                         nullptr, nullptr, "u", shown.Number);
    }
    Desktop(const Desktop&) = delete;
    Desktop& operator=(const Desktop&) = delete;

    void Show(const std::string& program, const Notification& notification)
    {
        if (_bus == nullptr)
            return;
        // OnShown() gets the address of this entry, so it must never move: that is why _shown is a
        // list. Entries stay until the Desktop ends, as a touch may come much later.
        Shown& shown = _shown.emplace_back(notification.Identifier);
        // In the call below, the first 0 means that no earlier notification is replaced, 2 is the
        // number of strings in the action list, the next 0 stands for no hints, and -1 leaves the
        // duration to the desktop.
        sd_bus_slot* answer = nullptr;
        // The action "default" is a touch on the notification itself.
        sd_bus_call_method_async(_bus.get(), &answer, Service, Place, Service, "Notify", &OnShown, &shown,
                                 "susssasa{sv}i", program.c_str(), 0u, "", notification.Title.c_str(),
                                 Escape(notification.Body).c_str(), 2, "default", "", 0, -1);
        shown.Answer.reset(answer);
    }

    void Listen()
    {
        // The callbacks run inside sd_bus_process(). It returns 0 when nothing is left to do and a
        // negative number on an error; both end the loop.
        while (_bus != nullptr && sd_bus_process(_bus.get(), nullptr) > 0) {
        }
    }

private:
    struct Shown {
        explicit Shown(std::string identifier) : Identifier(std::move(identifier)) {}

        std::string Identifier;
        // 0 until the desktop has answered, and for good if it answers with an error. The
        // destructor has nothing to close then.
        std::uint32_t Number = 0;
        // Releasing this slot would cancel OnShown().
        std::unique_ptr<sd_bus_slot, Release> Answer;
    };

    static int OnShown(sd_bus_message* answer, void* shown, sd_bus_error*)
    {
        if (const sd_bus_error* const error = sd_bus_message_get_error(answer))
            Log::I(Tag, "The desktop doesn't show them: {}", error->name);
        else
            sd_bus_message_read(answer, "u", &static_cast<Shown*>(shown)->Number);
        return 0;
    }

    static int OnTouched(sd_bus_message* signal, void* desktop, sd_bus_error*)
    {
        std::uint32_t number = 0;
        auto& self = *static_cast<Desktop*>(desktop);
        if (sd_bus_message_read(signal, "u", &number) < 0)
            return 0;
        // The signal also comes for notifications of other programs.
        const auto touched = std::ranges::find(self._shown, number, &Shown::Number);
        if (touched != self._shown.end())
            self._onTouched(touched->Identifier);
        return 0;
    }

    std::function<void(std::string)> _onTouched;
    std::unique_ptr<sd_bus, Release> _bus;
    std::list<Shown> _shown;
};

DesktopNotifications::DesktopNotifications(std::string program, const Clock& clock,
                                           std::function<void()> showGame)
    : _program(std::move(program)), _clock(clock), _showGame(std::move(showGame))
{
}

// Defined here because std::unique_ptr can only delete a Desktop where that class is complete.
DesktopNotifications::~DesktopNotifications() = default;

void DesktopNotifications::Schedule(const Notification& notification, Ticks delay)
{
    // The due date is fixed now, so setting the clock later brings it nearer or moves it away.
    // Several notifications may share a date.
    _planned.emplace(_clock.Now() + delay, notification);
}

void DesktopNotifications::CancelAll()
{
    _planned.clear();
    _desktop.reset();
}

void DesktopNotifications::Update()
{
    while (!_planned.empty() && _planned.begin()->first <= _clock.Now()) {
        if (_desktop == nullptr)
            _desktop = std::make_unique<Desktop>([this](std::string identifier) {
                _openedBy = std::move(identifier);
                _showGame();
            });
        // extract() takes the notification out of the plan, so the loop goes on with the next
        // earliest one.
        _desktop->Show(_program, _planned.extract(_planned.begin()).mapped());
    }
    if (_desktop != nullptr)
        _desktop->Listen();
}

} // namespace engine
