#pragma once

#include "engine/container/Inject.h"
#include "liveops/ILiveopsBackup.h"

namespace game {

class ServerManager;

// Keeps the copies of the live events' records on the game's server, each with a request of its own.
class LiveopsBackup : public ILiveopsBackup {
public:
    Task<bool> Save(std::string liveopsId, std::string record) override;
    Task<std::optional<std::map<std::string, std::string>>> Load() override;

private:
    ServerManager& _serverManager = inject;
};

} // namespace game
