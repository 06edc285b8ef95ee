#pragma once

#include "engine/container/Inject.h"
#include "liveops/ILiveopsBackup.h"

namespace game {

class ServerManager;

// The server keeps the records of live events, each by itself.
class LiveopsBackup : public ILiveopsBackup {
public:
    Task<bool> Save(std::string liveopsId, std::string record) override;
    Task<std::optional<std::map<std::string, std::string>>> Load() override;

private:
    ServerManager& _serverManager = inject;
};

} // namespace game
