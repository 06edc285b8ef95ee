#include "app/startup/CommonSceneController.h"

#include "app/views/ArtworkRotation.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "engine/SignalBus.h"

namespace game {

void CommonSceneController::BeforeLoad()
{
    _artworkRotation.Restore(UnlockedArtworks());
    _bus.Subscribe<ChefsJourneyRankUpSignal>(this, &CommonSceneController::OnRankUp);
}

void CommonSceneController::OnRankUp()
{
    _artworkRotation.Unlock(UnlockedArtworks());
}

std::vector<Artwork> CommonSceneController::UnlockedArtworks() const
{
    const std::pair<Artwork, bool> artworks[] = {
        {Artwork::Butcher,    _featureManager.ButcherUnlocked         },
        {Artwork::Slicer,     _featureManager.SlicerUnlocked          },
        {Artwork::MrFire,     _featureManager.MrFireUnlocked          },
        {Artwork::Monk,       _featureManager.MonkUnlocked            },
        {Artwork::Electrify,  _commonModel.IsEnhancedAlreadyUnlocked()},
        {Artwork::MasterChef, _commonModel.IsEnhancedAlreadyUnlocked()},
    };
    std::vector<Artwork> unlocked;
    for (const auto& [artwork, isUnlocked] : artworks)
        if (isUnlocked)
            unlocked.push_back(artwork);
    return unlocked;
}

} // namespace game
