/*
 * Plays a single level with its own cameras and a line of text for the goals. Fill registers the
 * services in the process container. Both public Starts load the bundles, get the level's data and
 * hand it to the private Start, which closes the former scene, builds a scene container with a
 * level container inside, loads the level and starts it. From then on two signals of the level
 * keep the text up to date.
 */
#include "testing/PlayedLevel.h"

#include "app/AppServices.h"
#include "app/bundles/AssetBundleManager.h"
#include "board/data/ItemId.h"
#include "board/data/LevelLoader.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/IGoalPanel.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelServices.h"
#include "board/level/LevelTry.h"
#include "board/level/RemainingMoveMeritocracyData.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/text/Font.h"
#include "engine/text/WorldLabel.h"
#include "mechanics/ItemTemplates.h"
#include "specials/enhanced/EnhancedSignals.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace game {

namespace {

constexpr Vec3 panelPosition{0, 7, 0};

// Tells where collected goals and charges fly: to the text above the board.
class GoalLine : public IGoalPanel, public IEnhancedMeter {
public:
    Vec3 GetMeterPosition() const override { return panelPosition; }
    Vec3 GetCollectPosition(int) const override { return panelPosition; }
    Task<> PlayGoalCompletedTickAnimation(int, Vec2) override { return {}; }
};

} // namespace

void PlayedLevel::Fill(Container& process)
{
    BindAppServices(process);
    BindAudio(process);
    process.Add<ItemTemplates, IItemTemplates>();
    process.Add<LevelLoader>();
    process.Add<PlayedLevel>();
}

// Loads the bundles one after another and skips those that are there, so a second Start has
// nothing left to load.
Task<> PlayedLevel::LoadBundles()
{
    auto& bundles = _container.Get<AssetBundleManager>();
    for (const char* const bundle :
         {"common", "font_materials", "gameplay_common", "gameplay_common_sfx", "boosters", "levels"})
        if (!bundles.IsBundleLoaded(bundle))
            co_await bundles.LoadAssetBundle(bundle);
}

Task<bool> PlayedLevel::Start(int levelNo)
{
    co_await LoadBundles();
    const LevelParseData* const data = _container.Get<LevelLoader>().GetLevel(levelNo);
    // Returns before anything is changed, so a number without a level leaves the running one
    // alone.
    if (data == nullptr)
        co_return false;
    _levelNo = levelNo;
    co_await Start(*data);
    co_return true;
}

Task<bool> PlayedLevel::Start(std::string file)
{
    co_await LoadBundles();
    std::unique_ptr<LevelParseData> data = LevelLoader::ReadLevel(file);
    if (data == nullptr)
        co_return false;
    // A level from a file has no number: the text shows 0.
    _levelNo = 0;
    co_await Start(*data);
    // The last level referred to its own data until now.
    _file = std::move(data);
    co_return true;
}

Task<> PlayedLevel::Start(const LevelParseData& data)
{
    // Waits until the old scene has closed before _scene and _level are pointed at new containers.
    if (_scene != nullptr) {
        _scene->Close();
        co_await _scene->Closed();
    }
    // Signals and services are put into the container before Open, and the scene is opened before
    // its child, the level, is made.
    _scene = &_container.AddChild("scene");
    DeclareLevelSignals(*_scene);
    _scene->Add<GameplayAreaOffset>();
    _scene->Add<LastPlayedLevelData>();
    _scene->Add<RemainingMoveMeritocracyData>();
    _scene->Add<GoalLine, IGoalPanel, IEnhancedMeter>();
    _scene->Open();

    _level = &_scene->AddChild("level");
    _level->AddExisting(Object::Make(*_level, "level").transform());
    AddLevelServices(*_level);
    _level->Open();
    // Numbers below 5 are raised to 5: level 2 and a file's 0 both load as 5, while 12 stays 12.
    // The text still shows _levelNo.
    co_await Get<Level>().Load(data, {.LevelNo = std::max(_levelNo, 5), .IsEnhancedUnlocked = true});

    // ShowBoard makes the label that ShowGoals writes to, so it goes first. The subscriptions come
    // before Level::Start so that no move or item is missed.
    ShowBoard();
    ShowGoals();
    SignalBus& bus = _level->Signals();
    bus.Subscribe<MoveSpentSignal>(this, &PlayedLevel::ShowGoals);
    bus.Subscribe<ItemCollectedSignal>(this, &PlayedLevel::ShowGoals);
    Get<Level>().Start();
}

void PlayedLevel::ShowBoard()
{
    _container.Get<BundleStore>().Find<Template>("board_background")->Make(*_level);

    // As wide as the largest board, with a small margin. Flights to the goals are drawn on top.
    Screen::SetBackground(Color::FromHex(0x8DC6EC));
    const nlohmann::ordered_json cameras = {
        {"children",
         {{"board", {{"Camera", {{"depth", 0}}}}},
          {"flights", {{"Camera", {{"sees", "UI"}, {"depth", 1}}}}}}}
    };
    const Template view("view", cameras, _container.Get<BundleStore>());
    // The view is MaxWidth + 0.6 wide, which leaves 0.3 on either side. Half of that divided by
    // the aspect gives the size, so the width stays the same on screens of other shapes.
    for (Camera* const camera : view.Make(*_level).AllBelow<Camera>())
        camera->SetSize((LevelConstants::MaxWidth + 0.6f) / 2 / Camera::Aspect());

    _goals = &Object::Make<WorldLabel>(*_level, "goals");
    _goals->transform().SetPosition(panelPosition);
    _goals->SetArea({9, 1});
    _goals->SetFontSize(0.5f);
    _goals->SetFont(_container.Get<BundleStore>().Find<Font>("lilita_one"));
}

// Writes the whole text anew at each signal. Goals show what is left, not below 0: 12 collected of
// 10 gives 0, not -2.
void PlayedLevel::ShowGoals()
{
    std::string text = fmt::format("Level {}   {} moves", _levelNo, Get<LevelStatusData>().MoveCount());
    for (const Goal& goal : Get<LevelGoalManager>().Goals())
        text += fmt::format("   {} {}", ItemId::GetName(goal.ItemGoalId),
                            std::max(goal.Amount - goal.CollectedAmount, 0));
    _goals->SetText(text);
}

} // namespace game
