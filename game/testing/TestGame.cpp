/*
 * Runs the complete game in a test process and acts on it like a player: waits for scenes, clicks
 * buttons in popups, ends levels. A SceneFinder in the process container catches the SceneManager
 * from a signal, and Scenes, Scene and FindPopup all build on that. They therefore need a scene to
 * be on top, which RunUntilIn waits for. Nearly everything that takes time is a condition given to
 * RunUntil.
 */
#include "testing/TestGame.h"

#include "app/persistence/Prefs.h"
#include "app/startup/BaseSceneController.h"
#include "app/startup/SceneManager.h"
#include "app/startup/Scenes.h"
#include "board/data/LevelStatusData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "level_scene/GameSceneController.h"
#include "liveops/LiveopsManager.h"
#include "meta/map/episodes/EpisodeData.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/AnswerPause.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

// Finds the SceneManager, whose container can't be reached from the process container.
class SceneFinder : public Initializable {
public:
    void Initialize() override { _bus.Subscribe(this, &SceneFinder::OnTopSceneChanged); }

    // Null until the first TopSceneChangedSignal.
    SceneManager* Scenes = nullptr;

private:
    void OnTopSceneChanged(const TopSceneChangedSignal& signal)
    {
        Scenes = signal.CurrentTopScene->Find<SceneManager>();
    }

    SignalBus& _bus = inject;
};

TestProcess::Fill Filling(std::filesystem::path content)
{
    if (content.empty())
        content = BundleStore::ShippedFolder();
    // Captures the path by value, since the function is called after Filling has returned. The
    // folder is set before the scenes are bound.
    return [content](Container& process) {
        process.Get<Folders>().Content = content;
        process.Add<SceneFinder>();
        BindScenes(process);
    };
}

} // namespace

TestGame::TestGame(std::filesystem::path content) : TestProcess(Filling(std::move(content)))
{
    Screen::Resize(540, 960);
}

// Resets what scenes change for the whole program, for other tests.
TestGame::~TestGame()
{
    Input::SetMultiTouch(true);
}

void TestGame::BeginAtLevel(int levelNo)
{
    Get<UserPrefs>().SetInt("CurrentLevelIndex", levelNo);
}

void TestGame::RunFrames(int count)
{
    for (int i = 0; i < count; ++i)
        Run();
}

// Asks before the first frame, so a condition that already holds costs no time, and gives up after
// 1250 frames. Once it has been true it isn't asked again, which lets Click do its work inside the
// condition.
bool TestGame::RunUntil(const std::function<bool()>& condition)
{
    bool isMet = condition();
    for (int i = 0; i < 1250 && !isMet; ++i) {
        RunFrames(1);
        isMet = condition();
    }
    return isMet;
}

bool TestGame::RunUntilIn(SceneType scene)
{
    const SceneLoadingState wanted =
        scene == SceneType::Game ? SceneLoadingState::InGame : SceneLoadingState::InMeta;
    // The pointer is tested first because Scenes() dereferences it.
    return RunUntil(
        [&] { return Get<SceneFinder>().Scenes != nullptr && Scenes().LoadingState() == wanted; });
}

bool TestGame::IsQuiet()
{
    return !Scene().Get<AttentionManager>().HasAnyActiveAttention(AttentionLayers::Home) &&
           Get<EventSystem>().IsEnabled();
}

bool TestGame::RunUntilQuiet()
{
    // Counts checks in a row, so a pause between two popups doesn't pass for quiet: after 59 quiet
    // checks, a single busy one starts again from 0. If all is quiet from the beginning, this
    // takes 59 frames.
    int quietFrames = 0;
    return RunUntil([&] {
        quietFrames = IsQuiet() ? quietFrames + 1 : 0;
        return quietFrames == 60;
    });
}

SceneManager& TestGame::Scenes()
{
    return *Get<SceneFinder>().Scenes;
}

// Belongs to the scene that is on top now, so ask again after a change of scene.
Container& TestGame::Scene()
{
    return *Scenes().CurrentTopSceneController()->Find<Container>();
}

Popup* TestGame::FindPopup(std::string_view id)
{
    for (Popup* const popup : Scene().Get<PopupManager>().object().AllBelow<Popup>())
        if (popup->Id() == id)
            return popup;
    return nullptr;
}

bool TestGame::Click(std::string_view id, std::string_view path)
{
    // Waits until the popup exists, the path leads to an active object and the AnswerPause is
    // over. The click comes right before `true`, so it happens once.
    return RunUntil([&] {
        const Popup* const popup = FindPopup(id);
        const Transform* const found = popup != nullptr ? popup->transform().Find(path) : nullptr;
        if (found == nullptr || !found->object().IsActiveInTree() ||
            !popup->object().Get<AnswerPause>().IsOver())
            return false;
        found->object().Get<Button>().Click();
        return true;
    });
}

bool TestGame::BeginCakeEvent()
{
    BaseLiveopsController& cake = *Scene().Get<LiveopsManager>().Find("birthday_cake");
    // An event of 60 minutes with one step: 9 to collect for 5 coins. The tile's data starts it,
    // and if the controller declines, there is nothing to load.
    const EpisodeTile tile{
        .CustomData = {
            R"({"minutes": 60, "steps": [{"count": 9, "rewards": [{"reward_type": "coin", "amount": 5}]}]})"}};
    if (!cake.OnTileUnlocked(tile, 0))
        return false;
    const Task<> loading = cake.LoadAssets();
    return RunUntil([&] { return loading.IsFinished(); });
}

void TestGame::CollectAllGoals()
{
    const auto& scene = Scene().Get<GameSceneController>();
    // Goes through a copy, as collecting works on the level's own goals. Each goal gets its full
    // Amount, whatever has been collected before.
    for (const Goal& goal : std::vector(scene.FindInLevel<LevelGoalManager>()->Goals()))
        for (int i = 0; i < goal.Amount; ++i)
            scene.FindInLevel<Level>()->CollectGoalItem({.GoalId = goal.ItemGoalId});
}

void TestGame::SpendAllMoves()
{
    const auto& scene = Scene().Get<GameSceneController>();
    auto& level = *scene.FindInLevel<Level>();
    // Reads the count anew after each move, so it stops at 0 and does nothing if no moves were
    // left.
    while (scene.FindInLevel<LevelStatusData>()->MoveCount() > 0)
        level.OnMoveSuccessful();
    // The board has to settle again to notice that no moves are left.
    level.DeactivateGame();
    level.ActivateGame();
}

} // namespace game
