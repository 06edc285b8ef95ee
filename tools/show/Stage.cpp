#include "tools/show/Stage.h"

#include "engine/Object.h"
#include "engine/Template.h"
#include "engine/Transform.h"
#include "engine/assets/BundleStore.h"
#include "engine/text/Font.h"
#include "engine/text/Localization.h"
#include "engine/ui/EventSystem.h"
#include "game/app/AppServices.h"
#include "game/board/data/LevelPlacementData.h"
#include "game/board/items/LastPlayedLevelData.h"
#include "game/board/items/RemainingMoveMeritocracyData.h"
#include "game/board/level/IGoalPanel.h"
#include "game/board/level/LevelServices.h"
#include "game/boosters/GameplayTutorialManager.h"
#include "game/economy/EconomyServices.h"
#include "game/level_scene/LevelSceneSignals.h"
#include "game/mechanics/ItemTemplates.h"
#include "game/specials/enhanced/EnhancedSignals.h"
#include "game/ui/audio/AudioManager.h"
#include "game/ui/popups/PopupLoader.h"
#include "tools/show/BundleMap.h"

namespace tools {

using namespace engine;

namespace {

class GoalPanel : public game::IGoalPanel, public game::IEnhancedMeter {
public:
    Vec3 GetMeterPosition() const override { return {0, 10, 0}; }
    Vec3 GetCollectPosition(int) const override { return {0, 10, 0}; }
    bool IsGoalVisuallyCompleted(int) const override { return false; }
};

} // namespace

Stage::Stage(const std::vector<std::string>& shown)
{
    _folders.Content = BundleStore::ShippedFolder();
    _process.AddExisting(_folders);
    _process.AddExisting<VirtualClock, Clock>(_clock);
    _process.AddExisting<VirtualDevice, Device>(_device);
    _process.AddExisting(_lifecycle);
    _process.Add<EventSystem>();
    game::BindAppServices(_process);
    _process.Open();
    LoadBundles(shown);

    _scene = &_process.AddChild("scene");
    game::BindAudio(*_scene);
    game::BindEconomy(*_scene);
    game::DeclareLevelSceneSignals(*_scene);
    _scene->Add<game::GameplayAreaOffset>();
    _scene->Add<game::GameplayTutorialManager>();
    _scene->Add<game::LastPlayedLevelData>();
    _scene->Add<game::PopupLoader>();
    _scene->Add<game::ItemTemplates, game::IItemTemplates>();
    _scene->Add<game::RemainingMoveMeritocracyData>();
    _scene->Add<GoalPanel, game::IGoalPanel, game::IEnhancedMeter>();
    Bundles().Find<Template>("common_ui")->Open(*_scene);

    _level = &_scene->AddChild("level");
    _level->AddExisting(Object::Make(*_level, "level").transform());
    game::AddLevelServices(*_level);
    _level->Open();
}

void Stage::LoadBundles(std::vector<std::string> shown)
{
    // A level has all that most things ask for.
    shown.insert(shown.end(), {"common_scene", "game_scene"});
    for (const std::filesystem::path& file : BundleMap().FindFor(shown)) {
        const std::string name = file.filename();
        if (!Bundles().LoadNow(name, file))
            continue;
        for (const TextTable* texts : Bundles().FindAll<TextTable>(name))
            _process.Get<Localization>().Add(*texts);
    }
    Font::SetDefault(Bundles().Find<Font>("lilita_one"));
}

} // namespace tools
