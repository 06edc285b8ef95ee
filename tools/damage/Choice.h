#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

namespace tools {

// Selects about `most` trials: equally many of each kind, evenly spread over the list.
template <class Trial> std::vector<Trial> Choose(const std::vector<Trial>& all, std::size_t most)
{
    if (most >= all.size())
        return all;
    std::map<std::string, std::vector<const Trial*>> kinds;
    for (const Trial& trial : all)
        kinds[trial.Kind].push_back(&trial);
    std::vector<Trial> chosen;
    for (const auto& [kind, trials] : kinds) {
        const std::size_t count = std::clamp<std::size_t>(most / kinds.size(), 1, trials.size());
        // The middles of `count` equal parts.
        for (std::size_t i = 0; i < count; ++i)
            chosen.push_back(*trials[(2 * i + 1) * trials.size() / (2 * count)]);
    }
    return chosen;
}

} // namespace tools
