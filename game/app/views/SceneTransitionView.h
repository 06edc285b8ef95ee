#pragma once

#include "app/views/LoadingView.h"

namespace game {

class ArtworkRotation;
class AssetBundleManager;

// Covers the way between the map and a level, each time with the next artwork.
class SceneTransitionView : public LoadingView {
private:
    void OnShow() override;
    void OnHidden() override;

    ArtworkRotation& _artworkRotation = inject;
    AssetBundleManager& _assetBundleManager = inject;

    Object* _artwork = nullptr;
};

} // namespace game
