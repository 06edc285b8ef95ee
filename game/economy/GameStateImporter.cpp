#include "economy/GameStateImporter.h"

#include "app/persistence/DatabaseManager.h"
#include "economy/CommonModel.h"
#include "economy/GameStateModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Log.h"

namespace game {

bool GameStateImporter::Import(const GameStateModel& state)
{
    constexpr std::string_view tag = "GameStateImporter";
    if (const std::string fault = FindFault(state); !fault.empty()) {
        Log::E(tag, "The player keeps the old progress: in the new one {}.", fault);
        return false;
    }
    try {
        _databaseManager.RecreateUserDb([&] {
            _commonModel.Update(state);
            _inventory.Update(state);
        });
        return true;
    } catch (const std::exception& error) {
        Log::Ex(tag, error);
        return false;
    }
}

} // namespace game
