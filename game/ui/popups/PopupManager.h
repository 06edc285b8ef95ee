#pragma once

#include "engine/Hooks.h"
#include "engine/Task.h"
#include "engine/ui/RectTransform.h"

#include <any>

namespace game {

class AssetBundleManager;
class AttentionManager;
class Popup;
class PopupBlockerImage;
class PopupLoader;
class SpeechBubble;

// Shows a scene's popups over everything else in it, and a shade behind the topmost:
//     _popupManager.Show("info", InfoPopupData{.Title = "OOOPS!"});
// Its canvas is the template "popup_manager", which every scene has. The key that goes back does the same as
// a touch beside the topmost.
class PopupManager : public RectComponent, public Tickable {
public:
    void Tick() override;

    // Queues the popup with its data. If it answers the player's touch, as most do, it opens at once.
    void Show(std::string id, std::any data = {});
    // Done when it is queued, not when it is closed.
    Task<> ShowAsync(std::string id, std::any data = {});
    // Opens it as soon as the queue lets it, whatever its kind. Null where there is no such popup.
    Task<Popup*> ShowAsyncAndStart(std::string id, std::any data = {});

    // One that isn't shown yet. Null, with a line in the log, where there is no such popup.
    Task<Popup*> GetPopup(std::string id, std::any data = {});
    void ShowPopup(Popup& popup);

    // What tutorials say, over everything else.
    SpeechBubble& GetTutorialBubble();

    // For the popups.
    void OnPopupWillShow(Popup& popup);
    void OnPopupWillDismiss(Popup& popup);
    void OnPopupDismissed(Popup& popup);

private:
    void Awake() override;
    void Start() override;
    void OnBlockerTouched();

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    EventSystem& _eventSystem = inject;
    PopupLoader& _popupLoader = inject;
    SignalBus& _bus = inject;

    PopupBlockerImage& _blocker = field("blocker");
    // Made ahead.
    std::vector<std::string> _essentialPopupIds = field("essentialPopups");

    // The topmost last.
    std::vector<Popup*> _openPopups;
    // Made when it is first asked for.
    SpeechBubble* _tutorialBubble = nullptr;
};

} // namespace game
