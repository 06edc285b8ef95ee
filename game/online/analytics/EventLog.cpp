/*
 * Writes analytics and attribution events to one local file. Both event methods turn their
 * parameters into a JSON object and hand it to Write(), which adds the time and the service's
 * name. Initialize() has to run before the first event, because the file object doesn't exist
 * until then.
 */
#include "online/analytics/EventLog.h"

#include "app/persistence/Prefs.h"
#include "engine/data/Guid.h"
#include "engine/device/Clock.h"
#include "engine/device/Folders.h"

#include <nlohmann/json.hpp>

namespace game {

namespace {

constexpr std::string_view InstanceIdKey = "event_log_instance_id";
constexpr std::size_t LargestFile = 1 << 20;

} // namespace

void EventLog::Initialize()
{
    _file.emplace(_folders.Data / "events.jsonl", LargestFile);
}

void EventLog::LogEvent(std::string_view name, const Parameters& parameters)
{
    Json values = Json::object();
    for (const auto& [key, value] : parameters)
        std::visit([&](const auto& content) { values[key] = content; }, value);
    Write("analytics", name, std::move(values));
}

Task<Result<std::string>> EventLog::GetAppInstanceId()
{
    // Made on the first call and kept in the global prefs, so later calls return the same id.
    if (!_globalPrefs.ContainsKey(InstanceIdKey))
        _globalPrefs.SetString(InstanceIdKey, MakeGuid());
    co_return _globalPrefs.GetString(InstanceIdKey);
}

void EventLog::SendEvent(std::string_view name, const Values& values)
{
    Json parameters = Json::object();
    for (const auto& [key, value] : values)
        parameters[key] = value;
    Write("attribution", name, std::move(parameters));
}

void EventLog::Write(std::string_view service, std::string_view name, Json parameters)
{
    const Json line{
        {"time",       FormatDate(_clock.Now())},
        {"service",    service                 },
        {"event",      name                    },
        {"parameters", std::move(parameters)   }
    };
    // Without indentation the event stays on one line, as line breaks within strings are escaped.
    // Invalid UTF-8 is replaced, where the default handler would throw.
    _file->Write(line.dump(-1, ' ', false, Json::error_handler_t::replace));
}

} // namespace game
