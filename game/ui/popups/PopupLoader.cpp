/*
 * Hands out popups by id, either free ones or new ones made from a template. GetInstance() takes a
 * popup out of _free, and ReturnPopupToCache() puts it back at the end of its id's list, so the
 * manager must return it before it can be used again. New popups come from MakeInstance(), which
 * awaits first the bundle and then the popup's own Initialize().
 */
#include "ui/popups/PopupLoader.h"

#include "app/bundles/AssetBundleManager.h"
#include "engine/Log.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

constexpr std::string_view PopupLoaderTag = "PopupLoader";

} // namespace

Task<> PopupLoader::PrewarmPopup(std::string id)
{
    // One free popup is enough; a second call makes no other.
    if (!_free[id].empty())
        co_return;
    if (Popup* popup = co_await MakeInstance(id))
        _free[id].push_back(popup);
}

Task<Popup*> PopupLoader::GetInstance(std::string id)
{
    std::vector<Popup*>& free = _free[id];
    if (free.empty()) {
        // Else an impatient player would touch the button again and get two.
        const AttentionManager::TouchLock touchLock(_attentionManager);
        co_return co_await MakeInstance(id);
    }
    Popup* popup = free.front();
    free.erase(free.begin());
    co_return popup;
}

void PopupLoader::ReturnPopupToCache(Popup& popup)
{
    Log::D(PopupLoaderTag, "Popup with {} id dismissed and return cache.", popup.Id());
    _free[popup.Id()].push_back(&popup);
}

Task<Popup*> PopupLoader::MakeInstance(std::string id)
{
    const Template* content = co_await LoadTemplate(id);
    if (content == nullptr) {
        Log::E(PopupLoaderTag, "Couldn't load popup with id: {}", id);
        co_return nullptr;
    }
    Popup& popup = content->Make<Popup>(_container, &_popupManager.transform());
    // Hidden before the wait below, so that a half-made popup doesn't appear.
    popup.object().SetActive(false);
    co_await popup.Initialize(id);
    Log::D(PopupLoaderTag, "Popup with {} id was created.", id);
    co_return &popup;
}

Task<Template*> PopupLoader::LoadTemplate(std::string id)
{
    const std::string name = "popup_" + id;
    if (!_assetBundleManager.ContainsKey(name)) {
        if (!co_await _assetBundleManager.LoadAssetBundle(name))
            co_return nullptr;
        // Only bundles loaded here are noted, so Dispose() leaves alone those that were there
        // before.
        _loadedBundles.push_back(name);
    }
    co_return _assetBundleManager.LoadAsset<Template>(name);
}

void PopupLoader::Dispose()
{
    for (const std::string& bundle : _loadedBundles)
        _assetBundleManager.UnloadAssetBundle(bundle);
}

} // namespace game
