#pragma once

#include "meta/map/episodes/EpisodeProgress.h"

namespace game {

class ServerManager;

// The server keeps the player's city with the rest of the progress.
class EpisodeBackup : public IEpisodeBackup {
public:
    void Save(std::string city) override;
    Task<std::optional<std::string>> Load() override;

private:
    ServerManager& _serverManager = inject;
};

} // namespace game
