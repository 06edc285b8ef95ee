/*
 * Brings the player's current city into MapData: its bundles, its document and the player's saved
 * status. Load() is the way in and moves on to the next city if the current one is already
 * finished. LoadStatus() takes the status from the database, from the server or creates it, and
 * Reset() replaces one that doesn't fit the document and pays the player back. A flag in the
 * user's prefs carries the news of the refund until the popup has been closed.
 */
#include "meta/map/episodes/EpisodeLoader.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Log.h"
#include "engine/data/Json.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

namespace {

constexpr std::string_view MapManagerTag = "MapManager";
constexpr std::string_view CreatedBeforePostfix = "_created_before";
// Set while the player doesn't know yet that a city was paid back.
constexpr std::string_view IsRefundNewsKey = "is_city_refund_news";

} // namespace

Task<bool> EpisodeLoader::Load()
{
    if (!co_await LoadEpisode(_commonModel.CurrentEpisode()))
        co_return false;
    // The game may have ended between the last tile and the next city.
    if (_episodeProgress.IsLastEpisodeAndCompleted() ||
        !_episodeProgress.TryProgressToNextEpisode(EpisodeProgress::CompleteRewards::Skip))
        co_return true;
    // Must come before the next load. UnloadEpisode() drops all bundles on the list, so afterwards
    // it would take the new city's as well.
    _episodeContent.UnloadEpisode();
    // CurrentEpisode() is read again, as the step to the next episode has changed it.
    co_return co_await LoadEpisode(_commonModel.CurrentEpisode());
}

Task<bool> EpisodeLoader::LoadEpisode(std::string episodeId)
{
    Log::I(MapManagerTag, "Starting to load episode: {}", episodeId);
    if (!co_await _episodeContent.LoadEpisode(episodeId))
        co_return false;
    const auto* const episode =
        _assetBundleManager.LoadAsset<EpisodeData>(EpisodeData::ToAssetName(episodeId));
    if (episode == nullptr)
        co_return false;
    Log::I(MapManagerTag, "Episode loaded successfully.");
    _mapData.Initialize(*episode, co_await LoadStatus(episode));
    TellOfRefund();
    co_return true;
}

// A status in the database is used if it fits and is reset if it doesn't. Without one, the flag in
// the global prefs decides: if it is set, the player has been here before and the server is asked;
// if not, the city starts anew. It also starts anew if the server can't help.
Task<Stored<EpisodeStatusData>> EpisodeLoader::LoadStatus(const EpisodeData* episode)
{
    if (const auto status = _databaseManager.User().Find<EpisodeStatusData>(episode->Id))
        co_return status->Fits(*episode) ? status : Reset(*episode, *status);

    const std::string createdBefore = episode->Id + std::string(CreatedBeforePostfix);
    std::optional<EpisodeStatusData> recovered;
    if (_globalPrefs.GetBool(createdBefore)) {
        Log::E(MapManagerTag,
               "Unlocked before this episode, but cannot find save in db. Trying to recover from "
               "server...");
        recovered = co_await RecoverFromServer(episode);
        if (recovered)
            Log::I(MapManagerTag, "Recovered episode status data.");
        else
            Log::E("Cannot recover episode status from server. Resetting...");
    } else {
        Log::I("First time episode is opening, creating status data.");
    }
    _globalPrefs.SetBool(createdBefore, true);
    // RecoverFromServer() also hands over a status of an older version, so that the player gets a
    // refund for it here and doesn't just lose the city.
    if (recovered && !recovered->Fits(*episode))
        co_return Reset(*episode, *recovered);
    co_return _databaseManager.User().Replace(recovered ? *recovered
                                                        : EpisodeStatusData::CreateFrom(*episode));
}

// Gives nothing without a backup, with unreadable data or with another city. A status that doesn't
// fit is accepted only if its version is lower: with version 2 in the document, a saved 1 is
// returned for LoadStatus() to reset, but an unfitting 3 is not.
Task<std::optional<EpisodeStatusData>> EpisodeLoader::RecoverFromServer(const EpisodeData* episode)
{
    const std::optional<std::string> city = _backup != nullptr ? co_await _backup->Load() : std::nullopt;
    if (!city)
        co_return std::nullopt;
    Result<EpisodeStatusData> status = FromJson<EpisodeStatusData>(*city, "The server's city");
    const bool isOlder = status && status->Id == episode->Id && status->Version < episode->Version;
    if (status && (isOlder || status->Fits(*episode)))
        co_return std::move(*status);
    Log::E("Failed to recover episode save from backend with exception.",
           status ? "The server has another city: " + status->Id : status.Error());
    co_return std::nullopt;
}

// Buildings can't be taken over, so the player gets back the most that they can have cost.
Stored<EpisodeStatusData> EpisodeLoader::Reset(const EpisodeData& episode, const EpisodeStatusData& old)
{
    int highestCost = 0;
    for (const TileIndex& cell : episode.Cells())
        highestCost = std::max(highestCost, episode.Tile(cell).Cost);
    const int tileCount = episode.Shape().GetTierTileCount();
    // One unlocked tile isn't paid for. With a highest cost of 500 and four unlocked tiles, the
    // refund is 500 * 3 = 1500. The clamp keeps it from going below zero where nothing is
    // unlocked, and limits it to the number of tiles in the shape.
    const int refund = highestCost * std::clamp(old.GetUnlockedTileCount() - 1, 0, tileCount);
    Log::I("Saved episode data version vs. readonly episode data version mismatch. resetting progress and "
           "reimbursing user...");
    Log::I(fmt::format("Saved episode data version: {}, new version: {}", old.Version, episode.Version));

    Stored<EpisodeStatusData> status;
    // The money and the new status belong in one Write(). If the old status stayed after the money
    // was added, the next load would find it unfit again and pay a second time.
    _databaseManager.User().Write([&] {
        _inventory.Money.Increment(refund);
        status = _databaseManager.User().Replace(EpisodeStatusData::CreateFrom(episode));
        if (refund > 0)
            _userPrefs.SetBool(IsRefundNewsKey, true);
        _userPrefs.ForceFlush();
    });
    Log::I(fmt::format("Episode version mismatch fixed. Added {} moneys. Sending save game.", refund));
    // Replaces the server's copy as well, since a later recovery from the old one could lead to
    // another reset and refund.
    if (_backup != nullptr)
        _backup->Save(ToJson(*status));
    return status;
}

// The popup comes again with the next map until the player has closed it: scenes may be reloaded before he
// can read it.
void EpisodeLoader::TellOfRefund()
{
    if (_popupManager == nullptr || !_userPrefs.GetBool(IsRefundNewsKey))
        return;
    InfoPopupData news = InfoPopupData::CityPaidBack();
    // Either way of closing the popup clears the flag. The callback holds this, so the loader must
    // still exist when it is called.
    news.OnContinue = news.OnExit = [this] { _userPrefs.Delete(IsRefundNewsKey); };
    _popupManager->Show("info", news);
}

// Once the flags are gone, a city without a status counts as opened for the first time, and
// LoadStatus() doesn't ask the server for it.
void EpisodeLoader::DeleteAllCreatedBeforeFlags(GlobalPrefs& globalPrefs)
{
    for (const std::string& key : globalPrefs.GetAllKeys())
        if (key.ends_with(CreatedBeforePostfix))
            globalPrefs.Delete(key);
}

} // namespace game
