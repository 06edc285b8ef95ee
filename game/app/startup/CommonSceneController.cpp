#include "app/startup/CommonSceneController.h"

#include "app/Signals.h"
#include "app/views/ArtworkRotation.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "engine/SignalBus.h"

namespace game {

void CommonSceneController::BeforeLoad()
{
    _artworkRotation.Restore(UnlockedArtworks(_commonModel.IsEnhancedAlreadyUnlocked()));
    _bus.Subscribe<ChefsJourneyRankUpSignal>(this, &CommonSceneController::UnlockArtworks);
    // The two of the enhanced mode lead into the level that begins with it.
    _bus.Subscribe<SceneChangedSignal>(this, &CommonSceneController::UnlockArtworks);
}

void CommonSceneController::UnlockArtworks()
{
    _artworkRotation.Unlock(UnlockedArtworks(_commonModel.IsEnhancedUnlocked()));
}

std::vector<Artwork> CommonSceneController::UnlockedArtworks(bool withEnhanced) const
{
    const std::pair<Artwork, bool> artworks[] = {
        {Artwork::Butcher,    _featureManager.ButcherUnlocked},
        {Artwork::Slicer,     _featureManager.SlicerUnlocked },
        {Artwork::MrFire,     _featureManager.MrFireUnlocked },
        {Artwork::Monk,       _featureManager.MonkUnlocked   },
        {Artwork::Electrify,  withEnhanced                   },
        {Artwork::MasterChef, withEnhanced                   },
    };
    std::vector<Artwork> unlocked;
    for (const auto& [artwork, isUnlocked] : artworks)
        if (isUnlocked)
            unlocked.push_back(artwork);
    return unlocked;
}

} // namespace game
