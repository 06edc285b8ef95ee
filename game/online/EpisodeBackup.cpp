#include "online/EpisodeBackup.h"

#include "online/ProgressSaver.h"
#include "online/ServerManager.h"
#include "online/commands/LoadGameStateCommand.h"
#include "online/commands/SaveCommand.h"

namespace game {

void EpisodeBackup::Save(std::string city)
{
    // The answer may bring the progress of another device. If it doesn't, the city goes along with what the
    // player has paid for it.
    if (!_progressSaver.IsSaving())
        Launch(_serverManager.Execute<SaveCommand>(std::optional(std::move(city))));
}

Task<std::optional<std::string>> EpisodeBackup::Load()
{
    std::optional<GameStateModel> state = co_await _serverManager.Execute<LoadGameStateCommand>();
    co_return state ? std::move(state->EpisodeSaveData) : std::nullopt;
}

} // namespace game
