/*
 * Requests the saved progress and takes the model out of the object that wraps it in the answer.
 */
#include "online/commands/LoadGameStateCommand.h"

namespace game {

namespace {

struct LoadGameStateResponse {
    GameStateModel GameState = column("gameStateModel");
};

} // namespace

Task<std::optional<GameStateModel>> LoadGameStateCommand::Execute()
{
    const HttpResponse answer = co_await Get("LoadGameStateRequest", ServerCatalog::GameState, "load");
    std::optional<LoadGameStateResponse> response = Read<LoadGameStateResponse>(answer);
    // Moved out of the wrapper, which isn't needed afterwards, to avoid copying the whole model.
    co_return response ? std::optional(std::move(response->GameState)) : std::nullopt;
}

} // namespace game
