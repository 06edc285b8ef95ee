/*
 * Keeps the course of a step event in a record and works out how many tokens a played level
 * brings. Begin copies the tile's steps into a new record, Progress and SetProgress translate
 * between the record and StepProgress, and FindFault tells what is wrong with a record. The
 * template serves three record types, while the controllers add their traits and their own way of
 * counting. A content check looks for the popups, sprites and texts that are named after each
 * event.
 */
#include "liveops/steps/StepEvents.h"

#include "board/data/ItemId.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelSignals.h"
#include "economy/CommonModel.h"
#include "engine/assets/ContentCheck.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Localization.h"
#include "liveops/steps/StepEventTileData.h"
#include "meta/map/episodes/EpisodeData.h"
#include "ui/popups/Popup.h"

#include <fmt/format.h>
#include <set>

namespace game {

namespace {

// SpecialItemCollectLiveopsController::FindFault compares stored ids with this result, so a change
// of the format would make it reject records written before.
std::string ToRecordId(const SpecialItemCollectLiveopsData& record)
{
    return fmt::format("{}{}", record.EpId, record.SpecialItemId);
}

// The events whose tiles have steps.
std::set<std::string> FindStepEvents(ContentCheck& check)
{
    // A set, since an event can have tiles in several episodes but needs to be checked only once.
    std::set<std::string> ids;
    for (const std::string& key : check.Keys<EpisodeData>()) {
        const EpisodeData& episode = *check.Find<EpisodeData>(key);
        for (const TileIndex& cell : episode.Cells())
            if (const EpisodeTile& tile = episode.Tile(cell); tile.GetCustomData<StepEventTileData>())
                ids.insert(tile.Id);
    }
    return ids;
}

void CheckStepEvents(ContentCheck& check)
{
    for (const std::string& id : FindStepEvents(check)) {
        check.Where = id;
        // The names are built from the tile's id: birthday_cake needs
        // popup_birthday_cake_progress, birthday_cake_token, birthday_cake_tokens and so on. A new
        // event whose tile has StepEventTileData is held to the same names without a change here.
        check.Expect<Popup>("popup_" + id + "_progress");
        check.Expect<Popup>("popup_" + id + "_completed");
        check.Expect<Sprite>(id + "_token");
        for (const std::string& term :
             {id + "_tokens", "notification_" + id + "_title", "notification_" + id + "_body"})
            check.Expect<Term>(term);
    }
}

REGISTER_CHECK(CheckStepEvents);

} // namespace

// Without a record there is no end, and LiveopsPopup then starts no countdown.
template <class Data> std::optional<Date> RecordedStepLiveopsController<Data>::EndTime() const
{
    const Data* const record = this->Record();
    return record != nullptr ? std::optional(record->EndTime) : std::nullopt;
}

template <class Data> const std::vector<LiveopsStep>& RecordedStepLiveopsController<Data>::Steps() const
{
    // Static, because the function returns a reference and needs something lasting to refer to
    // when there is no record. Otherwise the reference leads into the record itself, so don't keep
    // it when the record is replaced.
    static const std::vector<LiveopsStep> none;
    const Data* const record = this->Record();
    return record != nullptr ? record->Steps : none;
}

template <class Data> StepProgress RecordedStepLiveopsController<Data>::Progress() const
{
    const Data* const record = this->Record();
    if (record == nullptr)
        return {};
    return {.Collected = record->TotalCollected,
            .LastCollected = record->LastCollected,
            .LastClaimedStep = record->LastClaimedStep};
}

// The three values belong together and change in one Write. They are stored as given, so the
// caller has to keep to the limits in FindFault, such as LastCollected not exceeding Collected.
template <class Data> void RecordedStepLiveopsController<Data>::SetProgress(const StepProgress& progress)
{
    this->Write([&](Data& record) {
        record.TotalCollected = progress.Collected;
        record.LastCollected = progress.LastCollected;
        record.LastClaimedStep = progress.LastClaimedStep;
    });
}

template <class Data>
void RecordedStepLiveopsController<Data>::Begin(const StepEventTileData& tile, int episodeIndex, Date end)
{
    Data record;
    record.TotalTimeMinutes = tile.TimeInMinutes;
    // The steps are copied, so a running event keeps its own even if the tile's data changes
    // later.
    record.Steps = tile.Steps;
    record.EpId = this->_commonModel.CurrentEpisode();
    record.EpIndex = episodeIndex;
    record.EndTime = end;
    // This has to follow the assignment of EpId, from which the special item events build their
    // record's id, and precede the move.
    Complete(record);
    this->BeginRecord(std::move(record));
}

template <class Data> int RecordedStepLiveopsController<Data>::DurationInMinutes() const
{
    // Needs a record. This is the whole length of the event as the tile gave it, not the time that
    // is left.
    return this->Record()->TotalTimeMinutes;
}

// In another city the event counts as introduced, since the introduction shows its tile, which stays behind
// in the old city.
template <class Data> bool RecordedStepLiveopsController<Data>::IsIntroduced() const
{
    const Data* const record = this->Record();
    // Collected tokens also count, as the player has then already taken part. The record is read
    // without a check, so there must be one unless the base class already answers true.
    return StepLiveopsController::IsIntroduced() || record->TotalCollected > 0 ||
           record->EpId != this->_commonModel.CurrentEpisode();
}

template <class Data> std::string RecordedStepLiveopsController<Data>::FindFault(const Data& record) const
{
    // The steps come first, because the check of the collected tokens calls Steps.back(), which
    // needs at least one step. The qualifier is needed since this method hides the free function
    // of the same name.
    if (std::string fault = game::FindFault(record.Steps); !fault.empty())
        return fault;
    const int steps = static_cast<int>(record.Steps.size());
    // The comparison relies on the order of the enum: a new state has to lie between Inactive and
    // Claimed, or records with it are refused.
    if (record.State < LiveopsState::Inactive || record.State > LiveopsState::Claimed)
        return fmt::format("there is no state {}", static_cast<int>(record.State));
    // -1 means that no step was claimed yet. With three steps, -1 to 2 are valid.
    if (record.LastClaimedStep < -1 || record.LastClaimedStep >= steps)
        return fmt::format("step {} of {} was claimed", record.LastClaimedStep, steps);
    // The total may not pass the last step. If that takes 50, a total of 50 with 8 collected last
    // is valid, while a total of 51, or 5 with 8 last, is not.
    if (record.LastCollected < 0 || record.TotalCollected < record.LastCollected ||
        record.TotalCollected > record.Steps.back().Count)
        return fmt::format("{} were collected, {} of them last", record.TotalCollected, record.LastCollected);
    if (record.EpId.empty() || record.EpIndex < 0)
        return "it belongs to no episode";
    if (record.SyncCount < 0 || record.SyncCount > MostRecordChanges)
        return fmt::format("it was changed {} times", record.SyncCount);
    return {};
}

// The members of the template are defined in this file, so other files can link to them only for
// the types listed here. A new record type needs its own line.
template class RecordedStepLiveopsController<BirthdayCakeLiveopsData>;
template class RecordedStepLiveopsController<ElectroChefLiveopsData>;
template class RecordedStepLiveopsController<SpecialItemCollectLiveopsData>;

// The id is the same string under which the data of this event's tile is registered, so the two
// have to change together.
BirthdayCakeTileLiveopsController::BirthdayCakeTileLiveopsController()
    : RecordedStepLiveopsController({.Id = "birthday_cake",
                                     .AnalyticsShortName = "BirthdayCake",
                                     .NotificationName = "Birthday Cake",
                                     .PreLevelTriggerFrom = TriggerFrom::BirthdayCake,
                                     .StartedPriority = AttentionPriorities::BirthdayCakeStarted,
                                     .LostPriority = AttentionPriorities::BirthdayCakeLost,
                                     .WonPriority = AttentionPriorities::BirthdayCakeWon,
                                     .RewardPriority = 1})
{
}

int BirthdayCakeTileLiveopsController::CountTokens(const LastPlayedLevelData& level) const
{
    // Only the multiplier matters, not what was done in the level: a multiplier of 3 brings 3
    // tokens.
    return level.CurrentBetMultiplier;
}

ElectroChefTileLiveopsController::ElectroChefTileLiveopsController()
    : RecordedStepLiveopsController({.Id = "electro_chef",
                                     .AnalyticsShortName = "ElectroChef",
                                     .NotificationName = "Electro Chef",
                                     .PreLevelTriggerFrom = TriggerFrom::ElectroChef,
                                     .StartedPriority = AttentionPriorities::ElectroChefStarted,
                                     .LostPriority = AttentionPriorities::ElectroChefLost,
                                     .WonPriority = AttentionPriorities::ElectroChefWon,
                                     .RewardPriority = 2})
{
}

int ElectroChefTileLiveopsController::CountTokens(const LastPlayedLevelData& level) const
{
    // Four activations at a multiplier of 2 bring 8 tokens; without an activation there are none.
    return level.ActivatedEnhancedCount * level.CurrentBetMultiplier;
}

bool ElectroChefTileLiveopsController::Counts(const GameplayLiveopsEventSignal& signal) const
{
    return signal.Progress == GameplayLiveopsProgress::ElectrifyActivated;
}

SpecialItemCollectLiveopsController::SpecialItemCollectLiveopsController(const LiveopsTraits& traits,
                                                                         int specialItemId)
    : RecordedStepLiveopsController(traits), _specialItemId(specialItemId)
{
}

int SpecialItemCollectLiveopsController::CountTokens(const LastPlayedLevelData& level) const
{
    // An item that was not popped may have no entry in the map, which gives 0 tokens. Six popped
    // at a multiplier of 2 give 12.
    const auto popped = level.PoppedItemCount.find(_specialItemId);
    return popped != level.PoppedItemCount.end() ? popped->second * level.CurrentBetMultiplier : 0;
}

bool SpecialItemCollectLiveopsController::Counts(const GameplayLiveopsEventSignal& signal) const
{
    // Both have to match, since signals for other items popped carry the same kind of progress.
    return signal.Progress == GameplayLiveopsProgress::ItemPopped && signal.ItemId == _specialItemId;
}

bool SpecialItemCollectLiveopsController::IsOwn(const SpecialItemCollectLiveopsData& record) const
{
    // The rocket and helibomb events share one record type, so the item id is what tells their
    // records apart.
    return record.SpecialItemId == _specialItemId;
}

std::string SpecialItemCollectLiveopsController::FindFault(const SpecialItemCollectLiveopsData& record) const
{
    // Ownership is checked before the contents, so a record of the other item's event is reported
    // as such and not by some fault in its steps. The id is built anew from the record's fields
    // and must equal the stored one.
    if (!IsOwn(record) || record.Id != ToRecordId(record))
        return fmt::format("it belongs to '{}'", record.Id);
    return RecordedStepLiveopsController::FindFault(record);
}

void SpecialItemCollectLiveopsController::Complete(SpecialItemCollectLiveopsData& record) const
{
    // The item id has to be set first, as ToRecordId reads it. Begin has filled in the episode by
    // then.
    record.SpecialItemId = _specialItemId;
    record.Id = ToRecordId(record);
}

std::string SpecialItemCollectLiveopsController::RemainingGiftsMessage() const
{
    return "Giving all the gifts for special item collect liveops => " + Id() + ".";
}

// The short name differs from the id on purpose of reports: the starter popup reports RocketRush,
// while popups that keep LiveopsPopup::ReportedName report the event's id.
RocketCollectTileLiveopsController::RocketCollectTileLiveopsController()
    : SpecialItemCollectLiveopsController({.Id = "rocket_collect",
                                           .AnalyticsShortName = "RocketRush",
                                           .NotificationName = "Rocket Rush",
                                           .PreLevelTriggerFrom = TriggerFrom::RocketRush,
                                           .StartedPriority = AttentionPriorities::RocketCollectStarted,
                                           .LostPriority = AttentionPriorities::RocketCollectLost,
                                           .WonPriority = AttentionPriorities::RocketCollectWon,
                                           .RewardPriority = 3,
                                           .IsAnnounced = true},
                                          ItemId::Rocket)
{
}

// Differs from the rocket event just in its traits and item; counting, record ids and checks come
// from the shared base.
HelibombCollectTileLiveopsController::HelibombCollectTileLiveopsController()
    : SpecialItemCollectLiveopsController({.Id = "helibomb_collect",
                                           .AnalyticsShortName = "HelibombStrike",
                                           .NotificationName = "Helibomb Strike",
                                           .PreLevelTriggerFrom = TriggerFrom::HelibombStrike,
                                           .StartedPriority = AttentionPriorities::HelibombCollectStarted,
                                           .LostPriority = AttentionPriorities::HelibombCollectLost,
                                           .WonPriority = AttentionPriorities::HelibombCollectWon,
                                           .RewardPriority = 4,
                                           .IsAnnounced = true},
                                          ItemId::Helibomb)
{
}

} // namespace game
