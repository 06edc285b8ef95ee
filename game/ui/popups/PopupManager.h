#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Listeners.h"
#include "engine/container/Tied.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

#include <any>

namespace game {

class AssetBundleManager;
class AttentionManager;
class Popup;
class PointingHand;
class PopupBlockerImage;
class SpeechBubble;
class TopScene;

// Shows popups over everything else, and a shade behind the topmost one. The game has one PopupManager, in
// the common scene. A button of the map and a live event, which knows no scene, show their popups alike:
//     _popupManager.Show("rocket_collect_progress", LiveopsPopupData{.LiveopsId = "rocket_collect"});
// The topmost scene makes the popup, so a popup can have what that scene has, like its screen
// (`MetaScreen& _screen = inject;`). The popup goes when that scene goes. On the way from one scene to
// another, popups wait for the next scene.
//
// The back key does the same as a touch beside the topmost popup.
class PopupManager : public RectComponent, public Tickable {
public:
    // Told before a popup opens.
    Listeners<> Opening;

    void Tick() override;

    // Queues the popup with its data. A popup that answers the player's touch, as most do, opens at once.
    // Others wait until nothing else has the player's attention.
    void Show(std::string id, std::any data = {});
    // The task ends when the popup is queued, not when it is closed.
    Task<> ShowAsync(std::string id, std::any data = {});
    // Opens the popup as soon as the queue lets it, whatever its kind. Null where there is no such popup.
    Task<Popup*> ShowAsyncAndStart(std::string id, std::any data = {});

    // A popup that is ready to be shown by ShowPopup. Null, with a line in the log, where there is none.
    Task<Popup*> GetPopup(std::string id, std::any data = {});
    void ShowPopup(Popup& popup);

    // Takes all touches for a moment, as when the last popup closes. Whatever else covers the game and goes
    // at a touch calls this, so that a double tap doesn't play or buy what lies behind it.
    void PauseTouches();

    // A tutorial's bubble and hand lie over everything but popups, since the player may still read one when
    // the tutorial begins. A popup that points to its own button has to raise the hand. Both end with the
    // tutorial's container.
    SpeechBubble& MakeTutorialBubble(Container& container);
    PointingHand& MakeTutorialHand(Container& container);

    // Called by the popups.
    void OnPopupWillShow(Popup& popup);
    void OnPopupWillDismiss(Popup& popup);

private:
    void Awake() override;
    // Makes the popup for `asker`. Null if the asker's container has closed meanwhile, since the data may
    // refer to it.
    Task<Popup*> MakeFor(std::unique_ptr<Tied> asker, std::string id, std::any data);
    Task<> ShowWhenMade(Task<Popup*> making);
    Task<Popup*> StartWhenMade(Task<Popup*> making);

    void OnBlockerTouched();
    void SetHints(bool areOn);

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    EventSystem& _eventSystem = inject;
    TopScene& _topScene = inject;

    PopupBlockerImage& _blocker = field("blocker");

    // The topmost last.
    std::vector<Popup*> _openPopups;
};

} // namespace game
