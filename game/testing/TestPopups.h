#pragma once

#include "engine/testing/CaughtLog.h"
#include "testing/TestProcess.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

namespace game {

// A scene with nothing but the game's popup host, for popups with templates of the test's own:
//     TestPopups it({{"info", R"({"InfoPopup": {...}})"}},
//                   [](Container& scene) { scene.Add<ShopPrices>(); });
//     it.Show("info", InfoPopupData{.Title = "info_oops"});
class TestPopups : public TestProcess {
public:
    struct Kind {
        std::string Id;
        std::string Template;
    };
    // Binds what the popups need.
    explicit TestPopups(const std::vector<Kind>& kinds, const Fill& fill = {});

    // Adds the popup host to another scene, and opens that scene.
    static void OpenHost(Container& scene);

    // Returns when the queue has started the popup.
    Popup& Show(std::string id, std::any data = {});
    void Wait(Seconds time);
    // Waits until the topmost popup takes answers.
    void TouchBlocker();

    // Visible popups by id, from back to front. The shade is "blocker".
    std::string Seen() const;
    std::vector<Popup*> All() const;

    engine::testing::CaughtLog log;
    Container& scene;
    PopupManager& popups;
    AttentionManager& attentions;

private:
    Container& OpenScene(const std::vector<Kind>& kinds, const Fill& fill);
};

} // namespace game
