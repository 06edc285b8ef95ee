#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A landmark in the CityTourPopup.
class CityTourPopupCell : public RectComponent {
public:
    void SetThumbnail(const Sprite* thumbnail);
    // In its colours once it is built.
    void SetVisual(bool isUnlocked);
    // Flashes twice.
    void Highlight();

private:
    Image& _thumbnail = field("thumbnail");
    Object& _lock = field("lock");
    Image& _highlight = field("highlight");
};

} // namespace game
