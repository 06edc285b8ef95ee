#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AssetBundleManager;
class AudioManager;
class EpisodeProgress;
class MapData;
class PopupManager;
class ProgressBar;
class RewardMarker;

// On the home screen: the city's name, how much of it is built, and what the player gets for all of it.
class MapProgressWidget : public RectComponent {
public:
    // Call this when the city is loaded.
    void Initialize();

    // Target of the stars from new buildings.
    Vec3 ProgressTarget() const { return _token.Position(); }
    // Call this when a building's star arrives, with the number of buildings to show.
    void OnTokenReached(int unlockedTileCount);

    // The cloche with the rewards for the whole city.
    const RewardMarker& Rewards() const { return _rewards; }

private:
    void Awake() override;
    void OnClicked();

    AssetBundleManager& _assetBundleManager = inject;
    AudioManager& _audioManager = inject;
    EpisodeProgress& _episodeProgress = inject;
    Localization& _localization = inject;
    MapData& _mapData = inject;
    PopupManager& _popupManager = inject;

    // Opens the book of cities.
    Button& _button = field("button");
    Image& _background = field("background");
    Label& _episodeTitle = field("title");
    ProgressBar& _progress = field("progress");
    RewardMarker& _rewards = field("rewards");
    Transform& _token = field("token");
    ParticleGraphic& _borderParticles = field("borderParticles");
    // Shown when the last city is finished.
    Object& _comingSoon = field("comingSoon");
};

} // namespace game
