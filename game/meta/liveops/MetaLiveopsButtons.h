#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AssetBundleManager;
class MetaLiveopsButtonWidget;

// The buttons of live events and of the city tour, in a column on each side of the map. LiveopsButtons and
// CityTourManager add them.
class MetaLiveopsButtons : public RectComponent {
public:
    // Makes a button from the template `name`, whose bundle must be loaded. Null, with a line in the log, if
    // there is no such template.
    MetaLiveopsButtonWidget* Add(std::string_view name);
    // `button` may be null.
    void Remove(MetaLiveopsButtonWidget* button);

    // Whether the progress bar of any button is still filling.
    bool AreShowingProgress() const;

private:
    AssetBundleManager& _assetBundleManager = inject;
    Container& _container = inject;

    RectTransform& _left = field("left");
    RectTransform& _right = field("right");
};

} // namespace game
