/*
 * Fills the container of the map scene with its controller, its popup loader and the helpers that
 * only the map needs.
 */
#include "app/startup/MetaSceneController.h"
#include "devtools/MapDeveloperKeys.h"
#include "engine/scene/Template.h"
#include "meta/journey/ChefsJourneyRankUpAttention.h"
#include "meta/screens/MetaScreen.h"
#include "meta/screens/MetaTutorialLockedTileReminder.h"
#include "ui/popups/PopupLoader.h"

namespace game {

class MetaSceneInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        container.Add<MetaSceneController, BaseSceneController>();
        container.Add<MapDeveloperKeys>();
        container.Add<MetaTutorialLockedTileReminder>();
        container.Add<ChefsJourneyRankUps>();
        container.Add<PopupLoader>();
        // The screen exists already as part of the scene, so it is added rather than created: by
        // its own type, and as UIScreen for those who know only the base.
        container.AddExisting(_screen);
        container.AddExisting<MetaScreen, UIScreen>(_screen);
    }

private:
    MetaScreen& _screen = field("screen");
};

REGISTER_COMPONENT(MetaSceneInstaller, Installer);

} // namespace game
