/*
 * Opens the game's popup host in a bare scene and lets a test show, touch and list popups. Each
 * template becomes a bundle of its own, then the scene gets its loader and the test's bindings,
 * and the host's template is opened last. Waiting is done by running frames, so popups advance
 * only inside Show, Wait and the like.
 */
#include "testing/TestPopups.h"

#include "engine/scene/Template.h"
#include "engine/testing/Content.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "ui/popups/PopupLoader.h"

#include <nlohmann/json.hpp>

namespace game {

TestPopups::TestPopups(const std::vector<Kind>& kinds, const Fill& fill)
    : TestProcess([](Container& process) { process.Add<EventSystem>(); }), scene(OpenScene(kinds, fill)),
      popups(scene.Get<PopupManager>()), attentions(scene.Get<AttentionManager>())
{
}

Container& TestPopups::OpenScene(const std::vector<Kind>& kinds, const Fill& fill)
{
    // The id "info" gives the bundle "popup_info" with the file "popup_info.json".
    for (const Kind& kind : kinds)
        ShipBundle("popup_" + kind.Id, {std::pair("popup_" + kind.Id + ".json", kind.Template)});
    Container& opened = AddScene();
    opened.Add<PopupLoader>();
    if (fill)
        fill(opened);
    // This opens the scene, so the bindings from fill have to be there already.
    OpenHost(opened);
    return opened;
}

void TestPopups::OpenHost(Container& scene)
{
    struct : AssetSource {
        void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
    } noAssets;
    const AssetFile host = engine::testing::ReadContent("bundles/essential_ui/popup_manager.json");
    // The last two arguments make the parser throw on bad JSON and accept comments.
    Template("popup_manager", nlohmann::ordered_json::parse(host.Content, nullptr, true, true), noAssets)
        .Open(scene);
}

Popup& TestPopups::Show(std::string id, std::any data)
{
    const Task<Popup*> shown = popups.ShowAsyncAndStart(std::move(id), std::move(data));
    // A task that ends with null fails as well as one that doesn't end in time; the caught log
    // then tells why.
    if (!WaitUntil([&] { return shown.IsFinished(); }) || shown.Result() == nullptr)
        throw std::runtime_error("The popup can't be shown: " + log.Take());
    return *shown.Result();
}

void TestPopups::Wait(Seconds time)
{
    // The last step is a whole one: 25 ms run three frames, 30 ms in all.
    for (; time > 0s; time -= 10ms)
        Run(std::chrono::milliseconds(10));
}

void TestPopups::TouchBlocker()
{
    Wait(0.5s);
    PointerEvent touch;
    popups.transform().Find("blocker")->object().Get<IPointerClick>().OnPointerClick(touch);
}

std::string TestPopups::Seen() const
{
    std::string seen;
    // A child without an image counts as visible if it is active. With the shade behind one popup
    // "info" the result is "blocker info ", including the last space.
    for (const Transform* child : popups.transform().Children())
        if (const auto* const shade = child->object().Find<Image>();
            child->object().IsActive() && (shade == nullptr || shade->Tint().A > 0)) {
            const auto* popup = child->object().Find<Popup>();
            seen += (popup != nullptr ? popup->Id() : child->object().Name()) + " ";
        }
    return seen;
}

std::vector<Popup*> TestPopups::All() const
{
    return popups.object().AllBelow<Popup>(/*alsoInactive*/ true);
}

} // namespace game
