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
    // When the city is loaded.
    void Initialize();

    // Where the stars go that come out of new buildings.
    Vec3 ProgressTarget() const { return _token.Position(); }
    // One has arrived; so many buildings stand.
    void OnTokenReached(int unlockedTileCount);

    // The cloche over what the whole city brings.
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
    // What there is to read when the last city is finished.
    Object& _comingSoon = field("comingSoon");
};

} // namespace game
