/*
 * Leads the live events through loading, time, levels and the exchange with the server. Loading
 * reads the records and ends what is overdue, and the exchange waits until that is done. For a
 * level, the running events are first promised its tokens; a win then counts them, writes them to
 * the records and keeps the gains in `_won`. On the return to the map these gains become token
 * flights, and the list is emptied.
 */
#include "liveops/LiveopsManager.h"

#include "app/Signals.h"
#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "app/time/DateProvider.h"
#include "board/level/LastPlayedLevelData.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "liveops/ILiveopsBackup.h"
#include "liveops/MetaLiveopsRewardTokenCollectAttention.h"
#include "ui/attention/AttentionManager.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace game {

namespace {

constexpr std::string_view LiveopsManagerTag = "LiveopsManager";

} // namespace

void LiveopsManager::Initialize()
{
    _bus.Subscribe(this, &LiveopsManager::OnSceneChanged);
    _bus.Subscribe<TimeTickedSignal>(this, &LiveopsManager::OnTimeTicked);
}

BaseLiveopsController* LiveopsManager::Find(std::string_view id) const
{
    const auto found = std::ranges::find(
        _all, id, [](const BaseLiveopsController* liveops) { return liveops->Traits().Id; });
    return found != _all.end() ? *found : nullptr;
}

std::vector<BaseLiveopsController*> LiveopsManager::GetCurrentActiveLiveops() const
{
    std::vector<BaseLiveopsController*> running;
    std::ranges::copy_if(_all, std::back_inserter(running), [](const BaseLiveopsController* liveops) {
        return liveops->State() == LiveopsState::Started;
    });
    return running;
}

Task<> LiveopsManager::Load()
{
    std::vector<Task<>> loads;
    for (BaseLiveopsController* const liveops : _all)
        loads.push_back(Load(liveops));
    for (const Task<>& load : loads)
        co_await load;
    // The server isn't told yet: it may have newer records from another device.
    EndInTime();
    _loaded.Complete();
}

Task<> LiveopsManager::Load(BaseLiveopsController* liveops)
{
    // Caught for each event on its own, so that one bad record keeps neither the other events from
    // loading nor `_loaded` from completing.
    try {
        co_await liveops->Init();
        // Not awaited: the pictures are first needed on the map.
        if (liveops->IsActive())
            Launch(liveops->LoadAssets());
    } catch (const std::exception& error) {
        Log::Ex(LiveopsManagerTag, error);
    }
}

Task<bool> LiveopsManager::SendServerUpdateRequest()
{
    // Without a server there is nothing to exchange, which counts as success.
    if (_backup == nullptr)
        co_return true;
    // The server's records are compared with those on the device, so these have to be loaded
    // first.
    co_await _loaded;
    const auto records = co_await _backup->Load();
    // Nothing is sent after a failed load, as the server may hold newer records that couldn't be
    // seen.
    if (!records)
        co_return false;
    bool isAnyAdopted = false;
    for (const auto& [id, record] : *records) {
        // `|=` evaluates its right side each time, so the remaining records are still offered
        // after one has been adopted.
        if (BaseLiveopsController* const liveops = Find(id))
            isAnyAdopted |= liveops->UpdateDataFromServer(record);
        else
            Log::W(LiveopsManagerTag,
                   "Could not find controller for {}, but came from backend. This should not happen.", id);
    }
    // A map that is still to come opens with the new records, so neither a level nor a start is interrupted
    // by a reload.
    const bool isMapToCome = _sceneManager != nullptr && (_sceneManager->IsInLevel() ||
                                                          _sceneManager->CurrentScene() == SceneType::Common);
    // With the map open, adopted records are left to the refresh, and this call sends nothing.
    if (isAnyAdopted && !isMapToCome) {
        _bus.Fire(RefreshProgressSignal{});
        co_return true;
    }
    for (BaseLiveopsController* const liveops : _all) {
        if (isAnyAdopted)
            Launch(Load(liveops));
        Launch(liveops->SendToBackend());
    }
    co_return true;
}

std::vector<BaseLiveopsController*> LiveopsManager::EndInTime()
{
    std::vector<BaseLiveopsController*> ended = GetCurrentActiveLiveops();
    // Keeps only events that are due. An end at exactly the present time counts as passed; an
    // event without an end stays out.
    std::erase_if(ended, [now = _dateProvider.Now()](const BaseLiveopsController* liveops) {
        const std::optional<Date> end = liveops->EndTime();
        return !end || *end > now;
    });
    for (BaseLiveopsController* const liveops : ended)
        liveops->OnTimesUp();
    return ended;
}

void LiveopsManager::OnTimeTicked()
{
    // Load ends overdue events itself, so nothing is missed by skipping the ticks before it.
    if (!IsLoaded())
        return;
    for (BaseLiveopsController* const liveops : EndInTime())
        Launch(liveops->SendToBackend());
}

void LiveopsManager::OnSceneChanged(const SceneChangedSignal& signal)
{
    if (signal.Next != SceneType::Game)
        return;
    for (BaseLiveopsController* const liveops : GetCurrentActiveLiveops())
        liveops->OnLevelStarted();
    // The popup before a level makes the promise, but some levels begin without it.
    if (_promised.empty())
        PromiseLevelWin();
}

void LiveopsManager::PromiseLevelWin()
{
    // Replaces the former promise as a whole. An event that starts later, during the level, gets
    // no tokens from it.
    _promised = GetCurrentActiveLiveops();
    std::erase_if(_promised, [](const BaseLiveopsController* liveops) { return !liveops->CollectsTokens(); });
}

bool LiveopsManager::IsPromised(const BaseLiveopsController& liveops) const
{
    return std::ranges::find(_promised, &liveops) != _promised.end();
}

std::vector<LiveOpsProgressData> LiveopsManager::CountLevel() const
{
    std::vector<LiveOpsProgressData> counted;
    // Asks IsActive and not for the state Started, so an event whose time ran out during the level
    // can still be counted.
    for (BaseLiveopsController* const liveops : _promised)
        if (const int tokens = liveops->CountTokens(_lastPlayedLevelData); tokens > 0 && liveops->IsActive())
            counted.push_back(liveops->GetLiveOpsProgressData(tokens));
    return counted;
}

void LiveopsManager::OnLevelWin()
{
    // Counting reads `_promised`, so it has to come before the clearing. The empty list then lets
    // the next level make a new promise.
    _won = CountLevel();
    _promised.clear();
    if (_won.empty())
        return;
    // Tokens and the rewards that they reach belong together, whenever the game ends.
    _databaseManager.User().Write([this] {
        for (const LiveOpsProgressData& won : _won)
            won.Liveops->AddTokens(won.Progress);
        _userPrefs.ForceFlush();
    });
    // Sent only after the write, so that the server gets records that include the new tokens.
    for (const LiveOpsProgressData& won : _won)
        Launch(won.Liveops->SendToBackend());
}

std::vector<LiveOpsProgressData> LiveopsManager::GetPromisedLiveOpsProgressDataOnQuit() const
{
    std::vector<LiveOpsProgressData> lost = CountLevel();
    // Once an event has ended, its tokens are only good for a reward that they reach at once.
    std::erase_if(lost, [](const LiveOpsProgressData& progress) {
        return progress.Liveops->State() != LiveopsState::Started && progress.RewardSteps.empty();
    });
    // Ascending, so a priority of 1 comes before 2.
    std::ranges::sort(lost, {}, [](const LiveOpsProgressData& progress) {
        return progress.Liveops->Traits().RewardPriority;
    });
    return lost;
}

// The pointer leads into `_won`. It is valid only until the next win or until
// AddLevelReturnAttentions empties the list.
const LiveOpsProgressData* LiveopsManager::FindWinToShow(const BaseLiveopsController& liveops) const
{
    const auto won = std::ranges::find(_won, &liveops, &LiveOpsProgressData::Liveops);
    return won != _won.end() ? &*won : nullptr;
}

void LiveopsManager::AddLevelReturnAttentions()
{
    // Takes the gains out of `_won` before the loop, so each flies only once, even if this is
    // called again before the next win. From here on FindWinToShow returns null.
    for (const LiveOpsProgressData& won : std::exchange(_won, {})) {
        auto& flight = _attentionManager.RequestAttention<MetaLiveopsRewardTokenCollectAttention>();
        flight.SetData(*won.Liveops, won.Progress);
        _attentionManager.AddInTurn(flight);
    }
    ProvideReminderAttentionOnCondition(ReminderAttentionCondition::OnLevelReturn);
}

void LiveopsManager::ProvideReminderAttentionOnCondition(ReminderAttentionCondition condition)
{
    for (BaseLiveopsController* const liveops : _all)
        liveops->ProvideReminderAttention(condition);
}

std::vector<BaseLiveopsController::Reminder> LiveopsManager::ProvideNotifications() const
{
    std::vector<BaseLiveopsController::Reminder> reminders;
    for (const BaseLiveopsController* const liveops : _all)
        if (auto reminder = liveops->GetNotification())
            reminders.push_back(std::move(*reminder));
    return reminders;
}

} // namespace game
