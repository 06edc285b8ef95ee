#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AssetBundleManager;
class MetaLiveopsButtonWidget;

// The buttons of live events and of the city tour, in a column on each side of the map. The map's scene has
// them, so events ask the topmost scene, whichever that is:
//     if (auto* const buttons = _topScene.Find<MetaLiveopsButtons>())
//         _button = buttons->Add("rocket_collect_ui_button");
class MetaLiveopsButtons : public RectComponent {
public:
    // By the name of its template, whose bundle is loaded. Null, with a line in the log, where there is none.
    MetaLiveopsButtonWidget* Add(std::string_view name);
    // Nothing happens where it has gone already.
    void Remove(MetaLiveopsButtonWidget* button);

    // What tokens have brought is still being shown on some of them.
    bool AreShowingProgress() const;

private:
    AssetBundleManager& _assetBundleManager = inject;
    Container& _container = inject;

    RectTransform& _left = field("left");
    RectTransform& _right = field("right");
};

} // namespace game
