#include "ui/popups/PopupManager.h"

#include "app/bundles/AssetBundleManager.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/SignalBus.h"
#include "engine/data/Archive.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/Content.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "testing/TestProcess.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupLoader.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

struct Notes {
    std::string Text;
};

struct NotedData {
    std::string Name;
    Seconds PreShow{0};
    bool IsFaulty = false;
    PopupProperties Properties;
};

// Notes what happens to it, by the name in its data.
class NotedPopup : public PopupWith<NotedData> {
public:
    const std::string& Name() const { return _data.Name; }

    PopupProperties Properties() const override { return _data.Properties; }
    PopupAnimation OutAnimation() const override { return &PopupAnimations::ScaleOut; }

private:
    Task<> OnPreShow() override
    {
        Note("opens");
        if (_data.IsFaulty)
            throw std::runtime_error("A fault of the test.");
        if (_data.PreShow > 0s)
            co_await Delay(_data.PreShow);
    }
    void OnShown() override { Note("shown"); }
    void OnDismissed() override { Note("closed"); }

    void Note(const char* what) { _notes.Text += _data.Name + " " + what + ", "; }

    Notes& _notes = inject;
};
REGISTER_COMPONENT(NotedPopup, Popup);

// A scene with the game's own popup host and two kinds of popups.
class Scene : public TestProcess, public AssetSource {
public:
    Scene() : TestProcess([](Container& process) { process.Add<EventSystem>(); })
    {
        Ship("popup_noted", R"({"NotedPopup": {}})");
        Ship("popup_other", R"({"NotedPopup": {}})");
        Restart();

        scene = &AddScene();
        scene->AddExisting(notes);
        scene->Signals().Declare<SetHintStateSignal>();
        const AssetFile host = engine::testing::ReadContent("bundles/essential_ui/popup_manager.json");
        Template("popup_manager", nlohmann::ordered_json::parse(host.Content, nullptr, true, true), *this)
            .Open(*scene);
        popups = &scene->Get<PopupManager>();
        attentions = &scene->Get<AttentionManager>();
        popups->Init();
    }

    void* FindAsset(TypeTag, std::string_view) override { return nullptr; }

    void Ship(const std::string& name, std::string_view content)
    {
        const std::filesystem::path source = folder / name;
        std::filesystem::create_directory(source);
        EXPECT_TRUE(WriteFile(source / "index.json", "{}"));
        EXPECT_TRUE(WriteFile(source / (name + ".json"), content));
        EXPECT_TRUE(Archive::Pack(source, folders.Content / name));
    }

    NotedPopup& Show(NotedData data, const char* id = "noted")
    {
        const Task<Popup*> shown = popups->ShowAsyncAndStart(id, std::move(data));
        EXPECT_TRUE(WaitUntil([&] { return shown.IsFinished(); }));
        return dynamic_cast<NotedPopup&>(*shown.Result());
    }
    void Wait(Seconds time)
    {
        for (; time > 0s; time -= 10ms)
            Run(std::chrono::milliseconds(10));
    }
    std::string TakeNotes() { return std::exchange(notes.Text, {}); }

    Transform& Canvas() { return popups->transform(); }
    // The names of what is seen, from the back to the front.
    std::string Seen()
    {
        std::string seen;
        for (const Transform* child : Canvas().Children())
            if (child->object().IsActive()) {
                const auto* popup = child->object().Find<NotedPopup>();
                seen += (popup != nullptr ? popup->Name() : child->object().Name()) + " ";
            }
        return seen;
    }
    void TouchBlocker()
    {
        PointerEvent touch;
        Canvas().Find("blocker")->object().Get<IPointerClick>().OnPointerClick(touch);
    }
    float BlockerAlpha() { return Canvas().Find("blocker")->object().Get<Image>().Tint().A; }

    engine::testing::CaughtLog log;
    Notes notes;
    Container* scene;
    PopupManager* popups;
    AttentionManager* attentions;
};

TEST(PopupManager, PutsTheShadeBehindTheTopmost)
{
    Scene it;
    it.Show({.Name = "shop"});
    it.Wait(0.2s);
    EXPECT_EQ(it.TakeNotes(), "shop opens, shop shown, ");
    it.Show({.Name = "info", .Properties = {.BlockerAlpha = 0.9f}}, "other");
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "shop blocker info ");
    EXPECT_FLOAT_EQ(it.BlockerAlpha(), 0.9f);

    it.TouchBlocker();
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "blocker shop ");
    EXPECT_FLOAT_EQ(it.BlockerAlpha(), 0.4f);
    it.TouchBlocker();
    it.TouchBlocker();
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "");
    EXPECT_EQ(it.TakeNotes(), "info opens, info shown, info closed, shop closed, ");
}

TEST(PopupManager, QueuesWhatNobodyAskedFor)
{
    Scene it;
    it.Show({.Name = "first"});
    const Task<> queued = it.popups->ShowAsync(
        "noted", NotedData{.Name = "second", .Properties = {.ShowType = AttentionShowType::Default}});
    EXPECT_TRUE(it.WaitUntil([&] { return queued.IsFinished(); }));
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "blocker first ");

    it.TouchBlocker();
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "blocker second ");
}

TEST(PopupManager, ClosesWhatIsNotYetThere)
{
    Scene it;
    NotedPopup& slow = it.Show({.Name = "slow", .PreShow = 1s});
    it.Wait(0.2s);
    Launch(slow.Dismiss());
    Launch(slow.Dismiss());
    it.Wait(0.2s);
    EXPECT_EQ(it.TakeNotes(), "slow opens, slow closed, ");

    // The same object is shown again before its first preparations are over.
    EXPECT_EQ(&it.Show({.Name = "again", .PreShow = 2s}), &slow);
    it.Wait(1s);
    EXPECT_EQ(it.Seen(), "blocker ");
    it.Wait(1.2s);
    EXPECT_EQ(it.Seen(), "blocker again ");
}

TEST(PopupManager, GoesOnAfterErrors)
{
    Scene it;
    const Task<Popup*> missing = it.popups->ShowAsyncAndStart("nowhere");
    EXPECT_TRUE(it.WaitUntil([&] { return missing.IsFinished(); }));
    EXPECT_EQ(missing.Result(), nullptr);
    EXPECT_NE(it.log.Take().find("Couldn't load popup with id: nowhere"), std::string::npos);

    it.Show({.Name = "faulty", .IsFaulty = true});
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "");
    EXPECT_FALSE(it.attentions->HasAnyActiveAttention(AttentionLayers::Home));
}

TEST(PopupManager, ForgetsNothingInAStormOfPopups)
{
    Scene it;
    Random::Seed(5);
    std::vector<NotedPopup*> shown;
    for (int i = 0; i < 1000; ++i) {
        const Seconds preShow = Random::Chance(0.3f) ? 0.1s : 0s;
        const AttentionShowType type =
            Random::Chance(0.3f) ? AttentionShowType::Default : AttentionShowType::UserInput;
        shown.push_back(&it.Show({.Name = std::to_string(i),
                                  .PreShow = preShow,
                                  .IsFaulty = Random::Chance(0.05f),
                                  .Properties = {.ShowType = type}},
                                 Random::Chance(0.5f) ? "noted" : "other"));
        for (int k = Random::Range(0, 4); k > 0; --k) {
            if (Random::Chance(0.3f))
                it.TouchBlocker();
            else
                Launch(shown[static_cast<std::size_t>(Random::Range(0, i + 1))]->Dismiss());
            if (Random::Chance(0.5f))
                it.Wait(0.03s);
        }
        if (Random::Chance(0.02f))
            it.attentions->ClearLayer(AttentionLayers::Home);
    }
    // Those that still wait come one after the other.
    for (int i = 0; i < 1000 && it.attentions->HasAnyActiveAttention(AttentionLayers::Home); ++i) {
        it.TouchBlocker();
        it.Wait(0.1s);
    }
    EXPECT_FALSE(it.attentions->HasAnyActiveAttention(AttentionLayers::Home));
    it.Wait(0.1s);
    EXPECT_EQ(it.Seen(), "");
    EXPECT_TRUE(it.Get<EventSystem>().IsEnabled());
    // All that were made are free again, so showing as many makes no new one.
    std::vector<std::string> ids;
    for (const NotedPopup* popup : it.Canvas().object().AllBelow<NotedPopup>(/*alsoInactive*/ true))
        ids.push_back(popup->Id());
    for (const std::string& id : ids)
        it.Show({.Name = "again"}, id.c_str());
    EXPECT_EQ(it.Canvas().object().AllBelow<NotedPopup>(/*alsoInactive*/ true).size(), ids.size());
}

} // namespace
} // namespace game
