#pragma once

#include "meta/map/episodes/EpisodeProgress.h"

namespace game {

class ProgressSaver;
class ServerManager;

// Keeps the copy of the player's city on the game's server, where it is a part of the whole progress.
class EpisodeBackup : public IEpisodeBackup {
public:
    void Save(std::string city) override;
    Task<std::optional<std::string>> Load() override;

private:
    ProgressSaver& _progressSaver = inject;
    ServerManager& _serverManager = inject;
};

} // namespace game
