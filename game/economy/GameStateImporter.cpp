/*
 * Checks a progress from elsewhere and then builds the user database anew from it. Import runs the
 * check first, so a faulty state is turned down before the database is touched. Within
 * RecreateUserDb the models take over their parts, the city is stored if there is one, and the
 * purchase ledger comes last. A city that can't be read is logged but doesn't stop the import.
 */
#include "economy/GameStateImporter.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/persistence/DatabaseManager.h"
#include "economy/CommonModel.h"
#include "economy/GameStateModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/PurchaseLedger.h"
#include "engine/Log.h"
#include "engine/data/Json.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeStatusData.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view GameStateImporterTag = "GameStateImporter";

} // namespace

std::string GameStateImporter::FindFault(const GameStateModel& state) const
{
    // The qualified name is needed, since this method hides the free function, which checks the
    // amounts and the form of the episode's id.
    if (std::string fault = game::FindFault(state); !fault.empty())
        return fault;
    // Reading the id is allowed here, because IsFromNewerGame is true only if there is one.
    return IsFromNewerGame(state)
               ? fmt::format("this version of the game has no episode '{}'", *state.CurrentEpisodeId)
               : "";
}

bool GameStateImporter::IsFromNewerGame(const GameStateModel& state) const
{
    // A state with any other fault doesn't count as newer, so damaged data isn't mistaken for
    // progress from a later version.
    return game::FindFault(state).empty() && state.CurrentEpisodeId && !HasEpisode(*state.CurrentEpisodeId);
}

// True where the episodes aren't known yet.
bool GameStateImporter::HasEpisode(const std::string& id) const
{
    const auto* const list = _assetBundleManager.ContainsKey(EpisodeContentManager::ListKey)
                                 ? _assetBundleManager.LoadAsset<TextAsset>(EpisodeContentManager::ListKey)
                                 : nullptr;
    // Without the list an id can't be judged, so it is accepted rather than reported as an episode
    // of a newer game.
    return list == nullptr ||
           std::ranges::count(EpisodeContentManager::ReadList(list->Text), id, &EpisodeMetaData::Id) > 0;
}

bool GameStateImporter::Import(const GameStateModel& state)
{
    if (const std::string fault = FindFault(state); !fault.empty()) {
        Log::E(GameStateImporterTag, "The player keeps the old progress: in the new one {}.", fault);
        return false;
    }
    try {
        _databaseManager.RecreateUserDb([&] {
            _commonModel.Update(state);
            _inventory.Update(state);
            if (state.EpisodeSaveData)
                ImportCity(*state.EpisodeSaveData);
            // Has to follow the updates, so that missing purchases are added to the new progress
            // and not to the one being replaced.
            _purchaseLedger.GiveMissing();
        });
        return true;
    } catch (const std::exception& error) {
        // Exceptions from the steps above end here, and the caller learns of them only through the
        // false result.
        Log::Ex(GameStateImporterTag, error);
        return false;
    }
}

// EpisodeLoader checks whether the saved city fits its episode when it loads that episode.
void GameStateImporter::ImportCity(const std::string& save)
{
    const auto city = FromJson<std::optional<EpisodeStatusData>>(save, "The city");
    // There are three outcomes: a city is stored, the JSON text "null" is valid but holds none and
    // is passed over silently, and unreadable text is logged below.
    if (city && *city) {
        Log::I(GameStateImporterTag, "Creating ep status from RP.");
        _databaseManager.User().Replace(**city);
    } else if (!city) {
        Log::E(GameStateImporterTag, city.Error());
    }
}

} // namespace game
