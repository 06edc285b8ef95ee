#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <map>
#include <string>
#include <vector>

namespace game {

class AssetBundleManager;
class AttentionManager;
class Popup;
class PopupManager;

// Makes popups for the PopupManager from their templates, and keeps those that are closed, to be shown again.
// Each scene has its own, so that its popups can have what the scene has, and go with it. The popup "shop" is
// the template "popup_shop", in a bundle of the same name unless another has it.
class PopupLoader : public Disposable {
public:
    // Makes the popup ahead, so that it appears at once when it is shown.
    Task<> PrewarmPopup(std::string id);
    // A popup that isn't shown now, inactive and ready. Null, with a line in the log, if there is no such
    // popup. Touches are ignored while it is made.
    Task<Popup*> GetInstance(std::string id);
    void ReturnPopupToCache(Popup& popup);

    void Dispose() override;

private:
    Task<Popup*> MakeInstance(std::string id);
    Task<Template*> LoadTemplate(std::string id);

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    Container& _container = inject;
    PopupManager& _popupManager = inject;

    // The hidden popups by id; the one that was shown longest ago comes first.
    std::map<std::string, std::vector<Popup*>> _free;
    std::vector<std::string> _loadedBundles;
};

} // namespace game
