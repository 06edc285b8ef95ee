/*
 * Drives a test game to the place where something can be shown: the map, a live event or a level.
 * The calls build on each other: the map is opened first, then perhaps an event or the level, then
 * bundles are loaded, and HideAllBut comes last because it stops what runs. The names passed to
 * LoadBundles are kept in _shown, so that OpenLevel can load their bundles again. Steps that don't
 * come about throw std::runtime_error.
 */
#include "tools/show/Stage.h"

#include "app/persistence/Prefs.h"
#include "app/startup/BaseSceneController.h"
#include "app/startup/SceneManager.h"
#include "devtools/LiveopsTrial.h"
#include "engine/assets/BundleStore.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Object.h"
#include "engine/text/Localization.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/GameplayCameraManager.h"
#include "liveops/LiveopsManager.h"
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "meta/screens/MetaScreen.h"
#include "tools/show/BundleMap.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <map>
#include <set>

namespace tools {

using namespace engine;
using game::SceneType;

namespace {

Object& RootOf(Object& object)
{
    Object* const parent = object.Parent();
    return parent != nullptr ? RootOf(*parent) : object;
}

} // namespace

Stage::Stage(int levelNo)
{
    _game.BeginAtLevel(levelNo);
    _game.Get<game::UserPrefs>().SetInt("XP", levelNo);
}

void Stage::OpenMap()
{
    if (!_game.RunUntilIn(SceneType::Meta))
        throw std::runtime_error("The map doesn't open.");
}

// Needs the map to be open. An event fits if the popup's id begins with the event's id, so
// "RaceStart" would belong to "Race"; the first that fits is taken.
std::string Stage::BeginLiveopsOf(const std::string& popup)
{
    auto& manager = _game.Scene().Get<game::LiveopsManager>();
    const auto liveops = std::ranges::find_if(
        manager.All(), [&](const game::BaseLiveopsController* one) { return popup.starts_with(one->Id()); });
    if (liveops == manager.All().end())
        return {};
    Container& trial = _game.Scene().AddChild("trial");
    trial.Add<game::LiveopsTrial>();
    trial.Open();
    const Task<> start = trial.Get<game::LiveopsTrial>().Begin(&manager, (*liveops)->Id());
    if (!_game.WaitUntil([&] { return start.IsFinished(); }))
        throw std::runtime_error("The live event doesn't begin.");
    // Players get the pictures of jigsaws from the server.
    if (const auto* const jigsaws = dynamic_cast<game::IconicTastesTileLiveopsController*>(*liveops))
        LoadBundles({jigsaws->CurrentPuzzle()->ImageName()});
    return (*liveops)->Id();
}

void Stage::OpenLevel()
{
    // The loading view goes first.
    _game.RunFrames(30);
    _game.Scenes().TryLoadScene(SceneType::Game);
    if (!_game.RunUntilIn(SceneType::Game))
        throw std::runtime_error("The level doesn't open.");
    _isInLevel = true;
    // Leaving the map has unloaded some of the bundles.
    LoadBundles(std::move(_shown));
}

// The answer changes with OpenLevel(), so don't keep the reference across it.
Container& Stage::Services()
{
    return _isInLevel ? *_game.Scene().Get<game::GameSceneController>().FindInLevel<Container>()
                      : _game.Scene();
}

void Stage::HideAllBut(Object& shown)
{
    // The loading view goes by itself.
    _game.RunFrames(60);
    Container& scene = _game.Scene();
    scene.Parent()->Stop();
    // A set, since many renderers share a root. The roots of the popups and of the map or the
    // level's camera are named here because they may have no enabled renderer at the moment.
    std::set<Object*> roots{&RootOf(scene.Get<game::PopupManager>().object())};
    if (_isInLevel)
        roots.insert(&RootOf(scene.Get<game::GameplayCameraManager>().object()));
    else
        roots.insert(&RootOf(scene.Get<game::MetaScreen>().object()));
    Renderer::Enabled().ForEach([&](Renderer& renderer) { roots.insert(&RootOf(renderer.object())); });
    // Taken out last, so that the root of what is shown stays active even if one of the steps
    // above has added it.
    roots.erase(&RootOf(shown));
    for (Object* const root : roots)
        root->SetActive(false);
}

BundleStore& Stage::LoadBundles(std::vector<std::string> shown)
{
    // OpenLevel() passes _shown itself. As the parameter is a value, the names come back here
    // before they are used.
    _shown = std::move(shown);
    auto& bundles = _game.Get<BundleStore>();
    // Keeps the tasks alive while they run side by side, and the names for the texts below.
    // Bundles that are loaded already get no task, so their texts aren't added again.
    std::map<std::string, Task<bool>> loads;
    for (const std::filesystem::path& file : BundleMap().FindFor(_shown))
        if (const std::string name = file.filename(); !bundles.IsLoaded(name))
            loads.emplace(name, bundles.Load(name, file));
    if (!_game.WaitUntil([&] {
            return std::ranges::all_of(loads, [](const auto& load) { return load.second.IsFinished(); });
        }))
        throw std::runtime_error("The bundles aren't loaded after ten seconds.");
    for (const auto& [name, load] : loads)
        for (const TextTable* const texts : bundles.FindAll<TextTable>(name))
            _game.Get<Localization>().Add(*texts);
    return bundles;
}

} // namespace tools
