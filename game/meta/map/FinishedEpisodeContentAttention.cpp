#include "meta/map/FinishedEpisodeContentAttention.h"

#include "app/persistence/Prefs.h"
#include "engine/Frame.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "ui/popups/PopupManager.h"

namespace game {

Task<> FinishedEpisodeContentAttention::Run()
{
    // Stores which city was the last one when the player was told. Later versions of the game may have more.
    constexpr std::string_view shownKey = "LastContentFinishedShownEpisodeIndex";
    const int index = _episodeContent.GetCurrentEpisodeIndex();
    if (!_episodeProgress.IsLastEpisodeAndCompleted() || _userPrefs.GetInt(shownKey, 0) >= index)
        co_return;
    co_await Delay(500ms);
    _popupManager.Show(_episodeContent.IsNewEpisodesReleased() ? "update_available" : "coming_soon_episodes");
    _userPrefs.SetInt(shownKey, index);
}

AttentionProperties FinishedEpisodeContentAttention::GetProperties() const
{
    return {.Name = "finished_episode_content",
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileActive = true,
            .ShouldLockInputWhileInQueue = true};
}

} // namespace game
