/*
 * Fills the container of the level scene. It declares the scene's signals, then registers the
 * types that the container makes itself, and last adds the components that are already part of the
 * scene, which reach the installer through named fields.
 */
#include "board/data/LevelPlacementData.h"
#include "board/level/IGoalPanel.h"
#include "board/level/RemainingMoveMeritocracyData.h"
#include "boosters/BoosterScreen.h"
#include "boosters/GameplayTutorialManager.h"
#include "engine/scene/Template.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/GameplayBackgroundController.h"
#include "level_scene/GameplayCameraManager.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/start/GameplayObstaclesList.h"
#include "liveops/GameplayLiveopsNotifier.h"
#include "specials/enhanced/EnhancedSignals.h"
#include "ui/popups/PopupLoader.h"

namespace game {

class GameSceneInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        DeclareLevelSceneSignals(container);
        // Registered under the base type as well, for code that knows only BaseSceneController.
        container.Add<GameSceneController, BaseSceneController>();
        container.Add<GameplayAreaOffset>();
        container.Add<GameplayLiveopsNotifier>();
        container.Add<GameplayTutorialManager>();
        container.Add<PopupLoader>();
        container.Add<RemainingMoveMeritocracyData>();
        // The installer holds mere references to these. They are scene components that exist
        // before Install() runs.
        container.AddExisting(_background);
        container.AddExisting(_boosterScreen);
        container.AddExisting(_cameraManager);
        container.AddExisting(_enhancedMeter);
        container.AddExisting(_goalPanel);
        container.AddExisting(_obstacles);
        container.AddExisting(_screen);
    }

private:
    GameplayBackgroundController& _background = field("background");
    BoosterScreen& _boosterScreen = field("boosterScreen");
    GameplayCameraManager& _cameraManager = field("camera");
    // The enhanced meter, the goal panel and the level screen all come from the field "screen", so
    // whatever is assigned there has to provide all three interfaces.
    IEnhancedMeter& _enhancedMeter = field("screen");
    GameplayObstaclesList& _obstacles = field("obstacles");
    IGoalPanel& _goalPanel = field("screen");
    ILevelScreen& _screen = field("screen");
};

REGISTER_COMPONENT(GameSceneInstaller, Installer);

} // namespace game
