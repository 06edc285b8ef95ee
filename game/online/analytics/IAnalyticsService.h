#pragma once

#include "engine/data/Result.h"
#include "engine/tasks/Task.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace game {

using namespace engine;

// Collects how the game is played. Each platform has its own; without one nothing is reported.
class IAnalyticsService {
public:
    using Value = std::variant<std::string, std::int64_t, double>;
    // In the order in which the service gets them.
    using Parameters = std::vector<std::pair<std::string, Value>>;

    virtual void LogEvent(std::string_view name, const Parameters& parameters) = 0;
    // Id by which the service knows this installation, or an error.
    virtual Task<Result<std::string>> GetAppInstanceId() = 0;

protected:
    ~IAnalyticsService() = default;
};

} // namespace game
