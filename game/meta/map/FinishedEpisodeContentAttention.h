#pragma once

#include "engine/container/Inject.h"
#include "ui/attention/Attention.h"

namespace game {

using namespace engine;

class EpisodeContentManager;
class EpisodeProgress;
class PopupManager;
class UserPrefs;

// Tells the player once that all cities are built and more will come.
class FinishedEpisodeContentAttention : public IAttention {
public:
    Task<> Run() override;
    AttentionProperties GetProperties() const override;

private:
    EpisodeContentManager& _episodeContent = inject;
    EpisodeProgress& _episodeProgress = inject;
    PopupManager& _popupManager = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
