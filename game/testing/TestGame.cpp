#include "testing/TestGame.h"

#include "app/persistence/Prefs.h"
#include "app/startup/BaseSceneController.h"
#include "app/startup/SceneManager.h"
#include "app/startup/Scenes.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "engine/input/Input.h"
#include "engine/runtime/FrameClock.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "ui/popups/AnswerPause.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

// Finds the SceneManager, whose container can't be reached from the process container.
class SceneFinder : public Initializable {
public:
    void Initialize() override { _bus.Subscribe(this, &SceneFinder::OnTopSceneChanged); }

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
    return [content](Container& process) {
        static FrameClock frameClock(FrameClock::Mode::Virtual);
        process.AddExisting(frameClock);
        process.Get<Folders>().Content = content;
        process.Add<SceneFinder>();
        BindScenes(process);
    };
}

} // namespace

TestGame::TestGame(std::filesystem::path content) : TestProcess(Filling(std::move(content))) {}

// Resets what scenes change for the whole program, for other tests.
TestGame::~TestGame()
{
    Input::SetMultiTouch(true);
}

void TestGame::BeginAtLevel(int levelNo)
{
    Get<UserPrefs>().SetInt("CurrentLevelIndex", levelNo);
}

bool TestGame::RunUntilIn(SceneType scene)
{
    const SceneLoadingState wanted =
        scene == SceneType::Game ? SceneLoadingState::InGame : SceneLoadingState::InMeta;
    for (int i = 0; i < 600; ++i) {
        RunFrames(1);
        if (Get<SceneFinder>().Scenes != nullptr && Scenes().LoadingState() == wanted)
            return true;
    }
    return false;
}

void TestGame::RunFrames(int count)
{
    for (int i = 0; i < count; ++i)
        Run();
}

SceneManager& TestGame::Scenes()
{
    return *Get<SceneFinder>().Scenes;
}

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
    for (int i = 0; i < 600; ++i) {
        const Popup* const popup = FindPopup(id);
        const Transform* const found = popup != nullptr ? popup->transform().Find(path) : nullptr;
        if (found != nullptr && found->object().IsActiveInTree() &&
            popup->object().Get<AnswerPause>().IsOver()) {
            found->object().Get<Button>().Click();
            return true;
        }
        RunFrames(1);
    }
    return false;
}

} // namespace game
