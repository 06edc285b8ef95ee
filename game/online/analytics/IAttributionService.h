#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game {

// Relates what has led players to the game with what they do later. Without one nothing is reported.
class IAttributionService {
public:
    // Call this before the first SendEvent().
    virtual void Start(std::string_view developerKey, std::string_view userId) = 0;

    using Values = std::vector<std::pair<std::string, std::string>>;
    virtual void SendEvent(std::string_view name, const Values& values) = 0;

protected:
    ~IAttributionService() = default;
};

} // namespace game
