#include "app/views/SceneTransitionView.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/views/ArtworkRotation.h"
#include "engine/Template.h"

namespace game {

REGISTER_COMPONENT(SceneTransitionView, LoadingView);

void SceneTransitionView::OnShow()
{
    // Without one it is still a coloured sheet.
    if (const Template* artwork =
            _assetBundleManager.LoadAsset<Template>(TemplateOf(_artworkRotation.Next())))
        _artwork = &artwork->Make(object().container(), &transform());
}

void SceneTransitionView::OnHidden()
{
    if (_artwork != nullptr)
        _artwork->Destroy();
    _artwork = nullptr;
}

} // namespace game
