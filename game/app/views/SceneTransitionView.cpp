#include "app/views/SceneTransitionView.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/views/ArtworkRotation.h"
#include "engine/scene/Template.h"

namespace game {

REGISTER_COMPONENT(SceneTransitionView, LoadingView);

void SceneTransitionView::Prepare()
{
    Launch(Load(TemplateOf(_artworkRotation.Coming())));
}

Task<> SceneTransitionView::OnShow()
{
    const std::string& name = TemplateOf(_artworkRotation.Next());
    co_await Load(name);
    // If the artwork is missing, the view is only a coloured sheet.
    if (const Template* artwork = _assetBundleManager.LoadAsset<Template>(name))
        _artwork = &artwork->Make(object().container(), &transform());
}

void SceneTransitionView::OnHidden()
{
    if (_artwork != nullptr)
        _artwork->Destroy();
    _artwork = nullptr;
}

Task<> SceneTransitionView::Load(std::string artwork)
{
    if (_assetBundleManager.ContainsKey(artwork))
        co_return;
    _assetBundleManager.UnloadAssetBundle(std::exchange(_bundle, artwork));
    co_await _assetBundleManager.LoadAssetBundle(artwork);
    // Another artwork was requested while this one loaded.
    if (_bundle != artwork)
        _assetBundleManager.UnloadAssetBundle(artwork);
}

} // namespace game
