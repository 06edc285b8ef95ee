#pragma once

#include "app/views/LoadingView.h"

#include <string>

namespace game {

class ArtworkRotation;
class AssetBundleManager;

// Covers the way between the map and a level, each time with the next artwork. Only that one is loaded.
class SceneTransitionView : public LoadingView {
public:
    // Loads the next artwork, so that it can be shown at once.
    void Prepare();

private:
    Task<> OnShow() override;
    void OnHidden() override;

    Task<> Load(std::string artwork);

    ArtworkRotation& _artworkRotation = inject;
    AssetBundleManager& _assetBundleManager = inject;

    Object* _artwork = nullptr;
    // The bundle that was loaded for the latest artwork.
    std::string _bundle;
};

} // namespace game
